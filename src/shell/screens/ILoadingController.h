#pragma once
#include <functional>

namespace Tessaro {

// Covers the screen while something loads.
struct ILoadingController {
    virtual ~ILoadingController() = default;
    virtual bool IsActive() const = 0;
    virtual void Show() = 0;
    virtual void Hide() = 0;
    // Below 1: without a limit.
    virtual void ShowWithTimeout(int timeoutSeconds, std::function<void()> onDismissed) = 0;
};

}    // namespace Tessaro
