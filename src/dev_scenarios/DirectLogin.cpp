/*
 * Replaces the web login by a queued event that connects straight to a game server and
 * authenticates there. Execute subscribes and connects, a connection leads to Authenticate, and
 * the server's answer leads to Succeed or Fail. Each sign-in writes its state to the Progress it
 * shares with the DirectLogin that made it.
 */
#include "dev_scenarios/DirectLogin.h"

#include "server_link/messaging/IRemoteLayer.h"
#include "server_link/models/BuildInfo.h"
#include "server_link/models/KovelaDeviceInfo.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"

namespace dev_scenarios {

using namespace Tessaro;

namespace {

class Login : public QueueableEvent {
public:
    Login(GameServerAccess access, std::shared_ptr<IServiceLocator> locator,
          std::shared_ptr<DirectLogin::Progress> progress)
        : _access(std::move(access)), _locator(std::move(locator)), _progress(std::move(progress)) {}

    // Both must be set before Execute, as they are called without a check; Create does so.
    std::function<void()> onChainSuccess;
    std::function<void(const Error&)> onChainFailure;

    void Execute() override {
        const auto remoteLayer = _locator->Require<IRemoteLayer>();
        const auto user = _locator->Require<UserModel>();
        user->UserId = std::to_string(_access.userId);
        // Subscribed before Connect is called, so that not even an immediate result is missed.
        _onConnectionState =
            remoteLayer->RegisterForConnectionState([this] { Authenticate(); }, [this] { Fail("doesn't answer"); },
                                                    [this] { Fail("can't be reached"); }, nullptr);
        // Error code 0 means that the sign-in was accepted; any other one ends in Fail.
        _onAuthResult = user->OnAuthResult.Subscribe([this](int errorCode) {
            if (errorCode == 0) Succeed();
            else Fail("refuses the sign-in");
        });
        *_progress = {.isConnecting = true, .failure = ""};
        remoteLayer->Connect({.Url = _access.host, .Host = {_access.host}, .Port = {_access.port}});
    }

private:
    // From here on isConnecting is false although the answer to the sign-in is still due. The
    // subscriptions stay, so a connection failure reported meanwhile still ends in Fail.
    void Authenticate() {
        _progress->isConnecting = false;
        const auto device = _locator->Require<KovelaDeviceInfo>();
        _locator->Require<IRequestService>()->SendAuthenticate(
            device->DeviceUniqueIdentifier(), static_cast<int>(device->DeviceType()), device->LocaleCode(),
            _access.secret, _access.userId, BuildInfo::BuildNumber());
    }
    void Succeed() {
        // Keeps the object alive to the end of the method, since the callbacks may release the
        // last other pointer to it.
        const auto self = shared_from_this();
        // Comes before the callbacks, so that a later change of the connection can't turn a
        // finished sign-in into a failure.
        StopListening();
        _locator->Require<IRemoteLayer>()->Pause();    // until the next context is there
        onChainSuccess();
        OnEventSucceeded();
    }
    void Fail(const std::string& how) {
        const auto self = shared_from_this();
        StopListening();
        // The callers pass the end of the sentence: "refuses the sign-in" follows the host and
        // port. The same text goes to Progress and into the error.
        _progress->failure = "the game server at " + _access.host + ":" + std::to_string(_access.port) + " " + how;
        const Error error(ErrorType::LoginFailed, _progress->failure);
        onChainFailure(error);
        OnEventFailed(error);
    }
    void StopListening() {
        _progress->isConnecting = false;
        _onConnectionState = {};
        _onAuthResult.Cancel();
    }

    const GameServerAccess _access;
    const std::shared_ptr<IServiceLocator> _locator;
    // Shared ownership lets the event finish even if its DirectLogin is gone, and lets the failure
    // be read after the event has ended.
    const std::shared_ptr<DirectLogin::Progress> _progress;
    IRemoteLayer::ConnectionStateSubscription _onConnectionState;
    engine::Subscription _onAuthResult;
};

}    // namespace

// The login type, the progress listener and the test user are ignored: the user comes from the
// GameServerAccess given to the constructor.
std::shared_ptr<QueueableEvent> DirectLogin::Create(LoginType, const std::shared_ptr<IServiceLocator>& serviceLocator,
                                                    std::function<void()> onChainSuccess,
                                                    std::function<void(const Error&)> onChainFailure,
                                                    std::function<void(int)>, const std::string&) {
    // Each call makes a new event, but all of them write to the same Progress, which Execute
    // resets.
    const auto login = std::make_shared<Login>(_access, serviceLocator, _progress);
    login->onChainSuccess = std::move(onChainSuccess);
    login->onChainFailure = std::move(onChainFailure);
    return login;
}

}    // namespace dev_scenarios
