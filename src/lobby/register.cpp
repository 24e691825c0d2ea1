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
#include "lobby/invitations/views/InvitatePlayerInfoView.h"
#include "lobby/invitations/views/InviteFromTableView.h"
#include "lobby/invitations/views/InvitePlayerCellView.h"
#include "lobby/invitations/views/InviteToTableView.h"
#include "lobby/invite_links/InvitePopUpView.h"
#include "lobby/notifications/NotificationConsentPopupView.h"
#include "lobby/rooms/views/CreateTableView.h"
#include "lobby/rooms/views/LobbyView.h"
#include "lobby/rooms/views/RoomEmblem.h"
#include "lobby/rooms/views/RoomListItem.h"
#include "lobby/rooms/views/RoomSummaryView.h"
#include "lobby/rooms/views/TableFilterView.h"
#include "lobby/rooms/views/TableProfileViewEntry.h"
#include "lobby/rooms/views/TableViewEntry.h"
#include "lobby/settings/SettingsView.h"

namespace Tessaro {

static void RegisterRooms(engine::ComponentCatalogue& catalogue) {
    catalogue.Add<CreateTableView>("CreateTableView");
    catalogue.Add<LobbyView>("LobbyView");
    catalogue.Add<RoomEmblem>("RoomEmblem");
    catalogue.Add<RoomListItem>("RoomListItem");
    catalogue.Add<RoomSummaryView>("RoomSummaryView");
    catalogue.Add<TableFilterView>("TableFilterView");
    catalogue.Add<TableProfileViewEntry>("TableProfileViewEntry");
    catalogue.Add<TableViewEntry>("TableViewEntry");
}

static void RegisterInvitations(engine::ComponentCatalogue& catalogue) {
    catalogue.Add<InvitatePlayerInfoView>("InvitatePlayerInfoView");
    catalogue.Add<InviteFromTableView>("InviteFromTableView");
    catalogue.Add<InvitePlayerCellView>("InvitePlayerCellView");
    catalogue.Add<InviteToTableView>("InviteToTableView");
    catalogue.Add<InvitePopUpView>("InvitePopUpView");
}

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
    RegisterRooms(catalogue);
    RegisterInvitations(catalogue);
}

}    // namespace Tessaro
