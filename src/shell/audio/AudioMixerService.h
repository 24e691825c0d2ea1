#pragma once
#include <vector>

#include "engine/audio/audio_source.h"
#include "shell/audio/IAudioMixerService.h"

namespace Tessaro {

// Without a mixer everything is silent.
class AudioMixerService : public engine::Component, public IAudioMixerService {
public:
    void PlayMusic(const engine::SoundPtr& clip, float volume) override;
    std::uint64_t PlaySfx(const std::string& track, const engine::SoundPtr& clip, float volume) override;
    void PlaySfxWithDelay(float delay, const std::string& track, const engine::SoundPtr& clip, float volume,
                          Callback callback) override;
    void StopSfx(std::uint64_t id) override;
    void StopMusic() override;
    float MusicVolume() const override { return _musicVolume; }
    void SetMusicVolume(float value) override;
    float SfxVolume() const override { return _sfxVolume; }
    void SetSfxVolume(float value) override;

    void OnCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    struct AudioPoolItem {
        engine::Ref<engine::AudioSource> source;
        std::uint64_t Id = 0;    // of the sound it plays; 0 when free
    };

    engine::Ref<engine::AudioSource> MakeSource(const char* name);
    void SetVolume(const char* parameter, float value);
    engine::Routine StopAtEnd(std::uint64_t id, double seconds);
    engine::Routine PlayLater(float delay, std::string track, engine::SoundPtr clip, float volume, Callback callback);

    engine::AudioMixer* audioMixer = nullptr;
    int sfxPoolSize = 0;

    engine::Ref<engine::AudioSource> _musicAudioSource;
    std::vector<AudioPoolItem> _audioPool;
    std::uint64_t _idCounter = 0;
    float _musicVolume = 1, _sfxVolume = 1;
};

}    // namespace Tessaro
