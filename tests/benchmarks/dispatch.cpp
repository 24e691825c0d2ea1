#include <deque>
#include <thread>

#include "core_runtime/dispatch/Batcher.h"
#include "core_runtime/dispatch/MainThreadDispatcher.h"
#include "tests/benchmarks/figure.h"

// What it costs to hand over 100,000 actions and run them, beside a queue behind a lock.
namespace {

using namespace Vantor::Core::Util;
using Action = std::function<void()>;

constexpr int Count = 100'000;

void PlainQueue(benchmark::State& state) {
    std::mutex mutex;
    std::deque<Action> queue;
    int done = 0;
    for (auto _ : state) {
        for (int i = 0; i < Count; ++i) {
            const std::lock_guard lock(mutex);
            queue.push_back([&done] { ++done; });
        }
        for (;;) {
            std::unique_lock lock(mutex);
            if (queue.empty()) break;
            const Action action = std::move(queue.front());
            queue.pop_front();
            lock.unlock();
            action();
        }
        benchmark::DoNotOptimize(done);
    }
}

void MainThread(benchmark::State& state) {
    std::shared_ptr<MainThreadDispatcher> dispatcher;
    std::thread([&] { dispatcher = std::make_shared<MainThreadDispatcher>(); }).join();    // so this thread has to post
    int done = 0;
    for (auto _ : state) {
        for (int i = 0; i < Count; ++i) dispatcher->Invoke([&done] { ++done; });
        dispatcher->Driver()->OnDispatch();
        benchmark::DoNotOptimize(done);
    }
    if (done != Count * state.iterations()) state.SkipWithError("Actions were lost");
}

void Batches(benchmark::State& state) {
    const auto heart = std::make_shared<ManualHeartBeat>();
    Batcher<Action> batcher(heart,
                            Batcher<Action>::RunJobDelegate([](const std::vector<Action>& actions, const Action& end) {
                                for (const Action& action : actions) action();
                                end();
                            }),
                            std::make_shared<BatcherSettings>(Count, 16, 2000, 5.f, 3));
    int done = 0;
    for (auto _ : state) {
        for (int i = 0; i < Count; ++i) batcher.Add([&done] { ++done; });
        heart->Pump();
        benchmark::DoNotOptimize(done);
    }
    if (done != Count * state.iterations()) state.SkipWithError("Jobs were lost");
}

const benchmarks::Figure figures[] = {
    {"dispatch-main-thread", 1, MainThread, PlainQueue},
    {"dispatch-batcher", 2, Batches, PlainQueue},
};

}    // namespace
