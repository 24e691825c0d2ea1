#include "standin/game_services.h"

#include "standin/ad_services.h"
#include "standin/facebook.h"
#include "standin/login_flow.h"
#include "standin/notification_services.h"
#include "standin/remote_layer.h"

namespace standin {

void RegisterGameServices(Tessaro::MasterServiceLocator& masterLocator) {
    Tessaro::ContextServiceLocator locator(Tessaro::ContextInitializerType::Master, masterLocator);
    locator.Add<Tessaro::IRemoteLayer>(std::make_shared<RemoteLayer>());
    locator.Add<Tessaro::ILoginFlowFactory>(std::make_shared<LoginFlows>());
    locator.Add<Tessaro::IFacebookService>(std::make_shared<Facebook>());
    locator.Add<Tessaro::IRewardedAdService>(std::make_shared<RewardedAds>());
    locator.Add<Tessaro::ITapJoyService>(std::make_shared<TapJoy>());
    locator.Add<Tessaro::IPushNotificationService>(std::make_shared<PushNotifications>());
    locator.Add<Tessaro::ILocalNotificationService>(std::make_shared<LocalNotifications>());
    locator.Add<Tessaro::IDeepLinkService>(std::make_shared<DeepLinks>());
}

}  // namespace standin
