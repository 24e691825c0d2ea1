#pragma once
#include <cstdint>
#include <optional>
#include <string>

namespace Tessaro {

// What the player did, in the words of the analytics: `{.Counter = "click", .Kingdom = "lobby", .Genus = genus}`. A
// text left out is sent empty; one set to std::nullopt isn't sent.
struct AnalyticsEvent {
    using OptionalText = std::optional<std::string>;

    OptionalText Counter = std::nullopt;    // without one the event is never sent
    OptionalText Kingdom = "", Phylum = "", Class = "", Family = "", Genus = "";
    std::int64_t Value = 0;
    OptionalText Attribute = "";

    static AnalyticsEvent Empty() { return {.Counter = ""}; }
    bool IsEmpty() const { return *this == Empty(); }
    std::string ToString() const;
    bool operator==(const AnalyticsEvent&) const = default;
};

}    // namespace Tessaro
