#pragma once
#include <string>

namespace engine {

// To the component on the node of that name which offers the operation (Fields::Operation): early in the next frame,
// one at a time, in order. Any thread. Unknown names give a warning on the console.
void SendNodeMessage(std::string node, std::string operation, std::string text);

}    // namespace engine
