#include "app/menu/SettingsControllers.h"

#include "app/contexts/MenuContext.h"
#include "lobby/announcements/FullPotPopupController.h"
#include "lobby/announcements/LevelUpController.h"
#include "lobby/announcements/RepublicDayAnnouncementController.h"
#include "lobby/announcements/WelcomeToNewVersionController.h"
#include "lobby/feedback/FeedbackController.h"
#include "lobby/feedback/RateUsController.h"
#include "lobby/notifications/NotificationConsentPopupController.h"
#include "lobby/settings/SettingsController.h"

namespace Tessaro {

void CreateSettingsController(MenuContext& menu) { menu.Make<SettingsController, ISettingsController>(); }

void CreateFeedbackController(MenuContext& menu) {
    menu.Make<FeedbackController, IFeedbackController>(/*isAuthenticated=*/true);
}

void CreateLevelUpController(MenuContext& menu) { menu.Make<LevelUpController, ILevelUpController>(); }

void CreateRateUsController(MenuContext& menu) { menu.Make<RateUsController, IRateUsController>(); }

void CreateWelcomeToNewVersionController(MenuContext& menu) {
    menu.Make<WelcomeToNewVersionController, IWelcomeToNewVersionController>();
}

void CreateFullPotPopupController(MenuContext& menu) { menu.Make<FullPotPopupController, IFullPotPopupController>(); }

void CreateNotificationConsentPopupController(MenuContext& menu) {
    menu.Make<NotificationConsentPopupController, INotificationConsentPopupController>();
}

void CreateRepublicDayAnnouncementController(MenuContext& menu) {
    menu.Make<RepublicDayAnnouncementController, IRepublicDayAnnouncementController>();
}

}    // namespace Tessaro
