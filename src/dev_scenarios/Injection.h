#pragma once
#include <string>

#include "server_link/messaging/SocketService.h"

namespace dev_scenarios {

// The message takes the whole way of one from the game server. A service of another kind hears nothing.
inline void Inject(Tessaro::ISocketService& service, const std::string& message) {
    if (auto* socket = dynamic_cast<Tessaro::SocketService*>(&service)) socket->Inject(message);
}

}    // namespace dev_scenarios
