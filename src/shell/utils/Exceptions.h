#pragma once
#include <exception>
#include <stdexcept>

namespace Tessaro {

// Against the rules of the game.
struct OkeyException : std::exception {};
struct TileIndexNotFoundException : OkeyException {};    // the tile isn't on the rack

struct GameStartNotReceivedException : std::exception {};    // a tile was thrown before the game began
struct ConnectionAttemptFailedException : std::exception {};
struct PurchaseFailedException : std::runtime_error {    // says the name of the payments package's error code
    using std::runtime_error::runtime_error;
};

}    // namespace Tessaro
