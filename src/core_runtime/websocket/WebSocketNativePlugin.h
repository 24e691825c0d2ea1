#pragma once
#include <optional>

#include "core_runtime/platform/PluginCallbackBridge.h"
#include "core_runtime/websocket/WebSocketBase.h"

namespace Vantor::Core::WebSocket {

// A web socket of the host that the program runs in; its events come through PluginCallbackBridge. A phone's host has
// none: it never opens, and sends nothing. Made with std::make_shared.
class WebSocketNativePlugin : public WebSocketBase, public std::enable_shared_from_this<WebSocketNativePlugin> {
public:
    enum class EventType { Unknown, Open, Message, Close, Error };

    ~WebSocketNativePlugin() override { Dispose(); }

    void Connect(const std::string& url, const std::vector<std::string>& protocols) override;
    void Send(const std::string&) override {}
    void Send(const engine::Bytes&) override {}
    void Close(std::uint16_t, const std::string&) override {}
    WebSocket::ReadyState ReadyState() const override { return ReadyState::Connecting; }
    void Dispose() override;

    const std::optional<std::string>& Reference() const { return _reference; }    // what the host calls it by

private:
    void PluginCallback(const PlatformUtil::PluginCallbackResult& result);

    std::optional<std::string> _reference;
};

}    // namespace Vantor::Core::WebSocket
