#include "web_api/login/steps/LoginEvent.h"

#include "analytics/game/ISumoLogicService.h"
#include "engine/assets/deployment.h"
#include "engine/base/errors.h"
#include "engine/texts/texts.h"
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
#include "web_api/models/TosPpModel.h"
#include "web_api/models/UserBannedData.h"

namespace Tessaro {

static constexpr int WebLoginPercentage = 50, ConnectedPercentage = 90, AuthenticatedPercentage = 100;

LoginEvent::LoginEvent(LoginType loginType, IServiceLocator& locator, std::string testUserId)
    : _loginType(loginType)
    , _testUserId(std::move(testUserId))
    , _webLogin(locator)
    , _webService(locator.Require<IWebService>())
    , _remoteLayer(locator.Require<IRemoteLayer>())
    , _requestService(locator.Require<IRequestService>())
    , _deviceId(locator.Require<IDeviceIdProviderService>())
    , _device(locator.Require<KovelaDeviceInfo>())
    , _userModel(locator.Require<UserModel>())
    , _userBannedData(locator.Require<UserBannedData>())
    , _legalData(locator.Require<ILegalDataProvider>())
    , _terms(locator.Require<TosPpModel>())
    , _ageGateService(locator.Require<IAgeGateService>())
    , _vantorService(locator.Require<IVantorService>())
    , _push(locator.Require<IRemoteNotificationService>())
    , _timingManager(locator.Require<ITimingManager>())
    , _funnel(locator.Require<ISumoLogicService>())
    , _experiments(std::make_shared<VaroStartEvent>(locator)) {}

std::string LoginEvent::GetLoginHashSalt() { return engine::DeploymentValue("LoginSalt"); }

// --- the web login

void LoginEvent::Execute() {
    _subscriptions.Add(_userBannedData->OnBanDataReceived,
                       [this](BanType, const std::string&) { OnBanDataReceived(); });
    _subscriptions.Add(_userModel->OnAuthResult, [this](std::optional<int> code) { OnAuthResult(code); });
    const auto onFailure = [this](WebError error) {
        // The backend refuses with status 200. Any other page is a stranger's, as that of an office's filter.
        error.IsUnanswered = true;
        _funnel->OnWebLoginFail(error.Reason());
        Fail(error);
    };
    _webService->SendRequest<WebLoginResponse>(
        std::make_shared<WebLoginRequest>(_webLogin.WhoSignsIn(_loginType, _testUserId)),
        WhileHere([this](const WebLoginResponse& answer) { OnResponseSuccess(answer); }), WhileHere(onFailure));
}

void LoginEvent::OnResponseSuccess(const WebLoginResponse& answer) {
    if (_hasEnded) return;
    constexpr std::string_view notInHeaders("\r\n\0", 3);
    if (answer.WebToken.find_first_of(notInHeaders) != std::string::npos)    // each later request would fail with it
        throw engine::FormatError("the web token has a line break in it");
    _funnel->OnWebLogin();
    UpdateProgress(WebLoginPercentage);
    if (!answer.Status)    // in its own words, which may come without a code
        return Fail(answer.WebError().value_or(WebError("refused", answer.Message.value_or(""))));
    _answer = answer;
    _webLogin.OpenSession(_loginType, answer);
    _subscriptions.Add(_experiments->OnSucceeded, WhileHere([this] { OnAssignmentReady(); }));
    _experiments->Execute();
}

// --- whether the player may play

// Only the login screen opens the popups that a login may need. A reconnect fails instead, which leads to that screen.
bool LoginEvent::CanAskPlayer() const { return _userModel->CurrentContext == ContextType::Login; }

void LoginEvent::OnAssignmentReady() {
    // For a suspended or deleted account the login screen shows a popup: the age doesn't matter.
    if (_legalData->GdprState() != GdprState::None) return Connect();
    _onAgeGate.Add(_ageGateService->OnAgeGateApproved, [this] { OnAgeGateApproved(); });
    _onAgeGate.Add(_ageGateService->OnAgeGateDataFailed, [this] { Connect(); });
    if (!_ageGateService->CheckAgeGateAvailable() || CanAskPlayer()) return;
    _ageGateService->StopTimer();
    Fail(ExplainedRefusal("the player's age has to be asked"));
}

void LoginEvent::OnAgeGateApproved() {
    _onAgeGate.Clear();
    _terms->OnNewUserLoginSuccess = WhileHere([this] {
        _ageGateService->OnAgeGateTossPpAccepted();
        Connect();
    });
    _terms->InvokeTossPpAfterAgeGate();
}

// --- the game server

void LoginEvent::Connect() {
    _onAgeGate.Clear();
    if (_legalData->GdprState() != GdprState::None || _ageGateService->AgeGateState() != AgeGateState::Approved) {
        if (!CanAskPlayer()) Fail(ExplainedRefusal("the account is suspended or deleted"));
        return;
    }
    const auto onFailed = [this] { FailUnanswered(ErrorType::Default, "the game server can't be reached"); };
    _onConnectionState = _remoteLayer->RegisterForConnectionState(
        {.Connected = [this] { OnConnected(); }, .ConnectionFailed = onFailed});
    _remoteLayer->Connect(_answer.GameServers.value_or(GameServer()));
}

// Disconnections count only from here on: an earlier event is about the previous connection.
void LoginEvent::OnConnected() {
    UpdateProgress(ConnectedPercentage);
    const auto onDisconnected = [this] { FailUnanswered(ErrorType::Default, "the line to the game server is lost"); };
    _onConnectionState = _remoteLayer->RegisterForConnectionState({.Disconnected = onDisconnected});
    _subscriptions.Add(_remoteLayer->RequestsLost,
                       [this] { Fail(ExplainedRefusal("the game server sends the player away")); });
    _authenticationTimeOut = _timingManager->SetDelayed(
        engine::TimeSpan::FromSeconds(Constants::LoginTimeoutInterval),
        WhileHere([this] { FailUnanswered(ErrorType::LoginTimeout, "the game server doesn't answer"); }));

    _requestService->SendAuthenticate(_deviceId->DeviceId(), static_cast<int>(_device->DeviceType()),
                                      engine::texts.Language(), _answer.HashCode, _answer.UserInfo.Uid,
                                      BuildInfo::BuildNumber());
}

void LoginEvent::OnAuthResult(std::optional<int> code) {
    if (code != Constants::Success) {
        _funnel->OnGameServerLogin(code ? std::to_string(*code) : "unreadable");
        if (!code) return FailUnanswered(ErrorType::LoginFailed, "the answer can't be read");
        return Fail(Error(ErrorType::LoginFailed, "the game server refuses the sign-in"));
    }
    _funnel->OnGameServerLogin("");
    _remoteLayer->Pause();    // until the next context is there
    StopListening();
    _vantorService->GameServerLogin();
    _push->OnUserAuthenticated();
    UpdateProgress(AuthenticatedPercentage);
    OnEventSucceeded();
}

void LoginEvent::OnBanDataReceived() {
    if (!_userBannedData->IsMinTemporaryOrPermanentBan) return;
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

void LoginEvent::FailUnanswered(ErrorType type, const char* reason) {
    Fail(Error(type, reason, /*isUnanswered=*/true));
}

void LoginEvent::Fail(const Error& error) {
    if (_hasEnded) return;
    StopListening();
    _remoteLayer->Disconnect(false);
    OnEventFailed(error);
}

}    // namespace Tessaro
