#include "core_runtime/tasks/FrameTaskUtil.h"

#include "core_runtime/results/Preconditions.h"
#include "core_runtime/util/TimeUtil.h"
#include "engine/scene/node.h"

namespace Vantor::Core::Tasks {

static engine::Ref<FrameTaskRunner> runner;

FrameTaskRunner& FrameTaskRunner::GetOrCreateInstance() {
    if (!runner) {
        const auto host = engine::Node::Make("Frame Task Runner");
        host->KeepAcrossScenes();
        runner = host->Add<FrameTaskRunner>();
    }
    return *runner;
}

void FrameTaskRunner::Cleanup() {
    if (runner) runner->GetNode().DestroyNow();
    runner = nullptr;
}

namespace {

int liveRoutines = 0;

// A routine's place among those that may live at once.
class Place {
public:
    Place() { ++liveRoutines; }
    Place(Place&& other) noexcept : _held(std::exchange(other._held, false)) {}
    ~Place() { liveRoutines -= _held; }

    static bool IsFree() {
        return ErrorHandling::Preconditions::False(liveRoutines >= FrameTaskUtil::MaxFrameRoutines,
                                                   "Too many frame routines are created {0}", liveRoutines);
    }

private:
    bool _held = true;
};

engine::Routine Drive(engine::Routine routine, engine::CancellationToken token, engine::TaskSource<> source,
                      std::optional<Place> place) {
    std::exception_ptr error;
    try {
        while (!token.IsCancelled() && routine.Advance()) co_await engine::Routine::Wait(routine.Waiting());
    } catch (...) { error = std::current_exception(); }
    place.reset();
    if (error) source.SetError(error);
    else source.SetResult();
}

engine::Routine WaitFor(engine::Task<> task, std::optional<engine::TimeSpan> timeout, Place) {
    const auto start = Util::TimeUtil::CurrentDateTime();
    while (!task.IsDone()) {
        co_await engine::NextFrame();
        if (timeout && Util::TimeUtil::CurrentDateTime() - start > *timeout) break;
    }
}

}  // namespace

engine::Task<> FrameTaskUtil::RunFrameRoutine(engine::Routine routine,
                                              const engine::CancellationToken& cancellationToken) {
    if (!Place::IsFree())
        return engine::Task<>::Failed(
            std::make_exception_ptr(std::runtime_error("Too many frame routines are created.")));
    const engine::TaskSource<> source;
    const auto cancelled =
        std::make_shared<engine::Subscription>(cancellationToken.WhenCancelled([source] { source.SetCancelled(); }));
    source.Task().WhenDone([cancelled] {});    // keeps it for that long
    FrameTaskRunner::GetOrCreateInstance().StartRoutine(Drive(std::move(routine), cancellationToken, source, Place()));
    return source.Task();
}

engine::RoutineId FrameTaskUtil::ToFrameRoutine(const engine::Task<>& task, std::optional<engine::TimeSpan> timeout) {
    if (!Place::IsFree()) return {};
    return FrameTaskRunner::GetOrCreateInstance().StartRoutine(WaitFor(task, timeout, Place()));
}

void FrameTaskUtil::Cleanup() { FrameTaskRunner::Cleanup(); }

}  // namespace Vantor::Core::Tasks
