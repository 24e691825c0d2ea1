/*
 * Imitates a server inside the process: Send raises the answer itself, without looking at the
 * state, and only OnOpen goes through the pool. The state is set before the event that tells of
 * it, so a handler already reads the new one.
 */
#include "core_runtime/websocket/WebSocketClientWrapperNoOp.h"

#include "engine/async/pool.h"
#include "engine/base/text.h"

namespace Vantor::Core::WebSocket {

void WebSocketClientWrapperNoOp::Connect(const std::string&, const std::vector<std::string>&) {
    _readyState = ReadyState::Open;    // before anybody hears of it
    engine::RunOnPool([weak = weak_from_this()] {
        if (const auto self = weak.lock()) self->OnOpen.RaiseGuarded();
    });
}

void WebSocketClientWrapperNoOp::Send(const std::string& text) {
    if (engine::EqualsIgnoringCase(text, "ERROR")) OnError.RaiseGuarded();
    else OnMessage.RaiseGuarded({text});
}

// Bytes come back as text, and even the bytes of "error" are echoed.
void WebSocketClientWrapperNoOp::Send(const engine::Bytes& bytes) { OnMessage.RaiseGuarded({engine::ToText(bytes)}); }

void WebSocketClientWrapperNoOp::Close(std::uint16_t, const std::string&) {
    // The caller's code and reason are ignored; 1005 is the standard code for a close without a
    // status.
    constexpr std::uint16_t withoutStatus = 1005;
    _readyState = ReadyState::Closed;
    OnClose.RaiseGuarded({withoutStatus, "", /*WasClean=*/true});
}

}    // namespace Vantor::Core::WebSocket
