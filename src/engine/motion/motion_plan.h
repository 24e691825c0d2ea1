#pragma once
#include <limits>
#include <optional>

#include "engine/base/ref.h"
#include "engine/motion/tween.h"
#include "engine/scene/node.h"

namespace engine {

// How one value goes from its start to its end.
class Change {
public:
    virtual ~Change() = default;
    virtual std::unique_ptr<Change> Copy() const = 0;
    virtual void Begin(bool isRelative) = 0;                          // reads the start value
    virtual void Show(double part, bool inWholeNumbers) const = 0;    // 0 is the start, 1 the end
};

// What a motion says. It may be shared by several tweens, so whatever changes is kept in a MotionRun.
struct MotionPlan {
    struct Member {
        double at;
        std::shared_ptr<const MotionPlan> plan;
    };

    std::shared_ptr<const Change> change;    // none for a sequence, a pause and a call
    std::vector<Member> members;             // by the time at which they begin
    double seconds = 0;                      // of one loop
    double lastAppended = 0;                 // when that member begins
    std::optional<Ref<Node>> node;           // none for a value without a node
    std::optional<Pace> pace;
    int loops = 1;
    LoopKind loopKind = LoopKind::Restart;
    double delay = 0;
    bool isRelative = false, inWholeNumbers = false;
    std::function<void()> onStart, onUpdate, onDone;

    double Total() const {
        return loops == Motion::Endless ? std::numeric_limits<double>::infinity() : delay + seconds * loops;
    }
    bool IsGone() const;    // its node, or one above
    bool IsEndlessNothing() const;
};

// Plays a plan once. Each member has a run of its own.
class MotionRun {
public:
    MotionRun(std::shared_ptr<const MotionPlan> plan, const Pace& pace, const bool& isStopped);

    // Once it has ended, returns the time left over; the caller then calls onDone.
    std::optional<double> Advance(double seconds);

    const MotionPlan& Plan() const { return *_plan; }

private:
    struct Member;

    void Begin();
    void Restart();
    void BeginLoop();
    void PlayMembers(double from, double to);
    void Play(Member& member, double seconds);
    // Shows the values it had that long after its beginning, without any callback. Negative: before it.
    void ShowAt(double time);
    void Show(double at, int loop);
    void ShowPart(double part);
    bool IsWayBack(int loop) const { return _plan->loopKind == LoopKind::BackAndForth && loop % 2 == 1; }

    std::shared_ptr<const MotionPlan> _plan;
    Pace _pace;
    const bool& _isStopped;    // the whole tween, maybe by one of its callbacks
    std::unique_ptr<Change> _change;
    std::vector<Member> _members;
    std::size_t _next = 0;    // the first member that hasn't begun in this loop
    double _wait;
    double _at = 0;    // in the loop
    int _loop = 0;
    bool _hasBegun = false;
    bool _hasStart = false;    // its start value was read
    bool _isBroken = false;    // its value can't be read or written
};

struct MotionRun::Member {
    double at;
    bool isOver;
    MotionRun run;
};

}    // namespace engine
