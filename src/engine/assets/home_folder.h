#pragma once

namespace engine {

// Makes the folder that holds assets/ the working folder. Throws std::runtime_error when there is none.
void EnterHomeFolder();

// For a client that goes on: it reads its own files to its end, though a newer package may replace them meanwhile. Does
// nothing in a checkout, where an edited file shows when it is next loaded.
void KeepInstalledFiles();

}    // namespace engine
