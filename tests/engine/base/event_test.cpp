#include <gtest/gtest.h>

#include "engine/base/event.h"


using namespace engine;

namespace {

TEST(Event, ACancelledHandlerRunsNoMoreEvenInTheSameRaise) {
    Event<int> event;
    int sum = 0;
    Subscription second;
    Subscription first = event.Subscribe([&](int value) { sum += value; second.Cancel(); });
    second = event.Subscribe([&](int value) { sum += 100 * value; });
    event.Raise(1);
    EXPECT_EQ(sum, 1);
}

}  // namespace
