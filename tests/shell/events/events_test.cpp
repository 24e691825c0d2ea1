/*
 * Tests the events that the shell runs one after another or together: chains, composites,
 * executors, web requests and deep links. Steps write into a shared log when they run and stay
 * open until the test ends them by hand. The log is then compared as one string, which fixes both
 * what happened and in which order. Several tests throw from a step or a handler, or destroy the
 * owner while it is running, to show that the queue survives.
 */
#include <gtest/gtest.h>

#include "engine/base/console.h"
#include "engine/frame.h"
#include "engine/scene/scenes.h"
#include "shell/events/AsyncCompositeEvent.h"
#include "shell/events/ChainEvent.h"
#include "shell/events/DeepLinkEvent.h"
#include "shell/events/EventExecutor.h"
#include "shell/events/QueueableActionEvent.h"
#include "shell/events/QueueableWebEvent.h"
#include "shell/utils/TaskResult.h"
#include "tests/support/fakes/overlays.h"

namespace Tessaro {
namespace {

// Writes down what it goes through, and ends when the test says so.
class Step : public QueueableEvent {
public:
    Step(std::string name, std::string& log) : _name(std::move(name)), _log(log) {}
    // Only notes the start. The step counts as running until the test calls one of the OnEvent
    // methods made public below.
    void Execute() override { _log += _name + " "; }
    void Terminate() override { _log += "-" + _name + " "; }
    using QueueableEvent::OnEventCompleted, QueueableEvent::OnEventFailed, QueueableEvent::OnEventSucceeded;

private:
    const std::string _name;
    std::string& _log;
};

class Events : public testing::Test {
protected:
    // Chains and executors take a step through Enqueue and composites through Add; the choice is
    // made at compile time. The step is returned so that the test can end it later.
    std::shared_ptr<Step> Add(auto& to, const char* name) {
        auto step = std::make_shared<Step>(name, log);
        if constexpr (requires { to.Enqueue(step); }) to.Enqueue(step);
        else to.Add(step);
        return step;
    }
    void Listen(QueueableEvent& event) {
        _subscriptions.Add(event.OnSucceeded, [this] { log += "succeeded "; });
        _subscriptions.Add(event.OnFailed, [this](const Error& error) { log += error.ErrorMessage() + " "; });
        _subscriptions.Add(event.OnCompleted, [this] { log += "completed "; });
    }
    std::string log;

private:
    // Declared after the log and so destroyed before it, as the handlers write into the log.
    engine::Subscriptions _subscriptions;
};

TEST_F(Events, AChainEndsWithItsFirstFailure) {
    const auto chain = std::make_shared<ChainEvent>();
    Listen(*chain);
    const auto a = Add(*chain, "a"), b = Add(*chain, "b"), c = Add(*chain, "c");
    chain->Execute();
    a->OnEventSucceeded();
    b->OnEventFailed(Error(ErrorType::RestError));
    // "c" never starts once "b" has failed. The chain reports the failure and then its completion,
    // without a "succeeded".
    EXPECT_EQ(log, "a b connection_lost_message completed ");

    log.clear();
    const auto d = Add(*chain, "d");    // the rest was dropped, not kept
    chain->Execute();
    // A step that merely completes counts as a success for its chain.
    d->OnEventCompleted();
    EXPECT_EQ(log, "d succeeded completed ");
}

TEST_F(Events, AStepThatThrowsFailsItsChain) {
    int exceptions = 0;
    // Counts whatever is written to the console, so the thrown error has to be reported once and
    // nothing else may be.
    const auto subscription = engine::console.Written.Subscribe([&](const engine::ConsoleLine&) { ++exceptions; });
    GameEventExecutor executor;
    const auto chain = std::make_shared<ChainEvent>();
    Listen(*chain);
    const auto a = Add(*chain, "a");
    chain->Enqueue(std::make_shared<QueueableActionEvent>([] { throw std::runtime_error("broken step"); }));
    Add(*chain, "b");
    executor.Enqueue(chain);
    Add(executor, "c");
    a->OnEventSucceeded();
    // The exception becomes a failure with the default message, so "b" is dropped. The executor
    // sees the chain as ended and goes on to "c".
    EXPECT_EQ(log, "a default_error_message completed c ");
    EXPECT_EQ(exceptions, 1);
}

TEST_F(Events, ATerminatedChainSaysNothingMore) {
    for (const bool fails : {false, true}) {
        const auto chain = std::make_shared<ChainEvent>();
        Listen(*chain);
        const auto a = Add(*chain, "a");
        Add(*chain, "b");
        chain->Execute();
        // "a" is already running and isn't terminated; "b" is still waiting and is. When "a" ends
        // afterwards, either way, the chain must neither start "b" nor raise anything.
        chain->Terminate();
        if (fails) a->OnEventFailed(Error());
        else a->OnEventSucceeded();
    }
    EXPECT_EQ(log, "a -b a -b ");
}

TEST_F(Events, LongChainsNeedNoStackAndMayLetGoOfThemselves) {
    auto chain = std::make_shared<ChainEvent>();
    int count = 0;
    // These steps end inside their own Execute. If each one started the next from within that
    // call, 100,000 of them would nest and exhaust the stack, so the chain has to loop.
    for (int i = 0; i < 100'000; ++i) chain->Enqueue(std::make_shared<QueueableActionEvent>([&] { ++count; }));
    // The last step drops the test's pointer to the chain while the chain is still executing, so
    // Execute must not depend on its caller to keep the object alive.
    chain->Enqueue(std::make_shared<QueueableActionEvent>([&] { chain.reset(); }));
    chain->Execute();
    EXPECT_EQ(count, 100'000);
}

TEST_F(Events, ACompositeWaitsForAllWhateverTheyComeTo) {
    AsyncCompositeEvent composite;
    Listen(composite);
    const auto a = Add(composite, "a"), b = Add(composite, "b");
    composite.Execute();
    // "b" ends first and with a failure, yet the composite keeps waiting for "a". It then reports
    // completion alone, neither success nor failure.
    b->OnEventFailed(Error());
    EXPECT_EQ(log, "a b ");
    a->OnEventSucceeded();
    EXPECT_EQ(log, "a b completed ");
    EXPECT_TRUE(composite.IsCompleted());
}

TEST_F(Events, AnExecutorRunsOneAtATimeHoweverEachEnds) {
    GameEventExecutor executor;
    const auto a = Add(executor, "a"), b = Add(executor, "b"), c = Add(executor, "c"), d = Add(executor, "d");
    a->OnEventCompleted();
    b->OnEventCompleted("with a message");
    c->OnEventCompleted("with a message");
    // By now "d" is running. The second report from "c" must not be taken for the end of "d", or
    // the executor would move on too early.
    c->OnEventCompleted();    // says so twice
    EXPECT_EQ(log, "a b c d ");

    int exceptions = 0;
    const auto subscription = engine::console.Written.Subscribe([&](const engine::ConsoleLine&) { ++exceptions; });
    // Waits behind "d". When "d" fails, this step throws, is reported once, and "e" still starts.
    executor.Enqueue(std::make_shared<QueueableActionEvent>([] { throw std::runtime_error("broken step"); }));
    Add(executor, "e");
    d->OnEventFailed(Error());
    EXPECT_EQ(log, "a b c d e ");
    EXPECT_EQ(exceptions, 1);
}

TEST_F(Events, AHandlerThatThrowsDoesNotHoldUpTheExecutor) {
    GameEventExecutor executor;
    const auto a = Add(executor, "a"), b = Add(executor, "b"), c = Add(executor, "c");
    // The handler throws while "a" is reporting its end, and the executor must still hear of that
    // end to start "b". The same goes for the failure of "b" and the start of "c".
    const auto onSucceeded = a->OnSucceeded.Subscribe([] { throw std::runtime_error("broken handler"); });
    const auto onFailed = b->OnFailed.Subscribe([](const Error&) { throw std::runtime_error("broken handler"); });
    a->OnEventSucceeded();
    b->OnEventFailed(Error());
    EXPECT_EQ(log, "a b c ");
}

TEST_F(Events, TheFrameExecutorTakesItsNodeAlong) {
    {
        const FrameEventExecutor executor;
        EXPECT_TRUE(engine::scenes.Find("FrameEventSeeder"));
    }
    // The node is looked for again after a frame has passed, not straight after the executor is
    // destroyed.
    engine::StepFrame(0);
    EXPECT_FALSE(engine::scenes.Find("FrameEventSeeder"));
}

TEST_F(Events, AResultKeepsTheKindOfItsError) {
    // The reference has the base type, so TaskResult is handed a plain Error. The cast below
    // succeeds only if the whole WebError was kept and not just its base part.
    const Error& error = WebError("timeout");
    const TaskResult<int> result(error);
    const auto* webError = dynamic_cast<const WebError*>(result.Error.get());
    ASSERT_NE(webError, nullptr);
    EXPECT_EQ(webError->Error, "timeout");
}

TEST_F(Events, AStepMayLetGoOfItsExecutor) {
    auto executor = std::make_unique<GameEventExecutor>();
    Add(*executor, "a")->OnEventCompleted();
    // "a" has ended, so the executor is idle and runs this step within Enqueue. It is destroyed in
    // the middle of its own call and must not touch its members afterwards.
    executor->Enqueue(std::make_shared<QueueableActionEvent>([&] { executor.reset(); }));
    EXPECT_EQ(executor, nullptr);
}

TEST_F(Events, TheFrameExecutorStartsWithTheNextFrame) {
    FrameEventExecutor executor;
    Add(executor, "a");
    // GameEventExecutor starts a step as soon as it is added; this one leaves it until the next
    // frame.
    EXPECT_EQ(log, "");
    engine::StepFrame(0);
    EXPECT_EQ(log, "a ");
    engine::scenes.Clear();
}

// Keeps the request until the test answers.
class Backend : public IWebService {
public:
    // The stored request is emptied before its handler is called, so a handler that sends a new
    // one doesn't have it wiped. Answering with nothing stored would throw, as the function is
    // empty.
    void Answer(const std::string& text) { std::exchange(_request, {}).first(text); }
    void Fail(const WebError& error) { std::exchange(_request, {}).second(error); }

    const std::string& WebToken() const override { return _token; }
    void SetWebToken(std::string token) override { _token = std::move(token); }
    void UploadFileAsync(const std::shared_ptr<UploadFileRequest>&, std::function<void(bool)>, Failure) override {}
    std::string GetHttpHost() const override { return {}; }

protected:
    void Send(const std::shared_ptr<WebRequest>&, std::function<void(const std::string&)> onAnswer, Failure onFailure,
              engine::TimeSpan) override {
        // Holds a single request; a second Send before the answer would replace the first.
        _request = {std::move(onAnswer), std::move(onFailure)};
    }

private:
    std::pair<std::function<void(const std::string&)>, Failure> _request;
    std::string _token;
};

struct Chips {
    std::int64_t Amount = 0;
    void Describe(engine::JsonFields& fields) { fields("chips", Amount); }
};

class FetchChips : public QueueableWebEvent<Chips> {
public:
    using QueueableWebEvent::QueueableWebEvent;

protected:
    // Null is enough here, because Backend never looks at the request.
    std::shared_ptr<WebRequest> GenerateRequest() override { return nullptr; }
    void OnWebRequestSuccess(const Chips& response) override { OnEventCompleted(std::to_string(response.Amount)); }
    void OnWebRequestFailure(const WebError& webError) override { OnEventFailed(webError); }
};

TEST_F(Events, AWebEventLastsUntilItsAnswerAndCoversTheScreenMeanwhile) {
    const auto backend = std::make_shared<Backend>();
    const auto cover = std::make_shared<fakes::Loading>();
    engine::Subscriptions subscriptions;
    const auto start = [&] {
        // The pointer is dropped when start returns, yet the later answer still has to reach the
        // event.
        const auto event = std::make_shared<FetchChips>(backend, cover);
        subscriptions.Add(event->OnCompletedWithMessage, [this](const std::string& message) { log += message + " "; });
        Listen(*event);
        event->Execute();
        EXPECT_TRUE(cover->isShown);
    };
    start();
    backend->Answer(R"({"chips": 500})");
    EXPECT_FALSE(cover->isShown);
    start();
    backend->Fail(WebError());
    EXPECT_FALSE(cover->isShown);
    // Completing with a message raises OnCompletedWithMessage alone, so no "completed" follows
    // 500. The failure goes through the usual pair of failed and completed.
    EXPECT_EQ(log, "500 connection_lost_message completed ");
}

TEST_F(Events, AWebEventThatThrowsFailsAndUncoversTheScreen) {
    struct Broken : FetchChips {
        using FetchChips::FetchChips;
        // Throws while the answer is being handled, at a point where the screen is still covered.
        // The event has to turn this into a failure with the default message and remove the cover.
        void OnWebRequestSuccess(const Chips&) override { throw std::runtime_error("broken handler"); }
    };
    const auto backend = std::make_shared<Backend>();
    const auto cover = std::make_shared<fakes::Loading>();
    const auto event = std::make_shared<Broken>(backend, cover);
    Listen(*event);
    event->Execute();
    backend->Answer(R"({"chips": 500})");
    EXPECT_FALSE(cover->isShown);
    EXPECT_EQ(log, "default_error_message completed ");
}

TEST_F(Events, ADeepLinkKnowsWhatItsAddressSays) {
    // Makes the parsed parameters public for the test; Execute is there because the class could
    // not be created without it.
    struct Link : DeepLinkEvent {
        using DeepLinkEvent::DeepLinkEvent, DeepLinkEvent::DeepLinkParams;
        void Execute() override {}
    };
    const std::map<std::string, std::string> params{{"kesh", "5"}, {"name", "Ayşe"}};
    // The bytes C5 9F are "ş" in UTF-8, so the name is decoded after the split. The part from "#"
    // on belongs to no parameter.
    EXPECT_EQ(Link("okey://gift_by_link?kesh=5&name=Ay%C5%9Fe#x").DeepLinkParams, params);
    // Text without a query gives an empty map instead of an error.
    EXPECT_TRUE(Link("no address").DeepLinkParams.empty());
}

}    // namespace
}    // namespace Tessaro
