#pragma once
#include <vector>

#include "engine/audio/sound.h"
#include "engine/scene/fields.h"
#include "shell/audio/IAudioController.h"

namespace Tessaro {

struct AudioClipEntry {
    Tessaro::AudioClipType AudioClipType = {};
    engine::SoundPtr AudioClip;

    void Describe(engine::Fields& fields) {
        fields.Value("type", AudioClipType);
        fields.Value("clip", AudioClip);
    }
};

// Which sound is played for what; data only.
class AudioClipsData : public engine::Component {
public:
    std::vector<AudioClipEntry> AudioClipEntries;

    engine::SoundPtr Find(AudioClipType type) const {
        for (const AudioClipEntry& entry : AudioClipEntries)
            if (entry.AudioClipType == type) return entry.AudioClip;
        return nullptr;
    }
    void Describe(engine::Fields& fields) override { fields.Records("entry", AudioClipEntries); }
};

}    // namespace Tessaro
