#pragma once
#include <vector>

#include "engine/motion/tween.h"
#include "engine/scene/component.h"

namespace Tessaro {

// One flying coin: it starts whenever its node is shown, and hides the node when it arrives.
class CoinParticleAnimation : public engine::Component {
public:
    void SetParticle(std::vector<engine::Vec3> paths, float duration, engine::Pace ease, engine::PathKind pathType);
    void OnEnabled() override;
    void OnDisabled() override;

private:
    std::vector<engine::Vec3> _paths;    // in world coordinates
    float _duration = 0;
    engine::Pace _ease;
    engine::PathKind _pathType = engine::PathKind::CatmullRom;
    engine::OwnedTween _tween;
};

}    // namespace Tessaro
