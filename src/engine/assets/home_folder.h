#pragma once

namespace engine {

// Makes the folder that holds assets/ the working folder. Throws std::runtime_error when there is none.
void EnterHomeFolder();

}    // namespace engine
