#pragma once
#include <vector>

#include "engine/motion/tween.h"
#include "engine/ui/image.h"

namespace Tessaro {

// Turns five stars through each other's places, without end.
class RateUsStarsAnimation : public engine::Component {
public:
    void Describe(engine::Fields& fields) override;
    void OnStart() override { StartRoutine(Animate()); }

private:
    engine::Routine Animate();

    float duration = 0.5f;    // of one step
    std::vector<engine::Ref<engine::Image>> stars;
    std::vector<engine::OwnedTween> _sequences;
};

}    // namespace Tessaro
