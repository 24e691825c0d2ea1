#pragma once
#include "engine/base/enum_names.h"

namespace Tessaro {

// Every view that can be asked for. The numbers are keys that scene files use.
enum class ViewName {
    None = -1, LoginView = 0, SettingsView = 2, FriendsView = 3, BasicGameView = 4, BasicGameProfileViewBottom = 5,
    BasicGameProfileViewLeft = 6, BasicGameProfileViewTop = 7, BasicGameProfileViewRight = 8, BasicPopupView = 9,
    ChatView = 10, EndGamePopup = 11, LobbyView = 12, CreateTableView = 13, TableFilterView = 14, MainView = 15,
    HudView = 16, RoomSelectionView = 17, FeedbackView = 18, LegalView = 19, BanPopup = 20, LevelUp = 21,
    Leaderboard = 22, InGameCampaign = 23, RateUs = 24, SharePopUp = 25, Tile = 300, Rack = 301, PlayerStack = 302,
    RemoteStack = 303, RemoteRack = 304, PlayerPool = 305, RemotePool = 306, GoingDoublePopup = 307,
    BasicGameBase = 308, InfoBar = 309, StartGamePopup = 310, SpectatorBubble = 311, ChipOffer = 312,
    AutoCampaign = 313, TimeBonus = 314, SubPackageCampaign = 315, CheapestCampaign = 316,
    NewChipOfferCampaign = 400, NewAutoCampaignVariant1 = 401, NewAutoCampaignVariant2 = 402,
    NewAutoCampaignVariant3 = 403, NewSubPackageCampaign = 404, TransitionView = 600, LoadingView = 601,
    StoreView = 602, DailyBonusView = 603, ProfileView = 604, FriendInComingPopup = 605,
    FriendInComingNotification = 606, InviteToTablePopup = 607, InviteFromTablePopup = 608, InGameStoreView = 609,
    MenuOfferView = 612, DoubleKillView = 613, WelcomeToNewVersionView = 614, DailyBonusNewView = 615,
    NewStoreView = 616, RepublicDay = 617, TournamentLobbyView = 700, TournamentInfoView = 701,
    TournamentMatchMakeView = 702, TournamentGameBase = 703, TournamentGameView = 704, TournamentRack = 705,
    TournamentEndGameView = 706, TournamentWinView = 707, TournamentLoseView = 708, TournamentOfferView = 709,
    TournamentFinalPrizeView = 710, LoyaltyWelcomeView = 800, LoyaltyMainView = 801, LoyaltyInfoView = 802,
    LoyaltyEndMonthView = 803, LoyaltyLevelUpView = 804, Top100WinnersView = 900, Top100View = 901,
    WatchAdPopupView = 1000, FullPotPopup = 1001, GdprView = 1100, DeleteRequestView = 1101, SuspendedView = 1102,
    AgeGatePopup = 1103, FortuneWheel = 3000, FortuneWheelButton = 3001, NotificationConsentView = 3002,
    OfferWallView = 3003, OfferWallPromoView = 3004,
};

const engine::EnumNames& NamesOf(ViewName);

}  // namespace Tessaro
