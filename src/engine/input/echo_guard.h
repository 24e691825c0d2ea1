#pragma once
#include "engine/base/math.h"
#include "engine/scene/node.h"

namespace engine {

bool IsThere(const Node* node);    // shown, and not about to be destroyed

// Recognises the second press of a double click after the first one hid its button: it isn't meant for what lies below.
class EchoGuard {
public:
    void Press(Node* taker, Vec2 position);    // the button, not the icon on it
    void Release(bool wasDrag);
    bool IsEcho(Vec2 position) const;    // whether a press in this frame is such a second one
    const Node* Taker() const { return _taker.Get(); }

private:
    Ref<Node> _taker;
    Vec2 _position;
    double _released = 0;
    bool _wasClick = false;
};

}    // namespace engine
