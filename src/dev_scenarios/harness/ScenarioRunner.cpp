#include "dev_scenarios/harness/ScenarioRunner.h"

#include <algorithm>
#include <atomic>
#include <mutex>
#include <sstream>
#include <thread>

#include "dev_scenarios/ErrorWatch.h"
#include "engine/base/clock.h"
#include "engine/device/application.h"
#include "engine/device/program.h"

namespace dev_scenarios {
namespace {

// Count is thread-safe.
class Tally {
public:
    static std::string Passed(const std::string& name) { return "passed " + name; }
    static std::string Failed(const std::string& name) { return "FAILED " + name + ": "; }

    explicit Tally(std::ostream& report) : _report(report) {}

    void Count(const std::string& name, const std::string& failure) {    // an empty one has passed
        const std::lock_guard lock(_mutex);
        ++(failure.empty() ? _passed : _failed);
        _report << (failure.empty() ? Passed(name) : Failed(name) + failure) << std::endl;
    }
    bool Close() const {
        _report << _passed << " passed, " << _failed << " failed" << std::endl;
        return _failed == 0;
    }

private:
    std::ostream& _report;
    std::mutex _mutex;
    int _passed = 0, _failed = 0;
};

// The first thing that goes wrong while it lives, on any thread.
class Mishaps {
public:
    void Note(const std::string& text) {
        const std::lock_guard lock(_mutex);
        if (_first.empty()) _first = text.empty() ? "an error without a text" : text;
    }
    std::string First() {
        const std::lock_guard lock(_mutex);
        return _first;
    }

private:
    std::mutex _mutex;
    std::string _first;
    const ErrorWatch _watch{[this](const std::string& text) { Note(text); }};
};

void PlayClass(const ScenarioClass& played, Stage& stage, Tally& tally) {
    const std::unique_ptr<Scenario> scenario = played.make();
    for (const ScenarioClass::Entry& entry : played.scenarios) {
        if (engine::application.IsQuitting()) return;
        Mishaps mishaps;
        try {
            stage.Begin(entry.name);
            scenario->Begin(stage);
            if (&entry == &played.scenarios.front()) scenario->OneTimeSetUp();
            scenario->SetUp();
            entry.play(*scenario);
            stage.Look();
        } catch (const std::exception& error) { mishaps.Note(error.what()); }
        engine::clock.SetTimeScale(1);
        tally.Count(entry.name, mishaps.First());
    }
}

// Why the scenario failed, as its process reported it; empty if it passed.
std::string FailureOf(const std::string& name, const engine::ProgramResult& result) {
    std::istringstream lines(result.output);
    for (std::string line; std::getline(lines, line);) {
        if (line == Tally::Passed(name)) return "";
        if (line.starts_with(Tally::Failed(name))) return line.substr(Tally::Failed(name).size());
    }
    return "its process ended before it, with " + std::to_string(result.exitCode) + "\n" + result.errors;
}

void CountClass(const ScenarioClass& played, const engine::ProgramResult& result, Tally& tally) {
    bool isExitExplained = result.exitCode == 0;
    for (const ScenarioClass::Entry& entry : played.scenarios) {
        std::string failure = FailureOf(entry.name, result);
        isExitExplained = isExitExplained || !failure.empty();
        if (!isExitExplained && &entry == &played.scenarios.back())
            failure = "its process ended with " + std::to_string(result.exitCode) + "\n" + result.errors;
        tally.Count(entry.name, failure);
    }
}

engine::ProgramResult RunClass(const std::string& name, const std::string& program, std::vector<std::string> options) {
    options.insert(options.begin(), {"--scenario", name, "--unattended"});
    try {
        return engine::RunProgram(program, options);
    } catch (const std::exception& error) { return {.exitCode = -1, .output = "", .errors = error.what()}; }
}

}    // namespace

bool PlayScenarios(const ScenarioList& list, Stage& stage, std::ostream& report) {
    Tally tally(report);
    for (const ScenarioClass& each : list.Classes()) PlayClass(each, stage, tally);
    return tally.Close();
}

bool PlayScenariosApart(const ScenarioList& list, const std::string& program, const std::vector<std::string>& options,
                        std::ostream& report) {
    Tally tally(report);
    const std::vector<ScenarioClass>& classes = list.Classes();
    std::atomic<std::size_t> next = 0;
    const auto work = [&] {
        for (std::size_t place; (place = next++) < classes.size();)
            CountClass(classes[place], RunClass(classes[place].name, program, options), tally);
    };
    std::vector<std::jthread> workers;
    while (workers.size() < std::max(1u, std::thread::hardware_concurrency())) workers.emplace_back(work);
    workers.clear();
    return tally.Close();
}

}    // namespace dev_scenarios
