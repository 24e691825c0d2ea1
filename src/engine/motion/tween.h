#pragma once
#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "engine/base/math.h"
#include "engine/motion/easing.h"

namespace engine {

class Node;
class RunningTween;
struct MotionPlan;

// A handle of a running tween, harmless when that has ended. Copies refer to the same one. The tween's own callbacks
// may call all of it.
class Tween {
public:
    Tween() = default;
    explicit Tween(std::shared_ptr<RunningTween> running) : _running(std::move(running)) {}
    bool IsRunning() const;
    void Kill() const;        // values stay, no callbacks
    void Complete() const;    // end values and callbacks, nested ones too; an endless one is killed
    void SetTimeScale(float scale) const;

    friend bool operator==(const Tween&, const Tween&) = default;

private:
    std::shared_ptr<RunningTween> _running;
};

// Kills its tween when it goes. Whoever captures `this` in a callback keeps it as a member, last in the class.
class OwnedTween {
public:
    OwnedTween() = default;
    OwnedTween(Tween tween) : _tween(std::move(tween)) {}
    OwnedTween(OwnedTween&& other) noexcept : _tween(std::exchange(other._tween, {})) {}
    OwnedTween& operator=(OwnedTween&& other) noexcept {
        std::exchange(_tween, std::exchange(other._tween, {})).Kill();
        return *this;
    }
    ~OwnedTween() { _tween.Kill(); }
    const Tween& operator*() const { return _tween; }
    const Tween* operator->() const { return &_tween; }

private:
    Tween _tween;
};

enum class LoopKind { Restart, BackAndForth };    // calls in a sequence are left out on the way back

// Says what is to move; Start sets it going. All run in one phase of the frame, in the order started, by game time.
// They go on while their node is hidden, and end in silence when it is destroyed. What has no length, or stands at the
// very beginning of a sequence, happens inside Start.
class Motion {
public:
    static constexpr int Endless = -1;

    Motion& With(Pace pace);
    Motion& Loops(int times, LoopKind kind = LoopKind::Restart);    // Endless needs a length
    Motion& After(float seconds);                                   // begins later
    // Just before its start value is read; in a sequence at every loop.
    Motion& OnStart(std::function<void()> action);
    Motion& OnUpdate(std::function<void()> action);    // after every change
    Motion& OnDone(std::function<void()> action);      // after the last loop
    Motion& Relative();                                // the end value is added to the start value
    Motion& WholeNumbers();
    Tween Start() const;

    explicit Motion(std::shared_ptr<MotionPlan> plan) : _plan(std::move(plan)) {}
    std::shared_ptr<const MotionPlan> Plan() const { return _plan; }

protected:
    MotionPlan& Edit();    // copies the plan first if another motion shares it

private:
    std::shared_ptr<MotionPlan> _plan;
};

// Members run one after another or side by side; each reads its start value when it begins. A pace given to the whole
// holds for those that name none. It belongs to the first member's node, and skips members whose node is gone.
class Sequence : public Motion {
public:
    Sequence();
    Sequence& Append(const Motion& motion);
    Sequence& Join(const Motion& motion);    // beside the last one appended
    Sequence& Insert(float at, const Motion& motion);
    Sequence& Pause(float seconds);
    Sequence& Call(std::function<void()> action);

private:
    void Add(double at, const Motion& motion);
};

// Any value: float, whole number of 32 or 64 bits, Vec2, Vec3 or Color. `get` reads it at the start. The tween ends
// with the node, which may be null. `aim` makes the real end value of start and end.
template <class T>
Motion Move(Node* node, std::function<T()> get, std::function<void(T)> set, T to, float seconds,
            std::function<T(T from, T to)> aim = {});

Motion MoveTo(Node& node, Vec3 world, float seconds);
Motion MoveLocal(Node& node, Vec3 local, float seconds);
Motion ScaleTo(Node& node, Vec3 scale, float seconds);
// `shortestWay` false: through every angle on the way, even full turns.
Motion TurnTo(Node& node, Vec3 degrees, float seconds, bool shortestWay = true);

// Of its rectangle.
Motion MoveAnchored(Node& node, Vec2 position, float seconds);
Motion ResizeTo(Node& node, Vec2 size, float seconds);
Motion MoveAnchorMax(Node& node, Vec2 anchor, float seconds);

// One axis, while the others are free for something else: MoveAnchored(panel, &Vec2::x, 0, 0.25f).
Motion MoveTo(Node& node, float Vec3::* axis, float world, float seconds);
Motion MoveLocal(Node& node, float Vec3::* axis, float local, float seconds);
Motion MoveAnchored(Node& node, float Vec2::* axis, float position, float seconds);

Motion FadeTo(Node& node, float alpha, float seconds);     // its group, else its picture, text or sprite
Motion ColorTo(Node& node, Color color, float seconds);    // of its picture, text or sprite
Motion FillTo(Node& node, float amount, float seconds);    // of its picture

enum class PathKind { CatmullRom, Straight };
const EnumNames& NamesOf(PathKind);
// From the first point of the world through all others, at an even speed but for the pace.
Motion MoveAlong(Node& node, const std::vector<Vec3>& points, float seconds, PathKind kind = PathKind::CatmullRom);

void KillTweens(const Node& node);    // those that belong to it
void CompleteTweens(const Node& node);

// Runs an action after that much real time, once or repeatedly, the delay starting anew after each run; 0 is the next
// frame. Ends with the object. An action that throws ends that run only.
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

}    // namespace engine
