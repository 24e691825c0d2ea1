#pragma once
#include <memory>

#include "engine/async/task.h"
#include "server_link/messaging/GameServer.h"
#include "server_link/messaging/IResponseFactory.h"
#include "server_link/requests/IRequest.h"

namespace Tessaro {

class IRemoteLayer;

struct ISocketService {
    virtual ~ISocketService() = default;
    // Ends with false after the last attempt. Success is told to the listener only.
    virtual engine::Task<bool> Connect(const GameServer& gameServers) = 0;
    virtual void Disconnect() = 0;
    virtual void ForceReconnect() = 0;
    virtual bool IsServerHeard() const = 0;
    virtual void Send(const IRequest& request) = 0;
    virtual void SetRemoteLayerListener(const std::shared_ptr<IRemoteLayer>& remoteLayer) = 0;
    virtual void AddResponseFactory(IResponseFactory& factory) = 0;    // it removes itself before it ends
    virtual void RemoveResponseFactory(IResponseFactory& factory) = 0;
};

}    // namespace Tessaro
