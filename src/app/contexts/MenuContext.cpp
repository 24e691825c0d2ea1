#include "app/contexts/MenuContext.h"

#include "ads/game/popups/OfferWallPromoPopUpController.h"
#include "ads/game/popups/WatchAdPopupController.h"
#include "app/Register.h"
#include "core_runtime/tasks/TaskUtil.h"
#include "lobby/announcements/FullPotPopupController.h"
#include "lobby/announcements/LevelUpController.h"
#include "lobby/announcements/RepublicDayAnnouncementController.h"
#include "lobby/announcements/WelcomeToNewVersionController.h"
#include "lobby/feedback/FeedbackController.h"
#include "lobby/feedback/RateUsController.h"
#include "lobby/home/MainController.h"
#include "lobby/hud/HudController.h"
#include "lobby/info_bar/InfoBarController.h"
#include "lobby/invitations/InviteFromTableController.h"
#include "lobby/invite_links/InvitePopUpController.h"
#include "lobby/models/InviteFromTableQueue.h"
#include "lobby/models/RoomModel.h"
#include "lobby/models/TableFilter.h"
#include "lobby/notifications/NotificationConsentPopupController.h"
#include "lobby/rooms/CreateTableController.h"
#include "lobby/rooms/LobbyController.h"
#include "lobby/rooms/TableFilterController.h"
#include "lobby/settings/SettingsController.h"
#include "server_link/messaging/ResponseFactory.h"
#include "social/friends/FriendRequestIncomingController.h"
#include "social/friends/FriendsController.h"
#include "social/leaderboards/LeaderboardController.h"
#include "social/leaderboards/Top100Controller.h"
#include "social/leaderboards/Top100LeaderboardWinnersController.h"
#include "social/loyalty/LoyaltyInfoController.h"
#include "social/loyalty/LoyaltyMainController.h"
#include "social/loyalty/LoyaltyNewsControllers.h"
#include "social/loyalty/LoyaltyWelcomeController.h"
#include "social/models/LeaderboardCategories.h"
#include "social/models/TournamentLobbyModel.h"
#include "social/models/TournamentMatchMakeModel.h"
#include "social/profile/UserProfileController.h"
#include "social/tournament/TournamentFinalPrizeController.h"
#include "social/tournament/TournamentInfoController.h"
#include "social/tournament/TournamentLobbyController.h"
#include "social/tournament/TournamentLoseController.h"
#include "social/tournament/TournamentMatchMakeController.h"
#include "social/tournament/TournamentOfferController.h"
#include "social/tournament/TournamentWinController.h"
#include "store/campaigns/CampaignControllers.h"
#include "store/campaigns/ICampaignManager.h"
#include "store/daily_bonus/DailyBonusController.h"
#include "store/promotions/PromotionPopupManager.h"
#include "store/screen/StoreController.h"
#include "store/wheel/FortuneWheelButtonController.h"
#include "store/wheel/FortuneWheelScrollController.h"
#include "table/model/InfoBarModel.h"
#include "web_api/data_rights/BanPopupController.h"
#include "web_api/data_rights/GdprPopupController.h"
#include "web_api/terms/LegalController.h"

namespace Tessaro {

// Registered in place of the top bar itself: the locator disposes what it holds as soon as the player leaves, but the
// bar is visible until the curtain covers it.
struct ChipGainsOfHud : IChipAnimationCauser {
    explicit ChipGainsOfHud(std::shared_ptr<IChipAnimationCauser> hud) : Hud(std::move(hud)) {}
    void ScheduleChipGainAnimation(engine::Ref<engine::Text> text) override {
        Hud->ScheduleChipGainAnimation(std::move(text));
    }
    const std::shared_ptr<IChipAnimationCauser> Hud;
};

static void CreateMenuModels(IServiceLocator& menuLocator) {
    Register<LeaderboardCategories>(menuLocator);
    Register<InviteFromTableQueue>(menuLocator);
    Register<TournamentMatchMakeModel>(menuLocator);
    Register<InfoBarModel>(menuLocator);
    Register<TableFilter, ITableFilter>(menuLocator);
}

std::shared_ptr<IServiceLocator> MenuContextInitializer::Initialize(MasterServiceLocator& masterLocator) {
    const auto locator = std::make_shared<ContextServiceLocator>(ContextInitializerType::Menu, masterLocator);
    CreateMenuModels(*locator);
    Register<MenuResponseFactory>(*locator, *locator, locator->Require<ISocketService>());
    return locator;
}

MenuContext::MenuContext(std::shared_ptr<IServiceLocator> serviceLocator) : BaseContext(std::move(serviceLocator)) {
    Register<PromotionPopupManager, IPromotionPopupManager>(*ServiceLocator, *ServiceLocator, this);
    CreateTournamentControllers();
    CreateLoyaltyControllers();
    CreateMainController();
    CreateHudController();
    CreateFriendController();
    CreateLobbyController();
    CreateTableController();
    CreateTableFilterController();
    CreateFriendRequestIncomingController();
    CreateSettingsController();
    Make<FeedbackController, IFeedbackController>(/*isAuthenticated=*/true);
    Make<StoreController, IStoreController>();
    Make<DailyBonusController, IDailyBonusController>();
    Make<BanPopupController, IBanPopupController>();
    Make<UserProfileController, IUserProfileController>();
    Make<LevelUpController, ILevelUpController>();
    Make<LeaderboardController, ILeaderboardController>();
    Make<InviteFromTableController>();
    Make<InfoBarController>();
    Make<RateUsController, IRateUsController>();
    Make<WelcomeToNewVersionController, IWelcomeToNewVersionController>();
    Make<WatchAdPopupController, IWatchAdPopupController>();
    Make<Top100LeaderboardWinnersController, ITop100LeaderboardWinnersController>();
    Make<Top100Controller, ITop100Controller>();
    Make<GdprPopupController, IGdprPopupController>();
    Make<FortuneWheelScrollController, IFortuneWheelScrollController>();
    Make<FortuneWheelButtonController, IFortuneWheelButtonController>();
    Make<InvitePopUpController, IInvitePopUpController>();
    Make<FullPotPopupController, IFullPotPopupController>();
    Make<NotificationConsentPopupController, INotificationConsentPopupController>();
    Make<LegalController, ILegalController>();
    Make<RepublicDayAnnouncementController, IRepublicDayAnnouncementController>();
    Make<OfferWallPromoPopUpController, IOfferWallPromoPopUpController>();
    CreateCampaignControllers();
}

void MenuContext::CreateTournamentControllers() {
    Make<TournamentLobbyController, ITournamentLobbyController>();
    Make<TournamentInfoController, ITournamentInfoController>();
    Make<TournamentMatchMakeController, ITournamentMatchMakeController>();
    Make<TournamentWinController, ITournamentWinController>();
    Make<TournamentLoseController, ITournamentLoseController>();
    Make<TournamentOfferController, ITournamentOfferController>();
    Make<TournamentFinalPrizeController>();
}

void MenuContext::CreateLoyaltyControllers() {
    Make<LoyaltyWelcomeController, ILoyaltyWelcomeController>();
    Make<LoyaltyMainController, ILoyaltyMainController>();
    Make<LoyaltyInfoController>();
    Make<LoyaltyEndMonthController, ILoyaltyEndMonthController>();
    Make<LoyaltyLevelUpController, ILoyaltyLevelUpController>();
}

void MenuContext::CreateMainController() { Make<MainController, IMainController>(); }

void MenuContext::CreateHudController() {
    const auto hud = Make<HudController, IHudController>(Get<ILoyaltyMainController>());
    ServiceLocator->Add<IChipAnimationCauser>(std::make_shared<ChipGainsOfHud>(hud));
}

void MenuContext::CreateFriendController() { Make<FriendsController, IFriendsController>(); }

void MenuContext::CreateLobbyController() { Make<LobbyController, ILobbyController>(); }

void MenuContext::CreateTableController() { Make<Tessaro::CreateTableController, ICreateTableController>(); }

void MenuContext::CreateTableFilterController() { Make<TableFilterController>(); }

void MenuContext::CreateFriendRequestIncomingController() {
    Register<FriendRequestIncomingController, IFriendRequestIncomingController>(*ServiceLocator, *ServiceLocator,
                                                                                /*isInGame=*/false);
}

void MenuContext::CreateSettingsController() { Make<SettingsController, ISettingsController>(); }

void MenuContext::CreateCampaignControllers() {
    const auto campaigns = ServiceLocator->Require<ICampaignManager>();
    campaigns->AddCampaign(std::make_shared<ChipOfferCampaignController>(*ServiceLocator, this));
    campaigns->AddCampaign(std::make_shared<AutoCampaignController>(*ServiceLocator, this));
    campaigns->AddCampaign(std::make_shared<SubPackageCampaignController>(*ServiceLocator, this));
    campaigns->AddCampaign(std::make_shared<CheapestCampaignController>(*ServiceLocator, this));
}

std::optional<engine::Task<>> MenuContext::ShowMain() { return ShowHome(); }

// The curtain lifts when the player's last lobby is there, with all that it opens.
engine::Task<> MenuContext::ShowHome() {
    const auto room = ServiceLocator->Require<CurrentRoomModel>();
    const auto tournamentLobby = ServiceLocator->Require<TournamentLobbyModel>();
    const std::vector shows{Get<IHudController>()->Show(), Get<IMainController>()->Show(),
                            Get<InfoBarController>()->Show(nullptr)};
    co_await Vantor::Core::Tasks::TaskUtil::WhenAll(shows);
    if (IsDisposed()) co_return;
    OpenBelowPopups([&] {    // the home screen may have opened popups while it loaded
        OpenShown<IMainController>();
        if (room->IsInLobby()) Open<ILobbyController>();
        else if (tournamentLobby->IsActive()) Open<ITournamentLobbyController>();
    });
    while (!IsDisposed() && IsLoadingScreens()) co_await engine::Later();
}

}    // namespace Tessaro
