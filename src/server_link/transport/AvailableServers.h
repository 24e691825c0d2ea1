#pragma once
#include <vector>

#include "server_link/transport/TransportBase.h"

namespace Tessaro {

// The servers to try, one after another and round again.
class AvailableServers {
public:
    void Add(const std::string& host, int port, const std::string& scheme, const std::string& path);
    const ServerAddress* Current();    // the first one at the start; none when the list is empty
    const ServerAddress* Next();
    void Clear() { _availableServers.clear(); }
    void PutLast(const ServerAddress& server);

private:
    std::vector<ServerAddress> _availableServers;
    int _currentIndex = -1;
};

}    // namespace Tessaro
