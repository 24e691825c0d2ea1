#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "engine/base/format.h"
#include "engine/device/application.h"
#include "engine/frame.h"
#include "engine/input/input.h"
#include "engine/scene/messages.h"
#include "engine/scene/scenes.h"
#include "shell/events/ApplicationEventHandler.h"
#include "shell/events/TimerManager.h"
#include "shell/events/TweenTimingManager.h"

namespace Tessaro {
namespace {

using engine::StepFrame;

class Timers : public testing::Test {
protected:
    Timers() { engine::clock.TakeInHand(); }
    ~Timers() override {
        engine::scenes.Clear();
        engine::clock.Release();
    }

    void Start(const std::string& key, std::int64_t seconds, bool isFinishedCalled = false,
               TimeData::Action onFinished = {}) {
        timers.StartTimer(std::make_shared<TimeData>(
                              key, seconds, [this, key](std::int64_t left) { log += key + std::to_string(left) + " "; },
                              [this, key, onFinished] {
                                  log += key + "! ";
                                  if (onFinished) onFinished();
                              }),
                          isFinishedCalled);
    }
    void Pass(int seconds) {
        for (int i = 0; i < seconds; ++i) StepFrame(1);
    }

    TimerManager& timers = *engine::Node::Make("Timers")->Add<TimerManager>();
    std::string log;
};

TEST_F(Timers, CountDownAndFinishASecondAfterZero) {
    Start("a", 3);
    Pass(1);
    timers.Pause("a");
    Pass(5);
    timers.Resume("a");
    Pass(5);
    EXPECT_EQ(log, "a2 a1 a0 a! ");
}

TEST_F(Timers, AreReplacedByTheirKey) {
    Start("a", 10);
    Start("a", 20, /*isFinishedCalled=*/true);
    Start("a", 30);
    Pass(1);
    EXPECT_EQ(log, "a! a29 ");
    timers.Stop("a");
    timers.Stop("a");
    Start("a", 40);
    timers.Clear();
    Pass(2);
    Start("b", 1);
    Pass(1);
    EXPECT_EQ(log, "a! a29 a! b0 ");
}

TEST_F(Timers, TheirActionsMayChangeThemAndFail) {
    Start("a", 0, /*isFinishedCalled=*/false, [this] { Start("a", 5, /*isFinishedCalled=*/true); });
    Start("b", 0, /*isFinishedCalled=*/false, [this] {
        timers.Kill("c");
        throw std::runtime_error("a broken action");
    });
    Start("c", 9);
    Start("d", 1);
    Pass(2);
    EXPECT_EQ(log, "d0 c8 b! a! a4 d! ");
}

TEST_F(Timers, DontRunLateBecauseFramesAre) {
    Start("a", 100);
    for (int i = 0; i < 600; ++i) StepFrame(0.07);    // 42 seconds
    EXPECT_EQ(log.substr(log.size() - 4), "a58 ");
    log.clear();
    StepFrame(600);    // the machine slept
    Pass(1);
    EXPECT_EQ(log, "a57 a56 ");
}

TEST_F(Timers, CallsAreDelayedOrRepeated) {
    TweenTimingManager timing;
    engine::clock.SetTimeScale(0);
    int once = 0, often = 0;
    const auto delayed = timing.SetDelayed(engine::TimeSpan::FromSeconds(2), [&] { ++once; });
    {
        const auto repeated =
            timing.SetInterval(engine::TimeSpan::FromSeconds(2), [&] { ++often; }, /*invokeInStart=*/true);
        Pass(5);
    }
    Pass(5);
    engine::clock.SetTimeScale(1);
    EXPECT_EQ(once, 1);
    EXPECT_EQ(often, 3);
}

TEST_F(Timers, TheApplicationTellsWhatHappensToIt) {
    auto& handler = *engine::Node::Make("ApplicationEventHandler")->Add<ApplicationEventHandler>();
    auto& receiver = *engine::Node::Make("JSMessageReceiver")->Add<JSMessageReceiver>();
    engine::Subscriptions subscriptions;
    const auto listen = [&](auto& event, const char* name) {
        subscriptions.Add(event, [this, name](auto... value) {
            log += name;
            (..., (log += engine::Format(" {0}", value)));
            log += ", ";
        });
    };
    listen(handler.UpdateLoop, "update");
    listen(handler.AndroidBack, "back");
    listen(handler.ApplicationFocus, "focus");
    listen(handler.ApplicationPause, "pause");
    listen(receiver.MessageReceive, "message");
    subscriptions.Add(handler.OnDeepLinkActivated([this](const std::string& url) { log += url + ", "; }));

    engine::input.PressKey(engine::Key::Escape);
    StepFrame(0.5);
    EXPECT_EQ(log, "back, update 0.5, ");
    log.clear();
    engine::application.SetPaused(true);
    engine::application.SetPaused(false);
    engine::application.SetFocus(false);
    engine::application.SetFocus(true);
    engine::application.OpenDeepLink("okey://x");
    engine::SendNodeMessage("JSMessageReceiver", "ReceiveMessage", "hello");
    StepFrame(0.25);
    EXPECT_EQ(log, "pause True, pause False, focus False, focus True, okey://x, message hello, update 0.25, ");
}

}    // namespace
}    // namespace Tessaro
