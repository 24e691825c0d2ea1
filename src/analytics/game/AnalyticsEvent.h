#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <utility>

namespace Tessaro {

// What the player did, in the words of the analytics. A text that is missing isn't sent; an empty one is.
struct AnalyticsEvent {
    using Text = std::optional<std::string>;

    Text Counter;    // without one it is never sent
    std::int64_t Value = 0;
    Text Attribute, Kingdom, Phylum, Class, Family, Genus;

    AnalyticsEvent() = default;
    AnalyticsEvent(Text counter, Text kingdom, Text phylum, Text class_, Text family, Text genus, std::int64_t value,
                   Text attribute)
        : Counter(std::move(counter))
        , Value(value)
        , Attribute(std::move(attribute))
        , Kingdom(std::move(kingdom))
        , Phylum(std::move(phylum))
        , Class(std::move(class_))
        , Family(std::move(family))
        , Genus(std::move(genus)) {}

    static AnalyticsEvent Empty() { return {"", "", "", "", "", "", 0, ""}; }
    bool IsEmpty() const { return *this == Empty(); }
    std::string ToString() const;
    bool operator==(const AnalyticsEvent&) const = default;
};

}    // namespace Tessaro
