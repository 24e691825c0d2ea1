#include "dev_scenarios/Observer.h"

#include <chrono>
#include <stdexcept>
#include <thread>

#include "app/contexts/GameContext.h"
#include "engine/async/main_thread.h"
#include "engine/base/clock.h"
#include "server_link/messaging/ISocketService.h"
#include "server_link/messaging/ResponseFactory.h"
#include "server_link/messaging/ServerCommands.h"
#include "server_link/requests/GameRequest.h"
#include "shell/contexts/ITransitionManager.h"

namespace dev_scenarios {

using namespace Tessaro;

// Every message is also handed to this one, after those that apply it.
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
        [this] { _isConnected = _isLineNew = true; }, [this] { _isConnected = false; }, nullptr, nullptr);
}

void Observer::StandBehindOthers() {
    _socketService->RemoveResponseFactory(*this);
    _socketService->AddResponseFactory(*this);
}

bool Observer::TryGenerateResponseCommand(const std::string& message, int& commandId,
                                          std::shared_ptr<IResponseCommand>& command) {
    const int id = ResponseFactory::GetCommandId(message);
    _isLineNew = false;
    MessageCame.Raise(id);
    if (id == ServerCommands::Ping) {
        _awaitsPing = false;
        return false;
    }
    _hasNews = true;
    commandId = 0;    // the lock of the screen has heard of it already
    command = _applied;
    return true;
}

// Views arrive through actions that post further ones, and may ask the server for something when they are there.
void Observer::Listen(const std::function<bool()>& isLineOpen) {
    constexpr int longestChain = 50;
    do {
        for (int link = 0; link < longestChain; ++link) engine::mainThread.RunPosted();
        if (_isConnected) Ping(isLineOpen);
    } while (std::exchange(_hasNews, false));
}

// Its answer comes behind all that the server has said so far.
void Observer::Ping(const std::function<bool()>& isLineOpen) {
    using Clock = std::chrono::steady_clock;
    const auto end = Clock::now() + std::chrono::seconds(20);
    const auto remoteLayer = Get<IRemoteLayer>();
    remoteLayer->OnPingSent(engine::clock.RealSpan());    // as for the line's own
    remoteLayer->Send(GameRequest(ServerCommands::Ping));
    for (_awaitsPing = true; _awaitsPing && _isConnected && (_isLineNew || isLineOpen());) {
        if (Clock::now() > end) throw std::runtime_error("the game server is silent");
        std::this_thread::sleep_for(std::chrono::microseconds(50));
        engine::mainThread.RunPosted();
    }
}

}    // namespace dev_scenarios
