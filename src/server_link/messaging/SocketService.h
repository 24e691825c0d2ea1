#pragma once
#include <optional>

#include "engine/motion/tween.h"
#include "server_link/messaging/ISocketService.h"
#include "server_link/transport/TessaroTransportClient.h"

namespace Tessaro {

struct IApplicationEventHandler;

class SocketService : public ISocketService {
public:
    SocketService(std::unique_ptr<TessaroTransportClient> transportClient,
                  IApplicationEventHandler& applicationEventHandler);

    engine::Task<bool> Connect(const GameServer& gameServers) override;
    void Disconnect() override;
    void ForceReconnect() override;
    bool IsServerHeard() const override { return _transportClient->IsServerHeard(); }
    void Send(const IRequest& request) override;
    void SetRemoteLayerListener(const std::shared_ptr<IRemoteLayer>& remoteLayer) override {
        _remoteLayer = remoteLayer;
    }
    void AddResponseFactory(IResponseFactory& factory) override;
    void RemoveResponseFactory(IResponseFactory& factory) override;

    // For developer tools: as if the game server had sent the message.
    void Inject(const std::string& message) { OnMessageReceived(message); }

private:
    static constexpr int MaxRetryCount = 4;

    void ConnectToNextServer();
    void OnConnected();
    void OnDisconnected();
    void NoteSilence(const ServerAddress& server);
    void EndConnection();
    void OnMessageReceived(const std::string& message);

    std::vector<IResponseFactory*> _responseFactories;
    const std::unique_ptr<TessaroTransportClient> _transportClient;
    std::weak_ptr<IRemoteLayer> _remoteLayer;
    std::optional<engine::TaskSource<bool>> _connectionTask;    // while connecting
    int _connectionRetryCount = 0;
    std::optional<ServerAddress> _unheardServer;    // at the other end, until it says more than pings
    std::vector<ServerAddress> _silentServers;      // that never did, the latest one last
    engine::DelayedCall _serverMissing, _silenceForgotten;
    engine::Subscription _onConnected, _onDisconnected, _onConnectionFailed, _onMessageReceived, _onPingSent, _onPause;
};

}    // namespace Tessaro
