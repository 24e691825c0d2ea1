#pragma once
#include <cstdint>

namespace Vantor::Ads::Engine {

inline constexpr std::int32_t DefaultMaxAdWidth = -1, DefaultMaxAdHeight = -1;    // no limit

// Where the SDK draws an ad, in pixels of the screen.
struct AdArea {
    std::int32_t X = 0, Y = 0, Width = 0, Height = 0;
    bool operator==(const AdArea&) const = default;
};

struct BannerPlace {
    AdArea Area;
    std::int32_t BannerWidth = 0, BannerHeight = 0;    // standard size, before scaling by the screen's density
    bool operator==(const BannerPlace&) const = default;
};

}    // namespace Vantor::Ads::Engine
