#pragma once
#include "analytics/game/FirebaseTrackService.h"
#include "analytics/game/IAppsFlyerTrackService.h"
#include "analytics/game/IThirdPartyTrackService.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

class ProductsData;
class UserModel;

// Tells the marketing services what players do. A purchase counts once it is credited, however late that is.
class ThirdPartyTrackService : public IThirdPartyTrackService {
public:
    explicit ThirdPartyTrackService(IServiceLocator& locator);

    void TrackAdMonetization(AdType adType, const std::string& adSlotName,
                             const Vantor::Ads::Engine::AdImpressionDetails& impressionDetails,
                             const Vantor::Ads::Engine::AdRevenueDetails& adRevenueDetails) override;
    void TrackLevelUp(const LevelUpModel& levelUpModel) override;
    void TrackOnGameEnd() override;
    void TrackPurchase(const ProductItem& productItem) override;
    void TrackUserAuth(const WebLoginResponse& loginResponse) override;

private:
    FirebaseTrackService _firebase;
    const std::shared_ptr<IAppsFlyerTrackService> _appsFlyer;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<ProductsData> _products;
    const engine::Subscription _onItemPurchased;
};

}    // namespace Tessaro
