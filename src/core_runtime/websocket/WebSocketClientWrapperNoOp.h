#pragma once
#include <atomic>

#include "core_runtime/websocket/WebSocketBase.h"

namespace Vantor::Core::WebSocket {

// For tests: answers every message with the same text, and "error" with an error. No server is needed.
class WebSocketClientWrapperNoOp : public WebSocketBase,
                                   public std::enable_shared_from_this<WebSocketClientWrapperNoOp> {
public:
    void Connect(const std::string& url,
                 const std::vector<std::string>& protocols) override;    // raises OnOpen on a pool thread
    void Send(const std::string& text) override;
    void Send(const engine::Bytes& bytes) override;
    void Close(std::uint16_t code, const std::string& reason) override;
    WebSocket::ReadyState ReadyState() const override { return _readyState; }

private:
    std::atomic<WebSocket::ReadyState> _readyState = ReadyState::Closed;
};

class WebSocketTestFactory : public WebSocketFactoryBase {
    std::shared_ptr<WebSocketBase> CreateWebSocket() override { return std::make_shared<WebSocketClientWrapperNoOp>(); }
};

}    // namespace Vantor::Core::WebSocket
