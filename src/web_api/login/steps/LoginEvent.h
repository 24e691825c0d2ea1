/*
 * A login runs here as one queued event that carries its own state from callback to callback.
 * OnResponseSuccess receives the web answer by reference, while the steps after it take no answer,
 * so the event has an _answer member of its own. The services are held by const shared pointers
 * and stay alive as long as the event does.
 */
#pragma once
#include <optional>

#include "engine/motion/tween.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "shell/events/QueueableEvent.h"
#include "shell/locator/IServiceLocator.h"
#include "web_api/login/steps/VaroStartEvent.h"
#include "web_api/login/steps/WebLogin.h"
#include "web_api/models/SessionModel.h"

namespace Tessaro {

struct IAgeGateService;
struct IRequestService;
struct ISumoLogicService;
struct ITimingManager;
struct TosPpModel;
class KovelaDeviceInfo;
class UserBannedData;

// A refusal that has a notice of its own: the player needs no other words for it.
struct ExplainedRefusal : Error {
    // The error type is the ordinary LoginFailed, so only the C++ type tells this refusal from
    // other failed logins.
    explicit ExplainedRefusal(std::string reason) : Error(ErrorType::LoginFailed, std::move(reason)) {}
    // Copies through the real type. A copy made as a plain Error would lose the mark that the
    // player has already been told.
    std::shared_ptr<const Error> Copy() const override { return std::make_shared<ExplainedRefusal>(*this); }
};

// From the web login, through the experiments and the age gate, to an authenticated connection to the game server.
// It ends once, and then reacts to nothing.
class LoginEvent : public QueueableEvent {
public:
    // WebLogin::WhoSignsIn uses testUserId only with LoginType::TestUser and only when it isn't
    // empty.
    LoginEvent(LoginType loginType, IServiceLocator& locator, std::string testUserId);
    void Execute() override;

    static std::string GetLoginHashSalt();

private:
    void OnResponseSuccess(const WebLoginResponse& answer);
    void OnAssignmentReady();
    void OnAgeGateApproved();
    void Connect();
    void OnConnected();
    // The optional keeps "no code at all" apart from a code of 0.
    void OnAuthResult(std::optional<int> code);
    void OnBanDataReceived();
    bool CanAskPlayer() const;
    void StopListening();
    void FailUnanswered(ErrorType type, const char* reason);
    void Fail(const Error& error);

    const LoginType _loginType;
    const std::string _testUserId;
    const WebLogin _webLogin;
    const std::shared_ptr<IWebService> _webService;
    const std::shared_ptr<IRemoteLayer> _remoteLayer;
    const std::shared_ptr<IRequestService> _requestService;
    const std::shared_ptr<IDeviceIdProviderService> _deviceId;
    const std::shared_ptr<KovelaDeviceInfo> _device;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<UserBannedData> _userBannedData;
    const std::shared_ptr<ILegalDataProvider> _legalData;
    const std::shared_ptr<TosPpModel> _terms;
    const std::shared_ptr<IAgeGateService> _ageGateService;
    const std::shared_ptr<IVantorService> _vantorService;
    const std::shared_ptr<IRemoteNotificationService> _push;
    const std::shared_ptr<ITimingManager> _timingManager;
    const std::shared_ptr<ISumoLogicService> _funnel;
    const std::shared_ptr<VaroStartEvent> _experiments;
    WebLoginResponse _answer;
    bool _hasEnded = false;

    // Members are destroyed in reverse order, so this delayed call and the subscriptions below go
    // before the event releases the services above.
    engine::DelayedCall _authenticationTimeOut;
    engine::Subscriptions _subscriptions, _onAgeGate;
    IRemoteLayer::ConnectionStateSubscription _onConnectionState;
};

}    // namespace Tessaro
