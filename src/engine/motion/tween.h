#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <type_traits>
#include <variant>

#include "engine/base/math.h"
#include "engine/base/ref.h"
#include "engine/motion/easing.h"
#include "engine/scene/node.h"

namespace engine {

// Names a running tween, and is harmless when that has ended. Copies name the same one.
class Tween {
public:
    bool IsRunning() const;
    void Kill() const;        // values stay, no callbacks
    void Complete() const;    // end values and callbacks, nested ones too; an endless one is killed
    void SetTimeScale(float scale) const;
    void Replay() const;      // of one that was kept: from the start
    friend bool operator==(const Tween&, const Tween&) = default;

    struct State;
    std::shared_ptr<State> state;
};

// Kills its tween when it goes. Whoever captures `this` in a callback keeps it as a member, last in the class.
class OwnedTween {
public:
    OwnedTween() = default;
    OwnedTween(Tween tween) : _tween(std::move(tween)) {}
    OwnedTween(OwnedTween&& other) noexcept : _tween(std::exchange(other._tween, {})) {}
    OwnedTween& operator=(OwnedTween&& other) noexcept {
        _tween.Kill();
        _tween = std::exchange(other._tween, {});
        return *this;
    }
    ~OwnedTween() { _tween.Kill(); }
    const Tween& operator*() const { return _tween; }
    const Tween* operator->() const { return &_tween; }

private:
    Tween _tween;
};

enum class LoopKind { Restart, BackAndForth, AddUp };

// Says what is to move; Start sets it going. One of length 0 ends inside Start. All run in one phase of the frame, in the order
// started, by game time. They go on while their target is hidden and end in silence when it is destroyed.
class Motion {
public:
    static constexpr int Endless = -1;

    Motion& With(Easing easing);
    Motion& With(Curve curve);
    Motion& Loops(int times, LoopKind kind = LoopKind::Restart);    // Endless needs a length
    Motion& After(float seconds);                     // begins later
    Motion& From(std::function<void()> prepare);      // just before it begins, and its start value is read
    Motion& OnUpdate(std::function<void()> action);
    Motion& OnDone(std::function<void()> action);     // after the last loop
    Motion& OnKill(std::function<void()> action);     // when it goes, however it ended
    Motion& Relative();                               // the end value is a way to go
    Motion& WholeNumbers();
    Motion& Kept();                                   // can be played again after its end
    Tween Start() const;

    struct Plan;
    std::shared_ptr<Plan> plan;
};

// Members run one after another or side by side. An easing given to the whole holds for those that name none.
class Sequence : public Motion {
public:
    Sequence();
    Sequence& Append(const Motion& motion);
    Sequence& Join(const Motion& motion);    // beside the last one appended
    Sequence& Insert(float at, const Motion& motion);
    Sequence& Pause(float seconds);
    Sequence& Call(std::function<void()> action);
};

// Any value: `get` is asked when it begins. The tween belongs to the node, or to nobody.
template <class T> Motion Move(Node* target, std::function<T()> get, std::function<void(T)> set, T to, float seconds);

Motion MoveTo(Node& node, Vec3 world, float seconds);
Motion MoveLocal(Node& node, Vec3 local, float seconds);
Motion ScaleTo(Node& node, Vec3 scale, float seconds);
Motion TurnTo(Node& node, Vec3 degrees, float seconds, bool shortestWay = true);    // else through every angle on the way
Motion MoveAnchored(Node& node, Vec2 position, float seconds);    // of its rectangle
Motion ResizeTo(Node& node, Vec2 size, float seconds);
Motion FadeTo(Node& node, float alpha, float seconds);     // its group, else its picture, text or sprite
Motion ColorTo(Node& node, Color color, float seconds);
Motion FillTo(Node& node, float amount, float seconds);    // of its picture

void KillTweens(const Node& target);        // those that belong to it
void CompleteTweens(const Node& target);

void StepTweens(float seconds, double realSeconds);    // the frame's phase

// Runs an action once after that much real time, or again and again; 0 is the next frame. Ends with the object.
// An action that throws ends that run only.
class DelayedCall {
public:
    DelayedCall() = default;
    DelayedCall(double seconds, std::function<void()> action, bool repeats = false);
    DelayedCall(DelayedCall&&) noexcept = default;
    DelayedCall& operator=(DelayedCall&& other) noexcept;
    ~DelayedCall() { Cancel(); }
    bool IsActive() const;
    void Cancel();    // without running

private:
    struct Entry;
    std::shared_ptr<Entry> _entry;
};

}  // namespace engine
