#include "server_link/transport/AvailableServers.h"

#include "shell/logging/Logger.h"

namespace Tessaro {

void AvailableServers::Add(const std::string& host, int port, const std::string& scheme, const std::string& path) {
    _availableServers.push_back({host, port, scheme, path});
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
