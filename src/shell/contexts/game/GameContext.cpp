#include "shell/contexts/game/GameContext.h"

#include "lobby/models/InviteTablePlayers.h"
#include "server_link/messaging/ResponseFactory.h"
#include "table/model/ChatMessageModel.h"
#include "table/model/InfoBarModel.h"

namespace Tessaro {

std::shared_ptr<IServiceLocator> GameContextInitializer::Initialize(MasterServiceLocator& masterLocator) {
    const auto locator = std::make_shared<ContextServiceLocator>(ContextInitializerType::Game, masterLocator);
    locator->Add<GameResponseFactory>(std::make_shared<GameResponseFactory>(*locator, locator->Get<ISocketService>()));
    locator->Add<InviteTablePlayers>(std::make_shared<InviteTablePlayers>());
    return locator;
}

GameContext::GameContext(std::shared_ptr<IServiceLocator> serviceLocator) : BaseContext(std::move(serviceLocator)) {
    ServiceLocator->Add<ChatMessageModel>(std::make_shared<ChatMessageModel>());
    ServiceLocator->Add<InfoBarModel>(std::make_shared<InfoBarModel>());
}

std::optional<engine::Task<>> GameContext::ShowMain() { return {}; }

}  // namespace Tessaro
