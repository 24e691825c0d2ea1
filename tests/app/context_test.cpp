#include "engine/device/application.h"
#include "lobby/models/RoomModel.h"
#include "shell/screens/BasicPopupView.h"
#include "shell/screens/DisposableBaseController.h"
#include "shell/screens/IAutoDisplayViewService.h"
#include "shell/screens/ILoadingController.h"
#include "shell/screens/Messages.h"
#include "table/model/ActiveGameModel.h"
#include "tests/app/client_fixture.h"
#include "web_api/login/ILoginService.h"

namespace tests {
namespace {

using enum ContextInitializerType;

class ContextTest : public ClientTest {
protected:
    ContextTest() {
        StartAtLogin();
        UseTestContexts();
        Enter(Menu);
        log = fakes::LogLines::Listen();
    }
    void Enter(ContextInitializerType type) {
        Switch(type);
        Wait(3);
        TakeEvents();
        remoteLayer->calls.clear();
    }
    TestContext& Context() const { return *context.lock(); }
    static int Popups() {
        return static_cast<int>(engine::scenes.Find("MainScene")->GetAllInChildren<BasicPopupView>().size());
    }
    void PressReconnect() {
        engine::input.Click("BasicPopupView/Popup/Buttons/Right");
        Wait(0.1);
    }
    std::shared_ptr<fakes::LogLines> log;
};

TEST_F(ContextTest, KeepsTheOpenScreensAsAStack) {
    TestContext& context = Context();
    context.Open<TestScreen<1>>();
    context.Open<TestScreen<2>>();
    Wait(0.1);
    EXPECT_EQ(TakeEvents(), "1+|1+|2+|1-|2+|1 loaded|2 loaded|");
    EXPECT_TRUE(context.IsOpen<TestScreen<1>>() && context.IsOpen<IBackButtonClickable>());
    context.Close<TestScreen<2>>();
    EXPECT_EQ(TakeEvents(), "2-|1+|");
    context.ReplaceTopControllerWith<TestScreen<1>>();    // it is on top already
    EXPECT_EQ(TakeEvents(), "");
    context.ReplaceTopControllerWith<TestScreen<2>>();
    EXPECT_EQ(TakeEvents(), "1-|2+|2+|");
    EXPECT_FALSE(context.OpenOrClose<TestScreen<2>>());
    EXPECT_TRUE(context.OpenOrClose<TestScreen<1>>());
    context.Open<TestScreen<1>>();
    context.Close<TestScreen<1>>();
    EXPECT_TRUE(context.IsOpen<TestScreen<1>>()) << "it was opened twice";
    TakeEvents();
    context.Get<TestScreen<2>>()->isAllowed = false;
    context.Open<TestScreen<2>>();
    context.Open<TestScreen<3>>();
    EXPECT_EQ(TakeEvents(), "");
    EXPECT_TRUE(log->lines.back().ends_with("Controller does not exist in current context...")) << log->lines.back();
}

TEST_F(ContextTest, WhatAScreenOpensWhileItShowsLiesAboveIt) {
    struct Lobby : TestScreen<3> {
        using TestScreen::TestScreen;
        void OnViewShown() override {
            TestScreen::OnViewShown();
            Context->Open<TestScreen<1>>();
        }
    };
    TestContext& context = Context();
    context.Add<Lobby>(std::make_shared<Lobby>(*context.ServiceLocator, &context, events));
    for (const char* visit : {"its view is loaded", "its view is there"}) {
        context.Open<Lobby>();
        Wait(0.1);
        TakeEvents();
        engine::input.PressKey(engine::Key::Escape);
        Wait(0.02);
        EXPECT_EQ(TakeEvents(), "1 back|") << visit;
        context.Close<TestScreen<1>>();
        context.Close<Lobby>();
    }
}

TEST_F(ContextTest, CoversTheScreenForThoseThatWantIt) {
    Context().Get<TestScreen<1>>()->hasCurtain = true;
    const auto curtain = Get<ITransitionController>();
    for (const bool opens : {true, false}) {
        if (opens) Context().Open<TestScreen<1>>();
        else Context().Close<TestScreen<1>>();
        EXPECT_EQ(curtain->GetState(), ITransitionController::State::Opening);
        EXPECT_EQ(TakeEvents(), "");
        Wait(3);
        EXPECT_EQ(curtain->GetState(), ITransitionController::State::Closed);
        EXPECT_EQ(TakeEvents(), opens ? "1+|1 loaded|" : "1-|");
    }
}

TEST_F(ContextTest, AScreenThatCannotBeShownIsClosedAgain) {
    TestContext& context = Context();
    const auto broken = std::make_shared<TestScreen<3>>(*context.ServiceLocator, &context, events,
                                                        ViewName::DoubleKillView);    // no such file
    context.Add<TestScreen<3>>(broken);
    context.Open<TestScreen<1>>();
    for (const bool hasCurtain : {false, true}) {
        broken->hasCurtain = hasCurtain;
        context.Open<TestScreen<3>>();
        Wait(3);
        EXPECT_FALSE(context.IsOpen<TestScreen<3>>());
        EXPECT_EQ(Get<ITransitionController>()->GetState(), ITransitionController::State::Closed);
        EXPECT_NE(TakeEvents().find("3+|3-|1+|"), std::string::npos);
    }
}

// Waits for its turn, and then asks for a view that has no file.
struct BrokenAnnouncement : DisposableBaseController, IAutoDisplayable {
    using DisposableBaseController::Context, DisposableBaseController::DisposableBaseController;
    int GetPriority() const override { return 1; }
    engine::Task<> LoadView() override { return RequestAutoDisplay(); }
    void OnRequestDisplaySucceed() override {
        engine::ReportIfFails(
            TakeView<IView>(ViewGenerator->GetViewFromMiddle<IView>(ViewName::DoubleKillView), [](const auto&) {}));
    }
    void OnViewLoaded() override {}
    void OnViewUnloadStarted() override {}
};

TEST_F(ContextTest, APopupThatFailsAfterItsTurnCameIsClosedAgain) {
    TestContext& context = Context();
    context.Add<BrokenAnnouncement>(std::make_shared<BrokenAnnouncement>(*context.ServiceLocator, &context));
    context.Open<BrokenAnnouncement>();
    EXPECT_TRUE(context.IsOpen<BrokenAnnouncement>());
    Wait(1);
    EXPECT_FALSE(context.IsOpen<BrokenAnnouncement>());
    EXPECT_THAT(TakeErrors(), testing::Contains(testing::HasSubstr("there is no view DoubleKillView")));
}

TEST_F(ContextTest, AControllerMayOutliveItsContext) {
    const auto kept = std::make_shared<BrokenAnnouncement>(*Context().ServiceLocator, &Context());
    kept->Context->Open<TestScreen<1>>();
    EXPECT_TRUE(kept->Context->IsOpen<TestScreen<1>>());
    const LoadingHold hold = Get<ILoadingController>()->Hold();
    EXPECT_TRUE(Get<ILoadingController>()->IsActive());
    Enter(Login);
    EXPECT_FALSE(Get<ILoadingController>()->IsActive());
    kept->Context->Open<TestScreen<1>>();
    EXPECT_FALSE(kept->Context->IsOpen<TestScreen<1>>());
    EXPECT_EQ(TakeEvents(), "");
}

TEST_F(ContextTest, TheBackKeyGoesToTheTopScreen) {
    const auto press = [&] {
        engine::input.PressKey(engine::Key::Escape);
        Wait(0.02);
        return TakeEvents();
    };
    EXPECT_EQ(press(), "back|");
    Context().Open<TestScreen<1>>();
    Wait(0.1);
    TakeEvents();
    EXPECT_EQ(press(), "1 back|");

    // A popup that covers it without being on the stack.
    const auto campaign = std::make_shared<TestScreen<3>>(*Context().ServiceLocator, &Context(), events);
    engine::ReportIfFails(campaign->Show(nullptr));
    Wait(0.1);
    TakeEvents();
    EXPECT_EQ(press(), "3 back|");
    campaign->Hide();
    EXPECT_EQ(press(), "1 back|");
    Get<ILoadingController>()->Show();
    EXPECT_EQ(press(), "");
    Get<ILoadingController>()->Hide();
    Get<ITransitionController>()->AnimateOpen(nullptr);
    EXPECT_EQ(press(), "");
}

TEST_F(ContextTest, SaysOnceThatTheConnectionIsLostAndReconnectsOnce) {
    Get<SessionModel>()->LastLoginType = LoginType::Guest;
    Get<CurrentRoomModel>()->Id = 7;
    remoteLayer->RaiseDisconnected();
    remoteLayer->RaiseDisconnected();
    Wait(0.4);
    EXPECT_EQ(Popups(), 0);
    Wait(0.3);
    EXPECT_EQ(Popups(), 1);
    PressReconnect();
    EXPECT_FALSE(Find("BasicPopupView/Popup/Buttons/Right")->Get<UiButton>()->IsInteractable());
    PressReconnect();
    ASSERT_EQ(logins->flows.size(), 1u);
    const auto login = logins->flows[0];
    EXPECT_TRUE(login->isStarted);
    EXPECT_EQ(login->loginType, LoginType::Guest);
    EXPECT_EQ(Get<UserModel>()->Source, "reconnect");
    EXPECT_EQ(Get<CurrentRoomModel>()->Id, -1);
    EXPECT_EQ(remoteLayer->calls, std::vector<std::string>{"Reset"});

    Get<ActiveGameModel>()->IsGameActive = true;    // the player was at a table
    login->Succeed();
    Wait(3);
    EXPECT_EQ(Get<UserModel>()->CurrentContext, ContextType::Game);
    EXPECT_EQ(Popups(), 0);
}

TEST_F(ContextTest, AReconnectTellsWhoseSeatAtARunningGameIsLost) {
    using enum ActiveGameModel::GameMode;
    const auto game = Get<ActiveGameModel>();
    const auto nothing = [] {};
    struct Case {
        const char* name;
        bool isGameActive;
        int position;
        ActiveGameModel::GameMode type;
        std::function<void()> serverTells;
        int notices;
        bool goesOnElsewhere = false;
    };
    for (const Case& test :
         {Case{"seated", true, 2, Default, nothing, 1}, Case{"watched", true, -1, Default, nothing, 0},
          Case{"between two games", false, 2, Default, nothing, 0},
          Case{"in a tournament", true, 2, Tournament, nothing, 0},
          Case{"refused", true, 2, Default, [&] { game->JoinTableError(1); }, 0},
          Case{"left on another device", true, 2, Default, nothing, 0, true}}) {
        Enter(Game);
        game->IsGameActive = test.isGameActive;
        game->MyPosition = test.position;
        game->GameType = test.type;
        if (test.goesOnElsewhere) Get<UserModel>()->SecondClient();
        remoteLayer->RaiseDisconnected();
        Wait(0.7);
        PressReconnect();
        logins->flows.back()->Succeed();
        test.serverTells();
        Wait(3);
        EXPECT_EQ(Get<UserModel>()->CurrentContext, ContextType::Menu);
        EXPECT_EQ(Popups(), test.notices) << test.name;
    }
}

TEST_F(ContextTest, AReconnectThatFailsEndsAtTheLogin) {
    const std::function<void()> failures[] = {[&] { remoteLayer->RaiseConnectionFailed(); },
                                              [&] { logins->flows.back()->Fail(Error(ErrorType::LoginFailed)); }};
    for (const auto& fail : failures) {
        Enter(Menu);
        remoteLayer->RaiseDisconnected();
        Wait(0.7);
        PressReconnect();
        fail();
        Wait(3);
        EXPECT_EQ(Get<UserModel>()->CurrentContext, ContextType::Login);
        EXPECT_EQ(Get<ITransitionController>()->GetState(), ITransitionController::State::Closed);
    }
    EXPECT_EQ(facebook->logouts, 1);
}

// The flow belongs to whoever runs the login, not to the context where it began.
TEST_F(ContextTest, AReconnectMayEndAfterItsContext) {
    remoteLayer->RaiseDisconnected();
    Wait(0.7);
    PressReconnect();
    Enter(Login);
    logins->flows.back()->Succeed();
    Wait(3);
    EXPECT_EQ(Get<UserModel>()->CurrentContext, ContextType::Menu);
}

TEST_F(ContextTest, ANoticeDoesNotReachTheNextContext) {
    remoteLayer->RaiseDisconnected();
    Switch(Login);
    Wait(1);
    EXPECT_EQ(Popups(), 0);
}

TEST_F(ContextTest, AnotherDeviceTakesTheAccountOver) {
    for (const bool isBetweenContexts : {true, false}) {
        SCOPED_TRACE(isBetweenContexts);
        if (isBetweenContexts) Switch(Game);
        else Enter(Menu);
        Get<UserModel>()->SecondClient();
        Wait(3);
        remoteLayer->RaiseDisconnected();
        Wait(1);
        Get<IBasicPopupManager>()->CreateBasicPopup(Messages::Notice("Leave?").Build(), /*disposeLastPopup=*/true);
        Wait(1);
        Get<ActiveGameModel>()->SetGameState(ActiveGameModel::State::Ending);
        Wait(1);
        EXPECT_EQ(Popups(), 1);    // and none about the connection
        PressReconnect();
        remoteLayer->RaiseDisconnected();    // the screen behind the curtain sends a request
        Wait(1);
        EXPECT_EQ(Popups(), 0);
        EXPECT_EQ(logins->flows.size(), isBetweenContexts ? 1u : 2u);
    }
    Get<UserModel>()->SecondClient();
    Enter(Login);
    EXPECT_EQ(Popups(), 0);
}

TEST_F(ContextTest, ALongTimeInTheBackgroundEndsAConnectionThatIsSilent) {
    const struct {
        double seconds;
        bool isHeard;
        std::vector<std::string> calls;
    } cases[] = {{149.9, false, {}}, {150.1, true, {}}, {150.1, false, {"ForceReconnect"}}};
    for (const auto& [seconds, isHeard, calls] : cases) {
        remoteLayer->isServerHeard = isHeard;
        engine::application.SetPaused(true);
        engine::clock.Advance(seconds);
        engine::application.SetPaused(false);
        EXPECT_EQ(std::exchange(remoteLayer->calls, {}), calls) << seconds;
    }

    engine::application.SetPaused(true);
    Enter(Game);    // a context that begins during the pause doesn't count it
    engine::application.SetPaused(false);
    EXPECT_TRUE(remoteLayer->calls.empty());
}

TEST_F(ClientTest, AStoredFacebookSessionLeavesTheLoginToAPlayerWhoHasBegunOne) {
    facebook->isLoggedIn = facebook->startsSlowly = true;
    StartAtLogin();
    const auto ignore = [](LoginState, int) {};
    Get<ILoginService>()->AutoLogin(ignore);
    Get<ILoginService>()->Login(LoginType::Guest, ignore);
    facebook->onStarted();
    ASSERT_EQ(logins->flows.size(), 1u);
    EXPECT_EQ(logins->flows[0]->loginType, LoginType::Guest);
}

}    // namespace
}    // namespace tests
