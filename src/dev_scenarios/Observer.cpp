#include "dev_scenarios/Observer.h"

#include "app/contexts/GameContext.h"
#include "server_link/messaging/ISocketService.h"
#include "server_link/messaging/ResponseFactory.h"
#include "server_link/messaging/ServerCommands.h"
#include "shell/contexts/ITransitionManager.h"

namespace dev_scenarios {

using namespace Tessaro;

// Runs for every message, after the commands that apply it to the models.
struct Observer::Applied : IResponseCommand {
    explicit Applied(Observer& observer) : observer(&observer) {}
    std::shared_ptr<IResponse> ExecuteCommand(const std::string& message) override {
        if (observer) observer->MessageApplied.Raise(ResponseFactory::GetCommandId(message));
        return nullptr;
    }
    const engine::Ref<Observer> observer;
};

Observer::Observer(MasterServiceLocator& masterLocator)
    : _locator(std::make_shared<ContextServiceLocator>(ContextInitializerType::Master, masterLocator)) {}

Observer::~Observer() {
    if (_socketService) _socketService->RemoveResponseFactory(*this);
}

void Observer::OnStart() {    // when all services are there
    _applied = std::make_shared<Applied>(*this);
    _socketService = Get<ISocketService>();
    StandBehindOthers();
    _onContextChanged = Get<ITransitionManager>()->OnContextChanged.Subscribe([this](IContext& context) {
        auto* table = dynamic_cast<GameContext*>(&context);
        _table = table ? std::static_pointer_cast<GameContext>(table->shared_from_this()) : nullptr;
        StandBehindOthers();
    });
    _onConnectionState = Get<IRemoteLayer>()->RegisterForConnectionState(
        {.Connected = [this] { _isConnected = true; }, .Disconnected = [this] { _isConnected = false; }});
}

void Observer::StandBehindOthers() {
    _socketService->RemoveResponseFactory(*this);
    _socketService->AddResponseFactory(*this);
}

bool Observer::TryGenerateResponseCommand(const std::string& message, int& commandId,
                                          std::shared_ptr<IResponseCommand>& command) {
    const int id = ResponseFactory::GetCommandId(message);
    MessageCame.Raise(id);
    if (id == ServerCommands::Ping) return false;
    commandId = 0;    // the screen lock has been told of the answer already
    command = _applied;
    return true;
}

}    // namespace dev_scenarios
