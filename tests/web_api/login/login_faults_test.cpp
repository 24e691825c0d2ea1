// Every step of the login against every fault of its peer: the player always gets something to press.
#include <map>

#include "engine/net/reachability.h"
#include "engine/storage/files.h"
#include "lobby/models/SettingsModel.h"
#include "shell/contexts/ITransitionManager.h"
#include "tests/web_api/login/login_fixture.h"
#include "web_api/login/ILoginService.h"

namespace tests {
namespace {

using standin::Fault, standin::WebFault;

// The name labels a failure in the output, and one test also looks up the expected notice by it.
struct NamedWebFault {
    const char* name;
    WebFault fault;
};

// Returned by value, so a test can add faults of its own. "too slow" lies beyond the login's
// patience, whereas a delay of 5 is still waited out at the end of
// AFailedWebLoginLeadsBackToTheButtons.
std::vector<NamedWebFault> AllWebFaults() {
    return {{"too slow", WebFault::Slow(12)},        {"hanging", WebFault::Hanging()},
            {"500", WebFault::Status(500)},          {"empty", WebFault::Empty()},
            {"broken JSON", WebFault::BrokenJson()}, {"wrong types", WebFault::WrongTypes()},
            {"closed line", WebFault::ClosedLine()}, {"lost answer", WebFault::LostAnswer()},
            {"null", WebFault::Body("null")},        {"nothing in it", WebFault::Body("{}")}};
}

class LoginFaults : public LoginTest {
protected:
    // Every test here provokes errors, so logged ones must not count as failures.
    LoginFaults() { IgnoreErrors(); }

    // In long frames: most of these wait for a time-out.
    void PassUntil(const std::function<bool()>& isSo) {
        // Gives up after 50 frames of half a second. The condition is tested before the first
        // frame, so no time passes if it already holds. A failed ASSERT leaves this method alone,
        // and the calling test goes on.
        constexpr double frame = 0.5, longestWait = 25;
        for (double waited = 0; !isSo(); waited += frame) {
            ASSERT_LT(waited, longestWait);
            Step(frame);
        }
    }
    // The first two are names of texts, which ExpectButtons looks up; the empty one means that no
    // notice may appear.
    static constexpr auto Unreached = "connection_lost_message", Refused = "login_refused", Silence = "";

    // Who reached nobody or was refused is told so, once, unless he has a notice of another kind. The message is a
    // text's name, or the backend's own words.
    void ExpectButtons(const std::string& message = Unreached) {
        PassUntil([&] { return Find(GuestButton) && IsAt(ContextType::Login); });
        // Lets a late second notice arrive, so that the count below can catch it.
        Wait(1);
        EXPECT_FALSE(IsConnected());
        EXPECT_EQ(FindAll(Notice).size(), message.empty() ? 0u : 1u);
        if (message.empty()) return;
        // The backend's own words pass through the same lookup, which has to give back unchanged
        // what it does not know as a name.
        EXPECT_EQ(TextOf(Notice), Util::Localized(message));
        // Closing the notice also clears the way to the buttons for the next round.
        PressKey(engine::Key::Escape);
        Wait(0.5);
        EXPECT_FALSE(Find(Notice));
    }
    void ExpectLoginToFail(const std::string& message) {
        // The log grows over all rounds of a test, so the count is compared with the one before
        // the press. Exactly one more means that a failure is reported, and not twice.
        const int failures = CountInLog("Login failed with error");
        Press(GuestButton);
        ExpectButtons(message);
        EXPECT_EQ(CountInLog("Login failed with error"), failures + 1);
    }
    // Logging out is followed by a change of context, which brings the buttons back without
    // restarting the client.
    void SignOut() {
        Get<ILoginService>()->Logout();
        Get<ITransitionManager>()->Switch(ContextInitializerType::Login);
        WaitFor(GuestButton);
    }
};

// The terms are never accepted here, so they come up at every start and serve as the sign that it
// went on. The limit of 4 is far below the delay of 12 in "too slow", so the start cannot be
// waiting for the answer.
TEST_F(LoginFaults, TheQuestionForAnUpdateHoldsNobodyUp) {
    StartAtLogin();
    WaitFor(Accept);
    for (const auto& [name, fault] : AllWebFaults()) {
        SCOPED_TRACE(name);
        World().Backend().Fail("forcedupdate", fault);
        Restart();
        WaitFor(Accept, 4);
    }
}

TEST_F(LoginFaults, AFailedWebLoginLeadsBackToTheButtons) {
    StartAtButtons();
    std::vector<NamedWebFault> faults = AllWebFaults();
    // Names the faults that count as a refusal; all others are told as a lost connection. A
    // message of a single space counts as none and gives way to the general text, while
    // "Bakımdayız" is shown as it came.
    const std::map<std::string, const char*> refusals{
        {"refused", "Bakımdayız"}, {"blank", Refused}, {"null", Refused}, {"nothing in it", Refused}};
    faults.push_back({"refused", WebFault::Body(R"({"status":false,"message":"Bakımdayız","web_token":"t"})")});
    faults.push_back({"blank", WebFault::Body(R"({"status":false,"error":"closed","message":" "})")});
    faults.push_back({"an office's filter", WebFault::Status(403, "Blocked")});
    faults.push_back({"no account", WebFault::Body(R"({"status":true})")});
    faults.push_back({"no servers", WebFault::Body(R"({"status":true,"vantor":{"kesh":5,"keshtoken":"t"}})")});
    // The secret is put into the body of an error so that TearDown can find it if the client logs
    // such answers as they are.
    faults.push_back(
        {"a secret with a status", WebFault::Status(500, R"({"token":")" + World().Secrets().back() + "\"}")});
    // Within the JSON, \n is a line break, which no HTTP header may hold.
    faults.push_back({"token that is no header", WebFault::Body(R"({"status":true,"web_token":"a\nb"})")});
    for (const auto& [name, fault] : faults) {
        SCOPED_TRACE(name);
        World().Backend().Fail("mobile_login.php", fault);
        const auto refusal = refusals.find(name);    // no status counts as false
        ExpectLoginToFail(refusal == refusals.end() ? Unreached : refusal->second);
    }
    // This replaces the last fault: an answer that is slow but still in time has to lead to the
    // menu.
    World().Backend().Fail("mobile_login.php", WebFault::Slow(5));
    PressAndArrive(GuestButton);
}

TEST_F(LoginFaults, TheLoginDoesWithoutExperimentsAndAllThatFollowsIt) {
    StartAtButtons();
    for (const auto& [name, fault] : AllWebFaults()) {
        SCOPED_TRACE(name);
        // These two peers fail in everything, but the backend just on the paths listed below,
        // because its mobile_login.php has to go on working.
        World().Kit().Web().Fail("*", fault);
        World().LogCollector().Fail("*", fault);
        for (const char* path : {"npe/mobile_products.php", "loyalty/service.php", "get_partner_event_data.php",
                                 "payment_info.php", "invitation", "ad/interstitial"})
            World().Backend().Fail(path, fault);
        Press(GuestButton);
        PassUntil([&] { return IsAt(ContextType::Menu); });
        SignOut();
    }
}

// The directory is moved away at different moments after the click, so that it goes missing at
// different stages of the login. Each time the player has to reach the menu.
TEST_F(LoginFaults, AProfileThatVanishesMeanwhileHoldsNobodyUp) {
    const std::string profile = engine::files::DataDirectory(), away = folder / "away";
    StartAtButtons();
    for (const double moment : {0., 0.1, 0.5, 1.}) {
        SCOPED_TRACE(moment);
        const int errors = CountInLog("| ERROR |");
        engine::input.Click(TheOnly(GuestButton));
        Wait(moment);
        engine::files::Move(profile, away);
        PassUntil([&] { return IsAt(ContextType::Menu); });
        EXPECT_LE(CountInLog("| ERROR |") - errors, 2) << "one for the preferences, one for their key";
        // The client may have made a new directory in the meantime, which would be in the way of
        // the old one's return.
        if (engine::files::DirectoryExists(profile)) engine::files::DeleteDirectory(profile, /*recursive=*/true);
        engine::files::Move(away, profile);
        SignOut();
    }
}

TEST_F(LoginFaults, AGameServerThatFailsLeadsBackToTheButtons) {
    StartAtButtons();
    for (const Fault fault : {Fault::RefuseLines, Fault::DropSignIn, Fault::RefuseSignIn, Fault::Silence}) {
        SCOPED_TRACE(static_cast<int>(fault));
        Server().Do(fault);
        // A refused sign-in is an answer and is told as such; the other three faults bring none
        // and are told as a lost connection.
        ExpectLoginToFail(fault == Fault::RefuseSignIn ? Refused : Unreached);
        Server().Do(Fault::None);
    }

    // A line that stays alive, and brings no answer or one that is no good. Refusals have numbers below 0, too.
    for (const auto& [message, notice] : {std::pair(R"({"command":3010})", Unreached),
                                          {R"({"command":1000,"error_code":0,"user":[7]})", Unreached},
                                          {R"({"command":1000,"error_code":0})", Unreached},
                                          {R"({"command":1000,"err)", Unreached},
                                          {R"({"command":1000,"error_code":-1})", Refused}}) {
        SCOPED_TRACE(message);
        // Keeps the server from answering the sign-in itself, so that the message sent by hand
        // below is the one the client gets.
        Server().Do(Fault::Silence);
        Press(GuestButton);
        Server().Do(Fault::None);
        Server().Send(message);
        ExpectButtons(notice);
    }
    PressAndArrive(GuestButton);
}

// The line goes down right after the press, before the menu is there. Pressing the notice's right
// button has to connect again and still end in the menu.
TEST_F(LoginFaults, ALineLostWhileTheBarFillsIsOfferedAgainInTheMenu) {
    StartAtButtons();
    Press(GuestButton);
    LoseConnection();
    Press(NoticeRight);
    WaitUntil([&] { return IsConnected() && IsAt(ContextType::Menu); });
    WaitUntil([&] { return Get<SettingsModel>()->IsSoundActive(); });    // all switches are off until they are known
}

TEST_F(LoginFaults, AReconnectThatCannotGoOnEndsAtTheButtons) {
    const auto setStanding = [this](standin::Standing standing) {
        ChangeGuest([=](standin::Account& guest) { guest.standing = standing; });
    };
    // The client looks at the network at intervals, so a whole interval is stepped over to make it
    // notice the change.
    const auto setNetwork = [this](engine::Reachability reachability) {
        constexpr double secondsBetweenChecks = 10;
        engine::SetReachability(reachability);
        Step(secondsBetweenChecks);
        Wait(0.5);
    };
    // Each obstacle comes up between the loss of the line and the attempt to reconnect. A
    // suspended player and one who is asked for his age get a screen of their own, hence Silence.
    // The age gate has to stay last: nothing in the loop takes it back, and it would keep a later
    // round from reaching the menu.
    const struct {
        const char* name;
        std::function<void()> comeUp;
        const char* message = Unreached;
    } obstacles[] = {
        {"backend hangs", [&] { World().Backend().Fail("mobile_login.php", WebFault::Hanging()); }},
        {"nobody listens", [&] { Server().Do(Fault::RefuseLines); }},
        {"line drops", [&] { Server().Do(Fault::DropSignIn); }},
        {"no network",
         [&] {
             Server().Do(Fault::RefuseLines);
             setNetwork(engine::Reachability::None);
         },
         "disconnected"},
        {"a refusal", [&] { Server().Do(Fault::RefuseSignIn); }, Refused},
        {"suspended", [&] { setStanding(standin::Standing::Suspended); }, Silence},
        {"age gate", [&] { AssignAgeGate(); }, Silence},
    };
    StartAtButtons();
    for (const auto& [name, comeUp, message] : obstacles) {
        SCOPED_TRACE(name);
        Press(GuestButton);
        PassUntil([&] { return IsAt(ContextType::Menu); });
        Server().Do(Fault::Close);
        PassUntil([] { return Find(NoticeRight); });
        comeUp();
        Press(NoticeRight);
        ExpectButtons(message);

        // Takes back every obstacle whichever was up, so that the next round can sign in normally.
        World().Backend().Mend();
        Server().Do(Fault::None);
        setNetwork(engine::Reachability::LocalNetwork);
        setStanding(standin::Standing::Good);
    }
    // The gate that stopped the last reconnect is still assigned and has to meet an ordinary
    // sign-in as well.
    Press(GuestButton);
    EXPECT_TRUE(Find("AgeGatePopup/Choice"));
}

}    // namespace
}    // namespace tests
