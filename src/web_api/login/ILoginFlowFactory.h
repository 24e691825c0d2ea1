#pragma once
#include <functional>
#include <memory>
#include <string>

#include "shell/events/QueueableEvent.h"
#include "shell/locator/IServiceLocator.h"
#include "web_api/models/SessionModel.h"

namespace Tessaro {

// Makes the step that signs the player in, up to an authenticated connection to the game server.
struct ILoginFlowFactory {
    virtual ~ILoginFlowFactory() = default;
    virtual std::shared_ptr<QueueableEvent> Create(LoginType loginType,
                                                   const std::shared_ptr<IServiceLocator>& serviceLocator,
                                                   std::function<void()> onChainSuccess,
                                                   std::function<void(const Error&)> onChainFailure,
                                                   std::function<void(int percentage)> progressListener,
                                                   const std::string& testUserId = {}) = 0;
};

}    // namespace Tessaro
