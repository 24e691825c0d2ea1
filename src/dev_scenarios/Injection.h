#pragma once
#include <string>

#include "server_link/messaging/SocketService.h"

namespace dev_scenarios {

// Handles the message as if the game server had sent it. Does nothing with another kind of ISocketService.
inline void Inject(Tessaro::ISocketService& service, const std::string& message) {
    if (auto* socket = dynamic_cast<Tessaro::SocketService*>(&service)) socket->Inject(message);
}

}    // namespace dev_scenarios
