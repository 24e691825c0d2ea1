/*
 * Reads the advertiser's icon from the SDK's JSON; the names in Describe are the JSON keys, so
 * renaming one changes what is read.
 */
#include "ads/records/BrandedHudIcon.h"

#include "ads/records/SdkJson.h"

namespace Vantor::Ads::Engine {

std::optional<BrandedHudIcon> BrandedHudIcon::CreateFromJSON(const std::optional<std::string>& json) {
    return ReadSdkJson<BrandedHudIcon>(json);
}

void BrandedHudIcon::Describe(engine::JsonFields& fields) {
    fields("url", url);
    fields("title", title);
    fields("subtext", subtext);
    fields("height", height);
    fields("width", width);
}

}    // namespace Vantor::Ads::Engine
