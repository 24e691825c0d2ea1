#pragma once
#include <optional>
#include <vector>

#include "engine/motion/tween.h"
#include "server_link/messaging/INetworkUILocker.h"
#include "shell/screens/ILoadingController.h"

namespace Tessaro {

struct ITimingManager;

class NetworkUILocker : public INetworkUILocker {
public:
    explicit NetworkUILocker(IServiceLocator& serviceLocator);
    void SetRequest(int requestCommand) override;
    void SetResponse(int responseCommand) override;
    void SetError(int responseCommand) override;
    void OnDisconnected() override;

private:
    struct AwaitingRequest {
        int Request;
        const std::vector<int>& Responses;
        LoadingHold Lock;
    };
    void Unlock();

    IServiceLocator& _serviceLocator;
    const std::shared_ptr<ITimingManager> _timingManager;
    std::optional<AwaitingRequest> _awaitingRequest;    // while the screen is locked
    engine::DelayedCall _timeout;
};

}    // namespace Tessaro
