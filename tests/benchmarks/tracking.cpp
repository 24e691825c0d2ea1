#include <ctime>
#include <latch>
#include <nlohmann/json.hpp>

#include "core_runtime/storage/FileSystem.h"
#include "engine/storage/files.h"
#include "tests/benchmarks/figure.h"
#include "tests/support/temporary_directory.h"
#include "tests/tracking/track_run.h"

namespace {

using tests::TrackRun;

constexpr int StoredEvents = 10'000;

void LogTableCount(tests::TrackServiceBase& track, std::int64_t value) {
    engine::ReportIfFails(track.LogCount({.Counter = "game_action",
                                          .Value = value,
                                          .Taxonomy = {"table", "classic", "throw_tile", "room_3", "manual"},
                                          .Attribute = "91042"}));
}

// Blocks the storage until all is counted. Else a count may have to wake its thread, which can take longer than the
// count.
struct WaitingFiles : tests::Core::Util::FileSystem {
    tests::Core::Util::IFileSystemDirectory& Directory() override {
        Counted.wait();
        return FileSystem::Directory();
    }
    std::latch Counted{1};
};

// With the real storage behind it. The limits are out of reach, since a dropped count costs less.
void OneCount(benchmark::State& state) {
    const tests::TemporaryDirectory folder;
    const auto files = std::make_shared<WaitingFiles>();
    TrackRun::Options options{.Folder = folder.Path(), .Files = files};
    options.Limits.MaxCallsQueuedBeforeFlood = options.Limits.NormalPrioritySettings->MaxQueuedJobs = 100'000'000;
    const TrackRun run(options);
    run.SignIn(700'000'123, "token");
    auto& track = run.Track();
    track.InitializeAppLoadId();
    std::int64_t value = 0;
    for (auto _ : state) LogTableCount(track, ++value);
    files->Counted.count_down();
}

void OneCountTheirs(benchmark::State& state) {
    std::int64_t value = 0;
    for (auto _ : state) {
        const nlohmann::json record{{"counter", "game_action"}, {"clientDeviceTs", 1'767'268'800},
                                    {"value", ++value},         {"attribute", "91042"},
                                    {"kingdom", "table"},       {"phylum", "classic"},
                                    {"class", "throw_tile"},    {"family", "room_3"},
                                    {"genus", "manual"},        {"appLoadId", "-6172839450617283945"},
                                    {"playerId", "700000123"}};
        benchmark::DoNotOptimize(record.dump());
    }
}

// The file left by a run that could send nothing.
const std::string& Backlog() {
    static const std::string text = [] {
        const tests::TrackJobSerializer serializer(std::make_shared<tests::JsonTrackCallFactory>());
        const TrackRun run({});
        run.SignIn(700'000'123, "token");
        std::string lines;
        const auto collecting = run.Track().OnTrackEventDropped.Subscribe([&](const auto& drop) {
            if (drop.DroppedEvent->TrackCall()) lines += serializer.Serialize(drop.DroppedEvent) + "\n";
        });
        run.Get<tests::BatchedTrackSettings>()->SetMaxCallsQueuedBeforeFlood(1);
        for (int value = 0; value < StoredEvents; ++value) LogTableCount(run.Track(), value);
        return lines;
    }();
    return text;
}

double ThreadNanoseconds() {
    timespec time{};
    ::clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return time.tv_sec * 1e9 + time.tv_nsec;
}

void Reload(benchmark::State& state) {
    double longestFrame = 0;
    for (auto _ : state) {
        const tests::TemporaryDirectory folder;
        engine::files::CreateDirectory(folder / "trackCallsNormal/trackCalls");
        engine::files::WriteText(folder / "trackCallsNormal/trackCalls/TrackCalls0.txt", Backlog());
        const TrackRun run({.Folder = folder.Path()});
        int loaded = 0;
        const auto counting = run.Track().OnTrackCallLoaded.Subscribe([&](auto&) { ++loaded; });
        const auto timedFrame = [&] {
            const double start = ThreadNanoseconds();
            engine::StepFrame(0);
            longestFrame = std::max(longestFrame, ThreadNanoseconds() - start);
        };
        if (!tests::WaitUntil([&] { return loaded == StoredEvents; }, timedFrame))
            state.SkipWithError("Not all events came back");
    }
    state.counters[benchmarks::OwnNanoseconds] = longestFrame;
}

void ParseBacklogTheirs(benchmark::State& state) {
    const std::string_view text = Backlog();
    for (auto _ : state) {
        for (std::size_t start = 0, end; (end = text.find('\n', start)) != text.npos; start = end + 1)
            benchmark::DoNotOptimize(nlohmann::json::parse(text.substr(start, text.rfind(',', end) - start)));
    }
}

const benchmarks::Figure trackingFigures[] = {
    {"track-one-count", 0.55, OneCount, OneCountTheirs},
    {"track-reload", 0.1, Reload, ParseBacklogTheirs},
};

}    // namespace
