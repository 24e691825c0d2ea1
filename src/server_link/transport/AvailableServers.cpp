#include "server_link/transport/AvailableServers.h"

#include <algorithm>

#include "shell/logging/Logger.h"

namespace Tessaro {

void AvailableServers::Add(const std::string& host, int port, const std::string& scheme, const std::string& path) {
    _availableServers.push_back({host, port, scheme, path});
}

// The other ports of its host may belong to the same server, so they go behind the other hosts, too.
void AvailableServers::PutLast(const ServerAddress& server) {
    std::ranges::stable_partition(_availableServers, [&](const auto& each) { return each.Host != server.Host; });
    std::ranges::stable_partition(_availableServers, [&](const auto& each) { return each != server; });
}

const ServerAddress* AvailableServers::Current() {
    if (_availableServers.empty()) return nullptr;
    if (_currentIndex < 0 || _currentIndex >= std::ssize(_availableServers)) _currentIndex = 0;
    return &_availableServers[_currentIndex];
}

const ServerAddress* AvailableServers::Next() {
    ++_currentIndex;
    const ServerAddress* server = Current();
    if (server) Logger::Info("Next {0} : {1}", server->Host, server->Port);
    return server;
}

}    // namespace Tessaro
