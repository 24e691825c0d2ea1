#include "standin/game_services.h"

#include "standin/campaigns.h"
#include "standin/gifts.h"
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
    locator.AddPlaceholder<IGiftInfoProvider>(std::make_shared<Gifts>());
    locator.AddPlaceholder<IGiftSpriteProvider>(std::make_shared<GiftPictures>());
    locator.AddPlaceholder<IGiftAnimationController>(std::make_shared<GiftFlights>());
    locator.AddPlaceholder<IAchievementInfoProvider>(std::make_shared<Achievements>());
    locator.AddPlaceholder<IProfileService>(std::make_shared<Profiles>());
    locator.AddPlaceholder<IProfileViewDataBuilder>(std::make_shared<ProfileTexts>());
}

}    // namespace standin
