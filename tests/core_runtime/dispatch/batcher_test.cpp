#include "core_runtime/dispatch/Batcher.h"

#include <gmock/gmock.h>

#include "core_runtime/dispatch/ApplicationLifecycle.h"
#include "core_runtime/dispatch/HeartBeats.h"
#include "core_runtime/dispatch/ManualThreadDispatcher.h"
#include "core_runtime/dispatch/PeriodicJobScheduler.h"
#include "engine/base/clock.h"

namespace Vantor::Core::Util {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using testing::SizeIs;
using Jobs = std::vector<int>;

class Batches : public testing::Test {
protected:
    Batches() { engine::clock.TakeInHand(); }
    ~Batches() override { engine::clock.Release(); }

    void Tick(double seconds = 0) {
        engine::clock.Advance(seconds);
        heart->Pump();
    }
    Batcher<int>& Make(int maxQueued, int maxConcurrent, int maxBatch, int maxRetries = 3, bool reset = false) {
        batcher.emplace(heart, Batcher<int>::RunJobRetryTypeDelegate([this](const Jobs& jobs, auto done) {
                            sent.push_back(jobs);
                            answers.push_back(done);
                            if (isBroken) throw std::runtime_error("can't send");
                        }),
                        std::make_shared<BatcherSettings>(maxQueued, maxConcurrent, maxBatch, 5.f, maxRetries, reset));
        _onDrop =
            batcher->OnJobDropped.Subscribe([this](const auto& drop) { dropped.emplace_back(drop.Job, drop.Cause); });
        return *batcher;
    }
    void AnswerAll(BatchRetryType retry) {
        for (const auto& answer : std::exchange(answers, {}))
            answer(retry), answer(retry);    // a second answer counts for nothing
    }

    const std::shared_ptr<ManualHeartBeat> heart = std::make_shared<ManualHeartBeat>();
    std::optional<Batcher<int>> batcher;
    std::vector<Jobs> sent;
    std::vector<std::function<void(BatchRetryType)>> answers;
    std::vector<std::pair<int, JobDroppedCause>> dropped;
    bool isBroken = false;

private:
    engine::Subscription _onDrop;
};

TEST_F(Batches, GoOutWhenTheyAreFullOrTheIntervalIsOver) {
    auto& batcher = Make(100, 16, 3);
    batcher.Add(1);
    Tick();
    batcher.Add(2);
    engine::clock.SetUtcNow(engine::clock.UtcNow() - engine::TimeSpan::FromDays(1));    // somebody sets the date
    Tick(4.9);
    EXPECT_THAT(sent, ElementsAre(Jobs{1}));
    Tick(0.1);
    batcher.Add(Jobs{3, 4, 5, 6, 7, 8, 9});
    Tick();
    EXPECT_THAT(sent, ElementsAre(Jobs{1}, Jobs{2}, Jobs{3, 4, 5}, Jobs{6, 7, 8}, Jobs{9}));
    batcher.Pause();
    batcher.Add(10);
    Tick(10);
    EXPECT_EQ(batcher.QueuedJobs(), 1);
    batcher.SendBatchImmediately();
    EXPECT_EQ(sent.back(), Jobs{10});
    EXPECT_EQ(batcher.TimeOfLastBatch(), engine::clock.UtcNow());
}

TEST_F(Batches, TheIntervalCanCountFromTheFirstJob) {
    Make(100, 16, 3, 3, /*reset=*/true).Add(1);
    Tick(4);
    batcher->Add(2);
    EXPECT_THAT(sent, IsEmpty());
    Tick(1);
    EXPECT_THAT(sent, ElementsAre(Jobs{1, 2}));
}

TEST_F(Batches, WaitForAnswersAndKeepTheirOrder) {
    Make(5, 1, 2).Add(Jobs{1, 2, 3, 4, 5, 6, 7});
    EXPECT_THAT(dropped,
                ElementsAre(Pair(1, JobDroppedCause::QueueSizeExceeded), Pair(2, JobDroppedCause::QueueSizeExceeded)));
    Tick();
    Tick(10);
    EXPECT_THAT(sent, ElementsAre(Jobs{3, 4}));
    AnswerAll(BatchRetryType::None);
    Tick();
    EXPECT_THAT(sent, ElementsAre(Jobs{3, 4}, Jobs{5, 6}));
    AnswerAll(BatchRetryType::None);
    EXPECT_THAT(batcher->DrainBatches(), ElementsAre(Jobs{7}));
}

TEST_F(Batches, AreRetriedAsFarAsTheirRetriesGo) {
    Make(100, 1, 10, 2).Add(Jobs{1, 2});
    for (int i = 0; i < 3; ++i) {
        Tick(5);
        AnswerAll(BatchRetryType::UncountedRetry);
        isBroken = i == 1;    // a send that throws counts as a retry
        Tick(5);
        AnswerAll(BatchRetryType::CountedRetry);
        isBroken = false;
    }
    EXPECT_THAT(sent, SizeIs(6));
    EXPECT_THAT(dropped,
                ElementsAre(Pair(1, JobDroppedCause::MaxRetriesReached), Pair(2, JobDroppedCause::MaxRetriesReached)));
    EXPECT_EQ(batcher->QueuedJobs(), 0);
}

TEST_F(Batches, ASendThatThrowsLosesNothing) {
    Make(100, 16, 2).Add(Jobs{1, 2, 3, 4, 5});
    isBroken = true;
    EXPECT_THROW(batcher->SendBatchImmediately(), std::runtime_error);
    isBroken = false;
    batcher->SendBatchImmediately();
    EXPECT_THAT(sent, ElementsAre(Jobs{1, 2}, Jobs{3, 4}, Jobs{5, 1}, Jobs{2}));
}

TEST_F(Batches, HandlersMayCancelJobsBeforeTheyAreSent) {
    Make(100, 16, 10).Add(Jobs{1, 2, 3});
    int least = 2;
    const auto onBatch = batcher->OnBeforeBatch.Subscribe([&](Batcher<int>::JobBatchEventArgs& batch) {
        for (auto& job : batch.Jobs)
            if (job.Job < least) job.IsCanceled = true, job.CancelReason = "old";
    });
    Tick();
    EXPECT_THAT(sent, ElementsAre(Jobs{2, 3}));
    EXPECT_THAT(dropped, ElementsAre(Pair(1, JobDroppedCause::Canceled)));
    least = 100;
    batcher->Add(4);
    Tick(5);
    EXPECT_THAT(sent, SizeIs(1));
    EXPECT_EQ(batcher->TimeOfLastBatch(), engine::clock.UtcNow());
}

TEST_F(Batches, AskedForWhileOthersAreSentGoOutAtTheNextTick) {
    Make(100, 16, 2).Add(Jobs{1, 2, 3});
    const auto onBatch = batcher->OnBeforeBatch.Subscribe([&](const Batcher<int>::JobBatchEventArgs& batch) {
        if (batch.Jobs.front().Job == 1) batcher->Add(4), batcher->SendBatchImmediately();
    });
    Tick();
    Tick();
    EXPECT_THAT(sent, ElementsAre(Jobs{1, 2}, Jobs{3}, Jobs{4}));
}

TEST_F(Batches, RefuseSettingsThatMakeNoSenseAndWorkAfterTheirEnd) {
    Make(100, 16, 10).SetMaxBatchSize(0);
    EXPECT_EQ(batcher->MaxBatchSize(), 10);
    batcher->SetMaxRetries(0);
    EXPECT_EQ(batcher->MaxRetries(), 0);
    batcher->Add(1);
    Tick();
    batcher->Dispose();
    AnswerAll(BatchRetryType::UncountedRetry);
    batcher->Add(2);
    Tick(10);
    EXPECT_THAT(sent, ElementsAre(Jobs{1}));
    EXPECT_EQ(batcher->MaxBatchSize(), 0);
}

TEST_F(Batches, MayEndInsideTheirOwnCalls) {
    const auto send = [this](const Jobs& jobs, std::function<void()>) { sent.push_back(jobs), batcher.reset(); };
    batcher.emplace(heart, Batcher<int>::RunJobDelegate(send), std::make_shared<BatcherSettings>(10, 16, 1, 5.f, 3));
    batcher->Add(Jobs{1, 2});
    batcher->SendBatchImmediately();
    EXPECT_THAT(sent, ElementsAre(Jobs{1}));

    const auto onDrop = Make(1, 16, 1).OnJobDropped.Subscribe([this](auto&) { batcher.reset(); });
    batcher->Add(Jobs{1, 2, 3});
    EXPECT_THAT(dropped, SizeIs(2));
}

TEST_F(Batches, KeepAHeartbeatThatWasMadeForThem) {
    const auto dispatcher = std::make_shared<ManualThreadDispatcher>(false);
    const auto send = [this](const Jobs& jobs, std::function<void()>) { sent.push_back(jobs); };
    batcher.emplace(dispatcher->GenerateHeartBeat(), Batcher<int>::RunJobDelegate(send));
    engine::clock.Advance(0);
    dispatcher->ProcessQueue();    // the first tick
    batcher->Add(1);
    engine::clock.Advance(0.1);
    dispatcher->ProcessQueue();
    EXPECT_THAT(sent, ElementsAre(Jobs{1}));
}

TEST_F(Batches, HoldOneJobAtLeast) {
    Make(10, 16, 0).Add(Jobs{1, 2});
    Tick();
    EXPECT_THAT(sent, ElementsAre(Jobs{1}, Jobs{2}));
}

TEST_F(Batches, TakeJobsAndAnswersFromManyThreads) {
    std::atomic<int> count = 0;
    std::vector<std::thread> threads;
    Batcher<int> batcher(heart, Batcher<int>::RunJobRetryDelegate([&](const Jobs& jobs, auto done) {
                             count += static_cast<int>(jobs.size());
                             threads.emplace_back([done] { done(false); });
                         }),
                         std::make_shared<BatcherSettings>(100'000, 4, 50, 0.f, 3));
    for (int i = 0; i < 4; ++i)
        threads.emplace_back([&] {
            for (int j = 0; j < 1000; ++j) batcher.Add(j);
        });
    while (count < 4000) heart->Pump();
    for (auto& thread : threads) thread.join();
    EXPECT_EQ(count, 4000);
}

TEST_F(Batches, ASchedulerRaisesAnUpdateOnceAnInterval) {
    PeriodicJobSchedulerSettings::Builder builder;
    builder.Interval = engine::TimeSpan::Zero();
    EXPECT_EQ(builder.Build(), nullptr);
    PeriodicJobScheduler scheduler(heart, PeriodicJobSchedulerSettings::Builder().Build());
    std::vector<double> updates;
    const auto onUpdate = scheduler.OnUpdate.Subscribe([&] {
        updates.push_back(engine::clock.RealTime());
        heart->Pump();
        throw std::runtime_error("ignored");
    });
    EXPECT_TRUE(scheduler.Start(engine::TimeSpan::FromSeconds(10)));
    EXPECT_FALSE(scheduler.Start());
    for (int i = 0; i < 20; ++i) Tick(7);
    EXPECT_THAT(updates, ElementsAre(14, 77, 140));
    EXPECT_TRUE(scheduler.Stop());
    EXPECT_FALSE(scheduler.Stop());
    Tick(100);
    EXPECT_TRUE(scheduler.Start());
    Tick();
    EXPECT_EQ(updates.back(), 240);
    scheduler.Dispose();
    EXPECT_FALSE(scheduler.Start());
    EXPECT_EQ(scheduler.State(), PeriodicJobSchedulerState::Stopped);
}

TEST(ApplicationLifecycle, TellsEventsBeforeUpdateHandlers) {
    ApplicationLifecycle lifecycle;
    std::vector<std::string> calls;
    const auto onHandler = lifecycle.AddUpdateHandler([&](float) { calls.push_back("handler"); });
    const auto onBroken = lifecycle.Updated.Subscribe([&](float) { throw std::runtime_error("ignored"); });
    const auto onUpdated =
        lifecycle.Updated.Subscribe([&](float seconds) { calls.push_back(std::to_string(seconds)); });
    lifecycle.Update(0.5f);
    EXPECT_THAT(calls, ElementsAre("0.500000", "handler"));
}

}    // namespace
}    // namespace Vantor::Core::Util
