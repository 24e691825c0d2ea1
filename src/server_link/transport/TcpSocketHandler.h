#pragma once
#include "core_runtime/net/TcpTransport.h"
#include "engine/base/event.h"

namespace Tessaro {

namespace Net = Vantor::Core::Net;

struct TcpSocketConnectedEvent {};
struct TcpSocketMessageEvent {
    engine::Bytes Data;
};
struct TcpSocketDisconnectedEvent {
    std::exception_ptr Exp;
};

class TcpInet6WrapperFactory : public Net::TcpWrapperFactoryBase {
public:
    std::unique_ptr<engine::TcpClient> CreateNewTcpClient() override {
        return std::make_unique<engine::TcpClient>(engine::TcpClient::Family::OnlyIpv6);
    }
};

class TcpInet6TransportFactory : public Net::TransportFactoryBase {
public:
    std::unique_ptr<Net::TransportBase> CreateTransport() override {
        return std::make_unique<Net::TcpTransport>(_wrapperFactory);
    }

private:
    TcpInet6WrapperFactory _wrapperFactory;
};

// One socket at a time; events of a former one are dropped. Main thread only.
class TcpSocketHandler : public engine::TaskOwner {
public:
    explicit TcpSocketHandler(int bufferSize) : _bufferSize(bufferSize) {}

    engine::Event<const TcpSocketConnectedEvent&> OnConnected;
    engine::Event<const TcpSocketMessageEvent&> OnMessage;
    engine::Event<const TcpSocketDisconnectedEvent&> OnDisconnected;    // failed to connect or to write

    void Connect(Net::TransportFactoryBase& factory, const std::string& host, int port);
    void Disconnect();    // without an event
    void Send(const engine::Bytes& data);
    bool IsConnected() const { return _socket && _socket->Connected(); }

private:
    using Socket = std::shared_ptr<Net::TransportBase>;
    engine::Task<> Run(Socket socket, std::string host, int port);
    engine::Task<> WriteUnsent(Socket socket);

    const int _bufferSize;
    Socket _socket;
    engine::Bytes _unsent;    // waits for the write under way
    bool _isWriting = false;
};

}    // namespace Tessaro
