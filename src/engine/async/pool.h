#pragma once
#include <functional>
#include <memory>
#include <type_traits>

#include "engine/async/cancellation.h"
#include "engine/async/task.h"
#include "engine/base/date_time.h"

namespace engine {

// A few threads for work that must not hold up a frame. An action that throws is reported to the console.
void RunOnPool(std::function<void()> action);

template <class Work> auto StartOnPool(Work work) -> Task<std::invoke_result_t<Work>> {
    using Result = std::invoke_result_t<Work>;
    TaskSource<Result> source;
    RunOnPool([source, work = std::move(work)]() mutable {
        try {
            if constexpr (std::is_void_v<Result>) work(), source.SetResult();
            else source.SetResult(work());
        } catch (const TaskCancelled&) { source.SetCancelled(); } catch (...) {
            source.SetError(std::current_exception());
        }
    });
    return source.Task();
}

// Like task.WhenDone, but never on the caller's stack.
void WhenDoneOnPool(const Task<>& task, std::function<void()> continuation);

// Calls back on a pool thread after `delay`, then every `period` when there is one. Goes by clock.RealTime(), so tests
// fire it with clock.Advance, which returns after the calls that fell due. Ends with the object, but a call under way
// runs on.
class PoolTimer {
public:
    PoolTimer() = default;
    PoolTimer(TimeSpan delay, std::function<void()> callback)
        : PoolTimer(delay, TimeSpan::Max(), std::move(callback)) {}
    PoolTimer(TimeSpan delay, TimeSpan period, std::function<void()> callback);
    PoolTimer(PoolTimer&&) noexcept = default;
    PoolTimer& operator=(PoolTimer&& other) noexcept;
    ~PoolTimer() { Stop(); }
    void Stop();

    struct Entry;

private:
    std::shared_ptr<Entry> _entry;
};

// Done after that time, cancelled with the token. Finishes on a pool thread.
Task<> Delay(TimeSpan time, const CancellationToken& token = {});

// Blocks; false when the time ran out. For pool threads: the main thread must not wait for a task that needs it. The
// limit goes by `clock`, on the main thread by the system's time, as a test advances `clock` only there.
bool Wait(const Task<>& task, TimeSpan limit);

// For the end of the program, before globals that actions use are destroyed: starts nothing new, and gives running
// actions a moment to end. False when they didn't.
bool ClosePool();

}    // namespace engine
