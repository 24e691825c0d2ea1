#pragma once
#include "shell/logging/Logger.h"
#include "web_api/login/LoginService.h"

namespace Tessaro {

// For a build that runs in a browser, inside Facebook's page: players sign in only with Facebook, and can't sign out.
class WebGLLoginService : public LoginService {
public:
    using LoginService::LoginService;

    Tessaro::LoginType LoginType() const override { return Tessaro::LoginType::Facebook; }
    void SetLoginType(Tessaro::LoginType) override {}
    void Login(Tessaro::LoginType, StateCallback onStateChanged) override { AutoLogin(std::move(onStateChanged)); }
    void Logout() override { Logger::Info("You can not log out from webgl client"); }
};

}    // namespace Tessaro
