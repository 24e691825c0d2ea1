#include "lobby/register.h"

#include "lobby/announcements/FullPotPopupView.h"
#include "lobby/announcements/LevelUpView.h"
#include "lobby/announcements/RepublicDayAnnouncementPopup.h"
#include "lobby/announcements/WelcomeToNewVersionView.h"
#include "lobby/feedback/FeedbackPopupView.h"
#include "lobby/feedback/RateUsView.h"
#include "lobby/home/views/CrossPromoPallaroRoomCard.h"
#include "lobby/home/views/MainView.h"
#include "lobby/home/views/TournamentRoomCard.h"
#include "lobby/hud/HudView.h"
#include "lobby/info_bar/InfoBarView.h"
#include "lobby/notifications/NotificationConsentPopupView.h"
#include "lobby/settings/SettingsView.h"

namespace Tessaro {

void RegisterLobby(engine::ComponentCatalogue& catalogue) {
    catalogue.Add<CrossPromoPallaroRoomCard>("CrossPromoPallaroRoomCard");
    catalogue.Add<FeedbackPopupView>("FeedbackPopupView");
    catalogue.Add<FullPotPopupView>("FullPotPopupView");
    catalogue.Add<HudView>("HudView");
    catalogue.Add<InfoBarView>("InfoBarView");
    catalogue.Add<LevelUpView>("LevelUpView");
    catalogue.Add<MainView>("MainView");
    catalogue.Add<NotificationConsentPopupView>("NotificationConsentPopupView");
    catalogue.Add<RateUsView>("RateUsView");
    catalogue.Add<RepublicDayAnnouncementPopup>("RepublicDayAnnouncementPopup");
    catalogue.Add<RoomCard>("RoomCard");
    catalogue.Add<RoomsScrollView>("RoomsScrollView");
    catalogue.Add<SettingsView>("SettingsView");
    catalogue.Add<TournamentRoomCard>("TournamentRoomCard");
    catalogue.Add<WelcomeToNewVersionView>("WelcomeToNewVersionView");
}

}    // namespace Tessaro
