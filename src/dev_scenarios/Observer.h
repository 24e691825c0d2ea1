#pragma once
#include <functional>
#include <memory>

#include "engine/scene/component.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "server_link/messaging/IResponseFactory.h"
#include "shell/contexts/IContextInitializer.h"

namespace Tessaro {
class GameContext;
struct ISocketService;
}

namespace dev_scenarios {

// Looks at the running client from beside it.
class Observer : public engine::Component, public Tessaro::IResponseFactory {
public:
    explicit Observer(Tessaro::MasterServiceLocator& masterLocator);
    ~Observer() override;

    template <class T> std::shared_ptr<T> Get() const { return _locator->Get<T>(); }
    std::shared_ptr<Tessaro::GameContext> Table() const { return _table.lock(); }    // none elsewhere
    bool IsConnected() const { return _isConnected; }

    engine::Event<int> MessageApplied;    // the models and the table follow it; its command

    // Time stands still until all that the server had to say has come, or the line is cut. For a clock in hand.
    void Listen(const std::function<bool()>& isLineOpen);

    void OnStart() override;
    bool TryGenerateResponseCommand(const std::string& message, int& commandId, std::shared_ptr<Tessaro::IResponseCommand>& command) override;

private:
    struct Applied;
    void StandBehindOthers();

    const std::shared_ptr<Tessaro::IServiceLocator> _locator;
    std::shared_ptr<Tessaro::ISocketService> _socketService;
    std::weak_ptr<Tessaro::GameContext> _table;
    std::shared_ptr<Tessaro::IResponseCommand> _applied;
    bool _isConnected = false;
    int _pings = 0;    // answers to them
    engine::Subscription _onContextChanged;
    Tessaro::IRemoteLayer::ConnectionStateSubscription _onConnectionState;
};

}  // namespace dev_scenarios
