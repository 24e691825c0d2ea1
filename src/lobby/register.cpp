#include "lobby/register.h"

#include "lobby/info_bar/InfoBarView.h"
#include "lobby/announcements/FullPotPopupView.h"
#include "lobby/announcements/LevelUpView.h"
#include "lobby/announcements/RepublicDayAnnouncementPopup.h"
#include "lobby/announcements/WelcomeToNewVersionView.h"
#include "lobby/feedback/FeedbackPopupView.h"
#include "lobby/feedback/RateUsView.h"
#include "lobby/notifications/NotificationConsentPopupView.h"
#include "lobby/settings/SettingsView.h"

namespace Tessaro {

void RegisterLobby(engine::ComponentCatalogue& catalogue) {
    catalogue.Add<FeedbackPopupView>("FeedbackPopupView");
    catalogue.Add<FullPotPopupView>("FullPotPopupView");
    catalogue.Add<InfoBarView>("InfoBarView");
    catalogue.Add<LevelUpView>("LevelUpView");
    catalogue.Add<NotificationConsentPopupView>("NotificationConsentPopupView");
    catalogue.Add<RateUsView>("RateUsView");
    catalogue.Add<RepublicDayAnnouncementPopup>("RepublicDayAnnouncementPopup");
    catalogue.Add<SettingsView>("SettingsView");
    catalogue.Add<WelcomeToNewVersionView>("WelcomeToNewVersionView");
}

}    // namespace Tessaro
