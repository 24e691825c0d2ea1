#pragma once
#include <string>

// The backend's pages with the two documents, for a player whom the game server hasn't told their links.
namespace Tessaro::LegalLinks {

std::string Terms();
std::string Privacy();

}    // namespace Tessaro::LegalLinks
