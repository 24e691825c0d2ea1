#pragma once
#include <functional>
#include <memory>

#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

// Keeps the screen covered until it is dropped. Null holds nothing.
using LoadingHold = std::shared_ptr<void>;

// Covers the screen while something loads: as long as anybody has a hold. Only Clear ends them all: after a change of
// context, and when the line is lost, what the player sees next must be in reach.
struct ILoadingController : IContextClearable {
    virtual bool IsActive() const = 0;
    [[nodiscard]] virtual LoadingHold Hold() = 0;

    // One switch that all its callers share. It ends no hold.
    virtual void Show() = 0;
    virtual void Hide() = 0;
    // Below 1 second there is no limit.
    virtual void ShowWithTimeout(int timeoutSeconds, std::function<void()> onDismissed) = 0;
};

}    // namespace Tessaro
