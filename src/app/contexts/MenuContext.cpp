#include "app/contexts/MenuContext.h"

#include "app/Register.h"
#include "app/menu/AccountControllers.h"
#include "app/menu/BoardAndClubControllers.h"
#include "app/menu/FriendsControllers.h"
#include "app/menu/LobbyControllers.h"
#include "app/menu/OfferControllers.h"
#include "app/menu/RoomControllers.h"
#include "app/menu/SettingsControllers.h"
#include "app/menu/StoreControllers.h"
#include "app/menu/TournamentControllers.h"
#include "core_runtime/tasks/TaskUtil.h"
#include "lobby/LobbyScreens.h"
#include "lobby/home/IMainController.h"
#include "lobby/hud/IHudController.h"
#include "lobby/info_bar/InfoBarController.h"
#include "lobby/models/InviteFromTableQueue.h"
#include "lobby/models/RoomModel.h"
#include "lobby/models/TableFilter.h"
#include "server_link/messaging/ResponseFactory.h"
#include "social/SocialScreens.h"
#include "social/models/LeaderboardCategories.h"
#include "social/models/TournamentLobbyModel.h"
#include "social/models/TournamentMatchMakeModel.h"
#include "table/model/InfoBarModel.h"

namespace Tessaro {

static void CreateMenuModels(IServiceLocator& menuLocator) {
    Register<LeaderboardCategories>(menuLocator);
    Register<InviteFromTableQueue>(menuLocator);
    Register<TournamentMatchMakeModel>(menuLocator);
    Register<InfoBarModel>(menuLocator);
    Register<TableFilter, ITableFilter>(menuLocator);
    Register<TableFilterOptions>(menuLocator);
}

std::shared_ptr<IServiceLocator> MenuContextInitializer::Initialize(MasterServiceLocator& masterLocator) {
    const auto locator = std::make_shared<ContextServiceLocator>(ContextInitializerType::Menu, masterLocator);
    CreateMenuModels(*locator);
    Register<MenuResponseFactory>(*locator, *locator, locator->Require<ISocketService>());
    return locator;
}

MenuContext::MenuContext(std::shared_ptr<IServiceLocator> serviceLocator) : BaseContext(std::move(serviceLocator)) {
    CreatePromotionPopupManager(*this);
    CreateTournamentControllers(*this);
    CreateLoyaltyControllers(*this);
    CreateMainController(*this);
    CreateHudController(*this);
    CreateFriendController(*this);
    CreateRoomControllers(*this);
    CreateFriendRequestIncomingController(*this);
    CreateSettingsController(*this);
    CreateFeedbackController(*this);
    CreateStoreController(*this);
    CreateDailyBonusController(*this);
    CreateBanPopupController(*this);
    CreateUserProfileController(*this);
    CreateLevelUpController(*this);
    CreateLeaderboardController(*this);
    CreateInviteFromTableController(*this);
    CreateInfoBarController(*this);
    CreateRateUsController(*this);
    CreateWelcomeToNewVersionController(*this);
    CreateWatchAdPopupController(*this);
    CreateTop100Controllers(*this);
    CreateGdprPopupController(*this);
    CreateFortuneWheelControllers(*this);
    CreateInvitePopUpController(*this);
    CreateFullPotPopupController(*this);
    CreateNotificationConsentPopupController(*this);
    CreateLegalPopupController(*this);
    CreateRepublicDayAnnouncementController(*this);
    CreateOfferWallPromoPopUpController(*this);
    CreateCampaignControllers(*this);
}

std::optional<engine::Task<>> MenuContext::ShowMain() { return ShowHome(); }

// The lobby that the player was in is there when the curtain lifts, and so is what that opens.
engine::Task<> MenuContext::ShowHome() {
    const auto room = ServiceLocator->Require<CurrentRoomModel>();
    const auto tournamentLobby = ServiceLocator->Require<TournamentLobbyModel>();
    const std::vector shows{Get<IHudController>()->Show(), Get<IMainController>()->Show(),
                            Get<InfoBarController>()->Show(nullptr)};
    co_await Vantor::Core::Tasks::TaskUtil::WhenAll(shows);
    if (IsDisposed()) co_return;
    OpenBelowPopups([&] {    // which the home screen has opened while it loaded
        Open<IMainController>();
        if (room->IsInLobby()) Open<ILobbyController>();
        else if (tournamentLobby->IsActive()) Open<ITournamentLobbyController>();
    });
    while (!IsDisposed() && IsLoadingScreens()) co_await engine::Later();
}

}    // namespace Tessaro
