/*
 * Queues the events made from deep links and runs them when the player is connected, past the
 * login and not between contexts. A received link, a finished transition, a sign-in and the
 * success of an earlier link each try the queue, and each try takes at most one link. The
 * connection handlers only set a flag.
 */
#include "lobby/deep_links/DeepLinkService.h"

#include "server_link/models/UserModel.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/events/IApplicationEventHandler.h"
#include "shell/logging/Logger.h"
#include "web_api/http/WebLogMask.h"

namespace Tessaro {

DeepLinkService::DeepLinkService(IServiceLocator& locator, std::unique_ptr<IDeepLinkFactory> factory)
    : _factory(std::move(factory))
    , _transitionManager(locator.Require<ITransitionManager>())
    , _onConnectionState(locator.Require<IRemoteLayer>()->RegisterForConnectionState(
          {.Connected = [this] { _isConnected = true; }, .Disconnected = [this] { _isConnected = false; }}))
    , _onActivated(locator.Require<IApplicationEventHandler>()->OnDeepLinkActivated(
          [this](const std::string& url) { OnDeepLinkReceived(url); }))
    , _onTransitionCompleted(_transitionManager->OnTransitionCompleted.Subscribe(
          [this](ContextType, ContextType current) { OnTransitionCompleted(current); }))
    , _onAuthenticated(locator.Require<UserModel>()->OnAuthenticated.Subscribe([this] { ProcessQueue(); })) {
    Logger::Info("[DeepLinkService]::ctor:");
}

void DeepLinkService::OnDeepLinkReceived(const std::string& url) {
    if (url.empty()) return;
    Logger::Info("[DeepLinkService]::OnDeepLinkReceived: {0}", WebLogMask::Address(url));
    // An unknown link gives null and is not queued, but the queue is tried all the same.
    if (auto command = _factory->Create(url)) _queue.push(std::move(command));
    ProcessQueue();
}

void DeepLinkService::OnTransitionCompleted(ContextType current) {
    // Recorded before the queue is tried, since ProcessQueue tests it.
    _currentContext = current;
    ProcessQueue();
}

void DeepLinkService::ProcessQueue() {
    if (_queue.empty() || !_isConnected || _currentContext == ContextType::Login) return;
    if (_transitionManager->IsSwitching()) return;    // what a link shows would end with this context
    // Taken off before it runs, so a success during Execute starts the next link and not this one
    // again.
    const auto command = std::move(_queue.front());
    _queue.pop();
    // Subscribed before Execute, or a success reported at once would be missed.
    _onSucceeded.Add(command->OnSucceeded, [this] { ProcessQueue(); });
    command->Execute();
}

}    // namespace Tessaro
