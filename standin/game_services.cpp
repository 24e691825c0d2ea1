#include "standin/game_services.h"

#include "standin/ad_services.h"
#include "standin/analytics.h"
#include "standin/experiments.h"
#include "standin/facebook.h"
#include "standin/gifts.h"
#include "standin/login_flow.h"
#include "standin/notification_services.h"
#include "standin/social_services.h"

namespace standin {

void RegisterGameServices(Tessaro::MasterServiceLocator& masterLocator) {
    Tessaro::ContextServiceLocator locator(Tessaro::ContextInitializerType::Master, masterLocator);
    locator.Add<Tessaro::ILoginFlowFactory>(std::make_shared<LoginFlows>());
    locator.Add<Tessaro::IFacebookService>(std::make_shared<Facebook>());
    locator.Add<Tessaro::IRewardedAdService>(std::make_shared<RewardedAds>());
    locator.Add<Tessaro::IInterstitialAdService>(std::make_shared<InterstitialAds>());
    locator.Add<Tessaro::ITapJoyService>(std::make_shared<TapJoy>());
    locator.Add<Tessaro::IPushNotificationService>(std::make_shared<PushNotifications>());
    locator.Add<Tessaro::ILocalNotificationService>(std::make_shared<LocalNotifications>());
    locator.Add<Tessaro::IDeepLinkService>(std::make_shared<DeepLinks>());
    locator.Add<Tessaro::IOptimizationService>(std::make_shared<Experiments>());
    locator.Add<Tessaro::IVibrationService>(std::make_shared<Vibration>());
    locator.Add<Tessaro::IThirdPartyTrackService>(std::make_shared<ThirdPartyTracking>());
    locator.Add<Tessaro::IGiftInfoProvider>(std::make_shared<Gifts>());
    locator.Add<Tessaro::IGiftSpriteProvider>(std::make_shared<GiftPictures>());
    locator.Add<Tessaro::IGiftAnimationController>(std::make_shared<GiftFlights>());
    locator.Add<Tessaro::ITrackService>(std::make_shared<Tracks>());
    locator.Add<Tessaro::IAchievementInfoProvider>(std::make_shared<Achievements>());
    locator.Add<Tessaro::ITournamentTimeManager>(std::make_shared<TournamentClock>());
    locator.Add<Tessaro::IProfileService>(std::make_shared<Profiles>());
    locator.Add<Tessaro::IProfileViewDataBuilder>(std::make_shared<ProfileTexts>());
}

}    // namespace standin
