/*
 * Tests sound from the mixer up to the controller that reacts to settings, context changes and
 * button clicks. The fixture loads a node with a mixer service and fills a service locator with
 * what the controller looks up. Heard lists the clips playing under that node, and StepFrame moves
 * time on so that sounds begin and end. Volumes are read from the engine's shared mixer, apart
 * from what is playing.
 */
#include <filesystem>

#include "engine/assets/assets.h"
#include "lobby/models/SettingsModel.h"
#include "shell/audio/AudioController.h"
#include "shell/audio/AudioMixerService.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/events/TweenTimingManager.h"
#include "shell/locator/ServiceLocator.h"
#include "shell/register.h"
#include "shell/ui/ButtonBase.h"
#include "tests/engine/ui/ui_fixture.h"
#include "tests/support/fakes/context.h"

namespace Tessaro {
namespace {

using engine::audioMixer, engine::GetSound, engine::StepFrame;
using namespace Meridane::ServiceLocating;
using enum AudioClipType;

class Audio : public tests::UiTest {
protected:
    Audio() {
        // Registered before Load, since the markup names a shell component. Its pool of four
        // sources is the limit that the first test runs into.
        RegisterShell(engine::components);
        node = &Load(R"(<node><AudioMixerService audioMixer="Main" sfxPoolSize="4"/></node>)");
        locator->Add<SettingsModel>(settings);
        locator->Add<ITimingManager>(std::make_shared<TweenTimingManager>());
        locator->Add<ITransitionManager>(transitions);
    }
    ~Audio() override {
        // The mixer's parameters outlive the fixture, so both volumes go back to full for the next
        // test.
        mixer().SetMusicVolume(1);
        mixer().SetSfxVolume(1);
    }

    AudioMixerService& mixer() const { return *node->Get<AudioMixerService>(); }
    std::string Heard() const {    // the music first, then by source
        std::string names;
        for (const engine::AudioSource* source : node->GetAllInChildren<engine::AudioSource>()) {
            if (!source->IsPlaying()) continue;
            const std::filesystem::path file = source->Clip()->Path();
            names += (names.empty() ? "" : " ") + file.stem().string();
        }
        return names;
    }

    engine::Node* node;
    const std::shared_ptr<SettingsModel> settings = std::make_shared<SettingsModel>();
    const std::shared_ptr<ITransitionManager> transitions = std::make_shared<fakes::Transitions>();
    // Has to stay above the locator, whose initializer uses it; members are initialized in the
    // order they are declared.
    DictionaryServiceLocator<ContextInitializerType> services;
    const std::shared_ptr<IServiceLocator> locator =
        std::make_shared<ContextBoundServiceLocator<ContextInitializerType>>(ContextInitializerType::Master, services);
};

TEST_F(Audio, PlaysAsManyEffectsAsItHasSources) {
    const auto win = GetSound("Win"), coins = GetSound("Coins");    // 2.8 and 0.8 seconds
    // An id of 0 means that nothing was played. These four refusals use up no id, so the first
    // real effect below still gets 1.
    EXPECT_EQ(mixer().PlaySfx("Music", win, 1), 0);
    EXPECT_EQ(mixer().PlaySfx("Voices", win, 1), 0);
    EXPECT_EQ(mixer().PlaySfx("Sfx", /*clip=*/nullptr, 1), 0);
    EXPECT_EQ(mixer().PlaySfx("Sfx", win, 0), 0);
    for (std::uint64_t id = 1; id <= 4; ++id) EXPECT_EQ(mixer().PlaySfx("Sfx", id == 2 ? coins : win, 1), id);
    // All four sources are busy, so a fifth effect is refused instead of cutting one off.
    EXPECT_EQ(mixer().PlaySfx("Sfx", win, 1), 0);
    StepFrame(0.7);
    EXPECT_EQ(Heard(), "Win Coins Win Win");
    // Now 0.9 seconds have passed and the 0.8 seconds of Coins are over, so its source is free for
    // the next effect.
    StepFrame(0.2);
    EXPECT_EQ(mixer().PlaySfx("Sfx", coins, 1), 5);
    // Id 2 used the source that now plays id 5. Stopping the old id must not silence the new
    // sound, as the Coins heard below shows.
    mixer().StopSfx(2);    // has ended
    mixer().StopSfx(3);
    EXPECT_EQ(Heard(), "Win Coins Win");
    std::uint64_t late = 0;
    mixer().PlaySfxWithDelay(0.5, "Sfx", coins, 1, [&](std::uint64_t id) { late = id; });
    StepFrame(0.4);
    // A delayed effect gets its id when it starts, not when it is ordered: nothing after 0.4
    // seconds, then 6 after 0.6.
    EXPECT_EQ(late, 0);
    StepFrame(0.2);
    EXPECT_EQ(late, 6);
    EXPECT_EQ(Heard(), "Win Coins Coins Win");
}

TEST_F(Audio, VolumesAreDecibelsBelow) {
    // Between 0 and 1 the level rises evenly by 80 decibels, so 0.25 gives -80 + 20 = -60. Volumes
    // outside that range are held to its ends in decibels, but MusicVolume still returns the
    // number that was set.
    const std::pair<float, float> cases[] = {{-1, -80}, {0, -80}, {0.25, -60}, {0.5, -40}, {1, 0}, {3, 0}};
    for (const auto& [volume, decibels] : cases) {
        mixer().SetMusicVolume(volume);
        EXPECT_EQ(mixer().MusicVolume(), volume);
        EXPECT_FLOAT_EQ(audioMixer.Parameter("MusicVolume"), decibels);
    }
}

TEST_F(Audio, FollowsTheSettingsTheContextAndEveryButton) {
    settings->SetIsSoundActive(false);
    AudioController audio(node->Get<AudioMixerService>(), *locator);
    // Both requests come before their clips are loaded. StopMusic cancels the waiting music, while
    // the effect still starts once its clip is there.
    audio.PlayMusic(LobbyBackground, 1);
    audio.PlaySfx(Win, 1, 0);
    audio.StopMusic();    // the clips aren't there yet
    StepFrame(0.5);
    EXPECT_EQ(Heard(), "Win");
    StepFrame(0.6);
    // Switching sound off lowers the volume and doesn't stop the sources, which is why Win was
    // listed as playing.
    EXPECT_EQ(audioMixer.Parameter("SfxVolume"), -80);
    settings->SetIsSoundActive(true);
    EXPECT_EQ(audioMixer.Parameter("SfxVolume"), 0);
    EXPECT_EQ(audioMixer.Parameter("MusicVolume"), 0);

    audio.PlayMusic(LobbyBackground, 1);
    audio.PlayMusic(SuperWheelBackground, 0.3f);
    audio.PlaySfx(Win, 1, 0);
    audio.PlaySfx(MyTurn, 1, 0.5);
    StepFrame(0.6);
    // The second music replaced the first. One Win is still left from the beginning, 1.7 of its
    // 2.8 seconds in, and MyTurn has just passed its delay of 0.5.
    EXPECT_EQ(Heard(), "SuperWheelBackground Win Win MyTurn");
    audio.StopSfx(Win);    // the later one
    audio.StopSfx(MyTurn);
    EXPECT_EQ(Heard(), "SuperWheelBackground Win");
    ButtonBase::OnButtonClicked.Raise();
    EXPECT_EQ(Heard(), "SuperWheelBackground Win ButtonClick");
    fakes::Context context;
    transitions->OnContextChanged.Raise(context);
    // No time has passed, so it is the change of context that ends the music and the click; Win
    // plays on.
    EXPECT_EQ(Heard(), "Win");

    audio.Dispose();
    audio.Dispose();
    // After Dispose a click makes no new sound, and what was already playing isn't cut off.
    ButtonBase::OnButtonClicked.Raise();
    EXPECT_EQ(Heard(), "Win");
}

TEST_F(Audio, HasASoundForEverything) {
    const auto loading = engine::LoadAsset<AudioClipsData>("AudioClipsData");
    // Lets the loading finish, since the result is read right after it.
    StepFrame(0);
    // Goes through the members of the enum itself, so a new one without a clip fails here under
    // its own name.
    for (const auto& member : NamesOf(AudioClipType()).Members())
        EXPECT_TRUE(loading.Result()->Find(static_cast<AudioClipType>(member.value))) << member.name;
}

}    // namespace
}    // namespace Tessaro
