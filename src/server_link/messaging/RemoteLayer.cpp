#include "server_link/messaging/RemoteLayer.h"

#include "engine/base/clock.h"
#include "engine/device/crash_reports.h"
#include "server_link/messaging/ServerCommands.h"
#include "server_link/messaging/TimedResponseCommand.h"
#include "server_link/responses/PingResponse.h"
#include "shell/events/ITimingManager.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Exceptions.h"

namespace Tessaro {

static constexpr double SlowConnectionThreshold = 5;    // seconds

RemoteLayer::RemoteLayer(std::shared_ptr<ISocketService> socketService, std::shared_ptr<ITimingManager> timingManager,
                         std::unique_ptr<INetworkUILocker> networkUILocker)
    : _socketService(std::move(socketService))
    , _timingManager(std::move(timingManager))
    , _networkUILocker(std::move(networkUILocker))
    , _onPingReceived(RegisterForResponse<PingResponse>([this](const PingResponse&) { OnPingReceived(); })) {}

// --- answers

// The answer to a ping changes no model, and the measured time must not depend on how long a screen loads.
bool RemoteLayer::IsHeldBack(int commandId) const {
    return _paused && commandId != ServerCommands::Legal && commandId != ServerCommands::Ping;
}

void RemoteLayer::OnResponseReceived(const std::shared_ptr<IResponseCommand>& command, int commandId,
                                     const std::string& message) {
    Deliver({command, commandId, message, engine::clock.RealTime()});
}

void RemoteLayer::Deliver(const CommandData& data) {
    const auto& [command, commandId, message, receivedAt] = data;
    if (!_connected || _beingDisconnected) return;
    if (IsHeldBack(commandId)) return _cachedResponseCommands.push_back(data);
    if (auto* timed = dynamic_cast<TimedResponseCommand*>(command.get()))
        timed->SecondsHeldBack = engine::clock.RealTime() - receivedAt;
    if (_networkUILocker) _networkUILocker->SetResponse(commandId);
    try {
        const auto response = command->ExecuteCommand(message);
        if (!response) return;
        if (_networkUILocker && response->ErrorCode != ServerError::Ok) _networkUILocker->SetError(commandId);
        NotifyListeners({response, _typeResponseMap[typeid(*response)]});
    } catch (...) {    // the next answers must still be handled
        engine::ReportException();
    }
}

engine::Subscription RemoteLayer::AddListener(std::type_index type, std::function<void(const IResponse&)> trigger) {
    const auto listener = std::make_shared<ResponseListener>();
    listener->Trigger = std::move(trigger);
    auto& listeners = _typeResponseMap[type];
    std::erase_if(listeners, [](const auto& old) { return !old->IsRegistered; });
    listeners.push_back(listener);
    for (auto& [response, remaining] : _cachedListeners)
        if (typeid(*response) == type) remaining.push_back(listener);
    return engine::Subscription(std::shared_ptr<std::atomic<bool>>(listener, &listener->IsRegistered));
}

void RemoteLayer::NotifyListeners(CachedListeners notice) {
    auto& [response, remaining] = notice;
    while (!remaining.empty() && !IsHeldBack(response->Command)) {
        const auto listener = remaining.front();
        remaining.pop_front();
        if (listener->IsRegistered) listener->Trigger(*response);
    }
    if (IsHeldBack(response->Command)) _cachedListeners.push_front(std::move(notice));
}

void RemoteLayer::Resume() {
    _paused = false;
    while (!_paused && !_cachedListeners.empty()) {
        CachedListeners notice = std::move(_cachedListeners.front());
        _cachedListeners.pop_front();
        NotifyListeners(std::move(notice));
    }
    while (!_paused && !_cachedResponseCommands.empty()) {
        const CommandData data = std::move(_cachedResponseCommands.front());
        _cachedResponseCommands.pop_front();
        Deliver(data);
    }
    if (!_connected) OnDisconnected.Raise();
}

void RemoteLayer::Reset() {
    _paused = false;
    _cachedListeners.clear();
    _cachedResponseCommands.clear();
}

// --- the connection

void RemoteLayer::Send(const IRequest& request) {
    if (!_connected) {
        OnDisconnected.Raise();
        return RequestsLost.Raise();
    }
    _socketService->Send(request);
    if (_networkUILocker && !_beingDisconnected) _networkUILocker->SetRequest(request.Command());
}

void RemoteLayer::Connect(const GameServer& gameServers) {
    engine::ReportIfFails(_socketService->Connect(gameServers));
}

void RemoteLayer::Disconnect(bool isUserLoggedOut) {
    _isUserLoggedOut = isUserLoggedOut;
    if (!_connected) return;
    _beingDisconnected = true;
    _socketService->Disconnect();
}

void RemoteLayer::OnServiceConnected() {
    _beingDisconnected = _isUserLoggedOut = false;
    _connected = true;
    OnConnected.Raise();
    Logger::Info("Connection State Changed : Connected");
}

void RemoteLayer::OnServiceDisconnected() {
    const bool isOwnWish = std::exchange(_beingDisconnected, false);
    _pingTimer.Cancel();
    _unansweredPing.reset();
    if (!std::exchange(_connected, false)) {
        OnConnectionFailed.Raise();
        engine::crashReports->RecordException(std::make_exception_ptr(ConnectionAttemptFailedException()));
        Logger::Info("Connection State Changed : Connection Failed!");
    } else if (_isUserLoggedOut) {
        Logger::Info("Connection State Changed : Disconnected - User logged out");
    } else {
        Logger::Info(isOwnWish ? "Connection State Changed : Disconnected by the client"
                               : "Connection State Changed : Disconnected due to inactivity");
        OnDisconnected.Raise();
    }
    if (_networkUILocker) _networkUILocker->OnDisconnected();
    _isUserLoggedOut = false;
    RequestsLost.Raise();
}

void RemoteLayer::OnServiceConnectionFailed() {
    OnConnectionFailed.Raise();
    Logger::Info("Connection State Changed : Connection Failed!");
}

// --- how long the server takes

void RemoteLayer::OnPingSent(engine::TimeSpan time) {
    _latestPing = time;
    if (!_unansweredPing) _unansweredPing = time;
    _pingTimer =
        _timingManager->SetDelayed(engine::TimeSpan::FromSeconds(SlowConnectionThreshold), [this] { OnPingTimeOut(); });
}

void RemoteLayer::OnPingReceived() {
    _pingTimer.Cancel();
    if (_unansweredPing) _answerTime = SecondsUnanswered();
    _unansweredPing.reset();
    const double seconds = (engine::clock.RealSpan() - _latestPing).TotalSeconds();
    if (seconds < SlowConnectionThreshold) return;
    OnSlowConnection.Raise();
    Logger::Info("[RemoteLayer]::OnPingReceived - exceeded slow connection threshold: {0}", seconds);
}

double RemoteLayer::SecondsUnanswered() const {
    return _unansweredPing ? (engine::clock.RealSpan() - *_unansweredPing).TotalSeconds() : 0;
}

void RemoteLayer::OnPingTimeOut() {
    Logger::Info("[RemoteLayer]::OnPingTimeOut");
    OnSlowConnection.Raise();
}

}    // namespace Tessaro
