#pragma once
#include "shell/locator/IServiceLocator.h"
#include "web_api/login/IAppleLoginService.h"
#include "web_api/login/steps/LoginStep.h"

namespace Tessaro {

class AppleLoginEvent : public LoginStep {
public:
    explicit AppleLoginEvent(IServiceLocator& locator) : _appleLoginService(locator.Require<IAppleLoginService>()) {}
    void Execute() override;

private:
    const std::shared_ptr<IAppleLoginService> _appleLoginService;
};

}    // namespace Tessaro
