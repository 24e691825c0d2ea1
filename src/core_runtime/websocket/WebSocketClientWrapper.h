#pragma once
#include <mutex>

#include "core_runtime/websocket/WebSocketBase.h"
#include "engine/net/web_socket/web_socket.h"

namespace Vantor::Core::WebSocket {

// Connects to a real server. Made with std::make_shared. The destructor closes the connection without raising OnClose.
class WebSocketClientWrapper : public WebSocketBase, public std::enable_shared_from_this<WebSocketClientWrapper> {
public:
    ~WebSocketClientWrapper() override { Dispose(); }

    void Connect(const std::string& url, const std::vector<std::string>& protocols) override;    // ends the one before
    void Send(const std::string& text) override { Send(engine::ToBytes(text), /*isBinary=*/false); }
    void Send(const engine::Bytes& bytes) override { Send(bytes, /*isBinary=*/true); }
    void Close(std::uint16_t code, const std::string& reason) override;
    WebSocket::ReadyState ReadyState() const override;
    void Dispose() override;

private:
    std::shared_ptr<engine::WebSocket> Present() const;    // null, and reported, without a socket
    void Send(engine::Bytes bytes, bool isBinary);

    mutable std::mutex _mutex;
    std::shared_ptr<engine::WebSocket> _websocket;
};

class WebSocketFactory : public WebSocketFactoryBase {
    std::shared_ptr<WebSocketBase> CreateWebSocket() override { return std::make_shared<WebSocketClientWrapper>(); }
};

}    // namespace Vantor::Core::WebSocket
