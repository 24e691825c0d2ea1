#include <gtest/gtest.h>

#include <fstream>

#include "engine/audio/audio_source.h"
#include "engine/base/clock.h"
#include "engine/frame.h"
#include "engine/scene/fields.h"
#include "engine/scene/scenes.h"
#include "engine/storage/files.h"
#include "tests/support/temporary_directory.h"
#include "tests/support/wait.h"

using namespace engine;

namespace {

const tests::TemporaryDirectory folder;
const std::string output = folder / "heard.raw";

// What would reach the ear is written to a file, faster than it would sound.
const bool isRecorded = [] {
    setenv("SDL_AUDIODRIVER", "disk", true);
    setenv("SDL_DISKAUDIOFILE", output.c_str(), true);
    return setenv("SDL_DISKAUDIODELAY", "1", true) == 0;
}();

class AudioTest : public testing::Test {
protected:
    AudioTest() { engine::clock.TakeInHand(); }
    ~AudioTest() override {
        scenes.Clear();
        engine::clock.Release();
    }

    // Whether anything is heard of the next tenth of a second.
    static bool IsLoud() {
        const auto length = [] { return static_cast<std::size_t>(files::GetInfo(output).length); };
        const std::size_t from = length() + 32768, to = from + 17640;    // beyond what was mixed and not yet written
        if (!tests::WaitUntil([&] { return length() >= to; })) throw std::runtime_error("the device stands still");
        std::string heard(to - from, '\0');    // only that: the file grows faster than a busy machine reads all of it
        std::ifstream(output, std::ios::binary).seekg(from).read(heard.data(), heard.size());
        return heard.find_first_not_of('\0') != heard.npos;
    }

    const Ref<Node> node = Node::Make("Source");
    AudioSource& source = *node->Add<AudioSource>();
};

TEST_F(AudioTest, PlaysForTheLengthOfItsClip) {
    EXPECT_NEAR(GetSound("LobbyBackground")->Length(), 76.8, 0.001);
    source.Play();    // nothing yet
    EXPECT_FALSE(source.IsPlaying());
    source.SetClip(GetSound("FiveSec"));
    AudioSource& other = *node->Add<AudioSource>();
    other.SetClip(GetSound("FiveSec"));
    source.Play();
    StepFrame(4);
    other.Play();
    EXPECT_TRUE(source.IsPlaying() && other.IsPlaying());
    StepFrame(1.01);
    EXPECT_TRUE(!source.IsPlaying() && other.IsPlaying());

    source.SetLoops(true);
    source.Play();
    StepFrame(100);
    EXPECT_TRUE(source.IsPlaying());
    node->SetActive(false);
    EXPECT_FALSE(source.IsPlaying());
    source.Play();
    node->SetActive(true);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioTest, IsHeardAsLoudAsItsGroup) {
    source.SetClip(GetSound("SuperWheelBackground"));
    source.SetLoops(true);
    source.SetGroup(audioMixer.FindGroup("Music"));
    source.Play();
    EXPECT_TRUE(tests::WaitUntil([] { return IsLoud(); }));    // once it is decoded
    struct {
        const char* parameter;
        float value;
        bool isLoud;
    } cases[]{{"SfxVolume", -80, true},
              {"MusicVolume", -80, false},
              {"MusicVolume", -10, true},
              {"MusicVolume", -1000, false},
              {"MusicVolume", 3, true}};
    for (const auto& [parameter, value, isLoud] : cases) {
        EXPECT_TRUE(audioMixer.SetParameter(parameter, value));
        EXPECT_EQ(IsLoud(), isLoud) << parameter << value;
    }
    EXPECT_EQ(audioMixer.Parameter("MusicVolume"), 0);
    EXPECT_FALSE(audioMixer.SetParameter("VoiceVolume", 0));
    source.SetVolume(0);
    EXPECT_FALSE(IsLoud());
    source.SetVolume(1);
    EXPECT_TRUE(IsLoud());
    source.Stop();
    EXPECT_FALSE(IsLoud());
}

TEST_F(AudioTest, NamesABrokenFile) {
    const std::string broken = folder / "Broken.ogg";
    files::WriteText(broken, "OggS is all that it has");
    for (const std::string& path : {broken, folder / "Missing.ogg"}) try {
            Sound sound(path);
            ADD_FAILURE() << path;
        } catch (const std::runtime_error& error) {
            EXPECT_EQ(std::string(error.what()).find(path + ": "), 0u) << error.what();
        }
    SoundPtr sound;
    EXPECT_THROW(FromField("Missing", sound), FieldError);
    EXPECT_THROW(FromField("../art/README", sound), FieldError);
}

}    // namespace
