#pragma once
#include <optional>

#include "engine/audio/audio_mixer.h"
#include "engine/audio/sound.h"
#include "engine/scene/component.h"

namespace engine {

// Plays one sound at a time, by real time. Hiding its node ends it. What loops pauses while the application is in the
// background; a single sound may be a call to come back.
class AudioSource : public Component {
public:
    const SoundPtr& Clip() const { return clip; }
    void SetClip(SoundPtr value);                        // ends the old one
    void SetLoops(bool value) { loops = value; }         // from the next start on
    void SetVolume(float value);                         // 0 to 1
    void SetGroup(std::shared_ptr<AudioGroup> value);    // null: full volume

    void Play();    // from the start. Nothing on a hidden node
    void Stop();
    bool IsPlaying() const;

    void OnEnabled() override {
        if (playsAtOnce) Play();
    }
    void OnDisabled() override { Stop(); }
    void OnPause(bool pause) override;
    void Describe(Fields& fields) override;

private:
    float Loudness() const { return volume * (group ? group->Factor() : 1); }
    void Mix() {
        if (_voice) _voice->SetVolume(Loudness());
    }

    SoundPtr clip;
    bool loops = false, playsAtOnce = false;
    float volume = 1;
    std::shared_ptr<AudioGroup> group;

    double _end = 0;    // in real time, so that it is the same without a sound device
    std::optional<Voice> _voice;
    Subscription _onMixer;
};

}    // namespace engine
