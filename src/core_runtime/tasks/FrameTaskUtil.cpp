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

// A routine under way. The runner owns it.
class LiveRoutine {
public:
    LiveRoutine(engine::Routine routine, const engine::CancellationToken& token)
        : _routine(std::move(routine))
        , _token(token)
        , _onCancelled(token.WhenCancelled([weak = std::weak_ptr(_outcome)] {
            if (const auto outcome = weak.lock()) outcome->SetCancelled();
        })) {}

    engine::Task<> Task() const { return _outcome->Task(); }
    bool IsOver() const { return _routine.IsDone() || _token.IsCancelled(); }
    const engine::Routine::Wait& Waiting() const { return _routine.Waiting(); }

    void Advance() {
        if (IsOver() || std::exchange(_isStepping, true)) return;
        try {
            if (!_routine.Advance()) _outcome->SetResult();
        } catch (...) { _outcome->SetError(std::current_exception()); }
        _isStepping = false;
    }

private:
    engine::Routine _routine;
    const engine::CancellationToken _token;
    const std::shared_ptr<engine::TaskSource<>> _outcome = std::make_shared<engine::TaskSource<>>();
    bool _isStepping = false;
    const engine::Subscription _onCancelled;
};

std::vector<std::weak_ptr<LiveRoutine>> frameRoutines;

// None when there are too many.
std::shared_ptr<LiveRoutine> AddFrameRoutine(engine::Routine routine, const engine::CancellationToken& token = {}) {
    std::erase_if(frameRoutines, [](const auto& weak) { return weak.expired() || weak.lock()->IsOver(); });
    const int count = static_cast<int>(frameRoutines.size());
    if (!ErrorHandling::Preconditions::False(count >= FrameTaskUtil::MaxFrameRoutines,
                                             "Too many frame routines are created {0}", count))
        return nullptr;
    const auto live = std::make_shared<LiveRoutine>(std::move(routine), token);
    frameRoutines.push_back(live);
    return live;
}

engine::Routine FrameRoutineRunner(std::shared_ptr<LiveRoutine> live) {
    for (live->Advance(); !live->IsOver(); live->Advance()) {
        engine::Routine::Wait wait = live->Waiting();
        // PumpFrameRoutines may have moved the routine on meanwhile: then its old condition must not be asked any more.
        if (wait.isTrue)
            wait.isTrue = [&live] { return live->IsOver() || !live->Waiting().isTrue || live->Waiting().isTrue(); };
        co_await std::move(wait);
    }
}

engine::Routine ToFrameRoutineHelper(engine::Task<> task, std::optional<engine::TimeSpan> timeout) {
    const auto start = Util::TimeUtil::CurrentDateTime();
    while (!task.IsDone()) {
        co_await engine::NextFrame();
        if (timeout && Util::TimeUtil::CurrentDateTime() - start > *timeout) break;
    }
}

}    // namespace

engine::Task<> FrameTaskUtil::RunFrameRoutine(engine::Routine routine,
                                              const engine::CancellationToken& cancellationToken) {
    const auto live = AddFrameRoutine(std::move(routine), cancellationToken);
    if (!live)
        return engine::Task<>::Failed(
            std::make_exception_ptr(std::runtime_error("Too many frame routines are created.")));
    Runner().RunRoutine(FrameRoutineRunner(live));
    return live->Task();
}

engine::RoutineId FrameTaskUtil::ToFrameRoutine(const engine::Task<>& task, std::optional<engine::TimeSpan> timeout) {
    const auto live = AddFrameRoutine(ToFrameRoutineHelper(task, timeout));
    return live ? Runner().RunRoutine(FrameRoutineRunner(live)) : engine::RoutineId();
}

void FrameTaskUtil::PumpFrameRoutines() {
    for (const auto& weak : std::vector(frameRoutines))    // a step may start others
        if (const auto live = weak.lock()) live->Advance();
}

void FrameTaskUtil::Cleanup() {
    FrameTaskRunner::Cleanup();
    frameRoutines.clear();
}

}    // namespace Vantor::Core::Tasks
