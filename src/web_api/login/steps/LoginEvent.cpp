#include "web_api/login/steps/LoginEvent.h"

#include "analytics/game/ISumoLogicService.h"
#include "engine/assets/deployment.h"
#include "lobby/notifications/IRemoteNotificationService.h"
#include "server_link/models/BuildInfo.h"
#include "server_link/models/KovelaDeviceInfo.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/events/ITimingManager.h"
#include "shell/utils/Constants.h"
#include "web_api/age_gate/IAgeGateService.h"
#include "web_api/data_rights/ILegalDataProvider.h"
#include "web_api/device/IDeviceIdService.h"
#include "web_api/http/IWebService.h"
#include "web_api/kit/IVantorService.h"
#include "web_api/login/steps/WebLogin.h"
#include "web_api/models/TosPpModel.h"
#include "web_api/models/UserBannedData.h"

namespace Tessaro {

static constexpr int WebLoginPercentage = 50, ConnectedPercentage = 90, AuthenticatedPercentage = 100;

LoginEvent::LoginEvent(LoginType loginType, IServiceLocator& locator, std::string testUserId)
    : _loginType(loginType)
    , _testUserId(std::move(testUserId))
    , _locator(locator.shared_from_this())
    , _remoteLayer(locator.Require<IRemoteLayer>())
    , _userModel(locator.Require<UserModel>())
    , _ageGateService(locator.Require<IAgeGateService>())
    , _funnel(locator.Require<ISumoLogicService>())
    , _experiments(std::make_shared<VaroStartEvent>(locator)) {}

std::string LoginEvent::GetLoginHashSalt() { return engine::DeploymentValue("LoginSalt"); }

// --- the web login

void LoginEvent::Execute() {
    _subscriptions.Add(_locator->Require<UserBannedData>()->OnBanDataReceived,
                       [this](BanType, const std::string&) { OnBanDataReceived(); });
    _subscriptions.Add(_userModel->OnAuthResult, [this](int code) { OnAuthResult(code); });
    const auto onFailure = [this](const WebError& error) {
        _funnel->OnWebLoginFail(error.ErrorMessage());
        Fail(error);
    };
    _locator->Require<IWebService>()->SendRequest<WebLoginResponse>(
        std::make_shared<WebLoginRequest>(WebLogin::WhoSignsIn(*_locator, _loginType, _testUserId)),
        WhileHere([this](const WebLoginResponse& answer) { OnResponseSuccess(answer); }), WhileHere(onFailure));
}

void LoginEvent::OnResponseSuccess(const WebLoginResponse& answer) {
    if (_hasEnded) return;
    _funnel->OnWebLogin();
    UpdateProgress(WebLoginPercentage);
    if (!answer.Status) return Fail(answer.WebError().value_or(WebError()));
    _answer = answer;
    WebLogin::OpenSession(*_locator, _loginType, answer);
    _subscriptions.Add(_experiments->OnSucceeded, WhileHere([this] { OnAssignmentReady(); }));
    _experiments->Execute();
}

// --- whether the player may play

// Only the login screen opens the popups that a waiting login needs. A reconnect fails instead, which leads there.
bool LoginEvent::CanAskPlayer() const { return _userModel->CurrentContext == ContextType::Login; }

void LoginEvent::OnAssignmentReady() {
    // A closed account has its notice, and nothing more is asked of its player.
    if (_locator->Require<ILegalDataProvider>()->GdprState() != GdprState::None) return Connect();
    _onAgeGate.Add(_ageGateService->OnAgeGateApproved, [this] { OnAgeGateApproved(); });
    _onAgeGate.Add(_ageGateService->OnAgeGateDataFailed, [this] { Connect(); });
    if (!_ageGateService->CheckAgeGateAvailable() || CanAskPlayer()) return;
    _ageGateService->StopTimer();
    Fail(Error(ErrorType::LoginFailed, "the player's age has to be asked"));
}

void LoginEvent::OnAgeGateApproved() {
    _onAgeGate.Clear();
    TosPpModel& terms = *_locator->Require<TosPpModel>();
    terms.OnNewUserLoginSuccess = WhileHere([this] {
        _ageGateService->OnAgeGateTossPpAccepted();
        Connect();
    });
    terms.InvokeTossPpAfterAgeGate();
}

// --- the game server

void LoginEvent::Connect() {
    _onAgeGate.Clear();
    if (_locator->Require<ILegalDataProvider>()->GdprState() != GdprState::None ||
        _ageGateService->AgeGateState() != AgeGateState::Approved) {
        if (!CanAskPlayer()) Fail(Error(ErrorType::LoginFailed, "the account is suspended or deleted"));
        return;
    }
    const auto onFailed = [this] { Fail(Error(ErrorType::Default, "the game server can't be reached")); };
    _onConnectionState =
        _remoteLayer->RegisterForConnectionState([this] { OnConnected(); }, nullptr, onFailed, nullptr);
    _remoteLayer->Connect(_answer.GameServers.value_or(GameServer()));
}

// A disconnection counts only from here on: an earlier one is the end of the line before.
void LoginEvent::OnConnected() {
    UpdateProgress(ConnectedPercentage);
    const auto onDisconnected = [this] { Fail(Error(ErrorType::Default, "the game server has closed the line")); };
    _onConnectionState = _remoteLayer->RegisterForConnectionState(nullptr, onDisconnected, nullptr, nullptr);
    _authenticationTimeOut = _locator->Require<ITimingManager>()->SetDelayed(
        engine::TimeSpan::FromSeconds(Constants::LoginTimeoutInterval),
        WhileHere([this] { Fail(Error(ErrorType::LoginTimeout, "the game server doesn't answer")); }));

    const KovelaDeviceInfo& device = *_locator->Require<KovelaDeviceInfo>();
    _locator->Require<IRequestService>()->SendAuthenticate(
        _locator->Require<IDeviceIdProviderService>()->DeviceId(), static_cast<int>(device.DeviceType()),
        device.LocaleCode(), _answer.HashCode, _answer.UserInfo.Uid, BuildInfo::BuildNumber());
}

void LoginEvent::OnAuthResult(int code) {
    if (code != Constants::Success) {
        _funnel->OnGameServerLogin(std::to_string(code));
        return Fail(Error(ErrorType::LoginFailed, "the game server refuses the sign-in"));
    }
    _funnel->OnGameServerLogin("");
    _remoteLayer->Pause();    // until the next context is there
    StopListening();
    _locator->Require<IVantorService>()->GameServerLogin();
    _locator->Require<IRemoteNotificationService>()->OnUserAuthenticated();
    UpdateProgress(AuthenticatedPercentage);
    OnEventSucceeded();
}

void LoginEvent::OnBanDataReceived() {
    if (!_locator->Require<UserBannedData>()->IsMinTemporaryOrPermanentBan) return;
    _funnel->OnGameServerLogin("user_banned");
    Fail(Error(ErrorType::UserBanned, "the account is banned"));
}

// --- the end

void LoginEvent::StopListening() {
    _hasEnded = true;
    _authenticationTimeOut.Cancel();
    _subscriptions.Clear();
    _onAgeGate.Clear();
    _onConnectionState = {};
}

void LoginEvent::Fail(const Error& error) {
    if (_hasEnded) return;
    StopListening();
    _remoteLayer->Disconnect(false);
    OnEventFailed(error);
}

}    // namespace Tessaro
