#include "shell/audio/AudioMixerService.h"

#include <algorithm>

#include "engine/scene/fields.h"

namespace Tessaro {
namespace {

constexpr const char* MusicGroup = "Music";

void StartSource(engine::AudioSource& source, const engine::SoundPtr& clip, float volume) {
    source.SetClip(clip);
    source.SetVolume(volume);
    source.GetNode().SetActive(true);
    source.Play();
}

void StopSource(engine::AudioSource& source) {
    source.SetClip(nullptr);
    source.GetNode().SetActive(false);
}

}    // namespace

void AudioMixerService::Describe(engine::Fields& fields) {
    fields.Value("audioMixer", audioMixer, engine::Need::Optional);
    fields.Value("sfxPoolSize", sfxPoolSize);
}

void AudioMixerService::OnCreated() {
    if (!audioMixer) return;
    _musicAudioSource = MakeSource("Music Source");
    _musicAudioSource->SetGroup(audioMixer->FindGroup(MusicGroup));
    _musicAudioSource->SetLoops(true);
    for (int i = 0; i < sfxPoolSize; ++i) _audioPool.push_back({MakeSource("SFx Source")});
}

engine::Ref<engine::AudioSource> AudioMixerService::MakeSource(const char* name) {
    const auto node = engine::Node::Make(name, &GetNode());
    node->SetActive(false);
    return node->Add<engine::AudioSource>();
}

void AudioMixerService::SetMusicVolume(float value) { SetVolume("MusicVolume", _musicVolume = value); }
void AudioMixerService::SetSfxVolume(float value) { SetVolume("SfxVolume", _sfxVolume = value); }

void AudioMixerService::SetVolume(const char* parameter, float value) {
    constexpr float muteValue = -80;    // decibels
    if (audioMixer) audioMixer->SetParameter(parameter, muteValue * (1 - std::clamp(value, 0.f, 1.f)));
}

void AudioMixerService::PlayMusic(const engine::SoundPtr& clip, float volume) {
    if (clip && _musicAudioSource) StartSource(*_musicAudioSource, clip, volume);
}

void AudioMixerService::StopMusic() {
    if (_musicAudioSource) StopSource(*_musicAudioSource);
}

std::uint64_t AudioMixerService::PlaySfx(const std::string& track, const engine::SoundPtr& clip, float volume) {
    const auto group = audioMixer && track != MusicGroup ? audioMixer->FindGroup(track) : nullptr;
    const auto item = std::find_if(_audioPool.begin(), _audioPool.end(), [](const auto& item) { return item.Id == 0; });
    if (!group || !clip || volume == 0 || item == _audioPool.end()) return 0;
    item->Id = ++_idCounter;
    item->source->SetGroup(group);
    StartSource(*item->source, clip, volume);
    StartRoutine(StopAtEnd(item->Id, clip->Length()));
    return item->Id;
}

engine::Routine AudioMixerService::StopAtEnd(std::uint64_t id, double seconds) {
    co_await engine::RealSeconds{seconds};
    StopSfx(id);
}

void AudioMixerService::StopSfx(std::uint64_t id) {
    for (AudioPoolItem& item : _audioPool)
        if (id != 0 && item.Id == id) {
            item.Id = 0;
            StopSource(*item.source);
        }
}

void AudioMixerService::PlaySfxWithDelay(float delay, const std::string& track, const engine::SoundPtr& clip,
                                         float volume, Callback callback) {
    StartRoutine(PlayLater(delay, track, clip, volume, std::move(callback)));
}

engine::Routine AudioMixerService::PlayLater(float delay, std::string track, engine::SoundPtr clip, float volume,
                                             Callback callback) {
    co_await engine::Seconds{delay};
    callback(PlaySfx(track, clip, volume));
}

}    // namespace Tessaro
