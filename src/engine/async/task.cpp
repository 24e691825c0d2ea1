#include "engine/async/task.h"

#include <deque>

#include "engine/base/console.h"

namespace engine {

void MainThread::Post(std::function<void()> action) {
    std::lock_guard lock(_mutex);
    _posted.push_back(std::move(action));
}

void MainThread::RunPosted() {
    std::vector<std::function<void()>> actions;
    {
        std::lock_guard lock(_mutex);
        actions.swap(_posted);
    }
    for (auto& action : actions) {
        try {
            action();
        } catch (...) { ReportException(); }
        action = nullptr;    // frees what the action holds before the next one runs
    }
}

void MainThread::DropPosted() {
    std::vector<std::function<void()>> actions;
    std::lock_guard lock(_mutex);
    actions.swap(_posted);
}

Task<> Later() {
    const TaskSource<> source;
    mainThread.Post([source] { source.SetResult(); });
    return source.Task();
}

bool IsCancellation(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const TaskCancelled&) { return true; } catch (...) {
        return false;
    }
}

// Held by an action posted to the main thread: destroys the coroutine there, whether the action runs or is dropped.
struct LastStop {
    explicit LastStop(std::coroutine_handle<> coroutine) : coroutine(coroutine) {}
    ~LastStop() { coroutine.destroy(); }
    std::coroutine_handle<> coroutine;
};

Waiter::~Waiter() {
    if (!_coroutine) return;
    GiveUp();
    if (IsHome()) _coroutine.destroy();
    else mainThread.Post([last = std::make_shared<LastStop>(_coroutine)] {});
}

void Waiter::Resume() {
    if (!IsHome()) return mainThread.Post([self = shared_from_this()] { self->Resume(); });
    if (auto coroutine = std::exchange(_coroutine, {})) coroutine.resume();
}

void Waiter::Free() {
    const auto coroutine = std::exchange(_coroutine, {});
    if (!coroutine) return;
    GiveUp();
    coroutine.destroy();
}

void Waiter::GiveUp() const {
    if (const auto task = _awaited.lock()) task->MarkAsRead();
}

void TaskOwner::Waiting::Add(const std::shared_ptr<Waiter>& waiter) {
    std::erase_if(waiters, [](const auto& old) { return old.expired(); });
    waiters.push_back(waiter);
}

void TaskOwner::EndTasks() {
    for (auto& waiting : std::exchange(_waiting->waiters, {}))
        if (auto waiter = waiting.lock()) waiter->Free();
}

TaskStateBase::~TaskStateBase() {
    if (_seen) return;
    for (const auto& error : _errors) console.Exception(error);
}

TaskStatus TaskStateBase::Status() const {
    std::lock_guard lock(_mutex);
    return _status;
}

void TaskStateBase::WhenDone(std::function<void()> continuation) {
    std::unique_lock lock(_mutex);
    const bool isDone = _status != TaskStatus::Running;
    if (!isDone && !_isAbandoned) return _waiting.push_back(std::move(continuation));
    lock.unlock();
    Continuations continuations;
    continuations.push_back(std::move(continuation));
    if (isDone) Run(std::move(continuations));
    else Free(std::move(continuations));
}

void TaskStateBase::Abandon() {
    std::unique_lock lock(_mutex);
    _isAbandoned = true;
    auto waiting = std::exchange(_waiting, {});
    lock.unlock();
    Free(std::move(waiting));
}

TaskStateBase::Errors TaskStateBase::Reasons(Errors errors) {
    std::erase(errors, nullptr);
    if (errors.empty())
        errors.push_back(std::make_exception_ptr(std::runtime_error("the task failed without a reason")));
    return errors;
}

const TaskStateBase::Errors& TaskStateBase::ReadErrors() const {
    std::lock_guard lock(_mutex);
    if (_status != TaskStatus::Running) _seen = true;
    return _errors;
}

void TaskStateBase::MarkAsRead() const {
    std::lock_guard lock(_mutex);
    _seen = true;
}

void TaskStateBase::Check() const {
    if (const auto& errors = ReadErrors(); !errors.empty()) std::rethrow_exception(errors.front());
    const TaskStatus status = Status();
    if (status == TaskStatus::Cancelled) throw TaskCancelled();
    if (status == TaskStatus::Running) throw std::logic_error("the task has no result yet");
}

namespace {

// Tasks of a chain finish each other recursively. Past some depth the outermost call takes over the rest.
template <class Handle> void HandleAll(std::vector<std::function<void()>> continuations, Handle handle) {
    constexpr int deepest = 64;
    thread_local int depth = 0;
    thread_local std::deque<std::function<void()>> left;
    if (depth >= deepest) {
        for (auto& continuation : continuations) left.push_back(std::move(continuation));
        return;
    }
    ++depth;
    for (auto& continuation : continuations) handle(continuation);
    while (depth == 1 && !left.empty()) {
        auto continuation = std::move(left.front());
        left.pop_front();
        handle(continuation);
    }
    --depth;
}

}    // namespace

void TaskStateBase::Run(Continuations continuations) {
    HandleAll(std::move(continuations), [](std::function<void()>& continuation) {
        try {
            continuation();
        } catch (...) { ReportException(); }
        continuation = nullptr;
    });
}

void TaskStateBase::Free(Continuations continuations) {
    HandleAll(std::move(continuations), [](std::function<void()>& continuation) { continuation = nullptr; });
}

}    // namespace engine
