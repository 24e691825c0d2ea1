#include "dev_scenarios/harness/Scenario.h"

#include <filesystem>

#include "engine/base/clock.h"
#include "engine/base/format.h"

namespace dev_scenarios {

void Scenario::Begin(Stage& stage) {
    _stage = &stage;
    _deadline = engine::clock.UnscaledTime() + TimeLimit;
}

void Scenario::WaitFrame() {
    if (engine::clock.UnscaledTime() > _deadline) throw ScenarioFailure("its time is up");
    _stage->ShowFrame(World());
}

void Scenario::WaitUntil(const Stage::Condition& holds) {
    while (!holds()) WaitFrame();
}

void Scenario::Wait(double seconds) {
    constexpr double longEnoughToSee = 1;
    const double end = engine::clock.Time() + seconds;
    WaitUntil([end] { return engine::clock.Time() >= end; });
    if (seconds >= longEnoughToSee) _stage->Look();
}

void Scenario::WaitRealTime(double seconds) {
    const double end = engine::clock.RealTime() + seconds;
    WaitUntil([end] { return engine::clock.RealTime() >= end; });
    _stage->Look();
}

void Scenario::WaitForDeveloper(const std::string& request, const Hand& hand, const Stage::Condition& isDone) {
    _stage->Ask(request, hand);
    do {
        WaitFrame();
        if (_stage->IsAttended()) _deadline += engine::clock.UnscaledDelta();
    } while (!isDone());
}

// Space works in place of any key, and is what the developer is told: the client takes Escape for the phone's back key.
void Scenario::WaitForKey(engine::Key key, const std::string& task, const Hand& hand) {
    const auto isDone = [&] {
        if (!_stage->IsAttended()) return engine::input.IsIdle();
        return engine::input.WasPressed(key) || engine::input.WasPressed(engine::Key::Space);
    };
    WaitForDeveloper(task + ", then press Space.", hand, isDone);
    if (!_stage->IsAttended()) Wait(1);    // as long as a look takes
}

// The scripted hand is asked for what it has reached: while the world settles, several frames pass in one step, and the
// one in which the button moved may not be the last.
void Scenario::WaitForMouseDown(const std::string& task, const Hand& hand) {
    WaitForDeveloper(task + ".", hand, [this] {
        return _stage->IsAttended() ? engine::input.WentDown() : engine::input.IsIdle() && engine::input.IsHeld();
    });
    _stage->Look();
}

void Scenario::WaitForMouseUp(const std::string& task, const Hand& hand) {
    WaitForDeveloper(task + ".", hand, [this] {
        return _stage->IsAttended() ? engine::input.WentUp() : engine::input.IsIdle() && !engine::input.IsHeld();
    });
    _stage->Look();
}

void Scenario::Expect(bool holds, const std::string& what, Place place) {
    if (holds) return;
    const std::string file = std::filesystem::path(place.file_name()).filename();
    throw ScenarioFailure(engine::Format("{0}:{1}: expected that {2}", file, static_cast<int>(place.line()), what));
}

}    // namespace dev_scenarios
