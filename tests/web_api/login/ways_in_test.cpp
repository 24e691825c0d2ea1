#include "engine/assets/remote_content.h"
#include "engine/net/reachability.h"
#include "engine/render/draw_list.h"
#include "engine/ui/image.h"
#include "server_link/messaging/ServerCommands.h"
#include "server_link/requests/IRequestService.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/screens/ThemeModel.h"
#include "shell/utils/Constants.h"
#include "social/facebook/IFacebookService.h"
#include "social/models/IFriendsManager.h"
#include "standin/remote_content.h"
#include "table/model/ActiveGameModel.h"
#include "tests/web_api/login/login_fixture.h"
#include "web_api/login/ILoginService.h"
#include "web_api/models/VantorModel.h"

namespace tests {
namespace {

using testing::Contains, testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::SizeIs;

class WaysIn : public LoginTest {
protected:
    void SetNetwork(bool isThere) {
        constexpr double secondsBetweenChecks = 10;
        engine::SetReachability(isThere ? engine::Reachability::LocalNetwork : engine::Reachability::None);
        Step(secondsBetweenChecks);
        Wait(0.5);
    }
    void SendLastWords() {
        Server().Send(R"({"command":1985,"error_code":0,"message":{"text":"Until tomorrow.","buttons":)"
                      R"([{"text":"More"}],"forceDisconnect":true}})");
    }
    std::vector<std::string> FunnelSteps() const {
        std::vector<std::string> steps;
        for (const auto& request : World().LogCollector().Requests()) steps.push_back(request.body);
        return steps;
    }
};

TEST_F(WaysIn, ANewcomerAcceptsTheTermsOnceAndComesBackAsTheSameGuest) {
    StartAtLogin();
    World().Kit().Assign("cross_promo_experiment", {.variables = {{"IsActive", "true"}, {"GameCode", "Quorin"}}});
    WaitFor(Accept);
    EXPECT_EQ(TextOf("Popup/Title"), Util::Localized("legal_text_title_newuser"));
    EXPECT_THAT(TextOf("Popup/Message"), HasSubstr("/legal_redirect.php?type=tos&lang=tr\"><color=#147480>Kullanım"));
    PressKey(engine::Key::Escape);
    Press(Accept);
    EXPECT_THAT(WebLogins(), IsEmpty());
    PressTwice(GuestButton);
    WaitUntilAt(ContextType::Menu);
    ASSERT_THAT(WebLogins(), SizeIs(1));
    EXPECT_EQ(WebLogins()[0].Value("uid"), "0");
    EXPECT_THAT(Sent(ServerCommands::Legal), IsEmpty());
    EXPECT_THAT(Sent(ServerCommands::GetSettings), SizeIs(1));
    for (const char* path : {"npe/mobile_products.php", "loyalty/service.php", "get_partner_event_data.php",
                             "payment_info.php", "invitation", "ad/interstitial"})
        EXPECT_THAT(World().Backend().Requests(path), SizeIs(1)) << path;
    for (const char* step : {"login_screen", "login_click", "vendor_login", "php_login", "java_login", "login_time"})
        EXPECT_THAT(FunnelSteps(), Contains(HasSubstr(step)));

    Restart();
    WaitFor(GuestButton);
    Wait(1);
    EXPECT_FALSE(Find(Terms));
    EXPECT_THAT(WebLogins(), SizeIs(1)) << "a guest is never signed in unasked";
    PressAndArrive(GuestButton);
    EXPECT_TRUE(Get<UserModel>()->IsMe(Guest));
    EXPECT_THAT(Log(), HasSubstr("gaid:***"));
    EXPECT_THAT(Logger::ReadLogs().value(), HasSubstr("had the uid " + std::to_string(Guest)));
}

TEST_F(WaysIn, AFacebookPlayerMayCancelAndIsSignedInUnaskedNextTime) {
    using Outcome = standin::FacebookSdk::Outcome;
    StartAtButtons();
    client->Facebook().script = {Outcome::Cancelled};
    Press(FacebookButton);
    EXPECT_THAT(FunnelSteps(), Contains(HasSubstr("user_cancelled")));
    Wait(1);
    EXPECT_FALSE(Find(Notice)) << "he gave up himself";
    client->Facebook().script = {Outcome::Done, Outcome::Failed};    // the profile
    Press(FacebookButton);
    EXPECT_EQ(client->Facebook().accessToken, "");
    Answer("login_refused");
    EXPECT_THAT(WebLogins(), IsEmpty());

    client->Facebook().script = {Outcome::Done, Outcome::Done, Outcome::Failed};    // the friends
    PressAndArrive(FacebookButton);
    for (const LoginType stored : {LoginType::Facebook, LoginType::None}) {    // the SDK still knows the player
        Get<ILoginService>()->SetLoginType(stored);
        Restart();
        WaitUntilAt(ContextType::Menu);
        EXPECT_TRUE(Get<UserModel>()->IsMe(FacebookPlayer));
    }

    Get<ILoginService>()->SetLoginType(LoginType::Apple);
    Restart();
    WaitUntil([&] { return Get<ILoginService>()->LoginType() == LoginType::None; });
    EXPECT_TRUE(Find(GuestButton));
    EXPECT_THAT(WebLogins(), SizeIs(3));
    const auto failure = HasSubstr("Login failed with error");    // cancelled, without a profile, and Apple's
    EXPECT_THAT(TakeErrors(), ElementsAre(failure, failure, failure));
}

TEST_F(WaysIn, WhoSignsInAfterSomebodyElseFindsNothingOfThem) {
    StartAtButtons();
    World().ChangeAccount(FacebookPlayer, [](standin::Account& first) { first.chips = 777'000; });
    World().Kit().Assign("theme_experiment_tsr", {"A", {{"themeType", "WinterTheme"}}});
    PressAndArrive(FacebookButton);
    ASSERT_THAT(Get<IFriendsManager>()->FriendsList(), testing::Not(IsEmpty()));
    WaitUntil([&] { return Get<ThemeModel>()->ActiveTheme() == ThemeType::WinterTheme; });

    Get<ILoginService>()->SignOut(LoginType::None);
    World().Kit().Assign("theme_experiment_tsr", {"control", {}});
    PressAndArrive(GuestButton);
    EXPECT_EQ(Get<ThemeModel>()->ActiveTheme(), ThemeType::Default);
    const UserModel& user = *Get<UserModel>();
    EXPECT_EQ(WebLogins().back().Value("uid"), "0");
    EXPECT_EQ(user.Chips, World().AccountOf(Guest).chips);
    EXPECT_EQ(user.FirstName + user.Email + user.AvatarUrl128Px, "");
    EXPECT_EQ(Get<VantorModel>()->Kesh.Value(), Kesh());
    EXPECT_THAT(Get<IFriendsManager>()->FriendsList(), IsEmpty());
    EXPECT_THAT(Get<IFacebookService>()->GetRoster(), IsEmpty());
    const auto rewards = World().Backend().Requests("invitation");
    EXPECT_NE(rewards.front().Header("token"), rewards.back().Header("token"));

    Get<ILoginService>()->SignOut(LoginType::Facebook);
    WaitUntilAt(ContextType::Menu);
    EXPECT_EQ(user.Chips, 777'000);
    EXPECT_THAT(World().Backend().Requests("forcedupdate"), SizeIs(1));
}

TEST_F(WaysIn, NothingLeadsPastARequiredUpdate) {
    standin::WorldOptions world = standin::WorldOptions::Calm();
    world.backend.requiresUpdate = true;
    StartAtLogin(world);
    Answer("forced_update_text");
    EXPECT_THAT(opened, ElementsAre(Constants::AndroidStoreUrl()));
    PressKey(engine::Key::Escape);
    SetNetwork(false);
    SetNetwork(true);
    Click(GuestButton);
    EXPECT_EQ(TextOf(Notice), Util::Localized("forced_update_text"));
    EXPECT_FALSE(Find(Terms));
    EXPECT_THAT(WebLogins(), IsEmpty());
}

// The client asks only once whether it is too old, even if no answer comes.
TEST_F(WaysIn, WhoIsRefusedForAnOldBuildReadsSoWhenHeOpensTheGameAgain) {
    IgnoreErrors();
    StartAtHome();
    SignOut();
    World().ChangeBackend([](standin::BackendOptions& backend) { backend.requiresUpdate = true; });
    World().Backend().Fail("forcedupdate", standin::WebFault::Hanging());
    Restart();
    WaitFor(GuestButton);
    World().Backend().Mend();
    World().Backend().Fail("mobile_login.php", standin::WebFault::Body(R"({"status":false})"));
    Press(GuestButton);
    Answer("login_refused");
    EXPECT_THAT(World().Backend().Requests("forcedupdate"), SizeIs(2)) << "one in each process";
    Restart();
    Answer("forced_update_text");
}

TEST_F(WaysIn, WithoutANetworkThePlayerIsToldAndGoesOnWhenItIsBack) {
    IgnoreErrors();
    engine::SetReachability(engine::Reachability::None);
    StartAtLogin();
    WaitFor(NoticeLeft);
    Press(NoticeLeft);
    Press(GuestButton);
    EXPECT_EQ(TextOf(Notice), Util::Localized("disconnected"));
    for (const bool isThere : {true, false, true}) SetNetwork(isThere);
    EXPECT_FALSE(Find(Notice));
    Press(Accept);
    EXPECT_FALSE(Find(Terms));

    AssignAgeGate();    // at which the login waits while the network comes and goes
    Press(GuestButton);
    for (const bool isThere : {false, true}) SetNetwork(isThere);
    ChooseAge("Range3");
    PressAndArrive(Accept);
}

TEST_F(WaysIn, TheSeasonsPicturesAreFetchedAndOneThatFailsStopsNothing) {
    const auto content = std::make_shared<standin::RemoteContent>();
    content->sizes = {{"Ramazan", 100}, {"WinterTheme", 100}};
    const auto usual = std::exchange(engine::remoteContent, content);
    StartAtLogin();
    WaitFor("Assets/Bar");
    content->Progress("Ramazan", 1);
    content->Progress("WinterTheme", 0.5f);
    Wait(0.3);
    EXPECT_EQ(Find("Assets/Bar/Fill")->Get<engine::Image>()->Fill(), 0.75f);
    content->Finish("Ramazan");
    WaitUntil([&] { return content->Fail("WinterTheme"), Find(Accept); });
    EXPECT_EQ(Get<ThemeModel>()->ActiveTheme(), ThemeType::Ramazan);
    EXPECT_TRUE(Find("LoginView/Ramazan"));
    EXPECT_THAT(TakeErrors(), Contains(HasSubstr("[AssetLoadingController] WinterTheme-no connection")));
    engine::remoteContent = usual;
}

TEST_F(WaysIn, MandatoryTermsAreAcceptedAtTheGameServerAlsoAfterARefusalOrALostLine) {
    IgnoreErrors();
    StartAtButtons();
    ChangeGuest([](standin::Account& guest) { guest.terms = standin::TermsToAccept::Mandatory; });
    Press(GuestButton);
    WaitFor(Accept);
    EXPECT_EQ(TextOf("Popup/Title"), Util::Localized("legal_text_title"));

    Server().Do(standin::Fault::Close);
    Press(Accept);
    Answer("generic_connection_error");
    Press(GuestButton);
    WaitFor(Accept);

    constexpr auto refused = R"({"command":9000,"error_code":1})", unreadable = R"({"command":9000,"error_code":)",
                   none = R"({"command":3010,"error_code":0})";
    for (const char* answer : {refused, unreadable, none}) {
        Server().Do(standin::Fault::Silence);
        for (int press = 0; press < 2; ++press) Click(Accept);
        Server().Do(standin::Fault::None);
        Server().Send(answer);
        if (answer == none) Wait(9.9);
        else Wait(1);
        EXPECT_EQ(Find(NoticeRight) != nullptr, answer != none) << answer;
        Answer("generic_connection_error");
    }
    PressAndArrive(Accept);
    EXPECT_EQ(CountInLog(R"(>>> {"command":9000,"updateTOS":true,"updatePP":true,"from":"gameStart"})"), 5);
    EXPECT_EQ(World().AccountOf(Guest).terms, standin::TermsToAccept::None);
}

TEST_F(WaysIn, MandatoryTermsShowAlsoWhenTheTableHasEndedTheParentCompanysPolicy) {
    StartAtHome();
    PlayNow();
    World().Kit().Assign("privacy_policy_update_tsr", {"Feb2024", {{"isActive", "true"}}});
    const auto signInAgain = [&] {
        SendLastWords();
        Answer("Until tomorrow.");
        WaitFor(GuestButton);
        Press(GuestButton);
    };
    signInAgain();
    WaitUntilAt(ContextType::Game);    // past home, which had begun to show the policy

    ChangeGuest([](standin::Account& guest) { guest.terms = standin::TermsToAccept::Mandatory; });
    signInAgain();
    WaitFor(Accept);
    Press(Accept);
    WaitUntilAt(ContextType::Game);
}

TEST_F(WaysIn, AReconnectLeadsBackToTheMenuAndToTheTable) {
    IgnoreErrors();
    const auto reconnect = [&](ContextType context) {
        const std::size_t logins = WebLogins().size();
        PressTwice(NoticeRight);
        WaitUntil([&] { return WebLogins().size() > logins; });
        WaitUntilAt(context);
        Wait(1);
        EXPECT_TRUE(IsConnected() && IsAt(context));
        EXPECT_FALSE(Find(Notice));
        EXPECT_EQ(WebLogins().size(), logins + 1);
    };
    StartAtHome();
    LoseConnection();
    reconnect(ContextType::Menu);

    Server().Do(standin::Fault::SecondClient);
    WaitFor(NoticeRight);
    Press(NoticeRight);    // which was meant for what lies below
    EXPECT_EQ(TextOf(Notice), Util::Localized("client_second_connection_message"));
    reconnect(ContextType::Menu);

    Get<IRequestService>()->SendQuickPlay(0, 0, 0);
    WaitUntil([&] { return Get<ActiveGameModel>()->IsGameActive; });
    const std::int64_t game = Get<ActiveGameModel>()->GameId;
    LoseConnection();
    reconnect(ContextType::Game);
    EXPECT_EQ(Get<ActiveGameModel>()->GameId, game);
}

// Whoever signed out in the settings would sign in the next player over the old one's line.
TEST_F(WaysIn, TheCurtainOfAReconnectCoversTheSettings) {
    StartAtHome();
    Press("Settings");
    Get<IRemoteLayer>()->Disconnect(false);
    World().Backend().Fail("mobile_login.php", standin::WebFault::Slow(5));
    WaitFor(NoticeRight);
    Press(NoticeRight);
    EXPECT_TRUE(Find("SettingsView"));
    EXPECT_TRUE(engine::drawList.HitAt({0, 0})->GetNode().IsInside(TheOnly("TransitionView")));
    WaitUntilAt(ContextType::Menu);
    EXPECT_FALSE(Find("SettingsView"));
}

TEST_F(WaysIn, AFailedReconnectLeadsByTheLoginToTheTableOrToTheNewsThatTheSeatIsLost) {
    IgnoreErrors();
    StartAtHome();
    PlayNow();
    WaitUntil([&] { return Get<ActiveGameModel>()->IsGameActive; });
    const auto failToReconnect = [&] {
        LoseConnection();
        Server().Do(standin::Fault::RefuseLines);
        Press(NoticeRight);
        WaitUntilAt(ContextType::Login);
        Answer("connection_lost_message");
        Server().Do(standin::Fault::None);
    };
    failToReconnect();
    Press(GuestButton);
    WaitUntilAt(ContextType::Game);
    EXPECT_FALSE(Find(Notice));

    failToReconnect();
    for (int turns = 0; turns < 4; ++turns) Step(35);    // after three of them the server gives up the seat
    PressAndArrive(FacebookButton);
    EXPECT_FALSE(Find(Notice)) << "it was somebody else's seat";
    Get<ILoginService>()->Logout();
    Get<ITransitionManager>()->Switch(ContextInitializerType::Login);
    PressAndArrive(GuestButton);
    EXPECT_EQ(TextOf(Notice), Util::Localized("seat_lost"));
}

TEST_F(WaysIn, WhoLeavesATableThatDoesNotLetGoHasLostNoSeat) {
    StartAtHome();
    PlayNow();
    WaitUntil([&] { return Get<ActiveGameModel>()->IsGameActive; });
    Press("MenuButton");
    Press("Menu/Leave");
    Server().Do(standin::Fault::Silence);
    Press(NoticeRight);
    WaitFor(NoticeRight);
    Server().Do(standin::Fault::None);
    Answer("disconnected");
    WaitUntilAt(ContextType::Menu);
    EXPECT_FALSE(Find(Notice));
    EXPECT_FALSE(Get<ActiveGameModel>()->IsLeaving) << "he wouldn't be told of the next seat that is lost";
}

TEST_F(WaysIn, TheServersLastWordsLeadToTheLoginAndNothingCoversThem) {
    constexpr double untilHomeAsksForNews = 11;
    StartAtHome();
    for (const ContextType place : {ContextType::Menu, ContextType::Game}) {
        if (place == ContextType::Game) PlayNow();
        SendLastWords();
        WaitFor(Notice);
        Press(NoticeRight);    // which was meant for what lies below
        Wait(untilHomeAsksForNews);
        Answer("Until tomorrow.");
        WaitUntilAt(ContextType::Login);
        WaitFor(GuestButton);
        EXPECT_FALSE(Find(Notice));
        Press(GuestButton);
        WaitUntilAt(place);
    }
}

TEST_F(WaysIn, TheServersLastWordsDuringAReconnectLeadToTheLogin) {
    IgnoreErrors();
    StartAtHome();
    const auto areShown = [this] { return FindAll(Notice).size() == 1 && TextOf(Notice) == "Until tomorrow."; };
    for (int round = 0; round < 2; ++round) {
        LoseConnection();
        Server().Do(standin::Fault::Silence);
        Press(NoticeRight);
        WaitUntil([this] { return IsConnected(); });
        Server().Do(standin::Fault::None);
        SendLastWords();
        WaitUntil([this] { return IsAt(ContextType::Login); }, 3);    // no time-out is awaited
        WaitUntil(areShown);
        Press(NoticeRight);
        EXPECT_FALSE(Find(Notice));
        PressAndArrive(GuestButton);
    }
}

}    // namespace
}    // namespace tests
