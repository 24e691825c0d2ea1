#pragma once
#include "core_runtime/dispatch/ThreadDispatcherBase.h"
#include "core_runtime/websocket/WebSocketBase.h"
#include "server_link/transport/TransportBase.h"

namespace Tessaro {

// For deployments whose servers speak web sockets.
class TransportWebSocket : public TransportBase {
public:
    TransportWebSocket(std::shared_ptr<Vantor::Core::WebSocket::WebSocketFactoryBase> factory,
                       std::shared_ptr<Vantor::Core::Util::ThreadDispatcherBase> threadDispatcher, WebSocketMode mode);

    bool IsOpen() const override;
    bool Connect(const ServerAddress& uri) override;
    void Disconnect() override;
    void Send(const engine::Bytes& bytes) override;

private:
    void CleanUp() override;
    void OnOpen();
    void OnMessage(const Vantor::Core::WebSocket::WebSocketMessageEventArgs& args);

    const std::shared_ptr<Vantor::Core::WebSocket::WebSocketFactoryBase> _factory;
    const std::shared_ptr<Vantor::Core::Util::ThreadDispatcherBase> _threadDispatcher;
    const WebSocketMode _mode;
    std::shared_ptr<Vantor::Core::WebSocket::WebSocketBase> _socket;
    std::shared_ptr<void> _connection;    // resetting it drops the connection's pending events
    engine::Subscription _onOpen, _onMessage, _onClose, _onError;
};

}    // namespace Tessaro
