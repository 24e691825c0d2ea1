#pragma once
#include <string>

namespace engine {

// The system's message box, for a program that ends without a window. Returns when it is closed, or at once when nobody
// could see it. Main thread only.
void ShowMessageBox(const std::string& title, const std::string& text);

}    // namespace engine
