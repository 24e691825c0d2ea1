#include <gmock/gmock.h>

#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/frame.h"
#include "engine/scene/scenes.h"
#include "shell/events/KnownState.h"
#include "shell/events/TweenTimingManager.h"

namespace Tessaro {
namespace {

using namespace testing;

class KnownStateTest : public Test {
protected:
    KnownStateTest() {
        engine::clock.TakeInHand();
        engine::random.Seed(1);
    }
    ~KnownStateTest() override {
        engine::scenes.Clear();
        engine::clock.Release();
    }

    using Outcome = engine::TaskSource<KnownState::Failure>;
    static constexpr double NoRequest = 1000;

    static KnownState::Failure Failed(bool isNotThere = false) {
        Error failure;
        failure.IsNotThere = isNotThere;
        return failure.Copy();
    }
    void Answer(const KnownState::Failure& failure) { std::exchange(requests, {}).back().SetResult(failure); }
    // Seconds until the next request.
    double Pause() {
        constexpr double step = 1. / 64;
        double seconds = 0;
        for (; requests.empty() && seconds < NoRequest; seconds += step) engine::StepFrame(step);
        return seconds;
    }

    std::vector<Outcome> requests;    // without an answer yet
    KnownState state{std::make_shared<TweenTimingManager>(), [this] { return requests.emplace_back().Task(); }};
};

// Each is cut by chance, by half of it at most.
auto IsPauseOf(double seconds) { return AllOf(Ge(seconds / 2), Le(seconds + 0.1)); }

TEST_F(KnownStateTest, IsAskedForWithGrowingPausesUntilAnAnswerComes) {
    const auto first = state.Ask();
    EXPECT_EQ(requests.size(), 1u);
    for (const double pause : {1, 2, 4, 8, 16, 30, 30}) {
        Answer(Failed());
        EXPECT_THAT(Pause(), IsPauseOf(pause));
    }
    EXPECT_FALSE(first.Result());
    EXPECT_FALSE(state.IsFresh());
    Answer(nullptr);
    EXPECT_TRUE(state.IsFresh());
    EXPECT_GE(Pause(), NoRequest) << "it is known";
    engine::ReportIfFails(state.Ask());
    Answer(Failed());
    EXPECT_THAT(Pause(), IsPauseOf(1)) << "the pauses start over";
}

TEST_F(KnownStateTest, WhereThereIsNoSuchPageItIsRarelyAskedForButAtOnceForWhoNeedsIt) {
    engine::ReportIfFails(state.Ask());
    for (int i = 0; i < 3; ++i) {
        Answer(Failed(/*isNotThere=*/true));
        EXPECT_THAT(Pause(), IsPauseOf(600));
    }
    Answer(Failed(/*isNotThere=*/true));
    state.AskIfMissing();
    EXPECT_EQ(requests.size(), 1u);
}

// The backend answers five requests in a second, and refuses the others.
TEST_F(KnownStateTest, ClientsThatBeginTogetherComeBackOneByOne) {
    constexpr int clientCount = 50, answersInASecond = 5, framesInASecond = 20;
    int requestCount = 0;
    std::vector<std::unique_ptr<KnownState>> clients;
    for (int i = 0; i < clientCount; ++i) {
        clients.push_back(std::make_unique<KnownState>(std::make_shared<TweenTimingManager>(),
                                                       [this] { return requests.emplace_back().Task(); }));
        engine::ReportIfFails(clients.back()->Ask());
    }
    int seconds = 0;
    const auto isKnown = [](const auto& client) { return client->IsFresh(); };
    for (; seconds < 300 && !std::ranges::all_of(clients, isKnown); ++seconds) {
        int answers = answersInASecond;
        for (int frame = 0; frame < framesInASecond; ++frame) {
            for (const Outcome& request : std::exchange(requests, {})) {
                ++requestCount;
                request.SetResult(answers-- > 0 ? nullptr : Failed());
            }
            engine::StepFrame(1. / framesInASecond);
        }
    }
    EXPECT_LT(seconds, 60);
    EXPECT_LT(requestCount, 5 * clientCount);
}

TEST_F(KnownStateTest, WhatWasAskedBeforeAChangeDoesntCount) {
    const auto before = state.Ask();
    const auto after = state.AskAnew();
    EXPECT_EQ(requests.size(), 1u) << "one at a time";
    EXPECT_TRUE(state.IsOutdated());
    Answer(nullptr);
    EXPECT_FALSE(state.IsOutdated());
    EXPECT_FALSE(after.IsDone());
    EXPECT_FALSE(state.IsFresh());
    ASSERT_EQ(requests.size(), 1u);
    Answer(nullptr);
    EXPECT_TRUE(before.Result());
    EXPECT_TRUE(after.Result());
    EXPECT_TRUE(state.IsFresh());
}

TEST_F(KnownStateTest, ASignOutEndsTheAsking) {
    engine::ReportIfFails(state.Ask());
    Answer(Failed());
    state.Forget();
    EXPECT_GE(Pause(), NoRequest);
    const auto next = state.Ask();
    state.Forget();
    Answer(nullptr);
    EXPECT_FALSE(next.IsDone());
    EXPECT_FALSE(state.IsFresh()) << "the last player's answer";
}

}    // namespace
}    // namespace Tessaro
