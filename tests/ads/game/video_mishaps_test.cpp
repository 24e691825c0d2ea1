/*
 * Crosses the prizes a video can pay with the mishaps that can befall it, and demands that the
 * player ends up with one prize and a button that works. A mishap is a function that starts the
 * video itself and disturbs the SDK, the backend or the sign-in around it. It has to leave the
 * world able to recover, since the test then only waits for the grant. Grants are read from the
 * backend's accounts and not from the screen, and a second video at the end shows that nothing is
 * stuck.
 */
#include "shell/events/KnownState.h"
#include "table/model/ActiveGameModel.h"
#include "tests/support/client/money_fixture.h"

namespace tests {
namespace {

using namespace Tessaro;
using namespace testing;
using standin::WebFault;

// What a video pays for.
struct VideoPrize {
    const char* name;
    const char* claim;    // the backend's end point that pays it
    // A pointer to a member, so that Granted() can read the right counter of an account without
    // knowing which prize it is.
    standin::VideoAllowance standin::Account::* allowance;
    const char* homeButton;
    const char* wheelButton = nullptr;    // if homeButton only leads to the wheels
};

const VideoPrize Prizes[] = {
    {"Chips", "admob_ads.php", &standin::Account::homeVideos, "MainView/SafeArea/Video"},
    {"Spin", "wheel/purchase", &standin::Account::freeSpins, "FortuneWheelButton/SafeArea/Free",
     "Free0/Page/FreeWheel/Middle"},
};

// What befalls a video, from the press on its button until all is well again.
struct VideoMishap {
    const char* name;
    // A plain function pointer, which takes only lambdas without captures. Whatever a mishap needs
    // has to come through the test it is given.
    void (*befall)(class VideoMishapTest&);
};

class VideoMishapTest : public MoneyTest, public WithParamInterface<std::tuple<VideoPrize, VideoMishap>> {
public:
    const VideoPrize& Prize() const { return std::get<0>(GetParam()); }
    // Hides the type of the same name inside this class, which is why the test below writes
    // standin::AdsScript in full.
    standin::AdsScript& AdsScript() const { return client->Ads().script; }

    void SetPerDay(int videos) {
        World().ChangeBackend([=](standin::BackendOptions& backend) {
            backend.videos = {.perDay = videos, .cooldown = 8};
            backend.wheels = {.freeSpinsPerDay = videos, .hasSuperWheels = false};
        });
    }
    void Watch() {
        const char* wheelButton = Prize().wheelButton;
        // For the spin, home is skipped if the wheel's button is there already, as it can be when
        // a mishap leaves the player at the wheels.
        if (!wheelButton || !Find(wheelButton)) PressWhenThere(Prize().homeButton);
        if (wheelButton) PressWhenThere(wheelButton);
    }
    void PressWhenThere(const char* button) {
        WaitFor(button);
        Wait(1);
        Press(button);
    }
    void WatchWhileTheBackendIsDown() {
        // The fault has no count and stays until the caller calls Mend(). The 5 s let the video
        // finish and its first claim fail.
        World().Backend().Fail("*", WebFault::Status(503));
        Watch();
        Wait(5);
    }
    void LeaveTable() {
        WaitUntil([this] { return Get<ActiveGameModel>()->IsGameActive; });
        Press("MenuButton");
        Press("Menu/Leave");
        Press("Buttons/Right");
        WaitUntilAt(ContextType::Menu);
    }
    int Granted() const {
        int all = 0;
        // Adds up all players who have signed in, so a prize paid to the wrong one is counted too.
        for (const std::int64_t id : World().SignedIn()) all += (World().AccountOf(id).*Prize().allowance).usedEver;
        return all;
    }
    // The wheel opens by itself.
    void SpinAndCollect() {
        // The same wheel takes both presses, the first to spin it and the second, 11 s later, to
        // collect. One ledger entry proves that the spin was paid once.
        const Node& wheel = WaitFor("FortuneWheel/Stage/Bought", 40);
        Wait(2);
        Press("Middle", &wheel);
        Wait(11);
        Press("Middle", &wheel);
        EXPECT_THAT(World().Ledger("wheel"), SizeIs(1));
    }
};

const VideoMishap Mishaps[] = {
    {"AnswerLost",
     [](VideoMishapTest& test) {
         // Only the first claim is disturbed, so the next one gets through. If the backend has
         // already paid for the first, it must not pay again.
         test.World().Backend().Fail(test.Prize().claim, WebFault::LostAnswer().Times(1));
         test.Watch();
     }},
    {"AnswerNull",
     [](VideoMishapTest& test) {
         test.World().Backend().Fail(test.Prize().claim, WebFault::Body("null").Times(1));
         test.Watch();
     }},
    {"BackendDownForAMinute",
     [](VideoMishapTest& test) {
         test.WatchWhileTheBackendIsDown();
         test.Wait(60);
         test.World().Backend().Mend();
     }},
    {"DisplayedLate",
     [](VideoMishapTest& test) {
         test.AdsScript().lateShow = 10;
         test.Watch();
         // Still before the display at 10 s, so nothing may be granted yet. The chips' video has
         // returned the player to the menu by now, the spin's hasn't.
         test.Wait(9);
         EXPECT_EQ(test.Granted(), 0);
         EXPECT_EQ(test.IsAt(ContextType::Menu), !test.Prize().wheelButton) << "the wheels go on waiting, home doesn't";
     }},
    {"LeftBeforeItIsDisplayed",
     [](VideoMishapTest& test) {
         test.AdsScript().lateShow = 20;
         test.Watch();
         test.WaitUntilAt(ContextType::Menu);
         test.PlayNow();
         // Passes the moment at which the ad was due. The video is lost without a prize, so a new
         // one has to be watched after the table.
         test.Wait(20);
         EXPECT_EQ(test.Granted(), 0) << "it would have covered the table";
         test.LeaveTable();
         test.ClosePopups();
         test.Watch();
     }},
    {"GrantedAtATable",
     [](VideoMishapTest& test) {
         test.WatchWhileTheBackendIsDown();
         test.PlayNow();
         test.World().Backend().Mend();
         test.WaitUntil([&] { return test.Granted() == 1; }, 30, " for the prize at the table");
         test.LeaveTable();
     }},
    {"SignedOutMeanwhile",
     [](VideoMishapTest& test) {
         test.WatchWhileTheBackendIsDown();
         test.SignOut();
         test.World().Backend().Mend();
         test.SignIn();
     }},
    {"SigningInAgainFailsAtFirst",
     [](VideoMishapTest& test) {
         test.SignOut();
         // The video belongs to this second player. A guest and three hanging logins come in
         // between, and the claim has to outlive them until its owner is back.
         test.SignInAsAnother();
         test.ClosePopups();
         test.WatchWhileTheBackendIsDown();
         test.SignOut();
         test.World().Backend().Mend();
         test.SignIn();    // as a guest
         test.SignOut();
         test.World().Backend().Fail("mobile_login.php", WebFault::Hanging().Times(3));
         for (int tries = 0; tries < 3; ++tries) {    // longer than the longest pause between two claims
             test.WaitFor("Ways/Facebook");
             test.Press("Ways/Facebook");
             test.Answer("connection_lost_message");
         }
         test.SignInAsAnother();
     }},
    {"SomebodyElseSignsInMeanwhile",
     [](VideoMishapTest& test) {
         test.WatchWhileTheBackendIsDown();
         test.SignOut();
         test.World().Backend().Mend();
         test.SignInAsAnother();
         // Long enough for another claim to fall due, so a count of 0 shows that nothing is
         // claimed for the wrong player.
         test.Wait(KnownState::LongestPause);
         EXPECT_EQ(test.Granted(), 0);
         test.SignOut();
         test.SignIn();
     }},
    {"SomebodyElseSignsInAfterTheAnswer",
     [](VideoMishapTest& test) {
         test.World().Backend().Fail(test.Prize().claim, WebFault::Slow(5).Times(1));
         test.Watch();
         test.SignOut();
         // The answer takes 5 s and thus arrives while nobody is signed in.
         test.Wait(6);
         // The next player gets no videos at all, so a button on their screen could only be a
         // leftover. The 5 is restored before the first player returns, because the test needs
         // another video.
         test.SetPerDay(0);
         test.SignInAsAnother();
         EXPECT_FALSE(SceneTest::Find(test.Prize().homeButton)) << "it is the last player's";
         test.SignOut();
         test.SetPerDay(5);
         test.SignIn();
     }},
};

void PrintTo(const VideoPrize& prize, std::ostream* out) { *out << prize.name; }
void PrintTo(const VideoMishap& mishap, std::ostream* out) { *out << mishap.name; }

TEST_P(VideoMishapTest, LeavesOnePrizeAndAButtonThatLeadsOn) {
    StartAtLogin();
    // The allowance and the experiment are set before going home, so the first sign-in finds them
    // already.
    SetPerDay(5);
    World().Kit().Assign("fortune_wheel_experiment", {.variables = {{"IsActive", "true"}, {"PriceType", "gem"}}});
    GoHome();
    IgnoreErrors();
    AdsScript().mode = standin::AdsScript::Mode::InstantReward;
    std::get<1>(GetParam()).befall(*this);
    WaitUntil([this] { return Granted() == 1; }, 40, " for the prize");
    if (Prize().wheelButton) SpinAndCollect();
    Wait(5);    // the coins fly
    // Checked again after 5 s, because a claim repeated too often would raise the count only after
    // the first grant.
    EXPECT_EQ(Granted(), 1);
    EXPECT_THAT(Messages(), IsEmpty());
    ExpectAllSettled();

    WaitUntil([] { return !Find("Cooldown"); }, 40, " for the next video");
    Watch();
    WaitUntil([this] { return Granted() == 2; }, 30, " for the next prize");
}

// Gives names such as Chips_AnswerLost, one for each pair of prize and mishap.
INSTANTIATE_TEST_SUITE_P(Ads, VideoMishapTest, Combine(ValuesIn(Prizes), ValuesIn(Mishaps)), [](const auto& row) {
    return std::string(std::get<0>(row.param).name) + "_" + std::get<1>(row.param).name;
});

}    // namespace
}    // namespace tests
