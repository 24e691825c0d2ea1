#include "standin/game_services.h"

#include "standin/campaigns.h"
#include "standin/notification_services.h"
#include "standin/social_services.h"

namespace standin {

void RegisterGameServices(Tessaro::MasterServiceLocator& locator) {
    using namespace Tessaro;
    locator.AddPlaceholder<ICampaignManager>(std::make_shared<NoCampaigns>());
    locator.AddPlaceholder<IPushNotificationService>(std::make_shared<PushNotifications>());
    locator.AddPlaceholder<IRemoteNotificationService>(std::make_shared<RemoteNotifications>());
    locator.AddPlaceholder<ILocalNotificationService>(std::make_shared<LocalNotifications>());
    locator.AddPlaceholder<IDeepLinkService>(std::make_shared<DeepLinks>());
    locator.AddPlaceholder<IVibrationService>(std::make_shared<Vibration>());
    locator.AddPlaceholder<ITournamentTimeManager>(std::make_shared<TournamentClock>());
}

}    // namespace standin
