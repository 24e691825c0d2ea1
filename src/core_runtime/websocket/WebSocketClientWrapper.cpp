/*
 * Wraps an engine socket and passes its events on as those of WebSocketBase. Connect replaces the
 * socket and Dispose drops it, while the other methods fetch it through Present. The mutex guards
 * only the pointer, so sending and closing happen outside it.
 */
#include "core_runtime/websocket/WebSocketClientWrapper.h"

#include "core_runtime/results/Preconditions.h"

namespace Vantor::Core::WebSocket {

using Socket = engine::WebSocket;

void WebSocketClientWrapper::Connect(const std::string& url, const std::vector<std::string>& protocols) {
    // The wrapper owns the socket and the socket owns these handlers, so a strong pointer would be
    // a cycle and the destructor would never run. Locking the weak one keeps the wrapper alive
    // while an event is raised, and skips the event if the wrapper is gone.
    const auto guarded = [weak = weak_from_this()](auto tell) {
        if (const auto self = weak.lock()) tell(*self);
    };
    Socket::Events events;
    events.opened = [guarded] { guarded([](auto& self) { self.OnOpen.RaiseGuarded(); }); };
    events.failed = [guarded] { guarded([](auto& self) { self.OnError.RaiseGuarded(); }); };
    events.received = [guarded](const engine::Bytes& message, bool isBinary) {
        const WebSocketMessageEventArgs args =
            isBinary ? WebSocketMessageEventArgs{message} : WebSocketMessageEventArgs{engine::ToText(message)};
        guarded([&](auto& self) { self.OnMessage.RaiseGuarded(args); });
    };
    events.closed = [guarded](std::uint16_t code, const std::string& reason, bool wasClean) {
        guarded([&](auto& self) { self.OnClose.RaiseGuarded({code, reason, wasClean}); });
    };
    // Lets go of the earlier socket before the new one is made.
    Dispose();
    std::shared_ptr<Socket> other;    // of another thread that connected meanwhile; it ends outside the lock
    std::lock_guard lock(_mutex);     // the first event may come at once, and its handler must find the socket
    other = std::exchange(_websocket, std::make_shared<Socket>(url, protocols, std::move(events)));
}

std::shared_ptr<Socket> WebSocketClientWrapper::Present() const {
    std::unique_lock lock(_mutex);
    const auto socket = _websocket;
    // Unlocked before the check, so that reporting a missing socket doesn't hold the mutex. The
    // returned pointer keeps the socket alive even if another thread calls Dispose meanwhile.
    lock.unlock();
    ErrorHandling::Preconditions::NotNull(socket, "websocket");
    return socket;
}

// The local pointer is declared before the lock because locals are destroyed in reverse order. A
// second call swaps two null pointers and does nothing.
void WebSocketClientWrapper::Dispose() {
    std::shared_ptr<Socket> socket;    // ends outside the lock
    std::lock_guard lock(_mutex);
    _websocket.swap(socket);
}

void WebSocketClientWrapper::Send(engine::Bytes bytes, bool isBinary) {
    if (const auto socket = Present()) socket->Send(std::move(bytes), isBinary);
}

void WebSocketClientWrapper::Close(std::uint16_t code, const std::string& reason) {
    if (const auto socket = Present()) socket->Close(code, reason);
}

ReadyState WebSocketClientWrapper::ReadyState() const {
    const auto socket = Present();
    return socket ? static_cast<WebSocket::ReadyState>(socket->GetState()) : ReadyState::Closed;
}

}    // namespace Vantor::Core::WebSocket
