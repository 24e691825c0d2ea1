#pragma once
#include "engine/async/cancellation.h"
#include "engine/base/date_time.h"
#include "engine/scene/component.h"

// Turns routines, which run frame by frame, into tasks, and tasks into routines. Main thread only; a token may be
// cancelled on any.
namespace Vantor::Core::Tasks {

class IFrameTaskRunner {
public:
    virtual engine::RoutineId RunRoutine(engine::Routine routine) = 0;

protected:
    ~IFrameTaskRunner() = default;
};

// Runs the frame routines. There is one in the program.
class FrameTaskRunner : public engine::Component, public IFrameTaskRunner {
public:
    static FrameTaskRunner& GetOrCreateInstance();
    static void Cleanup();

    engine::RoutineId RunRoutine(engine::Routine routine) override { return StartRoutine(std::move(routine)); }
};

namespace FrameTaskRunnerProvider {

inline IFrameTaskRunner& GetOrCreateInstance() { return FrameTaskRunner::GetOrCreateInstance(); }
inline void Cleanup() { FrameTaskRunner::Cleanup(); }

}    // namespace FrameTaskRunnerProvider

namespace FrameTaskUtil {

inline constexpr int MaxFrameRoutines = 256;    // at once

inline IFrameTaskRunner& Runner() { return FrameTaskRunnerProvider::GetOrCreateInstance(); }

// Ends with the routine, and fails with what that throws. A cancelled one goes no further.
engine::Task<> RunFrameRoutine(engine::Routine routine, const engine::CancellationToken& cancellationToken = {});

// Waits for the task, whatever its outcome, or until the time is over.
engine::RoutineId ToFrameRoutine(const engine::Task<>& task, std::optional<engine::TimeSpan> timeout = {});

// For programs without frames: takes every routine one step on, whatever it waits for.
void PumpFrameRoutines();

void Cleanup();    // all routines end

}    // namespace FrameTaskUtil

}    // namespace Vantor::Core::Tasks
