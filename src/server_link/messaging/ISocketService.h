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
    // Finishes with false after the last attempt. After a success it never finishes: only the listener is told.
    virtual engine::Task<bool> Connect(const GameServer& gameServers) = 0;
    virtual void Disconnect() = 0;
    virtual void ForceReconnect() = 0;
    virtual bool IsServerHeard() const = 0;
    virtual void Send(const IRequest& request) = 0;
    virtual void SetRemoteLayerListener(const std::shared_ptr<IRemoteLayer>& remoteLayer) = 0;
    virtual void AddResponseFactory(IResponseFactory& factory) = 0;    // remove it before it is destroyed
    virtual void RemoveResponseFactory(IResponseFactory& factory) = 0;
};

}    // namespace Tessaro
