/*
 * Defines the contract between users of a web socket and its implementations. A user gets a
 * connection from a factory, subscribes to its events and then calls Connect, since an event may
 * come before Connect returns.
 */
#pragma once
#include <memory>

#include "core_runtime/results/Option.h"
#include "engine/base/bytes.h"
#include "engine/base/event.h"

namespace Vantor::Core::WebSocket {

// The order matters: WebSocketClientWrapper casts the engine's socket state to this type by
// number.
enum class ReadyState : std::uint16_t { Connecting, Open, Closing, Closed };

struct WebSocketMessageEventArgs {
    // The side that is set tells a text message from a binary one.
    Util::Either<std::string, engine::Bytes> Data;
};
struct WebSocketCloseEventArgs {
    std::uint16_t Code;
    std::string Reason;
    bool WasClean;
};

// A connection that carries whole messages. Its events come on any thread.
class WebSocketBase {
public:
    virtual ~WebSocketBase() = default;
    virtual void Connect(const std::string& url, const std::vector<std::string>& protocols) = 0;
    virtual void Send(const std::string& text) = 0;
    virtual void Send(const engine::Bytes& bytes) = 0;
    virtual void Close(std::uint16_t code, const std::string& reason) = 0;
    virtual WebSocket::ReadyState ReadyState() const = 0;
    // Does nothing by default, for connections that hold nothing to release.
    virtual void Dispose() {}

    engine::SharedEvent<> OnOpen, OnError;
    engine::SharedEvent<const WebSocketMessageEventArgs&> OnMessage;
    engine::SharedEvent<const WebSocketCloseEventArgs&> OnClose;
};

class WebSocketFactoryBase {
public:
    virtual ~WebSocketFactoryBase() = default;
    // Callers use this; implementations override the private CreateWebSocket.
    std::shared_ptr<WebSocketBase> New() { return CreateWebSocket(); }

private:
    virtual std::shared_ptr<WebSocketBase> CreateWebSocket() = 0;
};

}    // namespace Vantor::Core::WebSocket
