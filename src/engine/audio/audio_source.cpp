#include "engine/audio/audio_source.h"

#include <algorithm>
#include <limits>

#include "engine/base/clock.h"
#include "engine/device/application.h"
#include "engine/scene/fields.h"

namespace engine {

void AudioSource::SetClip(SoundPtr value) {
    Stop();
    clip = std::move(value);
}

void AudioSource::SetVolume(float value) {
    volume = std::clamp(value, 0.f, 1.f);
    Mix();
}

void AudioSource::SetGroup(std::shared_ptr<AudioGroup> value) {
    group = std::move(value);
    Mix();
}

void AudioSource::Play() {
    Stop();
    if (!clip || !IsActive()) return;
    _end = loops ? std::numeric_limits<double>::infinity() : clock.RealTime() + clip->Length();
    _voice.emplace(*clip, loops, Loudness());
    OnPause(application.IsPaused());
    _onMixer = audioMixer.Changed.Subscribe([this] { Mix(); });
}

void AudioSource::Stop() {
    _end = 0;
    _voice.reset();
    _onMixer.Cancel();
}

void AudioSource::OnPause(bool pause) {
    if (_voice && loops) _voice->SetPaused(pause);
}

bool AudioSource::IsPlaying() const { return clock.RealTime() < _end; }

void AudioSource::Describe(Fields& fields) {
    fields.Value("clip", clip, Need::Optional);
    fields.Value("loops", loops, Need::Optional);
    fields.Value("playsAtOnce", playsAtOnce, Need::Optional);
    fields.Value("volume", volume, Need::Optional);
    fields.Value("group", group, Need::Optional);
}

}    // namespace engine
