#include "analytics/game/ThirdPartyTrackService.h"

#include "ads/records/AdImpressionData.h"
#include "engine/base/number_text.h"
#include "lobby/models/LevelUpModel.h"
#include "server_link/models/UserModel.h"
#include "store/billing/IBillingService.h"
#include "store/models/ProductsData.h"
#include "web_api/models/ProductItem.h"
#include "web_api/responses/WebLoginResponse.h"

namespace Tessaro {

static constexpr int MilestoneLevels[] = {3, 5, 10, 20};

ThirdPartyTrackService::ThirdPartyTrackService(IServiceLocator& locator)
    : _firebase(locator.Require<IPrefs>())
    , _appsFlyer(locator.Require<IAppsFlyerTrackService>())
    , _userModel(locator.Require<UserModel>())
    , _products(locator.Require<ProductsData>())
    , _onItemPurchased(locator.Require<IBillingService>()->OnItemPurchased.Subscribe([this](const std::string& id) {
        if (const auto product = _products->Find(id).Item) TrackPurchase(*product);
    })) {}

void ThirdPartyTrackService::TrackAdMonetization(AdType adType, const std::string& adSlotName,
                                                 const Vantor::Ads::Engine::AdImpressionDetails& impressionDetails,
                                                 const Vantor::Ads::Engine::AdRevenueDetails& adRevenueDetails) {
    _firebase.TrackAdMonetization({.AdSource = impressionDetails.network,
                                   .AdUnit = adSlotName,
                                   .Revenue = adRevenueDetails.revenue,
                                   .CurrencyCode = adRevenueDetails.currencyType,
                                   .AdFormat = adType == AdType::Rewarded ? "rewarded" : "interstitial"});
    _appsFlyer->TrackAdMonetization(engine::NumberText(adRevenueDetails.revenue), adRevenueDetails.currencyType);
}

void ThirdPartyTrackService::TrackLevelUp(const LevelUpModel& levelUpModel) {
    if (!std::ranges::count(MilestoneLevels, levelUpModel.Level)) return;
    const std::string name = "level" + std::to_string(levelUpModel.Level) + "_reach";
    _firebase.TrackLevel(name);
    _appsFlyer->TrackEvent(name);
}

void ThirdPartyTrackService::TrackOnGameEnd() {
    _firebase.TrackFirstGameEnd();
    _appsFlyer->TrackEventOnce("first_game_end", _userModel->UserId);
}

void ThirdPartyTrackService::TrackPurchase(const ProductItem& productItem) {
    _appsFlyer->TrackPurchase("purchase", productItem.PriceTaxonomyForAppsflyer(), productItem.Currency(),
                              productItem.ProductId);
}

void ThirdPartyTrackService::TrackUserAuth(const WebLoginResponse& loginResponse) {
    const std::string userId = std::to_string(loginResponse.UserInfo.Uid);
    _firebase.TrackUserAuth(userId);
    _appsFlyer->OnUserAuthenticated("login", std::to_string(loginResponse.VantorInfo.Kesh), userId);
}

}    // namespace Tessaro
