#pragma once
#include <concepts>
#include <string_view>

#include "core_runtime/dispatch/ThreadDispatcherBase.h"
#include "core_runtime/results/Option.h"
#include "core_runtime/results/Result.h"
#include "engine/async/pool.h"
#include "engine/async/task.h"

namespace Vantor::Core::Sorvel {
class LoggerBase;
}

// Continuations of tasks. A callback runs on the thread that ends the task, or at once if it has ended. It may take the
// ended task as its argument, and return nothing, a value or a task: the returned task ends with that. If a callback
// throws, only the returned task fails. Of several errors the first is passed on. Overloads with a target return its
// task; a target that is already finished stays as it is.
namespace Vantor::Core::Tasks::QueloExtensions {

using Dispatcher = std::shared_ptr<Util::ThreadDispatcherBase>;    // null: TaskUtil::Delay chooses

// --- outcomes

// Marks a failure as seen, so that nobody reports it.
template <class T> void ObserveException(const engine::TaskSource<T>& source) { source.Task().Error(); }

// Gives the target the outcome of a task that has ended. A value of another type becomes T(); a void task gives a bool
// target true.
template <class T, class U> void MarshalResults(const engine::TaskSource<T>& target, const engine::Task<U>& source) {
    switch (source.Status()) {
        case engine::TaskStatus::Running: throw std::logic_error("The source task was not completed");
        case engine::TaskStatus::Cancelled: target.SetCancelled(); break;
        case engine::TaskStatus::Failed: target.SetError(source.Error()); break;
        case engine::TaskStatus::Completed:
            if constexpr (std::is_void_v<T>) target.SetResult();
            else if constexpr (std::same_as<T, U>) target.SetResult(source.Result());
            else if constexpr (std::is_void_v<U> && std::same_as<T, bool>) target.SetResult(true);
            else target.SetResult(T());
    }
}

template <class T> engine::Task<T> SynchronousUnwrap(const engine::Task<engine::Task<T>>& task) {
    const engine::TaskSource<T> source;
    task.WhenDone([source, task] {
        if (task.Status() == engine::TaskStatus::Cancelled) source.SetCancelled();
        else if (const auto error = task.Error()) source.SetError(error);
        else task.Result().WhenDone([source, inner = task.Result()] { MarshalResults(source, inner); });
    });
    return source.Task();
}

// --- callbacks

namespace Details {

template <class Function, class Task> decltype(auto) Call(Function& function, const Task& task) {
    if constexpr (std::invocable<Function&, const Task&>) return function(task);
    else return function();
}
template <class Function, class Task>
using Returned = std::decay_t<decltype(Call(std::declval<Function&>(), std::declval<const Task&>()))>;

template <class T> engine::Task<T> Flatten(const engine::TaskSource<T>& source) { return source.Task(); }
template <class T> engine::Task<T> Flatten(const engine::TaskSource<engine::Task<T>>& source) {
    return SynchronousUnwrap(source.Task());
}

// Receive: the callback gets the task's errors. Forward: they are passed on without calling it. Observe: that, and they
// are marked as seen.
enum class Errors { Receive, Forward, Observe };

template <Errors errors, class T, class Function> auto Chain(const engine::Task<T>& task, Function function) {
    using R = Returned<Function, engine::Task<T>>;
    const engine::TaskSource<R> source;
    task.WhenDone([source, task, function = std::move(function)]() mutable {
        if (errors != Errors::Receive && !task.IsCompleted()) {
            if (const auto error = task.Error()) source.SetError(error);
            else source.SetCancelled();
        } else try {
                if constexpr (std::is_void_v<R>) Call(function, task), source.SetResult();
                else source.SetResult(Call(function, task));
            } catch (...) { source.SetError(std::current_exception()); }
        if (errors == Errors::Observe) ObserveException(source);
    });
    return Flatten(source);
}

template <class T, class U> engine::Task<T> Finish(const engine::TaskSource<T>& target, const engine::Task<U>& task) {
    task.WhenDone([target, task] { MarshalResults(target, task); });
    return target.Task();
}

}    // namespace Details

template <class T, class Function> auto Callback(const engine::Task<T>& task, Function function) {
    return Details::Chain<Details::Errors::Receive>(task, std::move(function));
}

// Calls the function only when the task succeeded; a failure or cancellation is passed on.
template <class T, class Function> auto CallbackOrForwardErrors(const engine::Task<T>& task, Function function) {
    return Details::Chain<Details::Errors::Forward>(task, std::move(function));
}
template <class T, class Target, class Function>
auto CallbackOrForwardErrors(const engine::Task<T>& task, const engine::TaskSource<Target>& target, Function function) {
    return Details::Finish(target, CallbackOrForwardErrors(task, std::move(function)));
}
template <class T, class... Rest> auto CallbackAndForwardErrors(const engine::Task<T>& task, Rest... rest) {
    return CallbackOrForwardErrors(task, std::move(rest)...);
}

// Calls the function only when the task succeeded. A failure is passed on and counts as seen; nothing is logged.
template <class T, class Function>
auto CallbackOrLogErrors(const engine::Task<T>& task, const Sorvel::LoggerBase*, std::string_view, Function function) {
    return Details::Chain<Details::Errors::Observe>(task, std::move(function));
}
template <class T, class Target, class Function>
auto CallbackOrLogErrors(const engine::Task<T>& task, const Sorvel::LoggerBase* logger, std::string_view loggedIfErrors,
                         const engine::TaskSource<Target>& target, Function function) {
    return Details::Finish(target, CallbackOrLogErrors(task, logger, loggedIfErrors, std::move(function)));
}

// Calls the function, and gives true, only when the task has a successful result. A failure counts as seen.
template <std::derived_from<Util::Result<>> T, class Function>
engine::Task<bool> CallbackOrLogIfUnsuccessful(const engine::Task<T>& task, const Sorvel::LoggerBase* logger,
                                               std::string_view loggedIfErrors, Function function) {
    return CallbackOrLogErrors(
        task, logger, loggedIfErrors, [function = std::move(function)](const engine::Task<T>& done) mutable {
            const bool isSuccessful = done.Result().IsSuccessful();
            if constexpr (std::is_void_v<Details::Returned<Function, engine::Task<T>>>) {
                if (isSuccessful) Details::Call(function, done);
                return isSuccessful;
            } else {
                if (!isSuccessful) return engine::Task<bool>::From(false);
                return Details::Finish(engine::TaskSource<bool>(), engine::Task<>(Details::Call(function, done)));
            }
        });
}
template <std::derived_from<Util::Result<>> T, class Function>
engine::Task<bool> CallbackOrLogIfUnsuccessful(const engine::Task<T>& task, const Sorvel::LoggerBase* logger,
                                               std::string_view loggedIfErrors, const engine::TaskSource<bool>& target,
                                               Function function) {
    return Details::Finish(target, CallbackOrLogIfUnsuccessful(task, logger, loggedIfErrors, std::move(function)));
}

// For tasks whose outcome nobody looks at: what went wrong counts as seen, an unsuccessful result as checked.
template <class T>
engine::Task<T> LogIfAnyErrors(const engine::Task<T>& task, const Sorvel::LoggerBase* logger,
                               std::string_view loggedIfErrors) {
    const engine::Task<T> same = CallbackOrLogErrors(task, logger, loggedIfErrors, [](const engine::Task<T>& done) {
        if constexpr (std::derived_from<T, Util::Result<>>) done.Result().PreventUncheckedError();
        if constexpr (!std::is_void_v<T>) return done;
    });
    same.WhenDone([same] { same.Error(); });
    return same;
}

enum class ContinuationOptions { None, ExecuteSynchronously };    // None: on a pool thread

template <class T, class Function>
auto ContinueWithGeneric(const engine::Task<T>& task, Function function, ContinuationOptions options) {
    if (options == ContinuationOptions::ExecuteSynchronously) return Callback(task, std::move(function));
    const engine::TaskSource<> reached;
    engine::WhenDoneOnPool(task, [reached] { reached.SetResult(); });
    return Callback(reached.Task(),
                    [task, function = std::move(function)]() mutable { return Details::Call(function, task); });
}

// --- time-outs. Where the time runs out first, the callback runs on the dispatcher's thread.

namespace Details {

// Ends when the task does, with false, or with true when the time is over or the token cancelled first.
engine::Task<bool> TimesOut(const engine::Task<>& task, engine::TimeSpan limit, const Dispatcher& dispatcher,
                            const engine::CancellationToken& forceTimeout = {});

template <class Wrap, class T>
auto ValueInTime(const engine::Task<T>& task, engine::TimeSpan timeout,
                 const std::optional<engine::CancellationSource>& ending, const Dispatcher& dispatcher, Wrap wrap) {
    using Found = std::invoke_result_t<Wrap, T>;
    if (timeout < engine::TimeSpan::Zero())
        return engine::Task<Found>::Failed(
            std::make_exception_ptr(std::out_of_range("wrong timeout: " + timeout.ToText())));
    const auto limit = timeout == engine::TimeSpan::Zero() ? engine::Task<bool>::From(!task.IsDone())
                                                           : TimesOut(task, timeout, dispatcher);
    return Callback(limit, [task, ending, wrap](const engine::Task<bool>& timedOut) {
        if (!timedOut.Result() && task.IsCompleted()) return wrap(task.Result());
        if (ending) ending->Cancel();
        return Found();
    });
}

}    // namespace Details

// Calls action(task, timedOut) once. The task that comes back is cancelled on a time-out. Zero waits without limit.
template <class T, class Action>
engine::Task<> CallbackWithTimeout(const engine::Task<T>& task, Action action, engine::TimeSpan timeout,
                                   const Dispatcher& dispatcher, const engine::CancellationToken& forceTimeout = {}) {
    if (timeout <= engine::TimeSpan::Zero())
        return Callback(task, [action = std::move(action)](const engine::Task<T>& done) mutable {
            action(done, /*timedOut=*/false);
        });
    return Callback(Details::TimesOut(task, timeout, dispatcher, forceTimeout),
                    [task, action = std::move(action)](const engine::Task<bool>& timedOut) mutable -> engine::Task<> {
                        action(task, timedOut.Result());
                        return timedOut.Result() ? engine::Task<>::Cancelled() : engine::Task<>(task);
                    });
}

// The value when there is one in time. Otherwise none, and the work is cancelled.
template <class T>
engine::Task<Util::Option<T>> WithTimeout(
    const engine::Task<T>& task, engine::TimeSpan timeout,
    const std::optional<engine::CancellationSource>& taskCancellationTokenSource = {},
    const Dispatcher& dispatcher = {}) {
    return Details::ValueInTime(task, timeout, taskCancellationTokenSource, dispatcher, Util::Option<T>::Create);
}
template <class T>
engine::Task<std::optional<T>> WithTimeoutStruct(
    const engine::Task<T>& task, engine::TimeSpan timeout,
    const std::optional<engine::CancellationSource>& taskCancellationTokenSource = {},
    const Dispatcher& dispatcher = {}) {
    return Details::ValueInTime(task, timeout, taskCancellationTokenSource, dispatcher,
                                [](T value) { return std::optional(std::move(value)); });
}

// The task itself, whatever its outcome, when it ends in time. Cancelled otherwise.
template <class T>
engine::Task<engine::Task<T>> Timeout(const engine::Task<T>& task, engine::TimeSpan duration,
                                      const Dispatcher& dispatcher = {}) {
    const engine::TaskSource<engine::Task<T>> source;
    const auto limit = Details::TimesOut(task, duration, dispatcher);
    limit.WhenDone([source, task, limit] {
        if (limit.Result()) source.SetCancelled();
        else source.SetResult(task);
    });
    return source.Task();
}

// Blocks until the task ends or the time is over. A failure counts as seen.
void SafeWait(const engine::Task<>& task, engine::TimeSpan timeout);

}    // namespace Vantor::Core::Tasks::QueloExtensions
