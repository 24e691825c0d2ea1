#include "dev_scenarios/ScriptedVisitor.h"
#include "engine/base/format.h"
#include "shell/events/QueueableActionEvent.h"
#include "table/model/ActiveGameModel.h"
#include "tests/app/restless_fixture.h"
#include "tests/support/seeds.h"

namespace tests {
namespace {

using namespace Tessaro;

// Does whatever comes to mind.
class RestlessPlayer : public RestlessFixture {
protected:
    void SetClock() {
        const double hours = OneOf({-0.1, -1., -30., -800., 0.5, 30.});
        Tell(engine::Format("the clock set by {0} h", hours));
        engine::clock.SetUtcNow(engine::clock.UtcNow() + engine::TimeSpan::FromSeconds(hours * 60 * 60));
    }
    void Act() {
        switch (Below(44)) {
            case 0:
            case 1: return Drag();
            case 2: return Type();
            case 3:
            case 4: return Tell("back"), engine::input.PressKey(engine::Key::Escape);
            case 5: return Pause();
            case 6: return ChangeWindow();
            case 7:
            case 8: return DoMischief();
            case 9: return UpsetPhone();
            case 10: return Tell("peers are well"), MendPeers();
            case 11: return Below(4) ? PressSomething() : (Tell("restart"), Restart());
            case 12: return StartSecondClient();
            case 13: return SetClock();
            case 14: return LoseProfile();
            case 15: return ReturnProfile();
            default: return PressSomething();
        }
    }

    void FillPurses() {
        World().ChangeEverybody([](standin::Account& account) { account.chips = 10'000'000; });
        for (const std::int64_t id : World().SignedIn()) World().Game().PushBalance(id);
    }
    void ExpectNothingWaiting() {
        dev_scenarios::ScriptedVisitor visitor;
        const auto isFree = [&] {
            visitor.Step();
            return !Turns().IsAutoDisplayViewActive();
        };
        WaitUntil(isFree, 10, " for a popup that keeps all others from opening");    // it may have just opened
        bool hasRun = false;
        Get<IEventExecutor>()->Enqueue(std::make_shared<QueueableActionEvent>([&] { hasRun = true; }));
        Wait(0.2);
        EXPECT_TRUE(hasRun) << "the event queue is blocked";
    }
};

TEST_P(RestlessPlayer, IsNeverStuck) {
    standin::WorldOptions world;
    world.game.seed = static_cast<std::uint64_t>(GetParam());
    world.experimentsFile = ExperimentsFile();
    StartAtLogin(world);
    if (Below(4)) SignIn();
    for (int round = 0; round < 3 && !HasFailure(); ++round) {
        for (int acts = OneOf({10, 30, 60}); acts > 0; --acts) Act(), Pass(OneOf({0., 0.1, 0.3, 0.8, 2., 10.}));
        MendWorld();
        FillPurses();
        GoOn(false);
        ExpectNothingWaiting();
        GoOn(true);
        WaitUntil([this] { return Get<ActiveGameModel>()->IsGameActive; }, 60);
        if (Below(3)) GoOn(false);
    }
}

// With these seeds he sees most screens in little time.
INSTANTIATE_TEST_SUITE_P(, RestlessPlayer, testing::ValuesIn(Seeds({39, 40})));

}    // namespace
}    // namespace tests
