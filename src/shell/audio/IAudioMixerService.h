#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "engine/audio/sound.h"

namespace Tessaro {

// One piece of music, and a few short sounds side by side, each known by an id. Volumes are 0 to 1.
struct IAudioMixerService {
    using Callback = std::function<void(std::uint64_t)>;    // gets the id of an effect; 0 when it isn't heard

    virtual ~IAudioMixerService() = default;
    virtual void PlayMusic(const engine::SoundPtr& clip, float volume) = 0;
    virtual std::uint64_t PlaySfx(const std::string& track, const engine::SoundPtr& clip, float volume) = 0;
    virtual void PlaySfxWithDelay(float delay, const std::string& track, const engine::SoundPtr& clip, float volume,
                                  Callback callback) = 0;
    virtual void StopSfx(std::uint64_t id) = 0;
    virtual void StopMusic() = 0;
    virtual float MusicVolume() const = 0;
    virtual void SetMusicVolume(float value) = 0;
    virtual float SfxVolume() const = 0;
    virtual void SetSfxVolume(float value) = 0;
};

}    // namespace Tessaro
