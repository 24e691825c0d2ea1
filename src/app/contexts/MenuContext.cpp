#include "app/contexts/MenuContext.h"

#include "lobby/info_bar/InfoBarController.h"
#include "lobby/models/InviteFromTableQueue.h"
#include "lobby/models/TableFilter.h"
#include "server_link/messaging/ResponseFactory.h"
#include "social/models/LeaderboardCategories.h"
#include "social/models/TournamentMatchMakeModel.h"
#include "table/model/InfoBarModel.h"

namespace Tessaro {

static void CreateModels(IServiceLocator& menuLocator) {
    menuLocator.Add<LeaderboardCategories>(std::make_shared<LeaderboardCategories>());
    menuLocator.Add<InviteFromTableQueue>(std::make_shared<InviteFromTableQueue>());
    menuLocator.Add<TournamentMatchMakeModel>(std::make_shared<TournamentMatchMakeModel>());
    menuLocator.Add<InfoBarModel>(std::make_shared<InfoBarModel>());
    menuLocator.Add<ITableFilter>(std::make_shared<TableFilter>());
    menuLocator.Add<TableFilterOptions>(std::make_shared<TableFilterOptions>());
}

std::shared_ptr<IServiceLocator> MenuContextInitializer::Initialize(MasterServiceLocator& masterLocator) {
    const auto locator = std::make_shared<ContextServiceLocator>(ContextInitializerType::Menu, masterLocator);
    CreateModels(*locator);
    locator->Add<MenuResponseFactory>(std::make_shared<MenuResponseFactory>(*locator, locator->Get<ISocketService>()));
    return locator;
}

MenuContext::MenuContext(std::shared_ptr<IServiceLocator> serviceLocator) : BaseContext(std::move(serviceLocator)) {
    Add<InfoBarController>(std::make_shared<InfoBarController>(*ServiceLocator, this));
}

std::optional<engine::Task<>> MenuContext::ShowMain() { return Get<InfoBarController>()->Show(nullptr); }

}    // namespace Tessaro
