/*
 * Tests tasks, the coroutines that await them and the main thread's queue. A TaskSource decides
 * the outcome of its task; a coroutine waiting for it goes on at once if that happens on the main
 * thread, and otherwise when RunPosted takes up what was posted. Coroutines that are methods of a
 * TaskOwner end silently with their owner, and a source that is dropped unfinished frees whoever
 * waits for it. In both cases the waiting coroutine's own task stays open for good.
 */
#include "engine/async/task.h"

#include <gmock/gmock.h>

#include <thread>

#include "engine/async/pool.h"
#include "engine/base/console.h"

namespace engine {
namespace {

using testing::ElementsAre;

// Load writes to a member after its wait, so going on after the page is gone would touch freed
// memory. Being a TaskOwner is what prevents that.
struct Page : TaskOwner {
    std::string text;
    Task<> Load(Task<std::string> answer) { text = co_await answer; }
};

// Joins before it returns, so the work is over by then, but whatever it posted to the main thread
// still waits for RunPosted.
template <class Work> void OnAnotherThread(Work work) { std::thread(std::move(work)).join(); }

std::exception_ptr Error(const char* text) { return std::make_exception_ptr(std::runtime_error(text)); }

TEST(Task, GoesOnOnTheMainThread) {
    Page page;
    TaskSource<std::string> answer;
    auto loading = page.Load(answer.Task());
    OnAnotherThread([&] { answer.SetResult("hello"); });
    EXPECT_FALSE(loading.IsDone());    // the main thread takes the answer up in its next frame
    mainThread.RunPosted();
    EXPECT_TRUE(loading.IsDone());
    EXPECT_EQ(page.text, "hello");
}

TEST(Task, EndsWithItsOwner) {
    TaskSource<std::string> answer, later;
    auto page = std::make_unique<Page>();
    auto loading = page->Load(answer.Task()), posted = page->Load(later.Task());
    OnAnotherThread([&] { later.SetResult("on its way"); });
    // The page dies at two different stages. The answer to `posted` has come and its continuation
    // is already in the queue, while `loading` hasn't been answered at all.
    page.reset();
    answer.SetResult("too late");    // either would write into a dead page
    mainThread.RunPosted();
    EXPECT_FALSE(loading.IsDone() || posted.IsDone());
}

TEST(Task, MayEndItsOwner) {
    struct Popup : TaskOwner {
        Task<> Close(std::unique_ptr<Popup>& holder, Task<> first, Task<> never) {
            co_await first;
            // Destroys the popup whose coroutine is running right here. The coroutine may run on
            // to its next wait, as long as it uses no member on the way.
            holder.reset();
            co_await never;    // never goes on, as its owner is gone
        }
    };
    TaskSource<> first, never;
    auto popup = std::make_unique<Popup>();
    auto closing = popup->Close(popup, first.Task(), never.Task());
    first.SetResult();
    EXPECT_FALSE(popup);
    never.SetResult();
    EXPECT_FALSE(closing.IsDone());
}

// The coroutine's `scope` touches the owner even as it is destroyed.
TEST(Task, IsDoneWhenItsLocalsAreGone) {
    struct Window : TaskOwner {
        int busy = 0;
        Task<int> Work(Task<> first) {
            // Counts `busy` up to 1 now and back down when the local is destroyed, through the
            // deleter.
            const std::shared_ptr<void> scope(&++busy, [this](void*) { --busy; });
            co_await first;
            co_return 5;
        }
    };
    TaskSource<> first;
    auto window = std::make_unique<Window>();
    const auto work = window->Work(first.Task());
    int busyAtTheEnd = -1;
    // The continuation destroys the window. If the task were announced as done before its locals
    // are gone, it would see `busy` at 1, and the deleter would afterwards write into a freed
    // window.
    work.WhenDone([&] {
        busyAtTheEnd = window->busy;
        window.reset();
    });
    first.SetResult();
    EXPECT_EQ(busyAtTheEnd, 0);
    EXPECT_EQ(work.Result(), 5);
}

TEST(Task, HasOneOutcome) {
    TaskSource<int> source;
    const Task<int> task = source.Task();
    // The same task without its value: both share one outcome and one list of continuations, which
    // run in the order they were added.
    const Task<> plain = task;
    std::vector<int> order;
    plain.WhenDone([&] { order.push_back(1); });
    task.WhenDone([&] {
        order.push_back(2);
        throw std::runtime_error("a continuation");    // ends nothing but itself
    });
    task.WhenDone([&] { order.push_back(3); });
    // Asking too early is an error and doesn't wait.
    EXPECT_THROW(task.Result(), std::logic_error);
    // The setters return whether they decided the outcome. The first one wins, and later ones are
    // refused without an exception.
    EXPECT_TRUE(source.SetResult(7));
    EXPECT_FALSE(source.SetCancelled());
    EXPECT_FALSE(source.SetError(Error("too late")));
    task.WhenDone([&] { order.push_back(4); });
    EXPECT_THAT(order, ElementsAre(1, 2, 3, 4));
    EXPECT_EQ(task.Result(), 7);
    EXPECT_TRUE(plain.IsCompleted());
}

TEST(Task, FailuresAndCancellationsPassThroughCoroutines) {
    const auto through = [](Task<int> inner) -> Task<int> { co_return co_await inner + 1; };
    EXPECT_EQ(through(Task<int>::From(1)).Result(), 2);
    EXPECT_EQ(through(Task<int>::Cancelled()).Status(), TaskStatus::Cancelled);
    EXPECT_THROW(through(Task<int>::Cancelled()).Result(), TaskCancelled);
    EXPECT_THROW(through(Task<int>::Failed(Error("broken"))).Result(), std::runtime_error);
    // A failure without an exception still has to surface as an error, not pass for a success.
    EXPECT_THROW(through(Task<int>::Failed(nullptr)).Result(), std::runtime_error);
}

TEST(Task, AFailureThatNobodyReadsGoesToTheConsole) {
    std::vector<std::string> lines;
    const Subscription written =
        console.Written.Subscribe([&](const ConsoleLine& line) { lines.push_back(line.text); });
    ReportIfFails(Task<>::Failed(Error("unread")));
    // Reading the error counts as taking care of it, so "read" is missing from the lines expected
    // at the end.
    EXPECT_TRUE(Task<>::Failed(Error("read")).Error());
    {
        TaskSource<> source;
        EXPECT_FALSE(source.Task().Error());    // asked before it failed: the errors are still unread
        source.SetErrors({Error("first"), Error("second")});
    }
    {
        TaskSource<std::string> answer, posted;
        auto page = std::make_unique<Page>();
        auto loading = page->Load(answer.Task()), other = page->Load(posted.Task());
        // Both failures concern a page that ends before it can take them up: one is already
        // posted, the other comes later. Neither may show up in the console.
        OnAnotherThread([&] { posted.SetError(Error("on its way")); });
        page.reset();
        answer.SetError(Error("whoever would have read it has ended"));
        mainThread.RunPosted();
    }
    EXPECT_THAT(lines,
                ElementsAre("std.runtime_error: unread", "std.runtime_error: first", "std.runtime_error: second"));
}

// Takes `held` by value, so each coroutine that is still alive adds one to its use count.
Task<> Pass(Task<> before, std::shared_ptr<int> held) {
    co_await before;
    ++*held;
}

TEST(Task, LongChainsEndWithoutGrowingTheStack) {
    constexpr int length = 50'000;
    const auto held = std::make_shared<int>(0);
    const auto chain = [&](const TaskSource<>& source) {
        Task<> last = source.Task();
        // Each task waits for the one before, so finishing the source sets off 50,000 endings in a
        // row. If each resumed the next from within its own call, the stack would overflow.
        for (int i = 0; i < length; ++i) last = Pass(last, held);
        return last;
    };
    {
        TaskSource<> source;
        const Task<> last = chain(source);
        source.SetResult();
        EXPECT_TRUE(last.IsCompleted());
        EXPECT_EQ(*held, length);
    }
    auto abandoned = std::make_unique<TaskSource<>>();
    const Task<> last = chain(*abandoned);
    // One for the test's own pointer and one for each waiting coroutine, 50,001 together. This
    // also shows that the first chain has left nothing behind.
    EXPECT_EQ(held.use_count(), 1 + length);
    abandoned.reset();    // nobody will ever finish it: everyone who waits is freed
    EXPECT_EQ(held.use_count(), 1);
    EXPECT_FALSE(last.IsDone());
}

// Counts on which thread it is destroyed.
struct Witness {
    explicit Witness(std::atomic<int>& ends) : ends(ends) {}
    // The weights keep the cases apart: a total of 1 means one end on the main thread, 100 one end
    // elsewhere.
    ~Witness() { ends += mainThread.IsCurrent() ? 1 : 100; }
    std::atomic<int>& ends;
};

TEST(Task, FreesWhoBeginsToWaitAfterItWasAbandoned) {
    std::atomic<int> ends = 0;
    const auto wait = [](Task<> task, std::atomic<int>& ends) -> Task<> {
        const Witness witness(ends);
        co_await task;
    };
    // The temporary source is gone at the end of this statement, so the task is abandoned before
    // anyone waits for it. The coroutine below is then freed as soon as it begins to wait.
    const Task<> abandoned = TaskSource<>().Task();
    const Task<> waiting = wait(abandoned, ends);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(waiting.IsDone());
}

TEST(Task, WhatAnotherThreadAbandonsEndsOnTheMainThread) {
    std::atomic<int> ends = 0;
    const auto wait = [](Task<> task, std::atomic<int>& ends) -> Task<> {
        const Witness witness(ends);
        co_await task;
    };
    auto source = std::make_unique<TaskSource<>>();
    const Task<> waiting = wait(source->Task(), ends);
    // Dropping the source elsewhere must not destroy the coroutine there, as its locals may belong
    // to the main thread. The count stays 0 until RunPosted and then becomes 1, not 100.
    OnAnotherThread([&] { source.reset(); });
    EXPECT_EQ(ends, 0);
    mainThread.RunPosted();
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(waiting.IsDone());
}

TEST(Task, ManyThreadsFinishAndDropTasksAtOnce) {
    struct Counter : TaskOwner {
        int done = 0;
        // `done` needs no lock, as the coroutines go on on the main thread alone.
        Task<> Count(Task<int> each) { done += co_await each; }
    };
    auto counter = std::make_unique<Counter>();
    constexpr int count = 2000;
    std::vector<std::thread> threads;
    std::vector<std::vector<std::unique_ptr<TaskSource<int>>>> sources(4);
    for (int i = 0; i < count; ++i) {
        auto& source = sources[i % 4].emplace_back(std::make_unique<TaskSource<int>>());
        ReportIfFails(counter->Count(source->Task()));
    }
    for (auto& part : sources)
        threads.emplace_back([&part] {
            for (std::size_t i = 0; i < part.size(); ++i) {
                // Each of the four threads has 500 sources, finishes the 250 with an odd index and
                // drops the rest unfinished. That makes 1,000 results, or count / 2.
                if (i % 2) part[i]->SetResult(1);
                part[i].reset();
            }
        });
    mainThread.RunPosted();    // while the threads are at it
    for (auto& thread : threads) thread.join();
    // Picks up what the threads posted after the first call had looked; without it the sum could
    // fall short.
    mainThread.RunPosted();
    EXPECT_EQ(counter->done, count / 2);
}

TEST(MainThread, RunsWhatIsPostedMeanwhileInTheNextFrame) {
    std::vector<int> order;
    mainThread.Post([&] {
        order.push_back(1);
        // Work posted while the queue runs waits for the next call, so work that posts itself
        // again can't hold up a frame for ever. The exception after it must not keep the second
        // entry from running.
        mainThread.Post([&] { order.push_back(3); });
        throw std::runtime_error("posted");
    });
    mainThread.Post([&] { order.push_back(2); });
    mainThread.RunPosted();
    EXPECT_THAT(order, ElementsAre(1, 2));
    mainThread.RunPosted();
    EXPECT_THAT(order, ElementsAre(1, 2, 3));
}

}    // namespace
}    // namespace engine
