#pragma once
#include "shell/events/QueueableEvent.h"
#include "shell/locator/IServiceLocator.h"
#include "web_api/login/IAppleLoginService.h"

namespace Tessaro {

class AppleLoginEvent : public QueueableEvent {
public:
    explicit AppleLoginEvent(IServiceLocator& locator) : _appleLoginService(locator.Require<IAppleLoginService>()) {}
    void Execute() override;

private:
    const std::shared_ptr<IAppleLoginService> _appleLoginService;
};

}    // namespace Tessaro
