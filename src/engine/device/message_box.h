#pragma once
#include <string>

namespace engine {

// The system's own, for a program that has no window to say it in. Returns when it is closed. Main thread only.
void ShowMessageBox(const std::string& title, const std::string& text);

}    // namespace engine
