#include "engine/async/pool.h"

#include <sys/timerfd.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <deque>
#include <list>
#include <map>
#include <mutex>
#include <thread>

#include "engine/async/pool_patience.h"
#include "engine/base/clock.h"

namespace engine {

struct PoolTimer::Entry {
    const std::function<void()> callback;
    const TimeSpan period;
    std::atomic<bool> live = true;
    std::optional<TaskSource<>> delay = {};    // for Delay: its task, and the subscription to its token
    Subscription cancelled = {};
};

namespace {

using namespace std::chrono_literals;
using EntryPointer = std::shared_ptr<PoolTimer::Entry>;

// The threads and the timers, under one lock.
class Pool final : public Clock::Alarms {
public:
    // Never freed: its threads end with the process.
    static Pool& Get() {
        static Pool& pool = *new Pool;
        static const struct Closer {
            ~Closer() { pool.Close(); }
        } closer;
        return pool;
    }

    void Run(std::function<void()> action) {
        std::lock_guard lock(_mutex);
        if (!_closed) Queue(std::move(action));
    }

    EntryPointer Start(TimeSpan delay, TimeSpan period, std::function<void()> callback) {
        auto entry = std::make_shared<PoolTimer::Entry>(std::move(callback), period);
        std::lock_guard lock(_mutex);
        if (_closed) return entry;
        const TimeSpan now = clock.RealSpan();
        if (delay <= TimeSpan::Zero()) Fire(now, entry);
        else _timers.emplace(delay <= TimeSpan::Max() - now ? now + delay : TimeSpan::Max(), entry);
        SetAlarm();
        return entry;
    }

    void Stop(const EntryPointer& entry) {
        entry->live = false;
        std::lock_guard lock(_mutex);
        std::erase_if(_timers, [&](const auto& timer) { return timer.second == entry; });
    }

    bool Wait(const Task<>& task, TimeSpan limit) {
        const auto woken = std::make_shared<bool>(false);
        const auto wake = [this, woken, worker = _self] {
            std::lock_guard lock(_mutex);
            if (std::exchange(*woken, true)) return;
            if (worker && worker->state == State::Waiting) worker->state = State::Busy;
            _wake.notify_all();
        };
        task.WhenDone(wake);
        const bool isMain = mainThread.IsCurrent();
        const PoolTimer timer(isMain ? TimeSpan::Max() : limit, wake);
        std::unique_lock lock(_mutex);
        // Destructors of globals may wait for work that a closed pool will never start.
        if (_closed && !_self) *woken = true;
        if (_self && !*woken) {
            SetState(*_self, State::Waiting);
            AddWorkers();
        }
        const auto isWoken = [&] { return *woken; };
        if (isMain && limit < TimeSpan::FromDays(1)) _wake.wait_for(lock, 100ns * limit.Ticks(), isWoken);
        else _wake.wait(lock, isWoken);
        *woken = true;
        lock.unlock();
        return task.IsDone();
    }

    bool Close() {
        std::unique_lock lock(_mutex);
        _closed = true;
        const auto actions = std::exchange(_actions, {});
        const auto timers = std::exchange(_timers, {});
        const bool rests = _rest.wait_for(lock, 2s, [this] {
            return std::none_of(_workers.begin(), _workers.end(),
                                [](const Worker& worker) { return worker.state == State::Busy; });
        });
        lock.unlock();    // what was dropped may use the pool when it is freed
        return rests;
    }

    void Settle() override {
        std::unique_lock lock(_mutex);
        const auto isAtRest = [this] {
            return _actions.empty() && std::none_of(_workers.begin(), _workers.end(), [](const Worker& worker) {
                       return worker.state == State::Busy && &worker != _self;
                   });
        };
        if (_rest.wait_for(lock, poolPatience.load(), isAtRest)) return;
        // The busy threads wait for something that can't come before this returns, perhaps for the main thread.
        for (Worker& worker : _workers)
            if (worker.state == State::Busy) worker.state = State::Stuck;
        AddWorkers();
    }

    TimeSpan NextDue() override {
        std::lock_guard lock(_mutex);
        return _timers.empty() ? TimeSpan::Max() : _timers.begin()->first;
    }

    void RunNext() override {
        std::lock_guard lock(_mutex);
        FireFirst();
    }

    void Shift(TimeSpan by) override {
        std::lock_guard lock(_mutex);
        Timers shifted;
        for (auto& [due, entry] : _timers) shifted.emplace(due == TimeSpan::Max() ? due : due + by, std::move(entry));
        _timers.swap(shifted);
        SetAlarm();
    }

private:
    enum class State { Idle, Busy, Waiting, Stuck };
    struct Worker {
        State state = State::Busy;
    };
    using Timers = std::multimap<TimeSpan, EntryPointer>;    // by the moment they are due

    Pool() { clock.SetAlarms(this); }

    // All below but the threads' own functions run under the lock.

    void Queue(std::function<void()> action) {
        _actions.push_back(std::move(action));
        AddWorkers();
        _work.notify_one();
    }

    // Blocked threads don't count for the limit: others take their place.
    void AddWorkers() {
        const auto count = [this](State state) {
            return std::count_if(_workers.begin(), _workers.end(),
                                 [state](const Worker& worker) { return worker.state == state; });
        };
        const auto idle = count(State::Idle);
        if (idle >= static_cast<std::ptrdiff_t>(_actions.size()) || idle + count(State::Busy) >= _limit) return;
        Worker& worker = _workers.emplace_back();
        std::thread([this, &worker] { Work(worker); }).detach();
    }

    void SetState(Worker& worker, State state) {
        worker.state = state;
        _rest.notify_all();
    }

    void Work(Worker& self) {
        _self = &self;
        std::unique_lock lock(_mutex);
        for (;;) {
            while (_actions.empty()) {
                SetState(self, State::Idle);
                _work.wait(lock);
            }
            auto action = std::move(_actions.front());
            _actions.pop_front();
            self.state = State::Busy;
            lock.unlock();
            try {
                action();
            } catch (...) { ReportException(); }
            action = nullptr;
            lock.lock();
        }
    }

    void Fire(TimeSpan due, const EntryPointer& entry) {
        if (entry->period > TimeSpan::Zero() && due <= TimeSpan::Max() - entry->period) {
            // After the machine slept, it goes on from now instead of catching up.
            const TimeSpan now = clock.RealSpan(), next = due + entry->period;
            _timers.emplace(next > now ? next : now + entry->period, entry);
        }
        Queue([entry] {
            if (entry->live) entry->callback();
        });
    }

    void FireFirst() {
        if (_timers.empty()) return;
        const auto first = _timers.extract(_timers.begin());
        Fire(first.key(), first.mapped());
    }

    // Wakes WatchAlarm when the first timer is due, by a clock that counts while the machine sleeps too.
    void SetAlarm() {
        if (_timers.empty() || clock.IsInHand()) return;
        if (_alarm < 0) {
            _alarm = timerfd_create(CLOCK_BOOTTIME, TFD_CLOEXEC);
            std::thread([this] { WatchAlarm(); }).detach();
        }
        const std::int64_t ticks = std::max<std::int64_t>(1, (_timers.begin()->first - clock.RealSpan()).Ticks());
        const itimerspec when{{}, {ticks / TimeSpan::TicksPerSecond, ticks % TimeSpan::TicksPerSecond * 100}};
        timerfd_settime(_alarm, 0, &when, nullptr);
    }

    void WatchAlarm() {
        for (std::uint64_t times; read(_alarm, &times, sizeof times) > 0;) {
            std::lock_guard lock(_mutex);
            while (!clock.IsInHand() && !_timers.empty() && _timers.begin()->first <= clock.RealSpan()) FireFirst();
            SetAlarm();
        }
    }

    static thread_local Worker* _self;

    std::mutex _mutex;
    std::condition_variable _work, _wake, _rest;
    std::deque<std::function<void()>> _actions;
    std::list<Worker> _workers;
    const std::ptrdiff_t _limit = std::clamp(std::thread::hardware_concurrency(), 4u, 8u);
    Timers _timers;
    int _alarm = -1;
    bool _closed = false;
};

thread_local Pool::Worker* Pool::_self = nullptr;

}    // namespace

void RunOnPool(std::function<void()> action) { Pool::Get().Run(std::move(action)); }

void WhenDoneOnPool(const Task<>& task, std::function<void()> continuation) {
    task.WhenDone([continuation = std::move(continuation)] { RunOnPool(continuation); });
}

PoolTimer::PoolTimer(TimeSpan delay, TimeSpan period, std::function<void()> callback)
    : _entry(Pool::Get().Start(delay, period, std::move(callback))) {}

PoolTimer& PoolTimer::operator=(PoolTimer&& other) noexcept {
    if (this == &other) return *this;
    Stop();
    _entry = std::move(other._entry);
    return *this;
}

void PoolTimer::Stop() {
    if (const auto entry = std::exchange(_entry, nullptr)) Pool::Get().Stop(entry);
}

Task<> Delay(TimeSpan time, const CancellationToken& token) {
    if (token.IsCancelled()) return Task<>::Cancelled();
    if (time <= TimeSpan::Zero()) return Task<>::Done();
    TaskSource<> source;
    const auto entry = Pool::Get().Start(time, TimeSpan::Zero(), [source] { source.SetResult(); });
    entry->delay = source;
    // Weak, as strong pointers could form a cycle: whoever waits for the delay may hold the token.
    entry->cancelled = token.WhenCancelled([weak = std::weak_ptr(entry)] {
        const auto entry = weak.lock();
        if (!entry) return;
        Pool::Get().Stop(entry);
        entry->delay->SetCancelled();
    });
    return source.Task();
}

bool ClosePool() { return Pool::Get().Close(); }

bool Wait(const Task<>& task, TimeSpan limit) { return task.IsDone() || Pool::Get().Wait(task, limit); }

}    // namespace engine
