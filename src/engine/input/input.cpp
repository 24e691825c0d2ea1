#include "engine/input/input.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/base/clock.h"
#include "engine/input/collider.h"
#include "engine/render/camera.h"
#include "engine/scene/scenes.h"

namespace engine {
namespace {

constexpr double tapPause = 0.3;        // seconds between quick taps, at most
constexpr float tapDistance = 0.05f;    // of the screen's height

Vec2 MiddleOf(const Node& node) {
    const auto* collider = node.Get<BoxCollider>();
    return camera.ToScreen(node.World().Point((collider ? collider->Box() : ShownArea(node)).Center()).XY());
}

Vec2 MiddleOf(std::string_view path) {
    const Node* found = nullptr;
    const auto fail = [&](const char* what) { throw std::invalid_argument(what + std::string(path)); };
    for (const auto& top : scenes.TopNodes())
        top->Visit([&](const Node& node) {
            if (!node.IsActiveInScene() || node.IsDestroyed() || !node.IsCalled(path)) return;
            if (found) fail("several nodes on the screen are called ");
            found = &node;
        });
    if (!found) fail("no node on the screen is called ");
    return MiddleOf(*found);
}

}    // namespace

Input input;

const EnumNames& NamesOf(Key) {
    static const EnumNames names = MakeEnumNames<Key>({{Key::Other, "Other"},
                                                       {Key::Escape, "Escape"},
                                                       {Key::Enter, "Enter"},
                                                       {Key::Backspace, "Backspace"},
                                                       {Key::Delete, "Delete"},
                                                       {Key::Left, "Left"},
                                                       {Key::Right, "Right"},
                                                       {Key::Up, "Up"},
                                                       {Key::Down, "Down"},
                                                       {Key::Home, "Home"},
                                                       {Key::End, "End"},
                                                       {Key::Tab, "Tab"},
                                                       {Key::Space, "Space"},
                                                       {Key::SelectAll, "SelectAll"},
                                                       {Key::Copy, "Copy"},
                                                       {Key::Cut, "Cut"},
                                                       {Key::Paste, "Paste"}});
    return names;
}

// --- what happens

void Input::Press(Vec2 screen, bool isFinger) { _waiting.push_back({Happening::Kind::Press, screen, isFinger}); }
void Input::MoveTo(Vec2 screen) { _waiting.push_back({Happening::Kind::Move, screen}); }
void Input::Release() { _waiting.push_back({Happening::Kind::Release}); }
void Input::Cancel() { _waiting.push_back({Happening::Kind::Cancel}); }
void Input::CancelUnlessDragged() { _waiting.push_back({Happening::Kind::CancelUnlessDragged}); }
void Input::Leave() { _waiting.push_back({Happening::Kind::Leave}); }
void Input::TurnWheel(Vec2 notches) { _waiting.push_back({Happening::Kind::Wheel, notches}); }
void Input::PressKey(Key key, Modifiers held) {
    _waiting.push_back({.kind = Happening::Kind::Key, .key = key, .held = held});
}
void Input::Type(std::string_view text) {
    _waiting.push_back({.kind = Happening::Kind::Text, .text = std::string(text)});
}
void Input::Wait(int frames) { _waiting.insert(_waiting.end(), std::max(0, frames), {Happening::Kind::NextFrame}); }

void Input::Press(std::string_view path) { Press(MiddleOf(path)); }
void Input::Click(const Node& node) { Press(MiddleOf(node)), Wait(), Release(); }
void Input::MoveTo(std::string_view path) { MoveTo(MiddleOf(path)); }

void Input::Drag(Vec2 from, Vec2 to, int frames) {
    Press(from);
    for (int frame = 1; frame <= frames; ++frame) {
        Wait();
        MoveTo(from + (to - from) * (static_cast<float>(frame) / static_cast<float>(frames)));
    }
    Wait();
    Release();
}

void Input::Drag(std::string_view from, Vec2 by, int frames) {
    const Vec2 start = MiddleOf(from);
    Drag(start, start + by, frames);
}

// --- the frame's phase

void Input::Dispatch() {
    _wentDown = _wentUp = _moved = false;
    _keys.clear();
    _route.Follow();
    // What handlers ask for waits for the next frame.
    for (std::size_t left = _waiting.size(); left > 0 && !_waiting.empty(); --left) {
        const Happening next = std::move(_waiting.front());
        _waiting.pop_front();
        if (next.kind == Happening::Kind::NextFrame) return;
        Handle(next);
    }
}

void Input::Handle(const Happening& next) {
    switch (next.kind) {
        case Happening::Kind::Press:
            if (IsHeld() || _route.IsEcho(next.position)) return;    // there is one pointer only
            _route.MoveTo(next.position);
            _wentDown = true;
            _isFinger = next.isFinger;
            CountTaps();
            PressedOn.RaiseGuarded(_route.Hit());
            _route.Press(next.isFinger);
            break;
        case Happening::Kind::Move:
            _moved = true;
            _route.MoveTo(next.position);
            break;
        case Happening::Kind::CancelUnlessDragged:
            if (_route.IsDragging()) return;
            [[fallthrough]];
        case Happening::Kind::Release:
        case Happening::Kind::Cancel:
            if (!IsHeld()) return;
            _wentUp = true;
            _route.Release(next.kind != Happening::Kind::Release);
            break;
        case Happening::Kind::Leave: _route.Leave(); break;
        case Happening::Kind::Wheel: _route.TurnWheel(next.position); break;
        case Happening::Kind::Key:
            _keys.push_back(next.key);
            KeyDown.RaiseGuarded(next.key, next.held);
            break;
        case Happening::Kind::Text: Typed.RaiseGuarded(next.text); break;
        case Happening::Kind::NextFrame: break;
    }
}

void Input::CountTaps() {
    const double now = clock.UnscaledTime();
    const bool goesOn =
        now - _lastTap <= tapPause && Length(Position() - _lastTapPosition) <= tapDistance * camera.ScreenSize().y;
    _taps = goesOn ? _taps + 1 : 1;
    // After a slow frame nobody knows when the tap came: the next one starts a new count.
    _lastTap = clock.UnscaledDelta() <= tapPause ? now : -INFINITY;
    _lastTapPosition = Position();
}

void Input::Reset() {
    _waiting.clear();
    _keys.clear();
    _route = {};
    _wentDown = _wentUp = _moved = false;
    _taps = 0;
}

// --- what can be asked

std::optional<Touch> Input::GetTouch() const {
    if (!IsHeld() && !_wentUp) return {};
    const auto phase = _wentDown ? Touch::Phase::Began
                       : _wentUp ? Touch::Phase::Ended
                       : _moved  ? Touch::Phase::Moved
                                 : Touch::Phase::Stationary;
    return Touch{phase, _taps, Position()};
}

bool Input::WasPressed(Key key) const { return std::find(_keys.begin(), _keys.end(), key) != _keys.end(); }

void Input::Take(Key key) { std::erase(_keys, key); }

}    // namespace engine
