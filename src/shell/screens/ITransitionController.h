#pragma once
#include <functional>

#include "engine/base/event.h"

namespace Tessaro {

// The curtain in front of a change of environment.
struct ITransitionController {
    enum class State { Closed = 0, Opening = 1, Open = 2, Closing = 3 };    // open: the screen is covered

    virtual ~ITransitionController() = default;
    engine::Event<> OnLifted;    // the screen can be pressed again
    virtual void AnimateOpen(std::function<void()> callback = nullptr) = 0;
    virtual void AnimateClose(std::function<void()> callback = nullptr) = 0;
    virtual State GetState() const = 0;
};

}    // namespace Tessaro
