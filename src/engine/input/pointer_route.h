#pragma once
#include <vector>

#include "engine/input/echo_guard.h"
#include "engine/input/pointer.h"

namespace engine {

// Finds out who is under the pointer, and tells them what it does. Main thread only.
class PointerRoute {
public:
    void Follow();    // once a frame, as nodes move under a pointer that rests
    void MoveTo(Vec2 position);
    void Press(bool isFinger);
    bool IsEcho(Vec2 position) const { return _echoGuard.IsEcho(position); }    // a press there is to be ignored
    void Release(bool isCancelled = false);
    void Leave();    // a finger that was lifted, a mouse outside the window
    void TurnWheel(Vec2 notches);

    bool IsHeld() const { return _isHeld; }
    bool IsDragging() const { return _isDragging; }
    Vec2 Position() const { return _position; }
    const Node* Taker() const { return _echoGuard.Taker(); }    // the node that got the latest press
    Node* Hit() const { return _under.empty() ? nullptr : _under.front().Get(); }

private:
    void FindHit();
    void Drag();
    PointerEvent Event() const { return {_position}; }

    bool _isPresent = false, _isHeld = false, _isDragging = false;
    Vec2 _position, _pressPosition;
    float _dragDistance = 0;          // from there on a press is a drag
    std::vector<Ref<Node>> _under;    // the hit node and its ancestors

    // Who gets the release, the click and the drags of the current press.
    Ref<Node> _released, _clicked, _dragged;

    EchoGuard _echoGuard;
};

}    // namespace engine
