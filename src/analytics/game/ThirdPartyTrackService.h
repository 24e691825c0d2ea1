#pragma once
#include "analytics/game/FirebaseTrackService.h"
#include "analytics/game/IAppsFlyerTrackService.h"
#include "analytics/game/IThirdPartyTrackService.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

class UserModel;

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
};

}    // namespace Tessaro
