#pragma once
#include <functional>
#include <vector>

#include "engine/motion/tween.h"
#include "engine/scene/node.h"

namespace Tessaro::Core::KovelaAnimation {

// The pot breaks and its chips fly about. An animation of the view moves all of it while the node is shown, and calls
// the three operations.
class KovelaAnimController : public engine::Component {
public:
    using Action = std::function<void()>;
    void StartAnimation(Action animationEndCallback, Action potExplodedCallback, Action chipParticleCallback);
    void OnPotExplode();
    void OnChipParticle();
    void OnAnimationEnd();

    void OnCreated() override;
    void OnDisabled() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Routine DelayForDeactivate(float duration);

    engine::Curve scaleCurve;
    float scaleDuration = 1, deactiveDelay = 0;
    engine::Ref<engine::Node> text;
    std::vector<engine::Ref<engine::Node>> fractures;    // of the pot
    std::vector<engine::Vec3> _copyPosition, _copyRotation;
    engine::RoutineId _deactivation;
    Action OnAnimationEndCallback, OnPotExplodedCallback, OnChipParticleCallback;
};

}    // namespace Tessaro::Core::KovelaAnimation
