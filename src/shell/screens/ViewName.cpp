#include "shell/screens/ViewName.h"

namespace Tessaro {

const engine::EnumNames& NamesOf(ViewName) {
    using enum ViewName;
    static const auto names = engine::MakeEnumNames<ViewName>({
        {None, "None"}, {LoginView, "LoginView"}, {SettingsView, "SettingsView"}, {FriendsView, "FriendsView"},
        {BasicGameView, "BasicGameView"}, {BasicGameProfileViewBottom, "BasicGameProfileViewBottom"},
        {BasicGameProfileViewLeft, "BasicGameProfileViewLeft"}, {BasicGameProfileViewTop, "BasicGameProfileViewTop"},
        {BasicGameProfileViewRight, "BasicGameProfileViewRight"}, {BasicPopupView, "BasicPopupView"},
        {ChatView, "ChatView"}, {EndGamePopup, "EndGamePopup"}, {LobbyView, "LobbyView"},
        {CreateTableView, "CreateTableView"}, {TableFilterView, "TableFilterView"}, {MainView, "MainView"},
        {HudView, "HudView"}, {RoomSelectionView, "RoomSelectionView"}, {FeedbackView, "FeedbackView"},
        {LegalView, "LegalView"}, {BanPopup, "BanPopup"}, {LevelUp, "LevelUp"}, {Leaderboard, "Leaderboard"},
        {InGameCampaign, "InGameCampaign"}, {RateUs, "RateUs"}, {SharePopUp, "SharePopUp"}, {Tile, "Tile"},
        {Rack, "Rack"}, {PlayerStack, "PlayerStack"}, {RemoteStack, "RemoteStack"}, {RemoteRack, "RemoteRack"},
        {PlayerPool, "PlayerPool"}, {RemotePool, "RemotePool"}, {GoingDoublePopup, "GoingDoublePopup"},
        {BasicGameBase, "BasicGameBase"}, {InfoBar, "InfoBar"}, {StartGamePopup, "StartGamePopup"},
        {SpectatorBubble, "SpectatorBubble"}, {ChipOffer, "ChipOffer"}, {AutoCampaign, "AutoCampaign"},
        {TimeBonus, "TimeBonus"}, {SubPackageCampaign, "SubPackageCampaign"}, {CheapestCampaign, "CheapestCampaign"},
        {NewChipOfferCampaign, "NewChipOfferCampaign"}, {NewAutoCampaignVariant1, "NewAutoCampaignVariant1"},
        {NewAutoCampaignVariant2, "NewAutoCampaignVariant2"}, {NewAutoCampaignVariant3, "NewAutoCampaignVariant3"},
        {NewSubPackageCampaign, "NewSubPackageCampaign"}, {TransitionView, "TransitionView"},
        {LoadingView, "LoadingView"}, {StoreView, "StoreView"}, {DailyBonusView, "DailyBonusView"},
        {ProfileView, "ProfileView"}, {FriendInComingPopup, "FriendInComingPopup"},
        {FriendInComingNotification, "FriendInComingNotification"}, {InviteToTablePopup, "InviteToTablePopup"},
        {InviteFromTablePopup, "InviteFromTablePopup"}, {InGameStoreView, "InGameStoreView"},
        {MenuOfferView, "MenuOfferView"}, {DoubleKillView, "DoubleKillView"},
        {WelcomeToNewVersionView, "WelcomeToNewVersionView"}, {DailyBonusNewView, "DailyBonusNewView"},
        {NewStoreView, "NewStoreView"}, {RepublicDay, "RepublicDay"}, {TournamentLobbyView, "TournamentLobbyView"},
        {TournamentInfoView, "TournamentInfoView"}, {TournamentMatchMakeView, "TournamentMatchMakeView"},
        {TournamentGameBase, "TournamentGameBase"}, {TournamentGameView, "TournamentGameView"},
        {TournamentRack, "TournamentRack"}, {TournamentEndGameView, "TournamentEndGameView"},
        {TournamentWinView, "TournamentWinView"}, {TournamentLoseView, "TournamentLoseView"},
        {TournamentOfferView, "TournamentOfferView"}, {TournamentFinalPrizeView, "TournamentFinalPrizeView"},
        {LoyaltyWelcomeView, "LoyaltyWelcomeView"}, {LoyaltyMainView, "LoyaltyMainView"},
        {LoyaltyInfoView, "LoyaltyInfoView"}, {LoyaltyEndMonthView, "LoyaltyEndMonthView"},
        {LoyaltyLevelUpView, "LoyaltyLevelUpView"}, {Top100WinnersView, "Top100WinnersView"},
        {Top100View, "Top100View"}, {WatchAdPopupView, "WatchAdPopupView"}, {FullPotPopup, "FullPotPopup"},
        {GdprView, "GdprView"}, {DeleteRequestView, "DeleteRequestView"}, {SuspendedView, "SuspendedView"},
        {AgeGatePopup, "AgeGatePopup"}, {FortuneWheel, "FortuneWheel"}, {FortuneWheelButton, "FortuneWheelButton"},
        {NotificationConsentView, "NotificationConsentView"}, {OfferWallView, "OfferWallView"},
        {OfferWallPromoView, "OfferWallPromoView"},
    });
    return names;
}

}  // namespace Tessaro
