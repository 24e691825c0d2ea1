/*
 * Plays a MotionPlan: waits for its delay, then moves through its loops and passes time on to the
 * runs of its members. Advance goes forward with callbacks; ShowAt only writes the values of a
 * moment, which the way back and the start of a new loop need. The plan is shared and stays
 * unchanged, while the run keeps its place, its copy of the change and whether that failed.
 * Callbacks may stop the whole tween, so _isStopped is looked at again after them.
 */
#include <cmath>

#include "engine/motion/motion_plan.h"
#include "engine/motion/moving.h"

namespace engine {

bool MotionPlan::IsGone() const {
    if (!node) return false;
    const Node* place = node->Get();
    return !place || place->IsEnding();
}

// Such a plan uses up no time, so the loop in Advance would never come to an end. Members are
// asked at any depth.
bool MotionPlan::IsEndlessNothing() const {
    return (loops == Motion::Endless && seconds <= Hair) ||
           std::any_of(members.begin(), members.end(),
                       [](const Member& member) { return member.plan->IsEndlessNothing(); });
}

MotionRun::MotionRun(std::shared_ptr<const MotionPlan> plan, const Pace& pace, const bool& isStopped)
    : _plan(std::move(plan)), _pace(_plan->pace.value_or(pace)), _isStopped(isStopped), _wait(_plan->delay) {
    if (_plan->change) _change = _plan->change->Copy();
    _members.reserve(_plan->members.size());
    for (const auto& [at, member] : _plan->members)
        _members.push_back({at, /*isOver=*/false, MotionRun(member, _pace, isStopped)});
}

std::optional<double> MotionRun::Advance(double seconds) {
    if (seconds + Hair < _wait) {
        _wait -= seconds;
        return {};
    }
    // What exceeds the delay already counts as play time: with a delay of 0.5, two steps of 0.3
    // leave 0.1.
    seconds = std::max(0., seconds - std::exchange(_wait, 0));
    if (!std::exchange(_hasBegun, true)) Begin();
    std::optional<double> left;
    while (!_isStopped && !left) {
        const double room = _plan->seconds - _at;
        const bool isWhole = seconds + Hair >= room;
        const double from = std::exchange(_at, isWhole ? _plan->seconds : _at + seconds);
        if (IsWayBack(_loop) || _change) Show(_at, _loop);
        else PlayMembers(from, _at);
        if (!isWhole || _isStopped) break;
        seconds = std::max(0., seconds - room);
        // With two loops of 1 second, a step of 2.3 plays both and returns 0.3.
        if (_loop + 1 == _plan->loops) left = seconds;
        else BeginLoop();
    }
    if (!_isStopped && !_plan->IsGone()) Guarded(_plan->onUpdate);
    return _isStopped ? std::nullopt : left;
}

void MotionRun::Begin() {
    if (_plan->IsGone()) return;
    Guarded(_plan->onStart);
    if (!_change || _isStopped || _isBroken) return;
    try {
        // Restart keeps _hasStart, so a member played again in a later loop goes from the same
        // start value as the first time.
        if (!std::exchange(_hasStart, true)) _change->Begin(_plan->isRelative);
    } catch (...) {
        _isBroken = true;
        ReportException();
    }
}

void MotionRun::BeginLoop() {
    ++_loop;
    _at = 0;
    if (IsWayBack(_loop)) return;
    // Puts back the values from the loop's beginning before the members play again. After a way
    // back they are there already.
    if (_plan->loopKind == LoopKind::Restart && !_members.empty()) Show(0, _loop);
    for (Member& member : _members) {
        member.isOver = false;
        member.run.Restart();
    }
    _next = 0;
}

void MotionRun::Restart() {
    _wait = _plan->delay;
    _at = _loop = 0;
    _hasBegun = false;
    _next = 0;
    for (Member& member : _members) {
        member.isOver = false;
        member.run.Restart();
    }
}

// Goes from one beginning to the next, so that each member finds the values of its moment.
void MotionRun::PlayMembers(double from, double to) {
    // With members at 0 and 1, going from 0.9 to 1.2 plays the first for 0.1, begins the second,
    // then plays both for 0.2.
    while (!_isStopped) {
        for (; _next < _members.size() && _members[_next].at <= from + Hair; ++_next) {
            Play(_members[_next], 0);
            if (_isStopped) return;
        }
        if (from >= to) return;
        const double next = _next < _members.size() ? std::min(to, _members[_next].at) : to;
        for (std::size_t place = 0; place < _next && !_isStopped; ++place)
            if (!_members[place].isOver) Play(_members[place], next - from);
        from = next;
    }
}

void MotionRun::Play(Member& member, double seconds) {
    // The time left over is dropped, as every member is timed by its own beginning.
    if (!member.run.Advance(seconds)) return;
    member.isOver = true;
    if (!member.run.Plan().IsGone()) Guarded(member.run.Plan().onDone);
}

void MotionRun::ShowAt(double time) {
    time -= _plan->delay;
    if (time < 0) {
        ShowPart(0);
        // Backwards, so that where several change one value the earliest member writes last and
        // its start value holds.
        for (auto member = _members.rbegin(); member != _members.rend(); ++member) member->run.ShowAt(-1);
        return;
    }
    // The last loop is the limit: for three loops of 1 second, time 3 is the end of loop 2, not
    // the beginning of loop 3.
    const double loop = _plan->seconds > 0 ? std::min<double>(std::floor(time / _plan->seconds), _plan->loops - 1) : 0;
    Show(std::min(time - loop * _plan->seconds, _plan->seconds), static_cast<int>(loop));
}

void MotionRun::Show(double at, int loop) {
    if (IsWayBack(loop)) at = _plan->seconds - at;
    ShowPart(_pace.At(_plan->seconds > 0 ? static_cast<float>(at / _plan->seconds) : 1));
    // Members that begin later show their start values. Where several change one value, the last one that began
    // decides.
    for (auto member = _members.rbegin(); member != _members.rend(); ++member)
        if (member->at > at) member->run.ShowAt(-1);
    for (Member& member : _members)
        if (member.at <= at) member.run.ShowAt(at - member.at);
}

void MotionRun::ShowPart(double part) {
    // Before Begin has read a start value there is nothing to show. After one failure the run goes
    // on without its value, so the error is reported once.
    if (!_change || !_hasStart || _isBroken || _plan->IsGone()) return;
    try {
        _change->Show(part, _plan->inWholeNumbers);
    } catch (...) {
        _isBroken = true;
        ReportException();
    }
}

}    // namespace engine
