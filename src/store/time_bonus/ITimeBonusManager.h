#pragma once
#include <functional>

#include "engine/async/task.h"
#include "engine/base/math.h"

namespace Tessaro {

class IContext;

// The chest with a bonus for time played, for the table's screen. Claimed chips fly to the positions, in world
// coordinates.
struct ITimeBonusManager {
    virtual ~ITimeBonusManager() = default;
    // Ends when the chest is shown. `onFinish` runs whenever chips have arrived.
    virtual engine::Task<> CreateTimeBonus(IContext* context, engine::Vec3 endPosition,
                                           std::function<void()> onFinish) = 0;
    virtual void DestroyView() = 0;
    virtual void OnClick() = 0;    // claims the chips
    virtual void SetParticleTargetPosition(engine::Vec3 position) = 0;
};

}    // namespace Tessaro
