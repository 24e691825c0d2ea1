#include "app/contexts/MenuContext.h"

#include "app/Register.h"
#include "app/menu/AccountControllers.h"
#include "app/menu/LobbyControllers.h"
#include "lobby/info_bar/InfoBarController.h"
#include "lobby/models/InviteFromTableQueue.h"
#include "lobby/models/TableFilter.h"
#include "server_link/messaging/ResponseFactory.h"
#include "social/models/LeaderboardCategories.h"
#include "social/models/TournamentMatchMakeModel.h"
#include "table/model/InfoBarModel.h"
#include "app/menu/TournamentControllers.h"

namespace Tessaro {

static void CreateModels(IServiceLocator& menuLocator) {
    Register<LeaderboardCategories>(menuLocator);
    Register<InviteFromTableQueue>(menuLocator);
    Register<TournamentMatchMakeModel>(menuLocator);
    Register<InfoBarModel>(menuLocator);
    Register<TableFilter, ITableFilter>(menuLocator);
    Register<TableFilterOptions>(menuLocator);
}

std::shared_ptr<IServiceLocator> MenuContextInitializer::Initialize(MasterServiceLocator& masterLocator) {
    const auto locator = std::make_shared<ContextServiceLocator>(ContextInitializerType::Menu, masterLocator);
    CreateModels(*locator);
    Register<MenuResponseFactory>(*locator, *locator, locator->Require<ISocketService>());
    return locator;
}

MenuContext::MenuContext(std::shared_ptr<IServiceLocator> serviceLocator) : BaseContext(std::move(serviceLocator)) {
    CreateTournamentControllers(*this);
    CreateBanPopupController(*this);
    CreateInfoBarController(*this);
    CreateGdprPopupController(*this);
    CreateLegalPopupController(*this);
}

std::optional<engine::Task<>> MenuContext::ShowMain() { return Get<InfoBarController>()->Show(nullptr); }

}    // namespace Tessaro
