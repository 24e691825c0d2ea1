#pragma once
#include <string>

// Links to the backend's terms and privacy pages, for players who haven't got any from the game server.
namespace Tessaro::LegalLinks {

std::string Terms();
std::string Privacy();

}    // namespace Tessaro::LegalLinks
