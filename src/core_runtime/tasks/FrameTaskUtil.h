#pragma once
#include "engine/async/cancellation.h"
#include "engine/scene/component.h"

// Work spread over frames, seen as tasks, and the other way round. Main thread only.
namespace Vantor::Core::Tasks {

// Steps them; the one there is.
class FrameTaskRunner : public engine::Component {
public:
    static FrameTaskRunner& GetOrCreateInstance();
    static void Cleanup();
};

namespace FrameTaskUtil {

inline constexpr int MaxFrameRoutines = 256;    // at once

// Ends with the routine, and fails with what that throws. A cancelled one goes no further.
engine::Task<> RunFrameRoutine(engine::Routine routine, const engine::CancellationToken& cancellationToken = {});

// Waits for the task, whatever its outcome, or until the time is over.
engine::RoutineId ToFrameRoutine(const engine::Task<>& task, std::optional<engine::TimeSpan> timeout = {});

void Cleanup();    // all routines end

}  // namespace FrameTaskUtil

}  // namespace Vantor::Core::Tasks
