/*
 * Checks when the lobby shows an interstitial: by the server's rules, the games of the session and
 * a daily limit that outlives restarts. The fixture sets the rules by hand and plays games without
 * a table, noting for each return whether an ad came. The last tests follow the counted events and
 * the pace at which failed loads are tried again.
 */
#include "ads/game/IInterstitialAdService.h"
#include "server_link/models/UserModel.h"
#include "tests/ads/game/ads_fixture.h"

namespace tests {
namespace {

using testing::ElementsAre;

class Interstitials : public GameAdsTest {
protected:
    static constexpr auto Lobby = InterstitialPlacement::PlacementType::Lobby;
    static constexpr const char* UnderAMillion = R"({"field":"chip","relation":"<","value":1000000})";

    void StartWith(int limit, int frequency, const std::string& rules = UnderAMillion) {
        // Play never closes an ad, so the ads have to end without the player.
        sdk->script.mode = standin::AdsScript::Mode::InstantReward;
        Restart();
        SignIn();
        Wait(0.3);
        // Comes after the login, which sets rules of its own that these have to replace.
        Configure(limit, frequency, rules);
    }
    void Configure(int limit, int frequency, const std::string& rules = UnderAMillion) {    // as each login does
        Get<IInterstitialAdService>()->SetInterstitialInfo({engine::ReadJson<InterstitialPlacement>(engine::Format(
            R"({{"type":"interstitial_lobby","config":{{"max_view_count":{0},"view_frequency_by_game":{1}}},"rules":[{2}]}})",
            std::to_string(limit), std::to_string(frequency), rules))});
    }
    void LetHoursPass(int hours) {
        engine::clock.SetUtcNow(engine::clock.UtcNow() + engine::TimeSpan::FromSeconds(hours * 3600));
    }

    // A letter for each return to the lobby: "A" with an ad.
    std::string Play(int games) {
        const auto service = Get<IInterstitialAdService>();
        std::string returns;
        for (int game = 0; game < games; ++game) {
            // A game counts as played once its start was seen and the session's count has grown;
            // both come before the lobby is asked.
            service->SetPlayerSeenStartCommand();
            Get<SessionModel>()->IncrementGameCount();
            returns += service->TryDisplayInterstitial(Lobby) ? "A" : "-";
            Wait(0.2);
            EXPECT_FALSE(service->TryDisplayInterstitial(Lobby)) << "one attempt for each game";
        }
        return returns;
    }
};

TEST_F(Interstitials, ComeByTheRulesAndTheGamesOfTheSession) {
    // The first two games stay free of ads. A frequency of -2 acts like 2 and picks games 4 and 6,
    // while 0 and the smallest int bring none. A limit of 0 stops all ads, yet -5 lets one
    // through. Without rules nobody qualifies, and with two rules both must pass.
    const struct {
        int limit, frequency;
        std::string rules, returns;
    } cases[] = {
        {9, 1, UnderAMillion, "--AAAA"},
        {9, -2, UnderAMillion, "---A-A"},
        {9, 0, UnderAMillion, "------"},
        {9, std::numeric_limits<int>::min(), UnderAMillion, "------"},
        {2, 1, UnderAMillion, "--AA--"},
        {0, 1, UnderAMillion, "------"},
        {-5, 1, UnderAMillion, "--A---"},
        {9, 1, "", "------"},
        {9, 1, UnderAMillion + std::string(R"(,{"field":"level","relation":">=","value":3})"), "------"},
    };
    for (const auto& each : cases) {
        // More than a day, so the ads of the case before don't count towards this limit.
        LetHoursPass(25);
        StartWith(each.limit, each.frequency, each.rules);
        EXPECT_EQ(Play(6), each.returns) << each.limit << " " << each.frequency << " " << each.rules;
    }
}

TEST_F(Interstitials, TheLimitHoldsForADayAcrossRestarts) {
    StartWith(3, 1);
    // Two of the three ads are used here and the third 22 hours later, so at 23 hours none is
    // left. At 25 hours ads come again, though the last show was just 3 hours before: the day
    // isn't counted from the last show.
    EXPECT_EQ(Play(4), "--AA");
    LetHoursPass(22);
    StartWith(3, 1);
    EXPECT_EQ(Play(4), "--A-");
    LetHoursPass(1);
    StartWith(3, 1);
    EXPECT_EQ(Play(4), "----");
    LetHoursPass(2);
    StartWith(3, 1);
    EXPECT_EQ(Play(4), "--AA");
    LetHoursPass(25);
    // No restart this time, so the session's count goes on and the first game already brings an
    // ad.
    Configure(3, 1);
    EXPECT_EQ(Play(4), "AAA-") << "the program ran on";
    LetHoursPass(25);
    Configure(3, 1);
    // Wiping the stored values must not upset the count: three ads come and the fourth is refused.
    Get<IPrefs>()->DeleteAll();    // as GameTester can
    EXPECT_EQ(Play(4), "AAA-");
}

TEST_F(Interstitials, AreCountedAndCachedAgainAfterEachShow) {
    StartWith(9, 1);
    Play(3);
    // One show from load to end: requested and loaded, triggered, started, watched, and then the
    // next ad requested and loaded, now with game_end as the reason.
    EXPECT_THAT(
        Counted("interstitial"),
        ElementsAre("ad_monetization/interstitial/ad_request=99", "ad_monetization/interstitial/ad_request_success=99",
                    "ad_monetization/interstitial/ad_trigger/game_end=99",
                    "ad_monetization/interstitial/ad_start/game_end=99",
                    "ad_monetization/interstitial/ad_watch_details/MOB_KOVELA_OKEY_I12/gam::game_end=99",
                    "ad_monetization/interstitial/ad_watch_complete/game_end/practice=99",
                    "ad_monetization/interstitial/ad_request/game_end=99",
                    "ad_monetization/interstitial/ad_request_success/game_end=99"));
    // A show that fails still counts as an attempt, and the next game has an ad again.
    sdk->script.failedDisplays = 1;
    EXPECT_EQ(Play(2), "AA");

    sdk->ExpireAds();
    EXPECT_EQ(Play(2), "--") << "an attempt without an ad ends the caching";
}

TEST_F(Interstitials, FailedLoadsAreRetriedEverMoreSlowly) {
    sdk->script.loadsWithoutMemory = 1;
    // More failures than there will be loads, so no success resets the waiting time.
    sdk->script.failedLoads = 100;
    SignIn();
    std::vector<int> seconds;
    for (int second = 0; second < 150; ++second) {
        // Frames without time let work that takes several frames finish within the same second.
        for (int frame = 0; frame < 3; ++frame) Step(0);
        if (CountCalls("precacheInterstitialAd") > std::ssize(seconds)) seconds.push_back(second);
        Step(1);
    }
    // The gaps are 20, 40 and 80 seconds: each wait is twice the one before.
    EXPECT_THAT(seconds, ElementsAre(0, 20, 60, 140));
}

}    // namespace
}    // namespace tests
