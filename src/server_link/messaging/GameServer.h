#pragma once
#include <string>
#include <vector>

#include "engine/json/json.h"

namespace Tessaro {

// Where the game servers are, as the login answer has it.
struct GameServer {
    std::string Url;
    std::vector<std::string> Host;    // each is tried with each port
    std::vector<int> Port;
    void Describe(engine::JsonFields& fields) {
        fields("url", Url);
        fields("hosts", Host);
        fields("ports", Port);
    }
};

}    // namespace Tessaro
