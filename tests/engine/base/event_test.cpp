/*
 * Checks what handlers may do to an event while it is being raised: cancel, subscribe, destroy,
 * throw, or come from several threads. A handler stays subscribed for as long as its Subscription
 * lives, so the tests keep these in variables.
 */
#include "engine/base/event.h"

#include <gmock/gmock.h>

#include <thread>

namespace engine {
namespace {

using testing::ElementsAre;

TEST(Event, ACancelledHandlerRunsNoMoreEvenInTheSameRaise) {
    Event<int> event;
    int sum = 0;
    // Declared before the first handler, which captures it, and filled only afterwards.
    Subscription second;
    Subscription first = event.Subscribe([&](int value) {
        sum += value;
        second.Cancel();
    });
    second = event.Subscribe([&](int value) { sum += 100 * value; });
    event.Raise(1);
    EXPECT_EQ(sum, 1);
}

TEST(Event, AHandlerMaySubscribeOthersAndDestroyTheEvent) {
    auto event = std::make_unique<Event<>>();
    std::vector<int> order;
    Subscription added;
    const Subscription first = event->Subscribe([&] {
        order.push_back(1);
        if (!added) added = event->Subscribe([&] { order.push_back(3); });
        else event.reset();
    });
    const Subscription second = event->Subscribe([&] { order.push_back(2); });
    event->Raise();
    event->Raise();
    // The handler added in the first raise waits for the second, giving 1, 2. In the second raise
    // the event is destroyed by its first handler, yet 2 and 3 still run.
    EXPECT_THAT(order, ElementsAre(1, 2, 1, 2, 3));
}

TEST(Event, AThrowEndsARaiseUnlessItIsGuarded) {
    Event<> event;
    int calls = 0;
    const Subscription first = event.Subscribe([] { throw std::runtime_error("handler"); });
    const Subscription second = event.Subscribe([&] { ++calls; });
    EXPECT_THROW(event.Raise(), std::runtime_error);
    EXPECT_EQ(calls, 0);
    event.RaiseGuarded();
    EXPECT_EQ(calls, 1);
}

TEST(SharedEvent, TakesAllThreadsAtOnce) {
    SharedEvent<> event;
    std::atomic<int> calls = 0;
    const Subscription always = event.Subscribe([&] { ++calls; });
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; ++i)
        threads.emplace_back([&] {
            for (int round = 0; round < 500; ++round) {
                const Subscription brief = event.Subscribe([&] { ++calls; });
                event.Raise();
            }
        });
    for (auto& thread : threads) thread.join();
    // 2000 raises each reach at least the lasting handler and the thread's own; brief ones of
    // other threads may add more.
    EXPECT_GE(calls, 2 * 2000);
    calls = 0;
    event.Raise();
    EXPECT_EQ(calls, 1);
}

}    // namespace
}    // namespace engine
