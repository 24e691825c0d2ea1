#pragma once
#include <string>

namespace standin {

// The access token that the stand-in SDK hands out. It says what its player is called, so a backend in another process
// needn't ask.
std::string FacebookToken(const std::string& name);

std::string NameIn(const std::string& facebookToken);    // empty when it isn't from here

}    // namespace standin
