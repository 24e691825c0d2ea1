// Accounts that may not play, and what their players can still do.
#include "engine/base/format.h"
#include "engine/render/camera.h"
#include "engine/render/draw_list.h"
#include "engine/ui/text.h"
#include "sdk_services/game/IOptimizationService.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/Constants.h"
#include "tests/web_api/login/login_fixture.h"
#include "web_api/AccountScreens.h"
#include "web_api/data_rights/ILegalDataProvider.h"
#include "web_api/events/feedback/FeedbackEvent.h"
#include "web_api/models/TosPpModel.h"

namespace tests {
namespace {

using standin::Ban, standin::Standing;
using testing::ElementsAre, testing::EndsWith, testing::HasSubstr, testing::Not, testing::StartsWith;

// A link is a stretch of a text and is found by its position, so this class adds a way to press
// one.
class AccountNotices : public LoginTest {
protected:
    // Scans the text's rectangle from the top left, row by row, and presses the first point at
    // which LinkAt finds a link. With several links in a text, that is the topmost one, and the
    // leftmost in its row.
    void PressLink(const char* path) {
        const auto* text = TheOnly(path).Get<engine::Text>();
        const engine::Rect area = engine::Rectangle::Of(text->GetNode()).WorldArea();
        constexpr float step = 0.1f;    // smaller than a letter
        for (float y = area.Top(); y > area.y; y -= step)
            for (float x = area.x; x < area.Right(); x += step)
                if (const engine::Vec2 place = engine::camera.ToScreen({x, y}); text->LinkAt(place)) {
                    // The step lies between press and release so that the client can handle the
                    // one before the other; the wait leaves time for what the link sets off.
                    engine::input.Press(place), Step(0), engine::input.Release(), Wait(0.5);
                    return;
                }
        // FAIL returns from this helper but not from the test, which runs on to its own checks.
        FAIL() << "no link in " << text->GetText();
    }
};

// Each standing gets a round of its own, and the restart at its end brings the buttons back for
// the next. A suspended player is led to customer service, a deleted or erased one to the privacy
// page under his id.
TEST_F(AccountNotices, ASuspendedOrDeletedAccountNeverConnects) {
    StartAtButtons();
    for (const Standing standing : {Standing::Suspended, Standing::Deleted, Standing::Erased}) {
        ChangeGuest([&](standin::Account& guest) { guest.standing = standing; });
        WaitFor(GuestButton);
        Press(GuestButton);
        // Escape must not get past the notice: what follows reads or presses its parts.
        PressKey(engine::Key::Escape);
        const std::string kesh = std::to_string(Kesh());
        if (standing == Standing::Suspended) {
            EXPECT_EQ(TextOf("SuspendedView/Popup/Tray/Id"), "<color=#5B5B5B>Vantor ID:</color> " + kesh);
            PressLink("SuspendedView/Popup/Message");
            // Taking the addresses out leaves the list empty, so the next round sees its own
            // alone. The list belongs to the fixture and outlives the restart.
            EXPECT_THAT(std::exchange(opened, {}), ElementsAre(Constants::CustomerServiceUrl()));
        } else {
            Press("DeleteRequestView/Popup/Action");
            EXPECT_THAT(std::exchange(opened, {}), ElementsAre(EndsWith("/privacy/app/5000002/player/" + kesh)));
        }
        EXPECT_EQ(Server().Heard(), 0);
        Restart();
    }
}

// Whoever writes to us next from this computer sends the log along.
TEST_F(AccountNotices, TheLogForgetsADeletedAccountHoweverItSignsIn) {
    IgnoreErrors();    // of the reconnect
    StartAtButtons();
    // Looks for both of the player's numbers and for words logged before the client learned of the
    // deletion, so earlier lines have to go as well as new ones.
    const auto expectNoTrace = [&] {
        Wait(6);    // the log is written every 5 s
        const std::string log = Logger::ReadLogs().value();
        for (const std::string& trace : {std::to_string(Guest), std::to_string(Kesh()), std::string("his words")})
            EXPECT_THAT(log, Not(HasSubstr(trace)));
    };
    for (const bool isAReconnect : {false, true}) {
        SCOPED_TRACE(isAReconnect);
        if (isAReconnect) PressAndArrive(GuestButton), LoseConnection();
        Logger::Info("his words");
        ChangeGuest([](standin::Account& guest) { guest.standing = Standing::Deleted; });
        Press(isAReconnect ? NoticeRight : GuestButton);
        if (isAReconnect) WaitUntilAt(ContextType::Login);
        else WaitFor("DeleteRequestView");
        expectNoTrace();
        // The second look, after a restart, shows that a new start brings no trace back.
        Restart();
        WaitFor(GuestButton);
        expectNoTrace();
        // The second round has to reach the menu before it can lose its line there, and a deleted
        // account would not get that far.
        ChangeGuest([](standin::Account& guest) { guest.standing = Standing::Good; });
    }
}

TEST_F(AccountNotices, AClosedFacebookAccountLeavesTheDeviceToOthers) {
    StartAtButtons();
    World().ChangeAccount(FacebookPlayer, [](standin::Account& closed) { closed.standing = Standing::Suspended; });
    // Assigned so that its absence below says something: the closed account is recognised before
    // its player is asked for an age or for the terms.
    AssignAgeGate();
    Press(FacebookButton);
    WaitFor("SuspendedView");
    Wait(1);
    EXPECT_FALSE(Find("AgeGatePopup") || Find(Terms)) << "nothing is asked of who can't play";
    Restart();
    WaitFor(GuestButton);
    // Gives a sign-in that nobody asked for the time to show its notice; a check made at once
    // could pass too early.
    Wait(1);
    EXPECT_FALSE(Find("SuspendedView"));
    // This gate names no ranges and takes the place of the one with three, so there is nothing to
    // choose from.
    World().Kit().Assign("regional_age_gate", {"A", {{"min_age", "13"}, {"show", "true"}, {"type", "binary"}}});
    PressAndArrive(GuestButton);    // a gate that offers no choice asks nobody
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("offers no choice")));
}

// The ban keeps the guest from connecting but not from his data page. The first request for the
// pin fails and the second succeeds; after that, a log is uploaded and searched.
TEST_F(AccountNotices, ABannedPlayerGetsThePinWhichNoUploadedLogHolds) {
    StartAtButtons();
    ChangeGuest([](standin::Account& guest) { guest.ban = Ban::Permanent; });
    Press(GuestButton);
    EXPECT_THAT(TextOf("BanPopup/Popup/Message"), StartsWith(Util::Localized("permanent_ban_text")));
    // Unlike the notice of a chat ban, this one has no Ok to close it with.
    EXPECT_FALSE(IsConnected() || Find("BanPopup/Popup/Ok"));
    EXPECT_TRUE(Find(GuestButton));

    // With this request hanging, the page has to open all the same, with an empty pin and an error
    // in the log.
    World().Kit().Web().Fail("compliance/v1/apps/*/players/*/pin", standin::WebFault::Hanging());
    Press("BanPopup/Popup/Action");
    WaitUntilAt(ContextType::Login);
    EXPECT_EQ(TextOf("Pin/Value"), "");
    EXPECT_THAT(TakeErrors(), testing::Contains(HasSubstr("[GdprPopupController] error: ")));
    Press("GdprView/Popup/Close");
    World().Kit().Web().Mend();
    // The failure is not kept: opening the page again asks for the pin anew.
    Press("BanPopup/Popup/Action");
    EXPECT_EQ(TextOf("Id/Value"), std::to_string(Kesh()));
    PressLink("GdprView/Popup/Message");
    EXPECT_THAT(opened, ElementsAre(EndsWith(engine::Format("/app/5000002/player/{0}/request/data", Kesh()))));
    EXPECT_EQ(TextOf("Pin/Value"), World().Kit().PinOf(Kesh()));

    // An older version's log.
    const std::string date = (engine::clock.UtcNow() - engine::TimeSpan::FromHours(1)).ToText("yyyyMMdd-HH.mm.ss.fff");
    // The name carries a time one hour back, so that the upload takes the file for an earlier log.
    const std::string older = engine::files::DataDirectory() + "/tessaro-" + date + ".log";
    // Written past the logger, this line holds the device's id in the clear. The upload must show
    // *** in its place, so masking lines as they are logged is not enough.
    engine::files::WriteText(older, "older: " + WebLogins().at(0).Value("device_id"));
    ASSERT_TRUE(Get<FeedbackModel>()->SetEmailAndMessage("deniz@example.com", "Hesabım neden kapalı?"));
    ContextServiceLocator locator(ContextInitializerType::Login, *master);
    std::make_shared<FeedbackEvent>(locator, /*isAuthenticated=*/false, /*skipLoading=*/true)->Execute();
    Wait(0.5);
    // The first part comes from the file written above, the second from the current log, so the
    // one upload has to hold both. TearDown searches the same body for the device's id and the
    // secrets.
    for (const char* part : {"older: ***", "mobile_login.php"})
        EXPECT_THAT(World().Backend().Requests("uploads/log").at(0).body, HasSubstr(part));
    engine::files::DeleteFile(older);
}

TEST_F(AccountNotices, ALoginThatBeginsAnewDoesNotWaitForThePin) {
    IgnoreErrors();    // of the login that ended
    StartAtButtons();
    ChangeGuest([](standin::Account& guest) { guest.ban = Ban::Permanent; });
    Press(GuestButton);
    World().Kit().Web().Fail("compliance/v1/apps/*/players/*/pin", standin::WebFault::Hanging());
    Press("BanPopup/Popup/Action");
    // Without the loading view up at this point, its absence at the end would prove nothing.
    ASSERT_TRUE(Find("LoadingView"));
    // The login context begins again while the request for the pin is still hanging, and the old
    // wait must not hold up the new screen.
    Get<ITransitionManager>()->Switch(ContextInitializerType::Login);
    Wait(5);
    EXPECT_FALSE(Find("LoadingView"));
}

// A chat ban leaves the player connected and can be closed. The second half lets a temporary ban
// arrive while the notice of a chat ban is still open over the store: it has to replace the
// message, remove the Ok and end the connection.
TEST_F(AccountNotices, AChatBanIsClosedAndALaterBanStillEndsTheConnection) {
    StartAtHome();
    Server().SetBan(Guest, Ban::Chat);
    WaitFor("BanPopup/Popup/Ok");
    // The first word tells the bans apart: "Sohbetin" is "your chat", and "Hesabın" further down
    // is "your account".
    EXPECT_THAT(TextOf("BanPopup/Popup/Message"), StartsWith("Sohbetin"));
    Press("BanPopup/Popup/Ok");
    EXPECT_TRUE(IsConnected() && !Find("BanPopup"));

    Press("HudView/SafeArea/Store");
    Server().SetBan(Guest, Ban::Chat);
    WaitFor("BanPopup/Popup/Ok");
    Server().SetBan(Guest, Ban::Temporary);
    Wait(0.3);
    EXPECT_THAT(TextOf("BanPopup/Popup/Message"), StartsWith("Hesabın"));
    EXPECT_FALSE(IsConnected() || Find("BanPopup/Popup/Ok"));
    Wait(1);
    Press("BanPopup/Popup/Action");    // which neither the store nor an offer to reconnect covers
    EXPECT_TRUE(Find("GdprView"));
}

TEST_F(AccountNotices, ABanThatAReconnectMeetsIsReadOnceOverTheButtons) {
    IgnoreErrors();    // of the reconnects
    StartAtButtons();
    // Player and button belong together, since the ban must hit the account that the button signs
    // in. Where isLineLost is false, the ban itself has to end a living connection; where it is
    // true, the reconnect runs into the ban.
    const struct {
        const char* name;
        std::int64_t player;
        const char* button;
        bool isAtTable, isLineLost;
    } cases[] = {{"away from the menu", Guest, GuestButton, false, true},
                 {"signed in by Facebook", FacebookPlayer, FacebookButton, false, true},
                 {"at a table", Guest, GuestButton, true, false},
                 {"away from that table", Guest, GuestButton, true, true}};
    // Signing in may end in the menu or straight at a table, so both count as arrived.
    const auto arrive = [this](const char* button) {
        Press(button);
        WaitUntil([this] { return IsAt(ContextType::Menu) || IsAt(ContextType::Game); });
    };
    for (const auto& [name, player, button, isAtTable, isLineLost] : cases) {
        SCOPED_TRACE(name);
        arrive(button);
        if (isAtTable && !IsAt(ContextType::Game)) PlayNow();
        if (isLineLost) LoseConnection();
        Server().SetBan(player, Ban::Permanent);
        Answer("disconnected");
        WaitFor("BanPopup");
        const Node* curtain = Find("TransitionView");
        // While the client changes to the login screen, the curtain has to be the topmost thing at
        // this point, above the ban's notice. The test for null comes first because the curtain is
        // dereferenced after it.
        EXPECT_TRUE(curtain && engine::drawList.HitAt({0, 0})->GetNode().IsInside(*curtain)) << "the ban covers it";
        WaitUntilAt(ContextType::Login);
        // Long enough for a second ban or a notice of the lost line to turn up, which the checks
        // below rule out.
        Wait(3);
        EXPECT_TRUE(Find(GuestButton));
        EXPECT_FALSE(IsConnected() || Find(Notice));
        EXPECT_EQ(FindAll("BanPopup").size(), 1u);
        Press("BanPopup/Popup/Action");
        Press("GdprView/Popup/Close");

        // Enters the login context again without a restart; a ban that was shown and left must not
        // come back with it.
        Get<ITransitionManager>()->Switch(ContextInitializerType::Login);
        WaitFor(GuestButton);
        Wait(1);
        EXPECT_FALSE(Find("BanPopup")) << "it has been read";
        // Three of the cases share the guest, who could not sign in for the next round while still
        // banned.
        Server().SetBan(player, Ban::None);
    }
    // With the bans lifted, a reconnect that fails for another reason has to show the ordinary
    // notice, not a ban remembered from the rounds above.
    arrive(GuestButton);
    LoseConnection();
    Server().Do(standin::Fault::RefuseLines);
    Press(NoticeRight);
    WaitUntilAt(ContextType::Login);
    Wait(1);
    EXPECT_EQ(TextOf(Notice), Util::Localized("connection_lost_message"));
    EXPECT_FALSE(Find("BanPopup")) << "nobody is banned any more";
}

TEST_F(AccountNotices, TheDataSaleStateFollowsItsExperimentAndItsPageCarriesThePin) {
    StartAtHome();
    const auto legal = Get<ILegalDataProvider>();
    // The last variant names no state of its own and has to read as None.
    for (const auto& [variant, state] : {std::pair("OptedIn", CcpaState::OptedIn),
                                         {"OptedOut", CcpaState::OptedOut},
                                         {"InCaNoStatus", CcpaState::InCaNoStatus},
                                         {"holdout", CcpaState::None}}) {
        World().Kit().Assign("ccpa_all_games", {variant});
        // Restarted so that it takes up the variant just assigned.
        Get<IOptimizationService>()->RestartService();
        Wait(0.1);
        EXPECT_EQ(legal->GetCcpaState(), state) << variant;
    }
    // The address ends in the player's pin and comes as a task, so the result is read once that is
    // done.
    const engine::Task<std::string> page = legal->GetCcpaUrl();
    WaitUntil([&] { return page.IsDone(); });
    EXPECT_THAT(page.Result(), EndsWith(std::to_string(Kesh()) + "/ccpa?playerPin=" + World().Kit().PinOf(Kesh())));
}

TEST_F(AccountNotices, TheParentCompanysPolicyIsReadAndClosedInTheMenu) {
    StartAtLogin();
    SignIn();
    Get<TosPpModel>()->WillCorvanePpShow = true;
    OpenScreen<ILegalController>();
    WaitFor("Policy/Popup");
    Press("Policy/Popup/Close");    // meant for the home screen
    Wait(0.5);
    // This press needs the popup, which shows that the Close above, coming right after it opened,
    // was ignored. The same Close works half a second later.
    Press("Policy/Popup/Action");
    EXPECT_THAT(opened, ElementsAre(Constants::CorvaneTosUrl()));
    Press("Policy/Popup/Close");
    EXPECT_FALSE(Find("LegalView") || Get<TosPpModel>()->WillCorvanePpShow);
    EXPECT_GT(Get<IPrefs>()->GetLong("{0}_Feb2024PrivacyPolicyShown"), 0);
}

}    // namespace
}    // namespace tests
