#pragma once
#include <functional>
#include <memory>
#include <string>
#include <typeindex>

#include "engine/base/date_time.h"
#include "engine/base/event.h"
#include "server_link/messaging/GameServer.h"
#include "server_link/requests/IRequest.h"
#include "server_link/responses/IResponse.h"

namespace Tessaro {

// The game server as the rest of the client sees it.
class IRemoteLayer {
public:
    virtual ~IRemoteLayer() = default;

    // --- told by the socket service
    virtual void OnResponseReceived(const std::shared_ptr<IResponseCommand>& command, int commandId,
                                    const std::string& message) = 0;
    virtual void OnServiceConnected() = 0;
    virtual void OnServiceDisconnected() = 0;
    virtual void OnServiceConnectionFailed() = 0;
    virtual void OnPingSent(engine::TimeSpan time) = 0;    // in real time since the start

    // --- for everybody
    using Handler = std::function<void()>;
    struct ConnectionStateHandlers {
        Handler Connected = nullptr, Disconnected = nullptr, ConnectionFailed = nullptr, SlowConnection = nullptr;
    };
    struct ConnectionStateSubscription {
        engine::Subscription Connected, Disconnected, ConnectionFailed, SlowConnection;
    };
    [[nodiscard]] ConnectionStateSubscription RegisterForConnectionState(ConnectionStateHandlers handlers) {
        const auto subscribe = [](engine::Event<>& event, Handler& handler) {
            return handler ? event.Subscribe(std::move(handler)) : engine::Subscription();
        };
        return {subscribe(OnConnected, handlers.Connected), subscribe(OnDisconnected, handlers.Disconnected),
                subscribe(OnConnectionFailed, handlers.ConnectionFailed),
                subscribe(OnSlowConnection, handlers.SlowConnection)};
    }
    // Hears answers of exactly this type after the models were updated, also those held back by a pause.
    template <class T> [[nodiscard]] engine::Subscription RegisterForResponse(std::function<void(const T&)> listener) {
        return AddListener(typeid(T), [listener = std::move(listener)](const IResponse& response) {
            listener(static_cast<const T&>(response));
        });
    }
    virtual void Send(const IRequest& request) = 0;
    virtual void Connect(const GameServer& gameServers) = 0;
    virtual void Disconnect(bool isUserLoggedOut) = 0;
    virtual void Pause() = 0;    // answers wait
    virtual void Resume() = 0;
    virtual void Reset() = 0;    // as Resume, but the answers that waited are dropped
    virtual void ForceReconnect() = 0;
    virtual bool IsServerHeard() const = 0;    // it spoke a moment ago, so the connection lives
    virtual double AnswerTime() const = 0;     // seconds that the latest ping took, or has taken so far

    // Unanswered requests will never get an answer: the line has ended, or there was none to send on.
    engine::Event<> RequestsLost;

protected:
    virtual engine::Subscription AddListener(std::type_index type, std::function<void(const IResponse&)> trigger) = 0;

    engine::Event<> OnConnected, OnDisconnected, OnConnectionFailed, OnSlowConnection;
};

}    // namespace Tessaro
