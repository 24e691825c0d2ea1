#pragma once
#include "shell/screens/BaseController.h"
#include "shell/screens/HeldMessage.h"
#include "web_api/AccountScreens.h"
#include "web_api/login/ILoginService.h"
#include "web_api/login/screen/ILoginView.h"
#include "web_api/login/screen/SeasonalAssets.h"

namespace Vantor::Core::Net {
class NetStatusBase;
}

namespace Tessaro {

class IRemoteLayer;
class QueueableEvent;
struct TosPpModel;

// The login screen: checks the build, fetches the season's pictures, shows newcomers the terms, signs in, and opens the
// popups that the login asks for.
class LoginController : public BaseController, public ILoginController, public ILoginListener {
public:
    LoginController(IServiceLocator& locator, IContext* context);
    void Hide() override;

    void LoginStart(LoginType type) override;
    void OnFeedbackButtonPressed() override;

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    void OnViewShown() override;
    void OnViewUnloadStarted() override;

private:
    void SetState(LoginViewState state);
    void ListenToAssets();
    void CheckForUpdate();
    engine::Task<> Prepare();
    void OnPrepared();
    void AutoLogin();
    ILoginService::StateCallback LoginStateCallback();
    void OnLoginStateChanged(LoginState state, int percentage);
    void OnProgressCompleted(LoginViewState state);
    void OnGdprDataInitialized();
    void OnAgeGateShowRequired();
    void TellWhyRefused();
    void ShowUpdatePopup();
    void ShowConnectionErrorPopup();

    const std::shared_ptr<IServiceLocator> _locator;
    const std::shared_ptr<ILoginService> _loginService;
    const std::shared_ptr<IRemoteLayer> _remoteLayer;
    const std::shared_ptr<TosPpModel> _tosPpModel;
    const std::shared_ptr<Vantor::Core::Net::NetStatusBase> _netStatus;
    const std::shared_ptr<QueueableEvent> _forcedUpdateEvent;
    SeasonalAssets _assets;
    engine::Ref<ILoginView> _loginView;
    LoginViewState _state = LoginViewState::None;
    bool _isUpdateRequired = false;
    HeldMessage _offlineNotice;

    engine::Subscription _onNetStatusChanged, _onTermsAfterAgeGate;
};

}    // namespace Tessaro
