#pragma once
#include <queue>

#include "lobby/deep_links/DeepLinkFactory.h"
#include "lobby/deep_links/IDeepLinkService.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "shell/contexts/ContextType.h"

namespace Tessaro {

struct ITransitionManager;

// Handles deep links. They wait in a queue until the player is connected and past the login, then run one after the
// other. If one fails or earns nothing, the rest wait for the next link, change of context or sign-in.
class DeepLinkService : public IDeepLinkService {
public:
    DeepLinkService(IServiceLocator& locator, std::unique_ptr<IDeepLinkFactory> factory);

    void SetDeeplink(const std::string& url) override { OnDeepLinkReceived(url); }

private:
    void OnDeepLinkReceived(const std::string& url);
    void OnTransitionCompleted(ContextType current);
    void ProcessQueue();

    const std::unique_ptr<IDeepLinkFactory> _factory;
    const std::shared_ptr<ITransitionManager> _transitionManager;
    std::queue<std::shared_ptr<DeepLinkEvent>> _queue;
    ContextType _currentContext = ContextType::Login;
    bool _isConnected = false;

    IRemoteLayer::ConnectionStateSubscription _onConnectionState;
    engine::Subscription _onActivated, _onTransitionCompleted, _onAuthenticated;
    engine::Subscriptions _onSucceeded;    // of each link
};

}    // namespace Tessaro
