#pragma once
#include <functional>

#include "engine/motion/tween.h"
#include "engine/ui/text.h"

namespace Tessaro {

// Borrows the text of another screen, and lets it fly to a target and fade. When this object ends, the text is back as
// it was.
class GainAnimation {
public:
    explicit GainAnimation(engine::Ref<engine::Text> gainText);
    GainAnimation(const GainAnimation&) = delete;
    ~GainAnimation();

    bool HasStarted() const { return _hasStarted; }
    void Run(engine::Node& target, std::function<void()> onDone);    // onDone may destroy this object

private:
    const engine::Ref<engine::Text> _gainText;
    const engine::Vec3 _initialLocalPosition;
    const engine::Color _initialColor;
    const engine::Ref<engine::Node> _initialParent;
    bool _hasStarted = false;
    engine::OwnedTween _tween;
};

}    // namespace Tessaro
