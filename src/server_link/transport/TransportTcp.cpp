#include "server_link/transport/TransportTcp.h"

#include "engine/base/type_name.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

using enum ConnectionState;

TransportTcp::TransportTcp(int bufferSize, std::shared_ptr<Net::TransportFactoryBase> factory,
                           std::shared_ptr<ISumoLogicService> sumoLogicService)
    : _transportFactory(std::move(factory))
    , _sumoLogicService(std::move(sumoLogicService))
    , _tcpSocketHandler(bufferSize)
    , _onConnected(
          _tcpSocketHandler.OnConnected.Subscribe([this](const auto&) { TransitionState(Connecting, Connected); }))
    , _onMessage(_tcpSocketHandler.OnMessage.Subscribe(
          [this](const auto& event) { MessageReceived.RaiseGuarded({event.Data}); }))
    , _onDisconnected(
          _tcpSocketHandler.OnDisconnected.Subscribe([this](const auto& event) { OnDisconnected(event.Exp); })) {}

bool TransportTcp::Connect(const ServerAddress& uri) {
    if (!IsLive("Method", "Connect") || !TransitionState(Disconnected, Connecting)) return false;
    _connectionUri = uri;
    _changedToIPV6 = false;
    _tcpSocketHandler.Connect(*_transportFactory, uri.Host, uri.Port);
    return true;
}

void TransportTcp::Send(const engine::Bytes& bytes) {
    if (IsLive("Method", "Send") && State() == Connected && IsOpen()) _tcpSocketHandler.Send(bytes);
}

void TransportTcp::OnDisconnected(const std::exception_ptr& error) {
    constexpr int addressFamilyNotSupported = 10047, accessDenied = 10013, networkUnreachable = 10051;
    int code = 0;
    std::string type, message;
    try {
        std::rethrow_exception(error);
    } catch (const engine::SocketError& socketError) {
        code = socketError.code;
        type = engine::ShortTypeName<engine::SocketError>() + "-" + socketError.name;
        message = socketError.what();
    } catch (const std::exception& other) {
        type = engine::ShortTypeName(typeid(other));
        message = other.what();
    }
    Logger::Info("[TransportTcp]::OnDisconnected {0}:{1}: {2}", _connectionUri.Host, _connectionUri.Port, message);
    if (_sumoLogicService) _sumoLogicService->OnSocketError(type, message);
    const bool mayBeIpv6 = code == addressFamilyNotSupported || code == accessDenied || code == networkUnreachable;
    if (!mayBeIpv6 || std::exchange(_changedToIPV6, true)) return Disconnect();
    _tcpSocketHandler.Connect(_ipv6TransportFactory, _connectionUri.Host, _connectionUri.Port);
}

}    // namespace Tessaro
