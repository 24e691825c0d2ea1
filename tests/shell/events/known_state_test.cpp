#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "engine/frame.h"
#include "engine/scene/scenes.h"
#include "shell/events/KnownState.h"
#include "shell/events/TweenTimingManager.h"

namespace Tessaro {
namespace {

class KnownStateTest : public testing::Test {
protected:
    KnownStateTest() { engine::clock.TakeInHand(); }
    ~KnownStateTest() override {
        engine::scenes.Clear();
        engine::clock.Release();
    }

    void Answer(bool isAnswered) { std::exchange(requests, {}).back().SetResult(isAnswered); }
    // Whole seconds until the next request.
    int Pause() {
        int seconds = 0;
        while (requests.empty() && ++seconds < 100) engine::StepFrame(1);
        return seconds;
    }

    std::vector<engine::TaskSource<bool>> requests;    // without an answer yet
    KnownState state{std::make_shared<TweenTimingManager>(), [this] { return requests.emplace_back().Task(); }};
};

TEST_F(KnownStateTest, IsAskedForWithGrowingPausesUntilAnAnswerComes) {
    const auto first = state.Ask();
    EXPECT_EQ(requests.size(), 1u);
    std::vector<int> pauses;
    for (int i = 0; i < 7; ++i) {
        Answer(false);
        pauses.push_back(Pause());
    }
    EXPECT_EQ(pauses, (std::vector{1, 2, 4, 8, 16, 30, 30}));
    EXPECT_FALSE(first.Result());
    EXPECT_FALSE(state.IsFresh());
    Answer(true);
    EXPECT_TRUE(state.IsFresh());
    EXPECT_EQ(Pause(), 100) << "it is known";
    engine::ReportIfFails(state.Ask());
    Answer(false);
    EXPECT_EQ(Pause(), 1) << "the pauses start over";
}

TEST_F(KnownStateTest, WhatWasAskedBeforeAChangeDoesntCount) {
    const auto before = state.Ask();
    const auto after = state.AskAnew();
    EXPECT_EQ(requests.size(), 1u) << "one at a time";
    EXPECT_TRUE(state.IsOutdated());
    Answer(true);
    EXPECT_FALSE(state.IsOutdated());
    EXPECT_FALSE(after.IsDone());
    EXPECT_FALSE(state.IsFresh());
    ASSERT_EQ(requests.size(), 1u);
    Answer(true);
    EXPECT_TRUE(before.Result());
    EXPECT_TRUE(after.Result());
    EXPECT_TRUE(state.IsFresh());
}

TEST_F(KnownStateTest, ASignOutEndsTheAsking) {
    engine::ReportIfFails(state.Ask());
    Answer(false);
    state.Forget();
    EXPECT_EQ(Pause(), 100);
    const auto next = state.Ask();
    state.Forget();
    Answer(true);
    EXPECT_FALSE(next.IsDone());
    EXPECT_FALSE(state.IsFresh()) << "the last player's answer";
}

}    // namespace
}    // namespace Tessaro
