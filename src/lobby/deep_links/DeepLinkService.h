#pragma once
#include <queue>

#include "lobby/deep_links/DeepLinkFactory.h"
#include "lobby/deep_links/IDeepLinkService.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "shell/contexts/ContextType.h"

namespace Tessaro {

struct ITransitionManager;

// Runs links one after the other, while the player is connected and past the login. After one that fails, the others
// wait for the next link, change of context or sign-in.
class DeepLinkService : public IDeepLinkService {
public:
    DeepLinkService(IServiceLocator& locator, std::unique_ptr<IDeepLinkFactory> factory);

    void SetDeeplink(const std::string& url) override { OnDeepLinkReceived(url); }

private:
    void OnDeepLinkReceived(const std::string& url);
    void OnTransitionCompleted(ContextType current);
    void ProcessQueue();
    void ForgetRunning();

    const std::unique_ptr<IDeepLinkFactory> _factory;
    const std::shared_ptr<ITransitionManager> _transitionManager;
    std::queue<std::shared_ptr<DeepLinkEvent>> _queue;
    // A command keeps itself alive while it waits for an answer, so one that ends without an outcome blocks nothing.
    std::weak_ptr<DeepLinkEvent> _running;
    ContextType _currentContext = ContextType::Login;
    bool _isConnected = false;

    IRemoteLayer::ConnectionStateSubscription _onConnectionState;
    engine::Subscription _onActivated, _onTransitionCompleted, _onAuthenticated, _onCompleted, _onFailed;
};

}    // namespace Tessaro
