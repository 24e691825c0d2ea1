#pragma once
#include <map>

#include "engine/async/task.h"
#include "engine/motion/tween.h"
#include "shell/audio/AudioClipsData.h"
#include "shell/audio/IAudioMixerService.h"

namespace Tessaro {

class SettingsModel;

// Plays the sounds of the clips data, as loud as the player's settings say. A change of context ends them.
class AudioController : public IAudioController, public engine::TaskOwner {
public:
    AudioController(engine::Ref<IAudioMixerService> audioMixerService, IServiceLocator& locator);

    void PlayMusic(AudioClipType type, float volume) override;
    void PlaySfx(AudioClipType type, float volume, float delay) override;
    void StopMusic() override;
    void StopSfx(AudioClipType type) override;
    void Dispose() override;

private:
    engine::Task<engine::SoundPtr> FindClip(AudioClipType type);    // waits for the clips data; null without it
    engine::Task<> StartMusic(AudioClipType type, float volume);
    engine::Task<> StartSfx(AudioClipType type, float volume, float delay);
    void ApplySoundSetting();
    void StopAll();

    const engine::Ref<IAudioMixerService> _audioMixerService;
    const std::shared_ptr<SettingsModel> _settingsModel;
    const engine::Task<std::shared_ptr<const AudioClipsData>> _audioClips;
    using Ids = std::map<AudioClipType, std::uint64_t>;                    // the last of each type
    const std::shared_ptr<Ids> _cachedSfxIds = std::make_shared<Ids>();    // a delayed effect may outlive this
    int _musicStops = 0;    // counts the stops, which also end music that still waits for its data
    std::map<AudioClipType, int> _sfxStops;
    engine::DelayedCall _start;
    engine::Subscription _onSound, _onContext, _onClick;
};

}    // namespace Tessaro
