#pragma once
#include <string>

namespace engine {

// The system's own, for a program that ends and has no window to say it in. Returns when it is closed, or at once when
// nobody could see it. Main thread only.
void ShowMessageBox(const std::string& title, const std::string& text);

}    // namespace engine
