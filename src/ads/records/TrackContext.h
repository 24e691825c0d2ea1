#pragma once
#include <optional>
#include <string>

namespace Vantor::Ads::Engine {

// A tracking call as the SDK's message spells it.
struct TrackCall {
    std::string counter, kingdom, phylum, clazz, family, genus, value, milestone;
};

// A TrackCall for listeners, in which empty texts are absent.
struct TrackContext {
    explicit TrackContext(const TrackCall& call);
    std::string ToString() const;

    std::optional<std::string> Counter, Kingdom, Phylum, Clazz, Family, Genus, Value, Milestone;
};

}    // namespace Vantor::Ads::Engine
