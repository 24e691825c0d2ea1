#pragma once
#include <memory>

#include "engine/scene/component.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "server_link/messaging/IResponseFactory.h"
#include "shell/contexts/IContextInitializer.h"

namespace Tessaro {
class GameContext;
struct ISocketService;
}    // namespace Tessaro

namespace dev_scenarios {

// Looks at the running client from beside it.
class Observer : public engine::Component, public Tessaro::IResponseFactory {
public:
    explicit Observer(Tessaro::MasterServiceLocator& masterLocator);
    ~Observer() override;

    const std::shared_ptr<Tessaro::IServiceLocator>& Locator() const { return _locator; }    // the master's
    template <class T> std::shared_ptr<T> Get() const { return _locator->Require<T>(); }
    std::shared_ptr<Tessaro::GameContext> Table() const { return _table.lock(); }    // none elsewhere
    bool IsConnected() const { return _isConnected; }

    // Both events carry the command of the message.
    engine::Event<int> MessageCame;       // off the line, pings too; it may have to wait for a screen
    engine::Event<int> MessageApplied;    // the models and the table follow it

    void OnStart() override;
    bool TryGenerateResponseCommand(const std::string& message, int& commandId,
                                    std::shared_ptr<Tessaro::IResponseCommand>& command) override;

private:
    struct Applied;
    void StandBehindOthers();

    const std::shared_ptr<Tessaro::IServiceLocator> _locator;
    std::shared_ptr<Tessaro::ISocketService> _socketService;
    std::weak_ptr<Tessaro::GameContext> _table;
    std::shared_ptr<Tessaro::IResponseCommand> _applied;
    bool _isConnected = false;
    engine::Subscription _onContextChanged;
    Tessaro::IRemoteLayer::ConnectionStateSubscription _onConnectionState;
};

}    // namespace dev_scenarios
