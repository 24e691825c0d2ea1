#include "engine/motion/tween.h"

#include <cmath>

#include "engine/base/console.h"
#include "engine/base/number_text.h"
#include "engine/motion/motion_plan.h"
#include "engine/motion/moving.h"

namespace engine {
namespace {

template <class T> T Mix(T from, T to, double part, bool inWholeNumbers) {
    if constexpr (std::is_integral_v<T>) {
        const __int128 way = static_cast<__int128>(to) - from;    // the difference may need more than 64 bits
        return part == 1 ? to
                         : static_cast<T>(from + static_cast<__int128>(RoundToEven(static_cast<double>(way) * part)));
    } else {
        const T value = part == 1 ? to : Lerp(from, to, static_cast<float>(part));
        const auto whole = [](float number) { return static_cast<float>(RoundToEven(number)); };
        if (!inWholeNumbers) return value;
        if constexpr (std::is_same_v<T, float>) return whole(value);
        else if constexpr (std::is_same_v<T, Vec2>) return {whole(value.x), whole(value.y)};
        else if constexpr (std::is_same_v<T, Vec3>) return {whole(value.x), whole(value.y), whole(value.z)};
        else return value;
    }
}

template <class T> class ChangeOf : public Change {
public:
    ChangeOf(std::function<T()> get, std::function<void(T)> set, T goal, std::function<T(T, T)> aim)
        : _get(std::move(get)), _set(std::move(set)), _goal(goal), _aim(std::move(aim)) {}

    std::unique_ptr<Change> Copy() const override { return std::make_unique<ChangeOf>(*this); }
    void Begin(bool isRelative) override {
        _from = _get();
        _to = isRelative ? _from + _goal : _aim ? _aim(_from, _goal) : _goal;
    }
    void Show(double part, bool inWholeNumbers) const override { _set(Mix(_from, _to, part, inWholeNumbers)); }

private:
    std::function<T()> _get;
    std::function<void(T)> _set;
    T _goal;
    std::function<T(T, T)> _aim;
    T _from{}, _to{};
};

}    // namespace

class RunningTween : public Moving {
public:
    explicit RunningTween(std::shared_ptr<const MotionPlan> plan)
        : _playing(std::make_shared<Playing>(std::move(plan))) {}

    void Step(double seconds) override { Go(seconds * _timeScale); }
    bool IsOver() const override { return !_playing; }
    bool IsRunning() const { return _playing && !_playing->Plan().IsGone(); }

    void Go(double seconds) {
        const auto playing = _playing;
        if (playing->Plan().IsGone()) return Kill();
        playing->isMoving = true;
        auto left = playing->run.Advance(seconds);
        if (!left && playing->goesToEnd) left = playing->run.Advance(std::numeric_limits<double>::infinity());
        playing->isMoving = false;
        if (!left || playing->isStopped) return;
        Kill();
        if (!playing->Plan().IsGone()) Guarded(playing->Plan().onDone);
    }
    void Kill() {
        if (!_playing) return;
        _playing->isStopped = true;
        _playing.reset();    // and what its callbacks hold
    }
    void Complete() {
        if (!_playing) return;
        if (std::isinf(_playing->Plan().Total())) Kill();
        else if (_playing->isMoving) _playing->goesToEnd = true;    // called from one of its callbacks
        else Go(std::numeric_limits<double>::infinity());
    }
    void SetTimeScale(float scale) { _timeScale = std::max(0.f, scale); }

    bool BelongsTo(const Node& node) const {
        return _playing && _playing->Plan().node && _playing->Plan().node->Get() == &node;
    }

private:
    // A callback may end the tween while it is still moving.
    struct Playing {
        explicit Playing(std::shared_ptr<const MotionPlan> plan) : run(std::move(plan), {}, isStopped) {}
        const MotionPlan& Plan() const { return run.Plan(); }
        bool isStopped = false, isMoving = false, goesToEnd = false;
        MotionRun run;
    };

    std::shared_ptr<Playing> _playing;    // none once it has ended
    float _timeScale = 1;
};

bool Tween::IsRunning() const { return _running && _running->IsRunning(); }
void Tween::Kill() const {
    if (_running) _running->Kill();
}
void Tween::Complete() const {
    if (_running) _running->Complete();
}
void Tween::SetTimeScale(float scale) const {
    if (_running) _running->SetTimeScale(scale);
}

static std::vector<std::shared_ptr<RunningTween>> TweensOf(const Node& node) {
    std::vector<std::shared_ptr<RunningTween>> tweens;
    for (const auto& moving : AllMoving())
        if (const auto tween = std::dynamic_pointer_cast<RunningTween>(moving); tween && tween->BelongsTo(node))
            tweens.push_back(tween);
    return tweens;
}
void KillTweens(const Node& node) {
    for (const auto& tween : TweensOf(node)) tween->Kill();
}
void CompleteTweens(const Node& node) {
    for (const auto& tween : TweensOf(node)) tween->Complete();
}

// --- what motions say

template <class T>
Motion Move(Node* node, std::function<T()> get, std::function<void(T)> set, T to, float seconds,
            std::function<T(T, T)> aim) {
    auto plan = std::make_shared<MotionPlan>();
    plan->change = std::make_shared<ChangeOf<T>>(std::move(get), std::move(set), to, std::move(aim));
    plan->seconds = std::max(0.f, seconds);
    if (node) plan->node = node;
    return Motion(std::move(plan));
}

#define OFFER(T) \
    template Motion Move<T>(Node*, std::function<T()>, std::function<void(T)>, T, float, std::function<T(T, T)>);
OFFER(float)
OFFER(std::int32_t)
OFFER(std::int64_t)
OFFER(Vec2)
OFFER(Vec3)
OFFER(Color)
#undef OFFER

MotionPlan& Motion::Edit() {
    if (_plan.use_count() > 1) _plan = std::make_shared<MotionPlan>(*_plan);
    return *_plan;
}

Motion& Motion::With(Pace pace) { return Edit().pace = std::move(pace), *this; }
Motion& Motion::Loops(int times, LoopKind kind) {
    MotionPlan& plan = Edit();
    plan.loops = times == Endless ? Endless : std::max(1, times);
    plan.loopKind = kind;
    return *this;
}
Motion& Motion::After(float seconds) { return Edit().delay = std::max(0.f, seconds), *this; }
Motion& Motion::OnStart(std::function<void()> action) { return Edit().onStart = std::move(action), *this; }
Motion& Motion::OnUpdate(std::function<void()> action) { return Edit().onUpdate = std::move(action), *this; }
Motion& Motion::OnDone(std::function<void()> action) { return Edit().onDone = std::move(action), *this; }
Motion& Motion::Relative() { return Edit().isRelative = true, *this; }
Motion& Motion::WholeNumbers() { return Edit().inWholeNumbers = true, *this; }

Tween Motion::Start() const {
    if (_plan->IsEndlessNothing()) {
        console.Error("a motion without a length can't go on for ever");
        return {};
    }
    const auto running = std::make_shared<RunningTween>(_plan);
    StartMoving(running);
    running->Go(0);
    return Tween(running);
}

Sequence::Sequence() : Motion(std::make_shared<MotionPlan>()) {}

void Sequence::Add(double at, const Motion& motion) {
    MotionPlan& plan = Edit();
    const auto member = motion.Plan();
    const auto isLater = [at](const MotionPlan::Member& other) { return other.at > at; };
    plan.members.insert(std::find_if(plan.members.begin(), plan.members.end(), isLater), {at, member});
    plan.seconds = std::max(plan.seconds, at + member->Total());
    if (!plan.node) plan.node = member->node;
}

Sequence& Sequence::Append(const Motion& motion) {
    const double at = Edit().lastAppended = Plan()->seconds;
    return Add(at, motion), *this;
}
Sequence& Sequence::Join(const Motion& motion) { return Add(Plan()->lastAppended, motion), *this; }
Sequence& Sequence::Insert(float at, const Motion& motion) { return Add(std::max(0.f, at), motion), *this; }

Sequence& Sequence::Pause(float seconds) {
    const auto pause = std::make_shared<MotionPlan>();
    pause->seconds = std::max(0.f, seconds);
    return Append(Motion(pause));
}
Sequence& Sequence::Call(std::function<void()> action) {
    return Append(Motion(std::make_shared<MotionPlan>()).OnDone(std::move(action)));
}

}    // namespace engine
