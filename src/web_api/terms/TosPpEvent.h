#pragma once
#include <memory>

#include "engine/motion/tween.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "shell/events/QueueableEvent.h"
#include "shell/locator/IServiceLocator.h"
#include "web_api/models/TosPpModel.h"

namespace Tessaro {

struct IRequestService;
struct ITimingManager;

// Tells the game server which documents the player has accepted. Keep it until it has ended; it can be run again.
class TosPpEvent : public QueueableEvent {
public:
    TosPpEvent(IServiceLocator& locator, LegalType type);
    void Execute() override;    // does nothing while it waits for an answer

    bool HasLostConnection() const { return _hasLostConnection; }    // why the last run failed

private:
    void End(bool isAccepted);

    const bool _coversTos, _coversPp;
    const std::shared_ptr<TosPpModel> _tosPpModel;
    const std::shared_ptr<IRequestService> _requestService;
    const std::shared_ptr<IRemoteLayer> _remoteLayer;
    const std::shared_ptr<ITimingManager> _timingManager;
    bool _hasLostConnection = false;
    engine::DelayedCall _timeOut;
    engine::Subscription _onLegalResponse;
    IRemoteLayer::ConnectionStateSubscription _onConnectionState;
};

}    // namespace Tessaro
