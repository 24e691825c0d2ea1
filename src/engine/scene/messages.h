#pragma once
#include <string>

namespace engine {

// Calls the operation (Fields::Operation) of a component on the node of that name: early in the next frame, in order.
// Any thread. Unknown names give a warning on the console.
void SendNodeMessage(std::string node, std::string operation, std::string text);

}    // namespace engine
