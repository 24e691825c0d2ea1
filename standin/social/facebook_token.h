#pragma once
#include <string>

namespace standin {

// The access token that the stand-in SDK hands out. It holds the player's name, for a backend in another process.
std::string FacebookToken(const std::string& name);

std::string NameIn(const std::string& facebookToken);    // empty for other tokens

}    // namespace standin
