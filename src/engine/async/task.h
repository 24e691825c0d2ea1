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

// A coroutine that waits. It is resumed once, or freed: when the task it waits for is abandoned, or when its owner ends.
// One that began to wait on the main thread goes on there, and its locals end there.
class Waiter : public std::enable_shared_from_this<Waiter> {
public:
    explicit Waiter(std::coroutine_handle<> coroutine) : _coroutine(coroutine) {}
    ~Waiter() {
        if (!_coroutine) return;
        if (IsHome()) _coroutine.destroy();
        else mainThread.Post([coroutine = _coroutine] { coroutine.destroy(); });
    }

    void Resume() {
        if (!IsHome()) return mainThread.Post([self = shared_from_this()] { self->Resume(); });
        if (auto coroutine = std::exchange(_coroutine, {})) coroutine.resume();
    }

    void Free() {
        if (auto coroutine = std::exchange(_coroutine, {})) coroutine.destroy();
    }

private:
    bool IsHome() const { return !_fromMain || mainThread.IsCurrent(); }

    std::coroutine_handle<> _coroutine;
    const bool _fromMain = mainThread.IsCurrent();
};

// Base of whatever has coroutines as member functions: they end with it, so they may use `this` after every co_await.
// Main thread only.
class TaskOwner {
public:
    // Outlives the owner for as long as a coroutine of it runs.
    struct Waiting {
        bool ended = false;
        std::vector<std::weak_ptr<Waiter>> waiters;
    };
    const std::shared_ptr<Waiting>& GetWaiting() const { return _waiting; }

protected:
    TaskOwner() = default;
    TaskOwner(const TaskOwner&) = delete;
    ~TaskOwner() {
        EndTasks();
        _waiting->ended = true;
    }

    // For those whose members the coroutines' locals refer to: call it before the members go.
    void EndTasks() {
        for (auto& waiting : std::exchange(_waiting->waiters, {}))
            if (auto waiter = waiting.lock()) waiter->Free();
    }

private:
    const std::shared_ptr<Waiting> _waiting = std::make_shared<Waiting>();
};

// The outcome that a source sets and its tasks see.
template <class T>
class TaskState {
public:
    using Value = std::conditional_t<std::is_void_v<T>, std::monostate, T>;

    bool Finish(TaskStatus status, std::optional<Value> value, std::exception_ptr error) {
        std::unique_lock lock(_mutex);
        if (_status != TaskStatus::Running) return false;
        _status = status;
        _value = std::move(value);
        _error = std::move(error);
        auto waiting = std::exchange(_waiting, {});
        lock.unlock();
        for (auto& continuation : waiting) continuation();
        return true;
    }

    void WhenDone(std::function<void()> continuation) {
        std::unique_lock lock(_mutex);
        if (_status == TaskStatus::Running) return _waiting.push_back(std::move(continuation));
        lock.unlock();
        continuation();
    }

    // Nobody will finish this any more: lets go of everyone who waits.
    void Abandon() {
        std::unique_lock lock(_mutex);
        auto waiting = std::exchange(_waiting, {});
        lock.unlock();
    }

    TaskStatus Status() const {
        std::lock_guard lock(_mutex);
        return _status;
    }

    // The next two only once it is done: then nothing changes any more.
    std::exception_ptr Error() const { return _error; }
    const Value& Result() const {
        if (_error) std::rethrow_exception(_error);
        if (_status == TaskStatus::Cancelled) throw TaskCancelled();
        return *_value;
    }

private:
    mutable std::mutex _mutex;
    TaskStatus _status = TaskStatus::Running;
    std::optional<Value> _value;
    std::exception_ptr _error;
    std::vector<std::function<void()>> _waiting;
};

template <class T> class TaskSource;

// The outcome of work that may still be under way. Copies see the same outcome. A function that returns a task may be
// a coroutine: it starts at once, and after a co_await on the main thread it goes on there.
template <class T = void>
class [[nodiscard]] Task {
public:
    struct promise_type;

    TaskStatus Status() const { return _state->Status(); }
    bool IsDone() const { return Status() != TaskStatus::Running; }
    std::exception_ptr Error() const { return _state->Error(); }
    decltype(auto) Result() const {
        if constexpr (std::is_void_v<T>) static_cast<void>(_state->Result());
        else return _state->Result();
    }

    // Runs on the thread that finishes the task, or at once when it is done already.
    void WhenDone(std::function<void()> continuation) const { _state->WhenDone(std::move(continuation)); }

    bool await_ready() const { return IsDone(); }
    template <class Promise> void await_suspend(std::coroutine_handle<Promise> coroutine) const {
        auto waiter = std::make_shared<Waiter>(coroutine);
        if constexpr (requires { coroutine.promise().owner; })
            if (const auto owner = coroutine.promise().owner) {
                if (owner->ended) return;    // frees the coroutine, and this with it
                std::erase_if(owner->waiters, [](const auto& old) { return old.expired(); });
                owner->waiters.push_back(waiter);
            }
        WhenDone([waiter] { waiter->Resume(); });
    }
    decltype(auto) await_resume() const { return Result(); }

private:
    friend class TaskSource<T>;
    explicit Task(std::shared_ptr<TaskState<T>> state) : _state(std::move(state)) {}
    std::shared_ptr<TaskState<T>> _state;
};

// The other end of a task: whoever does the work sets the outcome, once. The first one counts.
template <class T = void>
class TaskSource {
public:
    using Value = typename TaskState<T>::Value;

    engine::Task<T> Task() const { return engine::Task<T>(_end->state); }
    bool SetResult(Value value = {}) const { return _end->state->Finish(TaskStatus::Completed, std::move(value), nullptr); }
    bool SetError(std::exception_ptr error) const { return _end->state->Finish(TaskStatus::Failed, {}, std::move(error)); }
    bool SetCancelled() const { return _end->state->Finish(TaskStatus::Cancelled, {}, nullptr); }

private:
    struct End {
        ~End() { state->Abandon(); }
        std::shared_ptr<TaskState<T>> state = std::make_shared<TaskState<T>>();
    };
    std::shared_ptr<End> _end = std::make_shared<End>();
};

template <class T>
struct TaskReturn {
    TaskSource<T> source;
    void return_value(T value) { source.SetResult(std::move(value)); }
};

template <>
struct TaskReturn<void> {
    TaskSource<void> source;
    void return_void() { source.SetResult(); }
};

template <class T>
struct Task<T>::promise_type : TaskReturn<T> {
    std::shared_ptr<TaskOwner::Waiting> owner;    // none for a free function

    promise_type() = default;
    template <class First, class... Rest> explicit promise_type(First& first, Rest&...) {
        // The first argument of a member function is its object. (A constraint on First would not hold with GCC 12.)
        if constexpr (requires { static_cast<const TaskOwner&>(first); }) owner = first.GetWaiting();
    }

    Task get_return_object() { return this->source.Task(); }
    std::suspend_never initial_suspend() noexcept { return {}; }
    std::suspend_never final_suspend() noexcept { return {}; }
    void unhandled_exception() { this->source.SetError(std::current_exception()); }
};

}  // namespace engine
