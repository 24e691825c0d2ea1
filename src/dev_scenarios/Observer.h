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

// Tells developer tools what the running client does.
class Observer : public engine::Component, public Tessaro::IResponseFactory {
public:
    explicit Observer(Tessaro::MasterServiceLocator& masterLocator);
    ~Observer() override;

    const std::shared_ptr<Tessaro::IServiceLocator>& Locator() const { return _locator; }    // the Master context's
    template <class T> std::shared_ptr<T> Get() const { return _locator->Require<T>(); }
    std::shared_ptr<Tessaro::GameContext> Table() const { return _table.lock(); }    // null when not at a table
    bool IsConnected() const { return _isConnected; }

    // Both events pass the message's number, one of ServerCommands.
    engine::Event<int> MessageCame;       // received, pings too; it may still wait for a screen to load
    engine::Event<int> MessageApplied;    // the models and the table are up to date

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
