#pragma once
#include <gmock/gmock.h>

#include "engine/base/clock.h"
#include "engine/base/console.h"
#include "standin/kit_backend/kit_backend.h"
#include "tests/support/temporary_directory.h"
#include "tests/tracking/track_run.h"

namespace tests {

using standin::WebFault;
using testing::Contains, testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::Not, testing::SizeIs;

// A clock that only the test moves, and what was reported.
struct TrackingReports : testing::Test {
    static constexpr const char* Now = "1767268800";    // where the clock starts, in Unix seconds

    TrackingReports() {
        engine::clock.TakeInHand();
        Core::ErrorHandling::Preconditions::EnablePreconditionFailCallback(
            [this](const std::string& text) { Note(_failedChecks, text); });
    }
    ~TrackingReports() override {
        Core::ErrorHandling::Preconditions::DisablePreconditionFailCallback();
        Core::Platform::DeviceInfo::Reset();
        engine::scenes.Clear();
        engine::clock.Release();
    }

    // Both since their last call.
    std::vector<std::string> FailedChecks() { return Take(_failedChecks); }
    std::vector<std::string> ErrorLines() { return Take(_errorLines); }

private:
    void Note(std::vector<std::string>& lines, const std::string& line) {
        std::lock_guard lock(_mutex);
        lines.push_back(line);
    }
    std::vector<std::string> Take(std::vector<std::string>& lines) {
        std::lock_guard lock(_mutex);
        return std::exchange(lines, {});
    }

    std::mutex _mutex;
    std::vector<std::string> _failedChecks, _errorLines;
    engine::Subscription _onConsole = engine::console.Written.Subscribe([this](const engine::ConsoleLine& line) {
        if (line.kind == engine::ConsoleKind::Error) Note(_errorLines, line.text);
    });
};

// The track package against the stand-in backend, over loopback and with real files.
struct TrackingFixture : TrackingReports {
    static constexpr std::int64_t Player = 12001;
    static constexpr const char* EventsPath = "track/events";

    void Start() {    // ends the run before it
        run.reset();
        run.emplace(options);
    }
    void SignIn(std::int64_t player = Player) { run->SignIn(player, backend.OpenSession(player)); }
    BatchedTrackServiceBase& Track() { return run->Track(); }

    // A run that is signed in, and has delivered its start-up events.
    void StartSettled(std::int64_t player = Player) {
        Start();
        SignIn(player);
        Track().InitializeAppLoadId();
        ASSERT_TRUE(run->Flush());
        backend.Web().ForgetRequests();
    }

    static void Pass(double seconds) { engine::StepFrame(seconds); }

    template <class T> static T Answered(const engine::Task<T>& task) {
        EXPECT_TRUE(TrackRun::Await([&] { return task.IsDone(); }));
        return task.Result();
    }

    // The count calls that arrived, without the named events of that family.
    std::vector<standin::TrackedRecord> Counts() const {
        auto records = backend.Tracked("count");
        std::erase_if(records, [](const auto& record) { return record.event != "count"; });
        return records;
    }

    const TemporaryDirectory folder;
    standin::KitBackend backend{{.appId = TrackRun::AppId}};
    TrackRun::Options options{.Folder = folder.Path(), .Address = backend.Address()};
    std::optional<TrackRun> run;
};

}    // namespace tests
