#include <gmock/gmock.h>

#include "core_runtime/tasks/AsyncCacheBase.h"
#include "core_runtime/tasks/RetryHelper.h"
#include "engine/base/clock.h"
#include "engine/frame.h"

namespace Vantor::Core::Tasks {
namespace {

using engine::Task;
using engine::TimeSpan;
using testing::ElementsAre;
using testing::Pair;
using testing::UnorderedElementsAre;

// Fetches a key's length; "" has none.
class Lengths : public AsyncCacheBase<std::string, std::size_t> {
public:
    using AsyncCacheBase::AsyncCacheBase;
    int fetches = 0;

private:
    Task<Found> Fetch(const std::string& key) override {
        ++fetches;
        return Task<Found>::From(key.empty() ? Found() : Found::Some(key.size()));
    }
    Task<Values> Fetch(const Keys& keys) override {
        ++fetches;
        Values values;
        for (const auto& key : keys)
            if (!key.empty()) values[key] = key.size();
        return Task<Values>::From(values);
    }
    bool IsNewer(const std::size_t& original, const std::size_t& other) const override { return other > original; }
};

TEST(AsyncCache, KeepsWhatWasUsedLast) {
    const auto cache = std::make_shared<Lengths>(2);
    EXPECT_EQ(cache->Get("a").Result().Value(), 1u);
    EXPECT_EQ(cache->Get("bb").Result().Value(), 2u);
    EXPECT_TRUE(cache->Get("").Result().IsEmpty());
    EXPECT_EQ(cache->Get("a").Result().Value(), 1u);
    EXPECT_EQ(cache->fetches, 3);
    EXPECT_TRUE(cache->Update("c", 10));
    EXPECT_TRUE(cache->GetDirect("bb").IsEmpty());
    EXPECT_FALSE(cache->Update("a", 0));    // older than "bb", but used since
    EXPECT_TRUE(cache->Update("d", 1));
    EXPECT_THAT(cache->GetDirect(Lengths::Keys{"a", "bb", "c", "d"}), UnorderedElementsAre(Pair("a", 1), Pair("d", 1)));
}

TEST(AsyncCache, FetchesAllThatIsMissingAtOnce) {
    const auto cache = std::make_shared<Lengths>(2);
    cache->Update("a", 100);
    EXPECT_THAT(cache->Get(Lengths::Keys{"a", "bb", ""}).Result(), UnorderedElementsAre(Pair("a", 100), Pair("bb", 2)));
    EXPECT_THAT(cache->Update(Lengths::Values{{"a", 1}, {"x", 1}, {"y", 1}}), UnorderedElementsAre("a", "x", "y"));
    EXPECT_EQ(cache->Count(), 3);    // a batch stays together
    cache->Evict("x");
    cache->EvictAll();
    EXPECT_EQ(cache->Count(), 0);
}

class Retries : public testing::Test {
protected:
    using Result = Util::Result<>;

    Retries() { engine::clock.TakeInHand(); }
    ~Retries() override { engine::clock.Release(); }

    RetryHelper<Result> Make(int maxRetries, double delay = 1, double maxDelay = 3) {
        return {[this] {
                    tries.push_back(std::lround(engine::clock.RealTime()));
                    if (tries.size() == brokenTry) throw std::runtime_error("broken");
                    if (tries.size() == cancelledTry) return Task<Result>::Cancelled();
                    return Task<Result>::From(tries.size() == goodTry ? Result::Success()
                                                                      : Result::Error(std::to_string(tries.size())));
                },
                maxRetries, TimeSpan::FromSeconds(delay), 2, TimeSpan::FromSeconds(maxDelay)};
    }
    static void Step(int seconds) {
        for (; seconds > 0; --seconds) engine::StepFrame(1), engine::StepFrame(0);
    }

    std::vector<long> tries;
    std::size_t brokenTry = 0, cancelledTry = 0, goodTry = 0;
};

TEST_F(Retries, WaitLongerEachTimeUpToALimit) {
    brokenTry = 2;
    const auto outcome = Make(3).RunTask();    // goes on without the helper
    Step(20);
    EXPECT_THAT(tries, ElementsAre(0, 1, 3, 6));
    EXPECT_EQ(outcome.Result().ErrorInfo()->Message, "4");
}

TEST_F(Retries, EndWithTheFirstSuccessOrCancellation) {
    goodTry = 2;
    const auto good = Make(100).RunTask();
    Step(5);
    EXPECT_TRUE(good.Result().IsSuccessful());
    cancelledTry = 4;
    const auto cancelled = Make(100).RunTask();
    Step(5);
    EXPECT_EQ(cancelled.Status(), engine::TaskStatus::Cancelled);
    EXPECT_THAT(tries, ElementsAre(0, 1, 5, 6));
    EXPECT_TRUE(Make(0).RunTask().IsCompleted());
}

TEST_F(Retries, CanBeHurriedAndStopped) {
    const auto helper = Make(100, 10, 100);
    const auto outcome = helper.RunTask();
    helper.ForceRetryNow();
    Step(1);
    helper.Stop();
    Step(30);
    EXPECT_THAT(tries, ElementsAre(0, 0, 20));
    EXPECT_TRUE(outcome.IsCompleted());
}

TEST_F(Retries, WithoutAWaitDontDeepenTheStack) {
    goodTry = 10'000;
    EXPECT_TRUE(RetryHelper<Result>(
                    [this] {
                        return Task<Result>::From(++brokenTry == goodTry ? Result::Success()
                                                                         : Result::Error(std::string()));
                    },
                    INT_MAX, TimeSpan::Zero(), 1, TimeSpan::Zero(), /*logger=*/nullptr, /*threadDispatcher=*/nullptr,
                    [](auto&&...) { return Task<>::Done(); })
                    .RunTask()
                    .IsCompleted());
}

}    // namespace
}    // namespace Vantor::Core::Tasks
