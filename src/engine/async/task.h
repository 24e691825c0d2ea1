#pragma once
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

#include "engine/async/main_thread.h"

namespace engine {

enum class TaskStatus { Running, Completed, Failed, Cancelled };

struct TaskCancelled : std::exception {
    const char* what() const noexcept override { return "the task was cancelled"; }
};

bool IsCancellation(const std::exception_ptr& error);

class TaskStateBase;

// A coroutine that waits. It is resumed once, or freed when the awaited task is abandoned or its owner ends. One that
// began to wait on the main thread goes on there, and its locals end there.
class Waiter : public std::enable_shared_from_this<Waiter> {
public:
    Waiter(std::coroutine_handle<> coroutine, std::weak_ptr<const TaskStateBase> awaited)
        : _coroutine(coroutine), _awaited(std::move(awaited)) {}
    ~Waiter();
    void Resume();
    void Free();

private:
    bool IsHome() const { return !_fromMain || mainThread.IsCurrent(); }
    void GiveUp() const;    // the task's failure needs no report: its reader has ended

    std::coroutine_handle<> _coroutine;
    const std::weak_ptr<const TaskStateBase> _awaited;
    const bool _fromMain = mainThread.IsCurrent();
};

// Base of classes with coroutines as member functions: they end with it, so they may use `this` after every co_await.
// Main thread only.
class TaskOwner {
public:
    // Outlives the owner while a coroutine of it runs.
    struct Waiting {
        bool ended = false;
        std::vector<std::weak_ptr<Waiter>> waiters;

        void Add(const std::shared_ptr<Waiter>& waiter);
    };
    const std::shared_ptr<Waiting>& GetWaiting() const { return _waiting; }

protected:
    TaskOwner() = default;
    TaskOwner(const TaskOwner&) = delete;
    ~TaskOwner() {
        EndTasks();
        _waiting->ended = true;
    }

    // Ends the coroutines: needed in a destructor if their locals refer to members.
    void EndTasks();

private:
    const std::shared_ptr<Waiting> _waiting = std::make_shared<Waiting>();
};

// The part of an outcome that doesn't depend on its type.
class TaskStateBase {
public:
    using Errors = std::vector<std::exception_ptr>;

    virtual ~TaskStateBase();    // a failure that nobody read goes to the console

    TaskStatus Status() const;
    void WhenDone(std::function<void()> continuation);

    // Nobody will finish this task any more: frees its continuations without running them, later ones too.
    void Abandon();

    // The errors of a failed task; reading marks them as seen. Only once it is done: then nothing changes any more.
    const Errors& ReadErrors() const;
    void MarkAsRead() const;    // may be called before the task is done
    void Check() const;         // throws the first error, or TaskCancelled

protected:
    static Errors Reasons(Errors errors);    // without null ones, but never empty

    // `store` keeps the result; it runs under the lock, and only when this is the first outcome.
    template <class Store> bool Finish(TaskStatus status, Errors errors, Store&& store) {
        std::unique_lock lock(_mutex);
        if (_status != TaskStatus::Running) return false;
        store();
        _errors = std::move(errors);
        _status = status;
        auto waiting = std::exchange(_waiting, {});
        lock.unlock();
        Run(std::move(waiting));
        return true;
    }

private:
    using Continuations = std::vector<std::function<void()>>;

    // Both handle all inside the call, unless calls are nested too deeply: then the outermost one does.
    static void Run(Continuations continuations);
    static void Free(Continuations continuations);

    mutable std::mutex _mutex;
    TaskStatus _status = TaskStatus::Running;
    bool _isAbandoned = false;
    mutable bool _seen = false;
    Errors _errors;
    Continuations _waiting;
};

template <class T> class TaskState : public TaskStateBase {
public:
    using Value = std::conditional_t<std::is_void_v<T>, std::monostate, T>;

    bool Complete(Value value) {
        return Finish(TaskStatus::Completed, {}, [&] { _value.emplace(std::move(value)); });
    }
    bool Fail(Errors errors) {
        return Finish(TaskStatus::Failed, Reasons(std::move(errors)), [] {});
    }
    bool Cancel() {
        return Finish(TaskStatus::Cancelled, {}, [] {});
    }
    const Value& Result() const {
        Check();
        return *_value;
    }

private:
    std::optional<Value> _value;
};

template <class T> class TaskSource;

// The outcome of work that may still be under way. Copies see the same outcome. A function that returns a task may be a
// coroutine: it starts at once, and after a co_await on the main thread it goes on there.
// GCC 12 frees the members of an aggregate twice that is made inside a co_await expression, as in
// `co_await Send(Request{text})` or `co_await Send({text})`, and what a lambda holds that is made there, as in
// `co_await StartOnPool([text] { … })`. Make it in a line before. It also corrupts the memory of a coroutine without
// variables when a condition awaits, as in `if (co_await Send())`. Give the outcome a name before.
template <class T = void> class [[nodiscard("co_await it, or hand it to ReportIfFails")]] Task {
public:
    struct promise_type;
    using State = std::conditional_t<std::is_void_v<T>, TaskStateBase, TaskState<T>>;

    explicit Task(std::shared_ptr<State> state) : _state(std::move(state)) {}
    template <class U>
        requires(std::is_void_v<T> && !std::is_void_v<U>)
    Task(const Task<U>& typed) : _state(typed.GetState()) {}

    static Task Done()
        requires std::is_void_v<T>;
    template <class U = T>
        requires(!std::is_void_v<T>)
    static Task From(U value);
    static Task Failed(std::exception_ptr error);
    static Task Cancelled();

    TaskStatus Status() const { return _state->Status(); }
    bool IsDone() const { return Status() != TaskStatus::Running; }
    bool IsCompleted() const { return Status() == TaskStatus::Completed; }

    // Once it is done: the first error of a failed task, none otherwise.
    std::exception_ptr Error() const {
        const auto& errors = Errors();
        return errors.empty() ? nullptr : errors.front();
    }
    const std::vector<std::exception_ptr>& Errors() const { return _state->ReadErrors(); }

    // Throws the first error, or TaskCancelled.
    decltype(auto) Result() const {
        if constexpr (std::is_void_v<T>) _state->Check();
        else return _state->Result();
    }

    // Runs on the thread that finishes the task, or at once when it is done already.
    void WhenDone(std::function<void()> continuation) const { _state->WhenDone(std::move(continuation)); }

    bool await_ready() const { return IsDone(); }
    template <class Promise> void await_suspend(std::coroutine_handle<Promise> coroutine) const {
        const auto state = _state;    // the coroutine, and this task with it, may be gone before WhenDone returns
        auto waiter = std::make_shared<Waiter>(coroutine, state);
        if constexpr (requires { coroutine.promise().owner; })
            if (const auto owner = coroutine.promise().owner) {
                if (owner->ended) return;    // ~Waiter frees the coroutine
                owner->Add(waiter);
            }
        state->WhenDone([waiter = std::move(waiter)] { waiter->Resume(); });
    }
    T await_resume() const { return Result(); }    // a copy: this task may be a temporary

    const std::shared_ptr<State>& GetState() const { return _state; }
    friend bool operator==(const Task& a, const Task& b) { return a._state == b._state; }

private:
    std::shared_ptr<State> _state;
};

// The other end of a task: whoever does the work sets the outcome. The first one counts; later calls return false.
template <class T = void> class TaskSource {
public:
    using Value = typename TaskState<T>::Value;

    engine::Task<T> Task() const { return engine::Task<T>(_end->state); }
    bool SetResult(Value value = {}) const { return _end->state->Complete(std::move(value)); }
    bool SetError(std::exception_ptr error) const { return _end->state->Fail({std::move(error)}); }
    bool SetErrors(std::vector<std::exception_ptr> errors) const { return _end->state->Fail(std::move(errors)); }
    bool SetCancelled() const { return _end->state->Cancel(); }

    // The outcome of a task that is done.
    bool SetFrom(const engine::Task<T>& task) const {
        if (task.Status() == TaskStatus::Cancelled) return SetCancelled();
        if (task.Status() == TaskStatus::Failed) return SetErrors(task.Errors());
        if constexpr (std::is_void_v<T>) return SetResult();
        else return SetResult(task.Result());
    }

private:
    struct End {
        ~End() { state->Abandon(); }
        std::shared_ptr<TaskState<T>> state = std::make_shared<TaskState<T>>();
    };
    std::shared_ptr<End> _end = std::make_shared<End>();
};

template <class T>
Task<T> Task<T>::Done()
    requires std::is_void_v<T>
{
    TaskSource<T> source;
    source.SetResult();
    return source.Task();
}

template <class T>
template <class U>
    requires(!std::is_void_v<T>)
Task<T> Task<T>::From(U value) {
    TaskSource<T> source;
    source.SetResult(std::move(value));
    return source.Task();
}

template <class T> Task<T> Task<T>::Failed(std::exception_ptr error) {
    TaskSource<T> source;
    source.SetError(std::move(error));
    return source.Task();
}

template <class T> Task<T> Task<T>::Cancelled() {
    TaskSource<T> source;
    source.SetCancelled();
    return source.Task();
}

// Done early in the next frame, on the main thread. From any thread.
Task<> Later();

// For a task that nobody awaits. The exception that ended it is logged, as always when nobody reads it. A `Result` that
// tells of a failure isn't: who needs to know of that awaits the task.
inline void ReportIfFails(const Task<>&) {}

template <class T> struct TaskReturn {
    std::optional<T> result;
    void return_value(T value) { result.emplace(std::move(value)); }
};

template <> struct TaskReturn<void> {
    std::optional<std::monostate> result = std::monostate();
    void return_void() {}
};

template <class T> struct Task<T>::promise_type : TaskReturn<T> {
    TaskSource<T> source;
    std::exception_ptr error;
    std::shared_ptr<TaskOwner::Waiting> owner;    // none for a free function

    promise_type() = default;
    template <class First, class... Rest> explicit promise_type(First& first, Rest&...) {
        // The first argument of a member function is its object. (A constraint on First would not hold with GCC 12.)
        if constexpr (requires { static_cast<const TaskOwner&>(first); }) owner = first.GetWaiting();
    }

    // The outcome is set after the coroutine is destroyed: whoever waits for it may destroy the owner.
    struct Ending {
        bool await_ready() noexcept { return false; }
        void await_suspend(std::coroutine_handle<promise_type> coroutine) noexcept {
            const auto source = coroutine.promise().source;
            const auto error = std::move(coroutine.promise().error);
            auto result = std::move(coroutine.promise().result);
            coroutine.destroy();
            if (!error) source.SetResult(std::move(*result));
            else if (IsCancellation(error)) source.SetCancelled();
            else source.SetError(error);
        }
        void await_resume() noexcept {}
    };

    Task get_return_object() { return source.Task(); }
    std::suspend_never initial_suspend() noexcept { return {}; }
    Ending final_suspend() noexcept { return {}; }
    void unhandled_exception() { error = std::current_exception(); }
};

}    // namespace engine
