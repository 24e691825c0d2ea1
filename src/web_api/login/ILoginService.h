#pragma once
#include <functional>

#include "web_api/models/SessionModel.h"

namespace Tessaro {

enum class LoginState { LoginStarted = 0, LoginProgress = 1, LoginFailed = 2, LoginSuccess = 3 };

// Signs the player in and out, and remembers the login type across restarts.
struct ILoginService {
    using StateCallback = std::function<void(LoginState state, int percentage)>;

    virtual ~ILoginService() = default;
    virtual Tessaro::LoginType LoginType() const = 0;
    virtual void SetLoginType(Tessaro::LoginType type) = 0;
    // The callback is kept until the next login, so it must hold its caller weakly.
    virtual void Login(Tessaro::LoginType type, StateCallback onStateChanged) = 0;
    virtual void AutoLogin(StateCallback onStateChanged) = 0;    // with the stored type, but never as a guest
    virtual void Logout() = 0;                                   // call in the frame that switches to the Login context
    // For somebody who can't play, as others may want to: the next start shows the ways to sign in.
    virtual void ForgetLogin() = 0;
    virtual void LogoutAndPrepareLogin(Tessaro::LoginType newType) = 0;
    // Switches to the login screen, which then signs in with `next`; None leaves the choice to the player.
    virtual void SignOut(Tessaro::LoginType next) = 0;
};

}    // namespace Tessaro
