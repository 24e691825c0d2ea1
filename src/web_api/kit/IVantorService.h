#pragma once
#include <cstdint>
#include <string>

namespace Tessaro {

// Passes the login's results to the Vantor kit.
struct IVantorService {
    virtual ~IVantorService() = default;
    // After the web login: the kit's calls are authorized from now on.
    virtual void Login(std::int64_t keshId, const std::string& keshToken, std::int64_t userId) = 0;
    virtual void GameServerLogin() = 0;    // once the game server has accepted the player
};

}    // namespace Tessaro
