#pragma once
#include <map>

#include "engine/async/task.h"
#include "engine/motion/tween.h"
#include "shell/audio/AudioClipsData.h"
#include "shell/audio/IAudioMixerService.h"

namespace Tessaro {

class SettingsModel;

// Plays what the clips data has, as loud as the player's settings say. All is silent again when the context changes.
class AudioController : public IAudioController, public engine::TaskOwner {
public:
    AudioController(engine::Ref<IAudioMixerService> audioMixerService, IServiceLocator& locator);

    void PlayMusic(AudioClipType type, float volume) override { static_cast<void>(StartMusic(type, volume)); }
    void PlaySfx(AudioClipType type, float volume, float delay) override { static_cast<void>(StartSfx(type, volume, delay)); }
    void StopMusic() override;
    void StopSfx(AudioClipType type) override;
    void Dispose() override;

private:
    engine::Task<engine::SoundPtr> FindClip(AudioClipType type);    // once the data is there; none when it can't be loaded
    engine::Task<> StartMusic(AudioClipType type, float volume);
    engine::Task<> StartSfx(AudioClipType type, float volume, float delay);
    void ApplySoundSetting();
    void StopAll();

    const engine::Ref<IAudioMixerService> _audioMixerService;
    const std::shared_ptr<SettingsModel> _settingsModel;
    const engine::Task<std::shared_ptr<const AudioClipsData>> _audioClips;
    using Ids = std::map<AudioClipType, std::uint64_t>;
    const std::shared_ptr<Ids> _cachedSfxIds = std::make_shared<Ids>();    // the last of each type. A delayed one may come when this is gone
    int _musicStops = 0;    // a stop is also for what still waits for the data
    std::map<AudioClipType, int> _sfxStops;
    engine::DelayedCall _start;
    std::vector<engine::Subscription> _subscriptions;
};

}  // namespace Tessaro
