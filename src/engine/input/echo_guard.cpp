#include "engine/input/echo_guard.h"

#include "engine/base/clock.h"
#include "engine/render/camera.h"

namespace engine {

bool IsThere(const Node* node) { return node && node->IsActiveInScene() && !node->IsEnding(); }

void EchoGuard::Press(Node* taker, Vec2 position) {
    _taker = taker;
    _position = position;
    _wasClick = taker;
}

void EchoGuard::Release(bool wasDrag) {
    if (wasDrag) _wasClick = false;
    _released = clock.UnscaledTime();
}

bool EchoGuard::IsEcho(Vec2 position) const {
    constexpr double pause = 0.3;        // seconds
    constexpr float distance = 0.05f;    // of the screen's height
    if (!_wasClick || IsThere(_taker.Get())) return false;
    // The press may have come at any moment since the last frame began: the earliest one counts.
    const double pressed = clock.UnscaledTime() - clock.UnscaledDelta();
    return pressed - _released < pause && Length(position - _position) < distance * camera.ScreenSize().y;
}

}    // namespace engine
