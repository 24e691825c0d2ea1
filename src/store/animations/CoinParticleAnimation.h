#pragma once
#include <vector>

#include "engine/motion/tween.h"
#include "engine/scene/component.h"

namespace Tessaro {

// One flying coin: it sets out whenever its node is shown, and hides it when it is there.
class CoinParticleAnimation : public engine::Component {
public:
    void SetParticle(std::vector<engine::Vec3> paths, float duration, engine::Pace ease, engine::PathKind pathType);
    void OnEnabled() override;
    void OnDisabled() override;

private:
    std::vector<engine::Vec3> _paths;    // in the world
    float _duration = 0;
    engine::Pace _ease;
    engine::PathKind _pathType = engine::PathKind::CatmullRom;
    engine::OwnedTween _tween;
};

}    // namespace Tessaro
