#pragma once
#include <functional>
#include <map>
#include <string>

namespace Tessaro {

// A message in the system's own look.
struct INativeDialogService {
    using Buttons = std::map<std::string, std::function<void()>>;    // by title

    virtual ~INativeDialogService() = default;
    virtual void ShowDialog(const std::string& title, const std::string& message, const Buttons& buttons,
                            const std::string& positiveTitle) = 0;
};

}    // namespace Tessaro
