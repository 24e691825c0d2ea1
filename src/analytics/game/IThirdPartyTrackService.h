#pragma once
#include <string>

namespace Vantor::Ads::Engine {
struct AdImpressionDetails;
struct AdRevenueDetails;
}    // namespace Vantor::Ads::Engine

namespace Tessaro {

struct LevelUpModel;
struct ProductItem;
struct WebLoginResponse;

enum class AdType { Rewarded = 0, Interstitial = 1 };

// Reports purchases, ad revenue and milestones to third-party marketing services.
struct IThirdPartyTrackService {
    virtual ~IThirdPartyTrackService() = default;
    virtual void TrackAdMonetization(AdType adType, const std::string& adSlotName,
                                     const Vantor::Ads::Engine::AdImpressionDetails& impressionDetails,
                                     const Vantor::Ads::Engine::AdRevenueDetails& adRevenueDetails) = 0;
    virtual void TrackLevelUp(const LevelUpModel& levelUpModel) = 0;
    virtual void TrackOnGameEnd() = 0;
    virtual void TrackPurchase(const ProductItem& productItem) = 0;
    virtual void TrackUserAuth(const WebLoginResponse& loginResponse) = 0;
};

}    // namespace Tessaro
