/*
 * Checks the question for the player's age that can precede a login. The first two tests hand
 * lists of ranges straight to AgeGateData and need no client; the others run the whole client,
 * with the gate assigned before a sign-in button is pressed. An answer leads on to the terms or to
 * a countdown. Restarts, and a clock moved by hand, then show what the client has remembered of
 * it.
 */
#include "engine/base/format.h"
#include "shell/prefs/IPrefs.h"
#include "tests/support/fakes/analytics.h"
#include "tests/support/fakes/log_lines.h"
#include "tests/web_api/login/login_fixture.h"
#include "web_api/age_gate/IAgeGateService.h"

namespace tests {
namespace {

using testing::Contains, testing::ElementsAre, testing::HasSubstr;

class AgeGate : public LoginTest {
protected:
    // What appears after the press, be it the question, the countdown or the menu, shows what the
    // client kept over the restart.
    void ComeBack() {
        Restart();
        WaitFor(GuestButton);
        Press(GuestButton);
    }
    // The keys begin with the account's number, so each account has values of its own; nullopt
    // means that nothing was stored.
    std::optional<std::string> Stored(const char* key) const {
        return Get<IPrefs>()->GetString(std::to_string(Kesh()) + key);
    }
};

// Each range adds its text and a "|", so ranges without text show up too. In "[[1,2],7,[3,4]]" the
// 7 stops the reading: "1-2|||" is one range that was read and two left blank, with one error. A
// bad bound costs only its own range: ["x",2] becomes "0+" and [3,"y"] becomes "3+", with an error
// each.
TEST(AgeRanges, AreReadAsFarAsTheyCanBe) {
    const struct {
        const char *type, *ranges, *texts;
        std::size_t errors = 0;
    } cases[] = {
        {"range", "[[null,12],[13,17],[18,null]]", "0-12|13-17|18+|"},
        {"AGE", R"([["5","9"]])", "5-9|"},
        {"binary", "[[1,2]]", ""},
        {"unheard of", "[[1,2]]", ""},
        {"range", "[[1,2", "", 1},
        {"range", "[[1,2],7,[3,4]]", "1-2|||", 1},
        {"range", R"([["x",2],[3,"y"]])", "0+|3+|", 2},
    };
    for (const auto& [type, ranges, texts, errors] : cases) {
        // Listening anew in every round keeps the count of errors to the case at hand.
        const auto log = fakes::LogLines::Listen();
        const engine::JsonMap<std::string> variables{{"type", type}, {"ranges", ranges}};
        auto data = engine::ReadJson<AgeGateData>(engine::WriteJson(variables));
        data.ParseRanges();
        std::string read;
        for (const RegionalAgeRange& range : data.AgeRanges) read += range.RangeText + "|";
        EXPECT_EQ(read, texts) << ranges;
        EXPECT_EQ(log->lines.size(), errors) << ranges;
    }
}

// With a minimum age of 13, "[[null,12],7]" breaks off when only the too young range has been
// read, so it offers no way in. "[[null,12],[13,17],7]" breaks off later, with 13-17 already read,
// and does. "[[null,12]]" counts as offering one because it was read to its end.
TEST(AgeRanges, LockNobodyOutWhenTheyBreakOff) {
    const std::pair<const char*, bool> cases[] = {{"[[null,12],[13,17],[18,null]]", true},
                                                  {"[[null,12]]", true},
                                                  {"[[null,12],[13,17],7]", true},
                                                  {"[[null,12],7]", false},
                                                  {"[7,[18,null]]", false},
                                                  {"[[null,12", false}};
    for (const auto& [ranges, offersWayIn] : cases) {
        AgeGateData data;
        data.MinAge = 13;
        data.Type = AgeGateType::Range;
        data.RawRanges = ranges;
        data.ParseRanges();
        EXPECT_EQ(data.OffersWayIn(), offersWayIn) << ranges;
    }
}

TEST_F(AgeGate, IsPassedForGoodOnlyWithTheTerms) {
    StartAtButtons();
    AssignAgeGate();
    Press(GuestButton);
    Click("Choice/Approve");
    EXPECT_TRUE(Find("Choice/Approve")) << "no range is chosen";
    ChooseAge("Range2");
    EXPECT_TRUE(Find(Terms));
    EXPECT_EQ(Server().Heard(), 0);
    // Range2 stands for ages 13 to 17, so the dates of birth lie between 17 and 13 years back: on
    // a day in 2030, from 2013 to 2017, with that day's month and day.
    const std::string day = engine::clock.UtcNow().ToText("-MM-dd");
    const int year = engine::clock.UtcNow().Year();
    const std::string earliest = std::to_string(year - 17) + day, latest = std::to_string(year - 13) + day;
    for (const AnalyticsEvent& event :
         std::initializer_list<AnalyticsEvent>{{"compliance_age_gate_view", "view", "hard", "range", "A"},
                                               {"compliance_age_gate_submit", "submit", "soft", "range", "A", "", 1},
                                               {"compliance_age_gate_profile", "", earliest, latest, "", "", 1}})
        EXPECT_THAT(Log(), HasSubstr("EVENT: " + event.ToString()));

    // The terms were shown but not accepted, so the question has to come again.
    ComeBack();
    ChooseAge("Range3");
    // A range is chosen by now but the terms are still open, and until they are accepted nothing
    // may be stored.
    EXPECT_EQ(Stored("_AttributesMinDOBPrefsKey"), std::nullopt);
    PressAndArrive(Accept);

    ComeBack();
    WaitUntilAt(ContextType::Menu);
}

TEST_F(AgeGate, LocksOutWhoIsTooYoungAlsoAcrossARestart) {
    constexpr int hour = 3600;
    StartAtButtons();
    // The cooldown is in seconds: 25 hours and 30 seconds, so the display can run for half a
    // minute and still begin with "25:00:".
    AssignAgeGate(std::to_string(25 * hour + 30));
    Press(GuestButton);
    ChooseAge("Range1");
    EXPECT_THAT(TextOf("Countdown"), HasSubstr("25:00:"));
    EXPECT_EQ(TextOf("PlayerId"), "Oyuncu numarası: " + std::to_string(Kesh()));
    EXPECT_EQ(Stored("_AttributesMaxDOBPrefsKey"), std::nullopt);
    Click("Waiting/Update");
    Press("Links/Delete");
    EXPECT_THAT(opened, ElementsAre(HasSubstr(engine::Format("/player/{0}/request/delete?playerPin={1}&locale=", Kesh(),
                                                             World().Kit().PinOf(Kesh())))));

    const auto month = engine::TimeSpan::FromDays(30);
    // If the wait were reckoned from the clock alone, 30 days back would add 720 hours and show
    // 745 instead of 25.
    engine::clock.SetUtcNow(engine::clock.UtcNow() - month);
    ComeBack();
    EXPECT_THAT(TextOf("Countdown"), HasSubstr("25:00:")) << "a clock that is set back lengthens nothing";
    engine::clock.SetUtcNow(engine::clock.UtcNow() + month);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("startSessionUtc"))) << "a session that ends before it begins";

    // Of the 90030 seconds this passes 90018, which leaves at most 12; the wait of 15 below covers
    // them.
    Step(25 * hour + 18);
    ComeBack();
    EXPECT_THAT(TextOf("Countdown"), HasSubstr("00:00:"));
    WaitUntil([] { return TextOf("Countdown") == Util::Localized("age_gate_waiting_popup_content_header"); }, 15);
    EXPECT_EQ(Server().Heard(), 0);
    Press("Waiting/Update");
    ChooseAge("Range3");
    PressAndArrive(Accept);
}

// Others may play on that device.
TEST_F(AgeGate, SignsNobodyInUnaskedWhoHasToWait) {
    StartAtButtons();
    AssignAgeGate("3600");
    // In the second round the age is not asked again: the countdown has to come up by itself.
    // After either restart, the client must stay at the buttons until somebody presses one.
    for (const bool hasAnswered : {false, true}) {
        Press(FacebookButton);
        if (!hasAnswered) ChooseAge("Range1");
        WaitFor("Waiting/Countdown");
        Restart();
        WaitFor(GuestButton);
        Wait(1);
        EXPECT_FALSE(Find("AgeGatePopup")) << hasAnswered;
    }
    Press(FacebookButton);
    Step(3600);
    WaitUntil([] { return TextOf("Countdown") == Util::Localized("age_gate_waiting_popup_content_header"); });
    Press("Waiting/Update");
    ChooseAge("Range3");
    PressAndArrive(Accept);
    // The sign-in has to go on with the account that was pressed before the wait, not with the
    // guest.
    EXPECT_TRUE(Get<UserModel>()->IsMe(FacebookPlayer));
}

}    // namespace
}    // namespace tests
