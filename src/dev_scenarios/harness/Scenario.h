#pragma once
#include <source_location>
#include <stdexcept>
#include <string>
#include <string_view>

#include "dev_scenarios/harness/Stage.h"
#include "engine/async/task.h"
#include "engine/input/input.h"

namespace dev_scenarios {

struct ScenarioFailure : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Base of the scenario classes. A scenario is a member function that reads from top to bottom: each wait shows frames
// until it is over. One object plays all scenarios of its class.
class Scenario {
public:
    using Hand = Stage::Hand;
    using Place = std::source_location;
    static constexpr double TimeLimit = 120;    // seconds for each, without those in which it waits for a person

    virtual ~Scenario() = default;
    virtual void OneTimeSetUp() {}    // before the first scenario
    virtual void SetUp() {}           // before each
    void Begin(Stage& stage);

protected:
    virtual standin::World* World() { return nullptr; }

    void WaitFrame();
    void Wait(double seconds);    // of game time
    void WaitRealTime(double seconds);
    void WaitUntil(const Stage::Condition& holds);
    template <class T> T WaitForTask(const engine::Task<T>& task) {
        WaitUntil([&] { return task.IsDone(); });
        return task.Result();
    }

    // For the developer. `task` is what to do before the key, and `hand` does the same when nobody is there.
    void WaitForKey(engine::Key key, const std::string& task = "Look", const Hand& hand = {});
    void WaitForMouseDown(const std::string& task, const Hand& hand);
    void WaitForMouseUp(const std::string& task, const Hand& hand);

    static void Expect(bool holds, const std::string& what, Place place = Place::current());
    template <class Pointer>
    static auto& ExpectPresent(const Pointer& pointer, std::string_view what, Place place = Place::current()) {
        Expect(static_cast<bool>(pointer), std::string(what) + " is there", place);
        return *pointer;
    }

private:
    void WaitForDeveloper(const std::string& request, const Hand& hand, const Stage::Condition& isDone);

    Stage* _stage = nullptr;
    double _deadline = 0;    // in unscaled time
};

}    // namespace dev_scenarios
