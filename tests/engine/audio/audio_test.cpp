#include <SDL.h>
#include <SDL_mixer.h>
#include <dlfcn.h>
#include <gmock/gmock.h>
#include <sys/resource.h>
#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include <atomic>
#include <csignal>
#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/audio/audio_source.h"
#include "engine/base/clock.h"
#include "engine/device/application.h"
#include "engine/frame.h"
#include "engine/scene/fields.h"
#include "engine/scene/scenes.h"
#include "engine/storage/files.h"
#include "tests/support/temporary_directory.h"
#include "tests/support/wait.h"

using namespace engine;

static std::atomic<int> looksForDevices = 0;
static std::atomic<bool> isDecoding = false, mayDecode = true;

template <class Function> static Function* Original(Function&, const char* name) {
    return reinterpret_cast<Function*>(::dlsym(RTLD_NEXT, name));
}

extern "C" int SDL_GetNumAudioDevices(int isCapture) {
    ++looksForDevices;
    return Original(SDL_GetNumAudioDevices, "SDL_GetNumAudioDevices")(isCapture);
}

extern "C" long ov_read(OggVorbis_File* file, char* buffer, int length, int isBigEndian, int word, int isSigned,
                        int* section) {
    isDecoding = true;
    while (!mayDecode) std::this_thread::yield();
    return Original(ov_read, "ov_read")(file, buffer, length, isBigEndian, word, isSigned, section);
}

// Gives each device another rate, if the caller allows a change.
extern "C" SDL_AudioDeviceID SDL_OpenAudioDevice(const char* name, int isCapture, const SDL_AudioSpec* wanted,
                                                 SDL_AudioSpec* obtained, int allowedChanges) {
    static int rate = 44100;
    SDL_AudioSpec own = *wanted;
    if (allowedChanges & SDL_AUDIO_ALLOW_FREQUENCY_CHANGE) own.freq = rate += 4410;
    return Original(SDL_OpenAudioDevice, "SDL_OpenAudioDevice")(name, isCapture, &own, obtained, allowedChanges);
}

namespace {

const tests::TemporaryDirectory folder;
const std::string output = folder / "heard.raw";

class AudioTest : public testing::Test {
protected:
    // What would reach the ear is written to a file, faster than it would sound.
    static void SetUpTestSuite() {
        setenv("SDL_AUDIODRIVER", "disk", true);
        setenv("SDL_DISKAUDIOFILE", output.c_str(), true);
        setenv("SDL_DISKAUDIODELAY", "1", true);
    }
    AudioTest() { engine::clock.TakeInHand(); }
    ~AudioTest() override {
        mayDecode = true;
        scenes.Clear();
        engine::clock.Release();
    }

    static std::size_t OutputLength() { return static_cast<std::size_t>(files::GetInfo(output).length); }

    static constexpr std::size_t BytesASecond = 44100 * 4;

    // Whether anything is heard of the next tenth of a second, beyond what was mixed before.
    static bool IsLoud() { return IsLoud(OutputLength() + 32768, BytesASecond / 10); }
    static bool IsLoud(std::size_t from, std::size_t length) {
        const std::size_t to = from + length;
        if (!tests::WaitUntil([&] { return OutputLength() >= to; }))
            throw std::runtime_error("the device stands still");
        std::string heard(to - from, '\0');    // only that: the file grows faster than a busy machine reads all of it
        std::ifstream(output, std::ios::binary).seekg(from).read(heard.data(), heard.size());
        return heard.find_first_not_of('\0') != heard.npos;
    }

    // How long the next sound is heard, in seconds.
    static double LengthHeard() {
        constexpr std::size_t step = BytesASecond / 100;
        std::size_t from = OutputLength();
        EXPECT_TRUE(tests::WaitUntil([&] { return IsLoud(from += step, step); }));
        const std::size_t start = from;
        while (IsLoud(from, step)) from += step;
        return double(from - start) / BytesASecond;
    }

    void PlayMusic() {
        source.SetClip(GetSound("SuperWheelBackground"));
        source.SetLoops(true);
        source.Play();
        EXPECT_TRUE(tests::WaitUntil([] { return std::filesystem::exists(output); }));
        // This may still be the last test's music, which fades.
        EXPECT_TRUE(tests::WaitUntil([] { return IsLoud(); }));
        Mix_HaltChannel(-1);
        source.Play();
        EXPECT_TRUE(tests::WaitUntil([] { return IsLoud(); }));    // once it is decoded
    }

    // A file that can't grow ends this device as pulling the plug ends a headset. A folder in its place keeps the next
    // one from being opened.
    static void LoseDevice() {
        std::signal(SIGXFSZ, SIG_IGN);
        rlimit limit;
        getrlimit(RLIMIT_FSIZE, &limit);
        const rlimit full{OutputLength(), limit.rlim_max};
        std::filesystem::remove(output);
        std::filesystem::create_directory(output);
        SDL_FlushEvent(SDL_AUDIODEVICEREMOVED);
        setrlimit(RLIMIT_FSIZE, &full);
        const bool isLost = tests::WaitUntil([] { return SDL_HasEvent(SDL_AUDIODEVICEREMOVED) == SDL_TRUE; });
        setrlimit(RLIMIT_FSIZE, &limit);
        EXPECT_TRUE(isLost);
        for (int second = 0; second < 3; ++second) StepFrame(1);    // it is looked for in vain
    }
    static void FindDevice() {
        std::filesystem::remove(output);
        EXPECT_TRUE(tests::WaitUntil([] { return std::filesystem::exists(output); }, [] { StepFrame(1); }));
        StepFrame(0);
    }

    // Samples that were decoded for another rate are heard too slowly or too quickly.
    static int Rate() {
        int rate = 0;
        Mix_QuerySpec(&rate, nullptr, nullptr);
        return rate;
    }

    // Ends the process once the music is heard.
    [[noreturn]] void StartWithoutDevice() {
        files::WriteText(folder / "alsa.conf", "");    // no sound card, whatever this machine has
        setenv("ALSA_CONFIG_PATH", (folder / "alsa.conf").c_str(), true);
        setenv("SDL_AUDIODRIVER", "alsa", true);
        source.SetClip(GetSound("SuperWheelBackground"));
        source.SetLoops(true);
        source.Play();
        // Searches read the environment: wait until none is under way.
        if (!tests::WaitUntil([] { return looksForDevices >= 2; }, [] { StepFrame(1); }) ||
            !tests::WaitUntil([] { return SDL_WasInit(SDL_INIT_AUDIO) == 0; }))
            std::exit(1);
        setenv("SDL_AUDIODRIVER", "disk", true);
        FindDevice();
        std::exit(tests::WaitUntil([] { return IsLoud(); }) ? 0 : 1);
    }

    const Ref<Node> node = Node::Make("Source");
    AudioSource& source = *node->Add<AudioSource>();
};

// Only the first search may write to the terminal that there is no device.
using AudioDeathTest = AudioTest;
TEST_F(AudioDeathTest, IsHeardAsSoonAsThereIsADevice) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    EXPECT_EXIT(StartWithoutDevice(), testing::ExitedWithCode(0),
                testing::Not(testing::ContainsRegex("Unknown PCM.*Unknown PCM")));
}

TEST_F(AudioTest, PlaysForTheLengthOfItsClip) {
    EXPECT_NEAR(GetSound("LobbyBackground")->Length(), 76.8, 0.001);
    source.Play();    // without a clip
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
    source.SetGroup(audioMixer.FindGroup("Music"));
    PlayMusic();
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
    EXPECT_TRUE(tests::WaitUntil([] { return !IsLoud(); }));    // it fades
}

TEST_F(AudioTest, SoundsGoOnWhileAnotherIsDecoded) {
    PlayMusic();
    AudioSource& other = *node->Add<AudioSource>();
    other.SetClip(std::make_shared<Sound>("assets/sounds/LobbyBackground.ogg"));    // nobody has heard this one yet
    isDecoding = mayDecode = false;
    other.Play();
    EXPECT_TRUE(tests::WaitUntil([] { return isDecoding.load(); }));
    EXPECT_TRUE(IsLoud());
}

TEST_F(AudioTest, MusicRestsWhileTheApplicationIsInTheBackground) {
    PlayMusic();
    application.SetPaused(true);
    EXPECT_FALSE(IsLoud());
    source.Play();
    EXPECT_FALSE(IsLoud());
    application.SetPaused(false);
    EXPECT_TRUE(IsLoud());
}

TEST_F(AudioTest, MusicGoesOnWhenALostDeviceIsBack) {
    AudioSource& other = *node->Add<AudioSource>();
    other.SetClip(GetSound("LobbyBackground"));
    PlayMusic();
    const int rate = Rate();
    other.Play();    // is still decoded when the device goes
    LoseDevice();
    source.SetVolume(0.5f);
    application.SetPaused(true);
    application.SetPaused(false);
    other.Stop();
    FindDevice();
    EXPECT_TRUE(tests::WaitUntil([] { return IsLoud(); }));
    EXPECT_EQ(Rate(), rate);

    LoseDevice();
    source.Stop();
    other.Play();    // a single sound is over by the time there is a device
    FindDevice();
    EXPECT_FALSE(IsLoud());
    other.SetClip(GetSound("Win"));
    other.Play();
    EXPECT_NEAR(LengthHeard(), other.Clip()->Length(), 0.05);

    LoseDevice();
    other.SetLoops(true);
    other.SetVolume(0);
    other.Play();
    other.SetVolume(1);
    FindDevice();
    EXPECT_TRUE(tests::WaitUntil([] { return IsLoud(); }));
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
