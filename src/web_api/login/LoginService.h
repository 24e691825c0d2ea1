#pragma once
#include <memory>

#include "shell/locator/IServiceLocator.h"
#include "web_api/login/ILoginService.h"

namespace Tessaro {

struct IAppleLoginService;
struct IEventExecutor;
struct IFacebookService;
class IPrefs;
class IRemoteLayer;
struct ITransitionManager;

// Make it with std::make_shared.
class LoginService : public ILoginService, public std::enable_shared_from_this<LoginService> {
public:
    explicit LoginService(IServiceLocator& locator);

    Tessaro::LoginType LoginType() const override;
    void SetLoginType(Tessaro::LoginType type) override;
    void Login(Tessaro::LoginType type, StateCallback onStateChanged) override;
    void AutoLogin(StateCallback onStateChanged) override;
    void SignOut(Tessaro::LoginType next) override;
    void Logout() override;
    void ForgetLogin() override;
    void LogoutAndPrepareLogin(Tessaro::LoginType newType) override;

protected:
    void StartLogin(Tessaro::LoginType type, StateCallback onStateChanged);

private:
    void ResumeFacebookSession(const StateCallback& onStateChanged);

    IServiceLocator& _locator;
    const std::shared_ptr<IFacebookService> _facebookService;
    const std::shared_ptr<IAppleLoginService> _appleLoginService;
    const std::shared_ptr<IEventExecutor> _eventExecutor;
    const std::shared_ptr<IPrefs> _prefs;
    const std::shared_ptr<IRemoteLayer> _remoteLayer;
    const std::shared_ptr<ITransitionManager> _transitionManager;
    int _loginsStarted = 0;
};

}    // namespace Tessaro
