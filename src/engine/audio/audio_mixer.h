#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/event.h"

namespace engine {

// Sounds that get louder and softer together.
struct AudioGroup {
    std::string name;
    float decibels = 0;
    float Factor() const;    // 0 to 1
};

// Each group has a parameter for its volume, "MusicVolume" for "Music": -80 dB, which is silence, to 0.
class AudioMixer {
public:
    explicit AudioMixer(std::vector<std::string> groups);
    std::shared_ptr<AudioGroup> FindGroup(std::string_view name) const;

    bool SetParameter(std::string_view name, float value);    // false for an unknown name
    float Parameter(std::string_view name) const;

    Event<> Changed;

private:
    AudioGroup* GroupOf(std::string_view parameter) const;
    std::vector<std::shared_ptr<AudioGroup>> _groups;
};

inline AudioMixer audioMixer({"Music", "Sfx"});

// In a view file: a group by its name, and the mixer as "Main".
void FromField(std::string_view text, std::shared_ptr<AudioGroup>& group);
void FromField(std::string_view text, AudioMixer*& mixer);

}    // namespace engine
