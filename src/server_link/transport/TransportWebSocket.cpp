#include "server_link/transport/TransportWebSocket.h"

namespace Tessaro {

using namespace Vantor::Core::WebSocket;
using enum ConnectionState;

static constexpr std::uint16_t NormalClosure = 1000;

TransportWebSocket::TransportWebSocket(std::shared_ptr<WebSocketFactoryBase> factory,
                                       std::shared_ptr<Vantor::Core::Util::ThreadDispatcherBase> threadDispatcher,
                                       WebSocketMode mode)
    : _factory(std::move(factory)), _threadDispatcher(std::move(threadDispatcher)), _mode(mode) {}

bool TransportWebSocket::Connect(const ServerAddress& uri) {
    if (!IsLive("Method", "Connect") || !TransitionState(Disconnected, Connecting)) return false;
    _socket = _factory->New();
    _connection = std::make_shared<char>();
    const auto onMainThread = [dispatcher = _threadDispatcher,
                               connection = std::weak_ptr(_connection)](std::function<void()> action) {
        dispatcher->Invoke([connection, action = std::move(action)] {
            if (!connection.expired()) action();
        });
    };
    const auto end = [this, onMainThread] { onMainThread([this] { TransportBase::Disconnect(); }); };
    _onOpen = _socket->OnOpen.Subscribe([this, onMainThread] { onMainThread([this] { OnOpen(); }); });
    _onMessage = _socket->OnMessage.Subscribe(
        [this, onMainThread](const auto& args) { onMainThread([this, args] { OnMessage(args); }); });
    _onClose = _socket->OnClose.Subscribe([end](const auto&) { end(); });
    _onError = _socket->OnError.Subscribe(end);
    _socket->Connect(uri.Scheme + "://" + uri.Host + ":" + std::to_string(uri.Port) + uri.Path, {});
    return true;
}

void TransportWebSocket::OnOpen() {
    if (!IsOpen() || !TransitionState(Connecting, Connected)) TransportBase::Disconnect();
}

void TransportWebSocket::OnMessage(const WebSocketMessageEventArgs& args) {
    if (!IsOpen() || State() != Connected) return;
    const auto bytes = args.Data.Match(engine::ToBytes, [](const engine::Bytes& data) { return data; });
    MessageReceived.RaiseGuarded({bytes});
}

void TransportWebSocket::Send(const engine::Bytes& bytes) {
    if (!IsLive("Method", "Send") || !IsOpen() || State() != Connected) return;
    if (_mode == WebSocketMode::String) _socket->Send(engine::ToText(bytes));
    else _socket->Send(bytes);
}

void TransportWebSocket::Disconnect() {
    if (IsOpen() && TransitionState(Connected, Disconnecting)) _socket->Close(NormalClosure, "");    // OnClose follows
    else TransportBase::Disconnect();
}

void TransportWebSocket::CleanUp() {
    const bool isOpen = IsOpen();
    _connection.reset();
    if (const auto socket = std::exchange(_socket, nullptr); isOpen) socket->Close(NormalClosure, "");
}

bool TransportWebSocket::IsOpen() const { return _socket && _socket->ReadyState() == ReadyState::Open; }

}    // namespace Tessaro
