/*
 * Binds WebSocketFactoryBase to WebSocketFactory in the container's builder, so that code which
 * asks for the base gets connections made by WebSocketClientWrapper.
 */
#pragma once
#include "core_runtime/container/Orvik.h"
#include "core_runtime/websocket/WebSocketClientWrapper.h"

namespace Vantor::Core::WebSocket {

// Connections to real servers.
class OrvikDependencyCoreWebSocket : public Orvik::Dependency<> {
public:
    void Init(Orvik::Builder& builder) override {
        builder.SetFactory<WebSocketFactoryBase>([](auto&) { return std::make_shared<WebSocketFactory>(); });
    }
};

}    // namespace Vantor::Core::WebSocket
