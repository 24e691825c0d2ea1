#pragma once
#include <string>
#include <vector>

namespace Tessaro {

// Where the game servers are, as the login answer has it.
struct GameServer {
    std::string url;
    std::vector<std::string> hosts;
    std::vector<int> ports;
};

}    // namespace Tessaro
