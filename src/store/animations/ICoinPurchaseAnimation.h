#pragma once
#include <cstdint>

#include "engine/base/event.h"

namespace Tessaro {

// Lets credited chips fly to the player's balance on the screen. Targets are world coordinates, set before each start.
struct ICoinPurchaseAnimation {
    engine::Event<std::int64_t> OnAnimationCompleted;    // with the amount

    virtual void SetAmount(std::int64_t amount) = 0;
    virtual void SetTargetPosition(float x, float y) = 0;
    virtual void SetTextTargetPosition(float x, float y) = 0;    // when the amount flies elsewhere
    virtual void StartAnimation() = 0;

protected:
    ~ICoinPurchaseAnimation() = default;
};

}    // namespace Tessaro
