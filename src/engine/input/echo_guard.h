#pragma once
#include "engine/base/math.h"
#include "engine/scene/node.h"

namespace engine {

bool IsThere(const Node* node);    // shown, and not about to be destroyed

// Knows the second half of a quick double press, whose first half made vanish what it clicked: it was never meant for
// what lay below.
class EchoGuard {
public:
    void Press(Node* taker, Vec2 position);    // the button, not the icon on it
    void Release(bool wasDrag);
    bool IsEcho(Vec2 position) const;    // of a press in this frame
    const Node* Taker() const { return _taker.Get(); }

private:
    Ref<Node> _taker;
    Vec2 _position;
    double _released = 0;
    bool _wasClick = false;
};

}    // namespace engine
