#include "standin/game_services.h"

#include "standin/ad_services.h"
#include "standin/facebook.h"
#include "standin/login_flow.h"
#include "standin/notification_services.h"
#include "standin/remote_layer.h"

namespace standin {

void RegisterGameServices(Tessaro::IServiceLocator& masterLocator) {
    masterLocator.Add<Tessaro::IRemoteLayer>(std::make_shared<RemoteLayer>());
    masterLocator.Add<Tessaro::ILoginFlowFactory>(std::make_shared<LoginFlows>());
    masterLocator.Add<Tessaro::IFacebookService>(std::make_shared<Facebook>());
    masterLocator.Add<Tessaro::IRewardedAdService>(std::make_shared<RewardedAds>());
    masterLocator.Add<Tessaro::ITapJoyService>(std::make_shared<TapJoy>());
    masterLocator.Add<Tessaro::IPushNotificationService>(std::make_shared<PushNotifications>());
    masterLocator.Add<Tessaro::ILocalNotificationService>(std::make_shared<LocalNotifications>());
    masterLocator.Add<Tessaro::IDeepLinkService>(std::make_shared<DeepLinks>());
}

}  // namespace standin
