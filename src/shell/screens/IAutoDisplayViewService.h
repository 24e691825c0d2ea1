#pragma once
#include <memory>

#include "engine/async/task.h"
#include "shell/screens/IController.h"

namespace Tessaro {

// A popup that opens by itself, when its turn comes. The lowest number goes first.
struct IAutoDisplayable {
    virtual ~IAutoDisplayable() = default;
    virtual int GetPriority() const = 0;
};

// One popup at a time: whoever wants to open by itself asks here, and hiding ends its turn.
struct IAutoDisplayViewService {
    virtual ~IAutoDisplayViewService() = default;
    // True when its turn comes; false if it was hidden, or the queue cleared, before.
    virtual engine::Task<bool> RequestDisplay(const std::shared_ptr<IAutoDisplayable>& displayable) = 0;
    virtual void ViewClosed(IController& controller) = 0;
};

}    // namespace Tessaro
