#include "engine/storage/files.h"
#include "tests/app/client_fixture.h"

namespace tests {
namespace {

using enum ContextInitializerType;
using Curtain = ITransitionController::State;

class SwitchTest : public ClientTest {
protected:
    SwitchTest() {
        StartAtLogin();
        UseTestContexts();
        _onChanged = Get<ITransitionManager>()->OnContextChanged.Subscribe([this](IContext&) { events += "changed|"; });
        _onCompleted =
            Get<ITransitionManager>()->OnTransitionCompleted.Subscribe([this](ContextType from, ContextType to) {
                events += engine::EnumName(from) + " to " + engine::EnumName(to) + "|";
            });
        remoteLayer->calls.clear();
    }
    Curtain CurtainState() const { return Get<ITransitionController>()->GetState(); }

private:
    engine::Subscription _onChanged, _onCompleted;
};

TEST_F(SwitchTest, TheNextContextComesWhileTheScreenIsCovered) {
    Switch(Menu);
    EXPECT_EQ(TakeEvents(), "");
    Wait(3);
    EXPECT_EQ(TakeEvents(), "Menu|changed|0 loaded|Login to Menu|");
    EXPECT_EQ(remoteLayer->calls, std::vector<std::string>{"Resume"});
    EXPECT_EQ(CurtainState(), Curtain::Closed);

    Switch(Menu);    // anew
    Wait(3);
    EXPECT_EQ(TakeEvents(), "0 unloaded|1 unloaded|2 unloaded|Menu|changed|0 loaded|Menu to Menu|");

    Get<UserModel>()->Level = 5;
    Switch(Login);    // clears the player's data at once
    EXPECT_EQ(Get<UserModel>()->Level, 0);
    EXPECT_EQ(CurtainState(), Curtain::Closed);
    EXPECT_EQ(TakeEvents(), "0 unloaded|1 unloaded|2 unloaded|Login|changed|");
    Wait(1);
    EXPECT_EQ(TakeEvents(), "0 loaded|Login to Login|");
}

TEST_F(SwitchTest, OnlyTheNewestOfOverlappingSwitchesEnds) {
    Switch(Game);
    Switch(Menu);
    Wait(3);
    EXPECT_EQ(TakeEvents(), "Menu|changed|0 loaded|Login to Menu|");

    Switch(Game);
    Wait(0.1);
    Switch(Login);    // which doesn't wait for the curtain
    Wait(3);
    EXPECT_EQ(TakeEvents(), "0 unloaded|1 unloaded|2 unloaded|Login|changed|0 loaded|Login to Login|");
    EXPECT_EQ(CurtainState(), Curtain::Closed);

    Switch(Menu);
    while (CurtainState() != Curtain::Closing) Wait(0.02);
    TakeEvents();
    Switch(Game);    // which waits for the curtain to come back
    Switch(Login);
    Wait(5);
    EXPECT_EQ(TakeEvents(), "0 unloaded|1 unloaded|2 unloaded|Login|changed|0 loaded|Login to Login|");
    EXPECT_EQ(CurtainState(), Curtain::Closed);

    Switch(Menu);
    while (events.find("changed") == std::string::npos) Wait(0.02);
    Switch(Game);    // the menu's main screen still loads
    Wait(3);
    EXPECT_EQ(TakeEvents(), "0 unloaded|1 unloaded|2 unloaded|Menu|changed|"
                            "0 unloaded|1 unloaded|2 unloaded|Game|changed|0 loaded|Menu to Game|");
    EXPECT_EQ(CurtainState(), Curtain::Closed);
}

// The login wants the curtain gone, the menu wants it back, and all the while it is still coming in.
TEST_F(SwitchTest, TheCurtainStaysForASwitchThatFollowsTheLoginAtOnce) {
    Switch(Game);
    Wait(0.1);
    Switch(Login);
    Wait(0.1);
    ASSERT_EQ(TakeEvents(), "Login|changed|0 loaded|Login to Login|");
    Switch(Menu);
    while (events.empty()) Wait(0.02);
    EXPECT_EQ(TakeEvents(), "0 unloaded|1 unloaded|2 unloaded|Menu|changed|");
    EXPECT_EQ(CurtainState(), Curtain::Open);
    Wait(3);
    EXPECT_EQ(TakeEvents(), "0 loaded|Login to Menu|");
    EXPECT_EQ(CurtainState(), Curtain::Closed);
}

TEST_F(SwitchTest, NoScreenOpensOrTakesTheCurtainAway) {
    Switch(Menu);
    Wait(3);
    context.lock()->Get<TestScreen<1>>()->hasCurtain = true;
    TakeEvents();
    Switch(Game);
    context.lock()->Open<TestScreen<1>>();
    context.lock()->Open<TestScreen<2>>();
    Wait(3);
    EXPECT_EQ(TakeEvents(), "0 unloaded|1 unloaded|2 unloaded|Game|changed|0 loaded|Menu to Game|");
}

TEST_F(SwitchTest, AMainScreenThatCannotBeShownLeadsToTheLogin) {
    UseTestContexts(ViewName::DoubleKillView);    // there is no such file
    const auto log = fakes::LogLines::Listen();
    Switch(Menu);
    Wait(3);
    EXPECT_EQ(TakeEvents(), "Menu|changed|0 unloaded|1 unloaded|2 unloaded|Login|changed|0 loaded|Login to Login|");
    EXPECT_EQ(CurtainState(), Curtain::Closed);
    EXPECT_EQ(remoteLayer->calls, (std::vector<std::string>{"Disconnect, logged out", "Resume"}));
    EXPECT_TRUE(std::ranges::any_of(log->lines, [](const std::string& line) {
        return line.starts_with("Error: [TransitionManager]::Switch Menu failed: ") &&
               line.find("\ntest_app 0x") != line.npos;    // the calls that led there
    }));
}

// Over the old line the next login would wait for ever.
TEST_F(WholeClientTest, ATableThatCannotBeShownDoesNotShutThePlayerOut) {
    IgnoreErrors();
    StartAtHome();
    WriteView("BasicGameView", "<node");
    client->PlayNow();
    WaitUntil([this] { return Get<UserModel>()->CurrentContext == ContextType::Login; });
    WriteView("BasicGameView", engine::files::ReadText("assets/views/table/BasicGameView.xml"));
    client->SignIn();
    WaitUntil([this] { return IsAt(ContextType::Menu) || IsAt(ContextType::Game); });
}

// A press on "log out" runs in a controller of the context that it ends.
TEST_F(SwitchTest, WhoAsksForASwitchOutlivesTheCall) {
    Switch(Menu);
    Wait(3);
    std::weak_ptr<TestScreen<1>> asking = context.lock()->Get<TestScreen<1>>();
    const std::weak_ptr<TestContext> old = context;
    Switch(Login);
    EXPECT_FALSE(asking.expired());
    Wait(0.04);
    EXPECT_TRUE(asking.expired() && old.expired());
}

}    // namespace
}    // namespace tests
