#pragma once
#include <optional>
#include <string>

namespace engine {
class JsonFields;
}

namespace Vantor::Ads::Engine {

// The advertiser's picture that the game may show beside its offer of an ad.
struct BrandedHudIcon {
    std::string url, title, subtext;
    float height = 0, width = 0;

    static std::optional<BrandedHudIcon> CreateFromJSON(const std::optional<std::string>& json);
    void Describe(engine::JsonFields& fields);
};

}    // namespace Vantor::Ads::Engine
