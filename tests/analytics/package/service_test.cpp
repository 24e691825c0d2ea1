#include "analytics/hooks/AnalyticsSampler.h"
#include "core_runtime/dispatch/ApplicationLifecycle.h"
#include "tests/analytics/package/analytics_fixture.h"

namespace tests {
namespace {

constexpr double Minute = 60, Day = 24 * 60 * Minute;

struct AnalyticsSession : AnalyticsTest {
    Lines Sessions() {
        Deliver();
        return Arrived("count session", {"kingdom", "phylum", "value"});
    }
};

TEST_F(AnalyticsSession, GoesOnAfterAKillUnlessAQuarterOfAnHourHasPassed) {
    Launch();
    const auto first = analytics->SessionId();
    EXPECT_THAT(Sessions(), ElementsAre("kingdom=started phylum=cold_start value=1"));
    Pass(2 * Minute);
    analytics->OnHeartBeat();

    Pass(10 * Minute);
    Launch();
    EXPECT_EQ(analytics->SessionId(), first);
    EXPECT_THAT(Sessions(), IsEmpty());

    Pass(15 * Minute);
    Launch();
    EXPECT_NE(analytics->SessionId(), first);
    EXPECT_THAT(Sessions(),
                ElementsAre("kingdom=ended phylum=background value=720", "kingdom=started phylum=cold_start value=1"));
    EXPECT_THAT(Arrived("session", {"attribute1", "kingdom"}), ElementsAre("attribute1=" + *first + " kingdom=online"));
    EXPECT_THAT(reports.Take(), IsEmpty());
}

TEST_F(AnalyticsSession, EndsAtThePauseWhenTheApplicationStaysAwayForLong) {
    Launch();
    Deliver();
    const auto lifecycle = kit->Get<Vantor::Core::Util::IApplicationLifecycleProducer>();
    const auto stayAway = [&](double seconds) {
        Pass(30);
        lifecycle->Pause(true);
        EXPECT_FALSE(analytics->OnAppPaused());    // Pause has called it already
        Pass(seconds);
        EXPECT_TRUE(analytics->OnAppResumed());
        lifecycle->Pause(false);
    };
    stayAway(14 * Minute);
    EXPECT_THAT(Sessions(), ElementsAre("kingdom=backgrounded phylum=background value=30",
                                        "kingdom=foregrounded phylum=warm_start value=840"));
    stayAway(15 * Minute);
    EXPECT_THAT(Sessions(),
                ElementsAre("kingdom=backgrounded phylum=background value=30",
                            "kingdom=foregrounded phylum=warm_start value=900",
                            "kingdom=ended phylum=background value=900", "kingdom=started phylum=warm_start value=1"));

    Pass(5);
    analytics->OnRenewSession(true);
    Pass(7);
    analytics->OnAppShutdown();
    EXPECT_THAT(Sessions(),
                ElementsAre("kingdom=ended phylum=cold_close value=5", "kingdom=started phylum=warm_start value=1",
                            "kingdom=ended phylum=cold_close value=7"));
    EXPECT_THAT(Arrived("session", {"kingdom"}), ElementsAre("kingdom=online", "kingdom=offline"));
    EXPECT_EQ(analytics->SessionId(), std::nullopt);
    EXPECT_THAT(reports.Take(), IsEmpty());
}

TEST_F(AnalyticsSession, EndsAtThePauseThoughFramesGoOn) {
    for (const bool isKilled : {false, true}) {
        SCOPED_TRACE(isKilled);
        Launch();
        Deliver();
        Pass(30);
        EXPECT_TRUE(analytics->OnAppPaused());
        Pass(60 * Minute);
        analytics->OnHeartBeat();
        if (isKilled) Launch();
        else analytics->OnAppShutdown();
        EXPECT_THAT(Sessions(), testing::Contains(testing::AllOf(testing::StartsWith("kingdom=ended"),
                                                                 testing::EndsWith(" value=30"))));
    }
    EXPECT_THAT(reports.Take(), IsEmpty());
}

TEST_F(AnalyticsSession, ReportsOfTheUserComeOnceOrOnceAWeek) {
    const Lines kinds{
        "install", "count.orvik_release.1.0.0", "demographic", "language", "count notification", "count sku", "visit"};
    const auto launchAfter = [&](double seconds) {
        Pass(seconds);
        Launch();
        SignIn();    // Launch has signed in already: this reports nothing
        Deliver();
        EXPECT_THAT(Arrived("demographic", {}), IsEmpty()) << "nobody knows the player's name yet";
        const auto before = arrived;
        analytics->Settings().Demographic->UserName = "ada";
        analytics->OnHeartBeat();
        analytics->OnHeartBeat();
        Deliver();
        arrived.insert(arrived.begin(), before.begin(), before.end());
        Lines sent;
        for (const std::string& kind : kinds) sent.insert(sent.end(), Arrived(kind, {}).size(), kind);
        return sent;
    };
    EXPECT_EQ(launchAfter(0), kinds);
    EXPECT_THAT(Arrived("associate", {"attribute", "kingdom", "family"}),
                ElementsAre("attribute=unique_device_identifier kingdom=true family=Android_id",
                            "attribute=unique_device_identifier kingdom=true family=Google_aid",
                            "attribute=screen_details kingdom= family=0"));
    EXPECT_THAT(
        Arrived("count.package_version.1.0.1", {"genus", "family"}),
        testing::IsSupersetOf({"genus=Vantor.Metrics.Analytics family=orvik", "genus=engine_3d family=sdk_3p"}));
    EXPECT_THAT(launchAfter(6 * Day), ElementsAre("count sku", "visit"));
    EXPECT_THAT(launchAfter(Day), ElementsAre("demographic", "language", "count notification", "count sku", "visit"));
    EXPECT_THAT(reports.Take(), IsEmpty());
}

TEST_F(AnalyticsSession, ALoadTimeLeavesOutTheBackground) {
    Launch([](AnalyticsSettings& settings, auto&) { settings.ColdStartLoadTime = 2; });
    Pass(1);
    analytics->OnAppPaused();
    Pass(100);
    analytics->OnAppResumed();
    Pass(1.5);    // 4.5 in all, and halves go to the even number
    EXPECT_TRUE(analytics->OnStartInteractive("menu"));
    EXPECT_FALSE(analytics->OnStartInteractive());
    analytics->OnStopInteractive();
    Pass(3);
    analytics->OnStartInteractive();
    Deliver();
    EXPECT_THAT(Arrived("count performance", {"family", "value", "attribute"}),
                ElementsAre("family=cold_boot value=4 attribute=menu", "family=phase_transition value=3 attribute="));
}

using AnalyticsReports = AnalyticsTest;

TEST_F(AnalyticsReports, FrameTimesBecomeStatisticsEverMoreRarely) {
    const struct {
        std::vector<double> frames;
        std::vector<int> averageAndPercentiles;
    } cases[] = {
        {{20.3}, {21, 21, 21, 21, 21, 20}},
        {{10, 30}, {20, 10, 10, 10, 10, 30}},
        {{16.5, 16, 16.7, 33.2}, {20, 16, 17, 17, 17, 33}},
        {{0, 1000}, {124, 0, 0, 0, 0, 1000}},
    };
    Launch([](AnalyticsSettings& settings, auto&) { settings.LowFrameRateInMs = 5000; });
    double interval = Minute;
    for (const auto& [frames, expected] : cases) {
        Pass(interval - 1);
        for (const double& frame : frames) {
            if (&frame == &frames.back()) Pass(1);
            EXPECT_TRUE(analytics->DoTrackFrameTime(GamePhase::InLoading, "rooms", frame));
        }
        Deliver();
        Lines values;
        for (const int value : expected) values.push_back("phylum=InLoading-rooms value=" + std::to_string(value));
        EXPECT_EQ(Arrived("count performance", {"phylum", "value"}), values);
        EXPECT_THAT(Arrived("count.game_performance.1.0.0", {"class"}),
                    testing::AllOf(SizeIs(6), testing::Each("class=InLoading")));
        interval *= 2;
    }
}

TEST_F(AnalyticsReports, TheSamplerDecidesWhatIsSentAndTheHooksHearAllOfIt) {
    Launch([](AnalyticsSettings& settings, auto&) { settings.TrackNonCritical = false; });
    const auto wanted = kit->Get<AnalyticsSamplerBase>()->Count.Subscribe(
        [](CountSamplerEventArgs& question) { question.Tracked |= question.Counter == "wanted"; });
    Lines heard;
    const auto listener = kit->Get<AnalyticsHooksBase>()->Count.Subscribe([&](const CountEventArgs& count) {
        heard.push_back(count.Counter);
        throw std::runtime_error("a subscriber's own trouble");
    });
    EXPECT_TRUE(analytics->Count("wanted", 3, {" a ", "", "c"}));
    EXPECT_TRUE(analytics->Count("other", {}));
    EXPECT_TRUE(analytics->OnLevelUp("12"));
    Deliver();
    EXPECT_THAT(heard, ElementsAre("wanted", "other"));
    EXPECT_THAT(Arrived("count wanted", {"value", "kingdom", "phylum", "class"}),
                ElementsAre("value=3 kingdom=a phylum= class=c"));
    EXPECT_THAT(Arrived("count other", {}), IsEmpty());
    EXPECT_THAT(Arrived("level", {}), IsEmpty());
}

TEST_F(AnalyticsReports, WhatThePlayerDoesArrives) {
    Launch();
    Deliver();
    analytics->OnLevelUp("12");
    analytics->OnLevelUp("gold");
    analytics->OnSetGameLanguage("tr");
    analytics->OnGameAction("sort", {"pairs"});
    analytics->OnLocalNotificationScheduled("turn", "7", engine::clock.UtcNow() + engine::TimeSpan::FromSeconds(15));
    analytics->OnCrash("");
    analytics->OnSuccessfulPurchase({{.TransactionId = "t1"}, "TRY", 12.99, "chip", 50'000, 0.4});
    analytics->OnGameEconomyAction({"chip", " shop/coins/pack@sale ", GameEconomy::Free, -50, 150, {}});
    analytics->OnGameEconomyAction({"chip", "shop", GameEconomy::MixedSpend, -50, 150, -20});
    Deliver();
    EXPECT_THAT(reports.Take(), IsEmpty());
    EXPECT_THAT(Arrived("level", {"level"}), ElementsAre("level=12", "level=-1"));
    EXPECT_THAT(Arrived("count locale", {"kingdom", "phylum"}), ElementsAre("kingdom=tr phylum=game_ui_lang"));
    EXPECT_THAT(Arrived("count game_actions", {"kingdom", "phylum"}), ElementsAre("kingdom=sort phylum=pairs"));
    EXPECT_THAT(Arrived("message", {"status"}), ElementsAre("status=c:scheduled"));
    EXPECT_THAT(Arrived("count crash", {"attribute"}), ElementsAre("attribute=None"));
    EXPECT_THAT(Arrived("payment", {"amount1", "amount2", "transId"}),
                ElementsAre("amount1=50000 amount2=12 transId=t1"));
    EXPECT_THAT(Arrived("economy", {"currencyFlow", "class", "genus", "amount2", "amount3"}),
                ElementsAre("currencyFlow=free_spend class=pack genus=@sale amount2=0 amount3=-50",
                            "currencyFlow=mixed_spend class= genus= amount2=-20 amount3=-30"));
    // The balance before, and its paid part.
    EXPECT_THAT(Arrived("economy.game_economy.1.0.2", {"currency3", "amount3"}),
                ElementsAre("currency3=200 amount3=0", "currency3=200 amount3=20"));
}

TEST_F(AnalyticsReports, AWrongCallIsRefusedWithItsReason) {
    Launch();
    const auto economy = [&](const char* path, GameEconomy kind = GameEconomy::Free, std::optional<double> paid = {}) {
        return [=, this] { return analytics->OnGameEconomyAction({"chip", path, kind, 1, 1, paid}); };
    };
    const std::pair<std::function<bool()>, const char*> cases[] = {
        {[&] { return analytics->OnAppStarted(); }, "OnAppStarted() has been called twice."},
        {[&] { return analytics->OnStopInteractive(); }, "but OnStartInteractive() was not called."},
        {[&] { return analytics->DoTrackFrameTime(-1); }, "Passed frame time is negative."},
        {[&] { return analytics->Count("", {}); }, "Count() has been called with an empty or null counter."},
        {[&] { return analytics->OnLocalNotificationScheduled("a", "b", engine::clock.UtcNow()); },
         "not in the future"},
        {[&] { return analytics->OnSuccessfulPurchase({{"t"}, "usd", 1, "chip", 1, 1}); }, "Currency 'usd' is not"},
        {[&] { return analytics->OnSuccessfulPurchase({{"t"}, "XBT", 1, "chip", 1, 0}); }, "Product price '0' must"},
        {economy("@sale"), "Category should be set, even if there is an @feature name."},
        {economy("a@b@c"), "at most one '@featureName'."},
        {economy("a\\b"), "Category should be using '/' and not '\\'."},
        {economy("/coins"), "Non empty top category should be provided."},
        {economy("  "), "Non empty category should be provided."},
        {economy("a", GameEconomy::Paid, 1), "paidAmountIfMixed can only be set"},
        {economy("a", GameEconomy::MixedSpend), "paidAmountIfMixed should be set"},
        {[&] { return analytics->LogEvent(nullptr).Result().IsSuccessful(); }, "trackEvent"},
        {[&] { return analytics->Dispose(), analytics->OnFtueCompleted(); },
         "AnalyticsService was already disposed when calling OnFtueCompleted()"},
    };
    for (const auto& [call, reason] : cases) {
        EXPECT_FALSE(call()) << reason;
        EXPECT_THAT(reports.Take(), ElementsAre(HasSubstr(reason)));
    }
}

}    // namespace
}    // namespace tests
