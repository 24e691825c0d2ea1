/*
 * Moves a coin along its stored path whenever the node is enabled, and deactivates the node at the
 * end.
 */
#include "store/animations/CoinParticleAnimation.h"

#include "engine/scene/node.h"

namespace Tessaro {

void CoinParticleAnimation::SetParticle(std::vector<engine::Vec3> paths, float duration, engine::Pace ease,
                                        engine::PathKind pathType) {
    _paths = std::move(paths);
    _duration = duration;
    _ease = std::move(ease);
    _pathType = pathType;
}

void CoinParticleAnimation::OnEnabled() {
    // A coin enabled before SetParticle has no path and stays where it is.
    if (_paths.empty()) return;
    GetNode().SetPosition(_paths.front());
    _tween = engine::MoveAlong(GetNode(), _paths, _duration, _pathType)
                 .With(_ease)
                 .OnDone([this] { GetNode().SetActive(false); })
                 .Start();
}

void CoinParticleAnimation::OnDisabled() {
    // The tween goes first, so it can't move the node after the reset.
    _tween = {};
    GetNode().SetLocalPosition({});
}

}    // namespace Tessaro
