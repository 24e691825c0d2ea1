#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/event.h"
#include "engine/input/pointer.h"

namespace engine {

enum class Key { Other, Escape, Enter, Backspace, Delete, Left, Right, Home, End, Tab, Space };

// Pointer, keys and typed text. The window and scripts feed it; it is worked off at the start of a frame. Main thread only.
class Input {
public:
    // From the window, or from a test in its place.
    void Press(Vec2 screen);
    void MoveTo(Vec2 screen);
    void Release();
    void PressKey(Key key);
    void Type(std::string_view text);

    // For scripts: a node by slash path, in its middle. Throws std::invalid_argument when there is none.
    void Press(std::string_view path);
    void Click(std::string_view path);    // press now, release in the next frame
    void Drag(std::string_view from, Vec2 by, int frames = 5);

    // The primary pointer in this frame.
    bool WentDown() const { return _wentDown; }
    bool WentUp() const { return _wentUp; }
    bool IsHeld() const { return _held; }
    Vec2 Position() const { return _position; }
    bool WasPressed(Key key) const;       // in this frame; once for each time it goes down

    Event<Key> KeyDown;
    Event<std::string_view> Typed;

    void Dispatch();    // a frame's first phase
    void Reset();

private:
    struct Happening;
    std::vector<Happening> _waiting;
    bool _wentDown = false, _wentUp = false, _held = false;
    Vec2 _position;
};

extern Input input;

}  // namespace engine
