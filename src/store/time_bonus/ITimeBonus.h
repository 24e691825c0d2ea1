/*
 * Splits the bonus chest into a controller, a view and a listener that the view reports to. Ticks,
 * opening and stage changes go to the view; clicks and the arrival of the chips come back through
 * the listener, which also supplies the target position.
 */
#pragma once
#include <cstdint>
#include <functional>
#include <memory>

#include "engine/base/math.h"
#include "engine/base/ref.h"
#include "shell/screens/IView.h"

namespace Tessaro {

class TimeBonusModel;

struct ITimeBonusController {
    virtual ~ITimeBonusController() = default;
    virtual void Initialize(std::shared_ptr<TimeBonusModel> model, engine::Vec3 endPosition,
                            std::function<void()> onFinish) = 0;
    virtual void Tick(int remainingSeconds) = 0;
    virtual void OpenChest() = 0;
    virtual void PassNextStage(int nextStage, std::int64_t prize) = 0;
    virtual void SetTargetPosition(engine::Vec3 position) = 0;
};

struct ITimeBonusListener {
    virtual ~ITimeBonusListener() = default;
    virtual void OnClick() = 0;              // on the open chest
    virtual void OnFinishAnimation() = 0;    // the chips have arrived
    virtual engine::Vec3 GetTargetPosition() const = 0;
};

// Virtual inheritance lets an implementing class share one IView with other bases that inherit it
// virtually.
struct ITimeBonusView : virtual IView {
    virtual void Initialize(std::shared_ptr<TimeBonusModel> model, engine::Vec3 endPosition,
                            engine::Ref<ITimeBonusListener> listener) = 0;
    virtual void OpenChest() = 0;
    virtual void Tick(int remainingSeconds) = 0;
    // Takes the prize first, unlike PassNextStage; both are integers, so swapped arguments would
    // compile.
    virtual void PassNextPhase(std::int64_t prize, int nextStage) = 0;
    virtual bool CloseList() = 0;    // false: it wasn't open
};

}    // namespace Tessaro
