#include "engine/audio/audio_mixer.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/fields.h"

namespace engine {

constexpr float Silence = -80;

float AudioGroup::Factor() const { return decibels <= Silence ? 0 : std::pow(10.f, decibels / 20); }

AudioMixer::AudioMixer(std::vector<std::string> groups) {
    for (std::string& name : groups) _groups.push_back(std::make_shared<AudioGroup>(AudioGroup{std::move(name), 0}));
}

std::shared_ptr<AudioGroup> AudioMixer::FindGroup(std::string_view name) const {
    const auto found =
        std::find_if(_groups.begin(), _groups.end(), [name](const auto& group) { return group->name == name; });
    return found == _groups.end() ? nullptr : *found;
}

AudioGroup* AudioMixer::GroupOf(std::string_view parameter) const {
    constexpr std::string_view ending = "Volume";
    return parameter.ends_with(ending) ? FindGroup(parameter.substr(0, parameter.size() - ending.size())).get()
                                       : nullptr;
}

bool AudioMixer::SetParameter(std::string_view name, float value) {
    AudioGroup* group = GroupOf(name);
    if (!group) return false;
    group->decibels = std::clamp(value, Silence, 0.f);
    Changed.Raise();
    return true;
}

float AudioMixer::Parameter(std::string_view name) const {
    const AudioGroup* group = GroupOf(name);
    return group ? group->decibels : 0;
}

void FromField(std::string_view text, std::shared_ptr<AudioGroup>& group) {
    group = audioMixer.FindGroup(text);
    if (!group) throw FieldError("the mixer has no group " + std::string(text));
}

void FromField(std::string_view text, AudioMixer*& mixer) {
    if (text != "Main") throw FieldError("there is no mixer " + std::string(text));
    mixer = &audioMixer;
}

}    // namespace engine
