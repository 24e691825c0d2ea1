#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "ads/records/AdImpressionData.h"
#include "analytics/game/IAppsFlyerTrackService.h"
#include "analytics/game/IThirdPartyTrackService.h"
#include "lobby/deep_links/IDeepLinkService.h"
#include "lobby/models/LevelUpModel.h"
#include "standin/attribution.h"
#include "standin/usage_analytics.h"
#include "tests/support/client/whole_client_fixture.h"

namespace {

using namespace Tessaro;
using testing::Contains, testing::ElementsAre, testing::IsSupersetOf;
using Names = std::vector<std::string>;

struct GameAnalyticsTest : tests::WholeClientTest {
    GameAnalyticsTest() { engine::usageAnalytics = usage; }
    ~GameAnalyticsTest() override { engine::usageAnalytics = std::make_shared<engine::UsageAnalytics>(); }

    static standin::Attribution& Attribution() { return dynamic_cast<standin::Attribution&>(*engine::attribution); }
    template <class Events> static Names TakeNames(Events& events) {
        Names names;
        for (const auto& event : std::exchange(events, {})) names.push_back(event.name);
        return names;
    }
    // What the kit's backend has after the next batch: a count as "counter/kingdom/phylum", all else by its kind.
    Names Tracked() {
        Wait(6);
        Names names;
        for (const standin::TrackedRecord& record : World().Kit().Tracked()) {
            EXPECT_EQ(record.arrivals, 1) << record.json;
            names.push_back(record.event != "count" ? record.event
                                                    : record.Member("counter") + "/" + record.Member("kingdom") + "/" +
                                                          record.Member("phylum"));
        }
        return names;
    }
    std::set<std::string> FunnelSteps() const {
        std::set<std::string> steps;
        for (const standin::WebRequest& request : World().LogCollector().Requests())
            steps.insert(nlohmann::json::parse(request.body).at("counter").get<std::string>());
        return steps;
    }

    const std::shared_ptr<standin::UsageAnalytics> usage = std::make_shared<standin::UsageAnalytics>();
};

TEST_F(GameAnalyticsTest, TheStartTheTableAndALostLineReachTheBackend) {
    StartAtHome();
    PlayNow();
    Wait(15);
    Server().Do(standin::Fault::Close);
    Answer("disconnected");
    WaitUntilAt(ContextType::Game);
    const Names tracked = Tracked();
    EXPECT_THAT(tracked, IsSupersetOf({"count.cold_app_load_id.1.0.0", "session/started/cold_start", "install", "visit",
                                       "associate", "click/lobby/play_now_lobby", "connection/disconnect/game",
                                       "connection/reconnect/"}));
    EXPECT_THAT(tracked, Contains(testing::StartsWith("game_start/classic/")));
    const auto releases = World().Kit().Tracked("count.orvik_release");
    ASSERT_EQ(releases.size(), 1u);
    for (const char* package : {"AA-11.2.1", "AS-", "AT-"})    // ads, purchases, JSON
        EXPECT_THAT(releases[0].Member("genus"), testing::HasSubstr(package));
    IgnoreErrors();    // of the lost connection
}

TEST_F(GameAnalyticsTest, ALostLineCountsOnceAndAQuickRestartAsAReconnect) {
    IgnoreErrors();
    StartAtHome();
    Server().Do(standin::Fault::Close);
    WaitFor("BasicPopupView");
    Wait(20);    // meanwhile the home screen sends requests
    Restart();
    SignIn();
    const Names tracked = Tracked();
    EXPECT_EQ(std::ranges::count(tracked, "connection/disconnect/nogame"), 1);
    EXPECT_EQ(std::ranges::count(tracked, "connection/reconnect/"), 1);
}

TEST_F(GameAnalyticsTest, TheFunnelIsReportedInTheFirstSixStartsOfAVersion) {
    StartAtHome();
    EXPECT_THAT(FunnelSteps(), ElementsAre("game_launch", "java_login", "lobby_seen", "login_click", "login_screen",
                                           "login_time", "php_login", "vendor_login"));
    for (int start = 2; start <= 7; ++start) {
        World().LogCollector().ForgetRequests();
        Restart();
        Wait(0.5);
        EXPECT_EQ(FunnelSteps().contains("game_launch"), start <= 6) << start;
    }
}

TEST_F(GameAnalyticsTest, MarketingHearsOfMilestonesAndOfTheFirstGameOnce) {
    StartAtHome();
    EXPECT_THAT(TakeNames(Attribution().events), ElementsAre("app_open", "login"));
    EXPECT_THAT(TakeNames(usage->events), ElementsAre("login"));
    EXPECT_EQ(Get<IAppsFlyerTrackService>()->InviteURL(), Attribution().inviteLink);

    const auto marketing = Get<IThirdPartyTrackService>();
    marketing->TrackAdMonetization(AdType::Interstitial, "slot", {}, {.revenue = 0.25, .currencyType = "USD"});
    EXPECT_THAT(Attribution().events.at(0).values, Contains(testing::Pair("af_revenue", "0.25")));
    EXPECT_EQ(*usage->events.at(0).parameters.Find("ad_format"), "interstitial");
    for (const int level : {4, 20}) {
        marketing->TrackLevelUp({.Level = level});
        marketing->TrackOnGameEnd();
    }
    EXPECT_THAT(TakeNames(Attribution().events), ElementsAre("ad_monetization", "first_game_end", "level20_reach"));
    EXPECT_THAT(TakeNames(usage->events), ElementsAre("ad_impression", "first_game_end", "level20_reach"));
}

TEST_F(GameAnalyticsTest, ALateInviteLinkIsNotTakenForTheNextPlayers) {
    struct SlowAttribution : standin::Attribution {
        std::vector<std::string> referrers;
        void GenerateInviteLink(const Texts& parameters, const std::string&) override {
            referrers.push_back(parameters.back().second);
        }
    };
    StartAtLogin();
    const auto slow = std::make_shared<SlowAttribution>();
    const std::string receiver = Attribution().receiver;
    engine::attribution = slow;
    const auto service = Get<IAppsFlyerTrackService>();
    const auto answer = [&](const char* callback, const char* text) {
        engine::SendNodeMessage(receiver, callback, text);
        Step(0);
    };
    service->OnUserAuthenticated("login", "5001", "");
    service->OnUserAuthenticated("login", "5002", "");
    answer("onInviteLinkGenerated", "https://invite.example/5001");
    EXPECT_EQ(service->InviteURL(), std::nullopt);
    service->OnUserAuthenticated("login", "5003", "");
    answer("onInviteLinkGeneratedFailure", "no connection");
    answer("onInviteLinkGenerated", "https://invite.example/5003");
    EXPECT_EQ(service->InviteURL(), "https://invite.example/5003");
    service->OnUserAuthenticated("login", "5004", "");
    service->OnUserAuthenticated("login", "5005", "");
    Wait(70);    // the last request is never answered
    EXPECT_THAT(slow->referrers, ElementsAre("5001", "5002", "5003", "5004", "5005"));
}

TEST_F(GameAnalyticsTest, OnlyANumberCountsAsTheOneWhoInvited) {
    struct Links : IDeepLinkService {
        Names urls;
        void SetDeeplink(const std::string& url) override {
            if (!url.empty()) urls.push_back(url);
        }
    };
    const auto links = std::make_shared<Links>();
    Replace<IDeepLinkService>(links);
    StartAtLogin();
    for (const char* data : {R"({"deep_link_sub1":"5001"})", R"({"deep_link_sub1":"1&dodov=x"})", "{}", "broken"})
        engine::SendNodeMessage(Attribution().receiver, "onConversionDataSuccess", data);
    Wait(0.2);
    EXPECT_THAT(links->urls, ElementsAre("orlith-tessaro://invitation_by_link?deep_link_sub1=5001"));
    EXPECT_EQ(TakeErrors().size(), 2u);
}

}    // namespace
