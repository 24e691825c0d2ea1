#pragma once
#include <algorithm>
#include <deque>
#include <map>
#include <optional>

#include "engine/motion/tween.h"
#include "server_link/messaging/INetworkUILocker.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "server_link/messaging/ISocketService.h"

namespace Tessaro {

struct ITimingManager;
struct PingResponse;

class RemoteLayer : public IRemoteLayer {
public:
    // The locker may be null: then requests don't cover the screen.
    RemoteLayer(std::shared_ptr<ISocketService> socketService, std::shared_ptr<ITimingManager> timingManager,
                std::unique_ptr<INetworkUILocker> networkUILocker);

    void OnResponseReceived(const std::shared_ptr<IResponseCommand>& command, int commandId,
                            const std::string& message) override;
    void OnServiceConnected() override;
    void OnServiceDisconnected() override;
    void OnServiceConnectionFailed() override;
    void OnPingSent(engine::TimeSpan time) override;

    void Send(const IRequest& request) override;
    void Connect(const GameServer& gameServers) override;
    void Disconnect(bool isUserLoggedOut) override;
    void Pause() override { _paused = true; }
    void Resume() override;
    void Reset() override;
    void ForceReconnect() override { _socketService->ForceReconnect(); }
    bool IsServerHeard() const override { return _socketService->IsServerHeard(); }
    double AnswerTime() const override { return std::max(_answerTime, SecondsUnanswered()); }

private:
    struct ResponseListener {
        std::atomic<bool> IsRegistered = true;
        std::function<void(const IResponse&)> Trigger;
    };
    using Listeners = std::deque<std::shared_ptr<ResponseListener>>;
    struct CachedListeners {
        std::shared_ptr<IResponse> Response;
        Listeners Remaining;
    };
    struct CommandData {
        std::shared_ptr<IResponseCommand> ResponseCommand;
        int CommandId;
        std::string Message;
        double ReceivedAt;    // in real time
    };

    void Deliver(const CommandData& data);
    engine::Subscription AddListener(std::type_index type, std::function<void(const IResponse&)> trigger) override;
    void NotifyListeners(CachedListeners notice);
    bool IsHeldBack(int commandId) const;
    void OnPingReceived();
    void OnPingTimeOut();
    double SecondsUnanswered() const;

    const std::shared_ptr<ISocketService> _socketService;
    const std::shared_ptr<ITimingManager> _timingManager;
    const std::unique_ptr<INetworkUILocker> _networkUILocker;
    std::map<std::type_index, Listeners> _typeResponseMap;
    std::deque<CachedListeners> _cachedListeners;    // to be told when a pause ends
    std::deque<CommandData> _cachedResponseCommands;
    bool _paused = false, _connected = false, _isUserLoggedOut = false, _beingDisconnected = false;
    engine::TimeSpan _latestPing;                       // when it was sent
    std::optional<engine::TimeSpan> _unansweredPing;    // when the first unanswered one was sent
    double _answerTime = 0;                             // of the latest answered one
    engine::DelayedCall _pingTimer;
    engine::Subscription _onPingReceived;
};

}    // namespace Tessaro
