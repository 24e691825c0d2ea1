#pragma once
#include <functional>
#include <string>

#include "shell/events/Error.h"

namespace Tessaro {

struct IAppleLoginService {
    virtual ~IAppleLoginService() = default;
    virtual std::string GetIdToken() const = 0;
    virtual void Login(std::function<void()> onSuccess, std::function<void(const Error&)> onError) = 0;
    virtual void Logout() = 0;
};

// For platforms without the sign-in with Apple.
struct DummyAppleLoginService : IAppleLoginService {
    std::string GetIdToken() const override { return {}; }
    void Login(std::function<void()>, std::function<void(const Error&)> onError) override {
        if (onError) onError(Error(ErrorType::Default, "Platform not supported"));
    }
    void Logout() override {}
};

}    // namespace Tessaro
