#include "web_api/login/screen/LoginController.h"

#include "analytics/game/ISumoLogicService.h"
#include "core_runtime/net/NetStatusBase.h"
#include "lobby/LobbyScreens.h"
#include "lobby/models/FeedbackModel.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/logging/Logger.h"
#include "shell/prefs/IPrefs.h"
#include "shell/screens/Messages.h"
#include "shell/utils/Constants.h"
#include "shell/utils/UrlUtils.h"
#include "shell/utils/Util.h"
#include "social/facebook/IFacebookService.h"
#include "web_api/age_gate/IAgeGateService.h"
#include "web_api/data_rights/ILegalDataProvider.h"
#include "web_api/device/IIdfaAuthorizationService.h"
#include "web_api/http/IWebService.h"
#include "web_api/kit/IVantorPackageProvider.h"
#include "web_api/login/steps/ForcedUpdateEvent.h"
#include "web_api/models/SessionModel.h"
#include "web_api/models/TosPpModel.h"

namespace Tessaro {

LoginController::LoginController(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , _locator(locator.shared_from_this())
    , _loginService(locator.Require<ILoginService>())
    , _remoteLayer(locator.Require<IRemoteLayer>())
    , _tosPpModel(locator.Require<TosPpModel>())
    , _netStatus(locator.Require<IVantorPackageProvider>()->NetStatus())
    , _forcedUpdateEvent(std::make_shared<ForcedUpdateEvent>(locator))
    , _assets(locator)
    , _offlineNotice(locator.Require<IBasicPopupManager>()) {}

// --- the view

engine::Task<> LoginController::LoadView() {
    return LoadInto(_loginView, ViewName::LoginView, ViewLayer::Bottom, this);
}

void LoginController::OnViewLoaded() {
    _loginView->SetAppleButtonActive(false);
    _loginView->SetFacebookButtonActive(_locator->Require<IFacebookService>()->IsSupported());
    WhileLoaded(_loginView->OnProgressCompleted, [this](LoginViewState state) { OnProgressCompleted(state); });
    WhileLoaded(_locator->Require<ILegalDataProvider>()->OnGdprDataInitialized, [this] { OnGdprDataInitialized(); });
    WhileLoaded(_locator->Require<IAgeGateService>()->OnAgeGateShowRequired, [this] { OnAgeGateShowRequired(); });
    ListenToAssets();
    _locator->Require<ISumoLogicService>()->OnInteractive();
    CheckForUpdate();    // here and not earlier, as the start of a context ends all messages
}

// A change of the network must neither disturb a login nor lead past a required update.
void LoginController::OnViewShown() {
    BaseController::OnViewShown();
    _onNetStatusChanged = _netStatus->StatusChanged.Subscribe([this] {
        if (!_netStatus->IsOnline()) return;
        _offlineNotice.End();
        if (_state == LoginViewState::Idle && !_isUpdateRequired) engine::ReportIfFails(Prepare());
    });
}

void LoginController::Hide() {
    _onNetStatusChanged.Cancel();
    BaseController::Hide();
}

void LoginController::OnViewUnloadStarted() {
    _onTermsAfterAgeGate.Cancel();
    _assets.Stop();
}

void LoginController::SetState(LoginViewState state) {
    _state = state;
    if (_loginView) _loginView->SetState(state);
}

// --- before the login

void LoginController::ListenToAssets() {
    WhileLoaded(_assets.OnDownloadStarted, [this] { SetState(LoginViewState::AssetsLoading); });
    WhileLoaded(_assets.OnProgress, [this](int percentage) {
        if (_loginView) _loginView->UpdateProgress(percentage, /*isAnimated=*/false);
    });
    WhileLoaded(_assets.OnFinished, [this] { OnPrepared(); });
}

void LoginController::CheckForUpdate() {
    SetState(LoginViewState::CheckingAssetUpdate);
    WhileLoaded(_forcedUpdateEvent->OnSucceeded, [this] {
        _isUpdateRequired = true;
        SetState(LoginViewState::Idle);
        ShowUpdatePopup();
    });
    WhileLoaded(_forcedUpdateEvent->OnFailed, [this](const Error&) {
        TellWhyRefused();    // when a login from another screen led here
        engine::ReportIfFails(Prepare());
    });
    _forcedUpdateEvent->Execute();
}

engine::Task<> LoginController::Prepare() {
    SetState(LoginViewState::CheckingAssetUpdate);
    const engine::Task<bool> authorization = _locator->Require<IIdfaAuthorizationService>()->CheckAuthorization();
    co_await authorization;
    if (_netStatus->IsOnline()) co_return _assets.Fetch();
    SetState(LoginViewState::Idle);
    ShowConnectionErrorPopup();
}

void LoginController::OnPrepared() {
    SetState(LoginViewState::Idle);
    if (!_locator->Require<IPrefs>()->GetString(Constants::PrefKeyUserId).value_or("").empty()) return AutoLogin();
    _tosPpModel->OnNewUserLoginSuccess = WhileHere([this] { AutoLogin(); });
    if (!Context->IsOpen<ILegalController>()) Context->Open<ILegalController>();
}

// --- the login

void LoginController::AutoLogin() {
    _remoteLayer->Resume();
    _loginService->AutoLogin(LoginStateCallback());
}

// The terms popup covers nothing while it loads, so a quick press could get past it.
void LoginController::LoginStart(LoginType type) {
    if (_state != LoginViewState::Idle || _isUpdateRequired || Context->IsOpen<ILegalController>()) return;
    if (!_netStatus->IsOnline()) return ShowConnectionErrorPopup();
    _locator->Require<UserModel>()->Source = "intro";    // the last login may have begun elsewhere
    _loginService->Login(type, LoginStateCallback());
}

ILoginService::StateCallback LoginController::LoginStateCallback() {
    return WhileHere([this](LoginState state, int percentage) { OnLoginStateChanged(state, percentage); });
}

void LoginController::OnLoginStateChanged(LoginState state, int percentage) {
    switch (state) {
        case LoginState::LoginStarted: return SetState(LoginViewState::UserLoggingIn);
        case LoginState::LoginProgress:
            if (_loginView) _loginView->UpdateProgress(percentage, /*isAnimated=*/true);
            return;
        case LoginState::LoginFailed: {
            const bool hasStarted = _state != LoginViewState::Idle;    // false: AutoLogin found nobody to sign in
            _remoteLayer->Resume();
            _locator->Require<UserModel>()->Clear();
            _locator->Require<IWebService>()->SetWebToken("");
            _locator->Require<IFacebookService>()->Logout();
            SetState(LoginViewState::Idle);
            if (!hasStarted) return;
            Logger::Error("Login failed with error: {0}", percentage);
            return TellWhyRefused();
        }
        case LoginState::LoginSuccess: return;    // OnProgressCompleted goes on once the bar is full
    }
}

void LoginController::OnProgressCompleted(LoginViewState state) {
    if (state != LoginViewState::UserLoggingIn) return;
    SetState(LoginViewState::None);
    if (_tosPpModel->Status == LegalStatus::Mandatory) return Context->Open<ILegalController>();
    _locator->Require<IRequestService>()->SendGetSettings();
    _remoteLayer->Pause();
    _locator->Require<ITransitionManager>()->Switch(ContextInitializerType::Menu);
}

// --- popups

void LoginController::OnFeedbackButtonPressed() {
    if (Context->IsOpen<IFeedbackController>()) return;
    _locator->Require<FeedbackModel>()->Origin = "prelogin";
    Context->Open<IFeedbackController>();
}

void LoginController::OnGdprDataInitialized() {
    const GdprState state = _locator->Require<ILegalDataProvider>()->GdprState();
    if (state == GdprState::None) return;
    _loginService->ForgetLogin();
    if (state == GdprState::Deleted) Context->Open<IDeleteRequestPopupController>();
    else if (state == GdprState::Suspended) Context->Open<ISuspendedPopupController>();
}

void LoginController::OnAgeGateShowRequired() {
    _onTermsAfterAgeGate = _tosPpModel->OnTossPpAfterAgeGate.Subscribe([this] {
        _onTermsAfterAgeGate.Cancel();
        Logger::Info("LoginController.OnTossPpAfterAgeGate: "
                     "Opening LegalController reason: Mandatory status due to after age gate.");
        Context->Open<ILegalController>();
    });
    Context->Open<IAgeGateController>();
}

void LoginController::TellWhyRefused() {
    const std::string words = std::exchange(_locator->Require<SessionModel>()->LoginRefusal, {});
    if (!words.empty())
        _locator->Require<IBasicPopupManager>()->CreateBasicPopup(
            Messages::Notice(words).WithUniqueId("login_refused").Build());
}

void LoginController::ShowUpdatePopup() {
    const BasicPopupButton update{.Type = PopupButtonType::GreenWithText,
                                  .ButtonText = Util::Localized("forced_update_popup_button"),
                                  .ButtonAction = [] { UrlUtils::OpenUrl(Constants::AndroidStoreUrl()); }};
    const auto model = Messages::Notice(Util::Localized("forced_update_text"), update).Build();
    _locator->Require<IBasicPopupManager>()->CreateBasicPopup(model);
}

void LoginController::ShowConnectionErrorPopup() {
    const auto model = BasicPopupModel::Builder()
                           .SetMessage(Util::Localized("disconnected"))
                           .SetLeftButton(Messages::ClosingButton(PopupButtonType::Close))
                           .WithBackground()
                           .WithOnTop()
                           .WithUniqueId("LoginConnectionErrorPopup")
                           .Build();
    // Replaces the message that a login got no answer, as this one gives the reason.
    _offlineNotice.Show(model, /*disposeLastPopup=*/true);
}

}    // namespace Tessaro
