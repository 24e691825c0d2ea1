#pragma once
#include <deque>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/enum_names.h"
#include "engine/base/event.h"
#include "engine/input/pointer_route.h"

namespace engine {

// The last four are Ctrl with A, C, X or V, on any keyboard.
enum class Key {
    Other,
    Escape,
    Enter,
    Backspace,
    Delete,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    Tab,
    Space,
    SelectAll,
    Copy,
    Cut,
    Paste,
};
const EnumNames& NamesOf(Key);

struct Modifiers {
    bool shift = false, control = false;
};

// The finger on the screen, or the mouse with its button down.
struct Touch {
    enum class Phase { Began, Moved, Stationary, Ended } phase;
    int taps;    // how many quick ones in a row, with this one
    Vec2 position;
};

// Pointer, keys and typed text. The window and scripts queue events, which are handled in order at the start of a
// frame. Main thread only.
class Input {
public:
    // From the window, or from a test in its place. Positions are screen pixels from the lower left.
    void Press(Vec2 screen, bool isFinger = false);
    void MoveTo(Vec2 screen);
    void Release();
    void Cancel();                   // the press ends, and nothing comes of it
    void CancelUnlessDragged();      // what is in the hand stays there
    void Leave();                    // the finger was lifted, or the mouse left the window
    void TurnWheel(Vec2 notches);    // to the right, and away from the player; parts of one too
    void PressKey(Key key, Modifiers held = {});
    void Type(std::string_view text);
    void Drag(Vec2 from, Vec2 to, int frames = 5);    // what is queued next comes after the last of them

    // For scripts: the middle of a visible node, named by the end of its path. Throws std::invalid_argument unless
    // exactly one such node is there.
    void Press(std::string_view path);
    void MoveTo(std::string_view path);
    void Click(std::string_view path) { Press(path), Wait(), Release(); }
    void Click(const Node& node);
    void Drag(std::string_view from, Vec2 by, int frames = 5);
    void Wait(int frames = 1);
    bool IsIdle() const { return _waiting.empty(); }

    // The primary pointer in this frame.
    bool WentDown() const { return _wentDown; }
    bool WentUp() const { return _wentUp; }
    bool IsHeld() const { return _route.IsHeld(); }
    Vec2 Position() const { return _route.Position(); }
    bool IsFinger() const { return _isFinger; }    // of the latest press; else the mouse
    std::optional<Touch> GetTouch() const;
    // The node that got the latest press: a small button may lie beside it.
    const Node* PressTaker() const { return _route.Taker(); }
    bool WasPressed(Key key) const;    // in this frame; once for each time it goes down
    void Take(Key key);                // for handlers of KeyDown: WasPressed is false for it from then on

    Event<Node*> PressedOn;    // before any component hears of a press: the node under it, or null
    Event<Key, Modifiers> KeyDown;
    Event<std::string_view> Typed;

    void Dispatch();    // a frame's first phase
    void Reset();       // for tests: nobody touches anything

private:
    struct Happening {
        enum class Kind { Press, Move, Release, Cancel, CancelUnlessDragged, Leave, Wheel, Key, Text, NextFrame } kind;
        Vec2 position = {};    // or the notches
        bool isFinger = false;
        Key key = Key::Other;
        Modifiers held = {};
        std::string text = {};
    };
    void Handle(const Happening& happening);
    void CountTaps();

    std::deque<Happening> _waiting;
    PointerRoute _route;
    bool _wentDown = false, _wentUp = false, _moved = false, _isFinger = false;
    int _taps = 0;
    double _lastTap = 0;
    Vec2 _lastTapPosition;
    std::vector<Key> _keys;    // that went down in this frame
};

extern Input input;

}    // namespace engine
