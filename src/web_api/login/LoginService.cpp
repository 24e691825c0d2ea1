#include "web_api/login/LoginService.h"

#include "server_link/messaging/IRemoteLayer.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/logging/Logger.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/Constants.h"
#include "social/facebook/IFacebookService.h"
#include "web_api/login/IAppleLoginService.h"
#include "web_api/login/ILoginFlowFactory.h"

namespace Tessaro {

LoginService::LoginService(IServiceLocator& locator)
    : _locator(locator)
    , _facebookService(locator.Require<IFacebookService>())
    , _appleLoginService(locator.Require<IAppleLoginService>())
    , _eventExecutor(locator.Require<IEventExecutor>())
    , _prefs(locator.Require<IPrefs>())
    , _remoteLayer(locator.Require<IRemoteLayer>())
    , _transitionManager(locator.Require<ITransitionManager>()) {}

LoginType LoginService::LoginType() const {
    return _prefs->GetData(Constants::PrefKeyLastLoginType, Tessaro::LoginType::None);
}

void LoginService::SetLoginType(Tessaro::LoginType type) { _prefs->SetData(Constants::PrefKeyLastLoginType, type); }

void LoginService::Login(Tessaro::LoginType type, StateCallback onStateChanged) {
    SetLoginType(type);
    StartLogin(type, std::move(onStateChanged));
}

void LoginService::AutoLogin(StateCallback onStateChanged) {
    const Tessaro::LoginType type = LoginType();
    if (type == Tessaro::LoginType::None) ResumeFacebookSession(onStateChanged);
    else if (type != Tessaro::LoginType::Guest) StartLogin(type, std::move(onStateChanged));
}

// The buttons are on the screen while the SDK starts: a login that the player begins meanwhile goes first.
void LoginService::ResumeFacebookSession(const StateCallback& onStateChanged) {
    _facebookService->Init([this, service = weak_from_this(), onStateChanged, loginsBefore = _loginsStarted] {
        if (service.expired() || _loginsStarted != loginsBefore) return;
        if (!_facebookService->IsLoggedIn()) return onStateChanged(LoginState::LoginFailed, 0);
        StartLogin(Tessaro::LoginType::Facebook, onStateChanged);
        Logger::Info("User auto login with facebook.");
    });
}

void LoginService::StartLogin(Tessaro::LoginType type, StateCallback onStateChanged) {
    ++_loginsStarted;
    onStateChanged(LoginState::LoginStarted, 0);
    const auto end = [service = weak_from_this(), onStateChanged](Tessaro::LoginType stored, LoginState state,
                                                                  int percentage) {
        if (const auto self = service.lock()) self->SetLoginType(stored);
        onStateChanged(state, percentage);
    };
    _eventExecutor->Enqueue(_locator.Require<ILoginFlowFactory>()->Create(
        type, _locator.shared_from_this(), [=] { end(type, LoginState::LoginSuccess, 100); },
        [=](const Error& error) {
            Logger::Info("[LoginService] The login failed: {0}", error.ForLog());
            end(Tessaro::LoginType::None, LoginState::LoginFailed, 0);
        },
        [=](int percentage) { onStateChanged(LoginState::LoginProgress, percentage); }));
}

void LoginService::SignOut(Tessaro::LoginType next) {
    _transitionManager->Switch(ContextInitializerType::Login);
    LogoutAndPrepareLogin(next);
}

void LoginService::Logout() {
    const Tessaro::LoginType type = LoginType();
    if (type == Tessaro::LoginType::Apple) _appleLoginService->Logout();
    else if (type == Tessaro::LoginType::Facebook) _facebookService->Logout();
    SetLoginType(Tessaro::LoginType::None);
    _remoteLayer->Disconnect(true);
}

void LoginService::ForgetLogin() {
    SetLoginType(Tessaro::LoginType::None);
    _facebookService->Logout();    // else it would be resumed
}

void LoginService::LogoutAndPrepareLogin(Tessaro::LoginType newType) {
    Logout();
    SetLoginType(newType);
}

}    // namespace Tessaro
