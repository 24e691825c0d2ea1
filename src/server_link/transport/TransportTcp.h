#pragma once
#include "analytics/game/ISumoLogicService.h"
#include "server_link/transport/TcpSocketHandler.h"
#include "server_link/transport/TransportBase.h"

namespace Tessaro {

class TransportTcp : public TransportBase {
public:
    // sumoLogicService hears of errors, and may be null.
    TransportTcp(int bufferSize, std::shared_ptr<Net::TransportFactoryBase> factory,
                 std::shared_ptr<ISumoLogicService> sumoLogicService);

    bool IsOpen() const override { return _tcpSocketHandler.IsConnected(); }
    bool Connect(const ServerAddress& uri) override;
    void Send(const engine::Bytes& bytes) override;

private:
    void CleanUp() override { _tcpSocketHandler.Disconnect(); }
    void OnDisconnected(const std::exception_ptr& error);

    const std::shared_ptr<Net::TransportFactoryBase> _transportFactory;
    TcpInet6TransportFactory _ipv6TransportFactory;
    const std::shared_ptr<ISumoLogicService> _sumoLogicService;
    ServerAddress _connectionUri;
    bool _changedToIPV6 = false;    // for this connection
    TcpSocketHandler _tcpSocketHandler;
    engine::Subscription _onConnected, _onMessage, _onDisconnected;
};

}    // namespace Tessaro
