#include "sdk_services/game/ICrossPromoService.h"
#include "sdk_services/game/IOptimizationService.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/prefs/IPrefs.h"
#include "tests/sdk_services/kit_fixture.h"
#include "tests/support/client/whole_client_fixture.h"
#include "web_api/kit/IVantorService.h"
#include "web_api/models/VantorModel.h"

namespace {

using Tessaro::CrossPromoType, Tessaro::IOptimizationService;

struct GameExperimentsTest : tests::WholeClientTest {
    static constexpr std::int64_t Player = 42;

    void SetUp() override {
        // By now the client has been started by the initializer of backend, so its services can be
        // had here.
        SignInToKit(Player);
        onReady = Get<IOptimizationService>()->OnAssignmentsReady.Subscribe([this] { ++attempts; });
    }
    standin::KitBackend& StartedKitBackend() {
        StartAtLogin();
        return World().Kit();
    }
    void SignInToKit(std::int64_t kesh) {
        Get<Tessaro::VantorModel>()->Kesh = Kesh(kesh);
        // The token is kept so that a test can search the log for it.
        token = backend.OpenSession(kesh);
        Get<Tessaro::IVantorService>()->Login(kesh, token, 1234);
    }
    void Await(const std::function<bool()>& isSo, const std::string& what) {
        // Step(0) runs frames without moving time on, so waiting here doesn't bring a timed retry
        // any nearer.
        if (!tests::WaitUntil(isSo, [this] { Step(0); })) GiveUp("waited in vain for " + what);
    }
    void Query() {
        Get<IOptimizationService>()->RestartService();
        // The count is taken after the restart has returned, so only an event raised later ends
        // the wait.
        Await([this, before = attempts] { return attempts > before; }, "the assignments");
    }
    nlohmann::json LastQuery() { return nlohmann::json::parse(backend.Web().Requests(path).back().body); }

    const std::string path = "optimize/v3/assignments";
    // Initializing this reference starts the client and takes it to the login, before SetUp runs.
    standin::KitBackend& backend = StartedKitBackend();
    std::string token;
    int attempts = 0;
    // Declared after attempts and so destroyed before the counter that its callback writes to.
    engine::Subscription onReady;
};

TEST_F(GameExperimentsTest, ArriveAfterTheLoginAndTakeEvents) {
    const auto experiments = Get<IOptimizationService>();
    backend.Assign("table_fill_experiment", {"B", {{"group_id", "{3}"}}});
    // The backend knows the assignment already, but the client has nothing until it has asked.
    EXPECT_EQ(experiments->GetAssignment("table_fill_experiment"), nullptr);
    Query();
    EXPECT_EQ(LastQuery()["assignments"].size(), 14u);
    EXPECT_EQ(LastQuery()["attributes"], nullptr);
    EXPECT_EQ(experiments->GetAssignment("table_fill_experiment")->Variables.at("group_id"), "{3}");

    // This experiment has no assignment, so its event is not sent: the one request counted below
    // carries the event of table_fill_experiment.
    experiments->LogEvent("theme_experiment_tsr", Tessaro::VaroEventType::View, {});
    experiments->LogEvent("table_fill_experiment", Tessaro::VaroEventType::View, {{"k", "v"}});
    Await([&] { return Log().find("Varo - event logged table_fill_experiment") != std::string::npos; }, "the event");
    EXPECT_EQ(backend.Web().Requests("optimize/v3/events").size(), 1u);
    EXPECT_EQ(backend.ExperimentEvents().at(0).attributes.at("k"), "v");
    EXPECT_THAT(Log(), Not(HasSubstr(token)));
}

TEST_F(GameExperimentsTest, BirthDatesAreSentOnlyOnceTheTermsAreAccepted) {
    const auto prefs = Get<Tessaro::IPrefs>();
    // The keys begin with the number of the signed-in player, here 42.
    prefs->SetLong("42_AttributesLastCollectedTimestampPrefsKey", 1700);
    prefs->SetString("42_AttributesMinDOBPrefsKey", "1990-01-02");
    // Without acceptance the date goes out as an empty string, while the other attributes are the
    // same in both rounds.
    for (const auto& [isAccepted, date] : {std::pair(0, ""), std::pair(1, "1990-01-02")}) {
        prefs->SetInt("42_AgeGateTosPpPrefsKey", isAccepted);
        Query();
        EXPECT_EQ(LastQuery()["attributes"], (nlohmann::json{{"request.custom.min_DOB", date},
                                                             {"request.custom.max_DOB", ""},
                                                             {"request.custom.collected_ts", "1700"},
                                                             {"game_count", "0"}}));
    }
}

TEST_F(GameExperimentsTest, AreTriedAgainTwiceInAllAndKeepTheLastGoodAnswer) {
    backend.Assign("table_fill_experiment", {});
    Query();
    // An answer that can't be used counts as attempt 2, after the good first one.
    backend.Web().Fail(path, WebFault::Body(R"({"data":7})"));
    Query();
    for (const int attempt : {3, 4}) {
        // A retry comes about 3 seconds after the failure: nothing yet at 2.8, but an attempt by
        // 3.1.
        Wait(2.8);
        EXPECT_EQ(attempts, attempt - 1);
        Wait(0.3);
        Await([&] { return attempts == attempt; }, "attempt " + std::to_string(attempt));
    }
    backend.Web().Fail(path, WebFault::Status(503));
    Query();
    // Both retries are used up and a restart doesn't renew them, so this failure is not followed
    // by another request.
    Wait(4);
    EXPECT_NE(Get<IOptimizationService>()->GetAssignment("table_fill_experiment"), nullptr);
    backend.Web().Mend();
    Query();
    // One good query, one bad, two retries, one refused with 503 and one after Mend() make 6.
    EXPECT_EQ(backend.Web().Requests(path).size(), 6u);
}

TEST_F(GameExperimentsTest, OfAnotherPlayerAreForgottenHoweverLateTheyCome) {
    const auto experiments = Get<IOptimizationService>();
    const auto askSlowly = [&](double seconds) {
        // Only the next request is slow. Waiting until it has reached the backend makes sure that
        // this one takes the delay, and not a later one.
        backend.Web().Fail(path, WebFault::Slow(seconds).Times(1));
        const std::size_t before = backend.Web().Requests(path).size();
        experiments->RestartService();
        Await([&] { return backend.Web().Requests(path).size() > before; }, "the request");
    };
    backend.Assign("table_fill_experiment", {});
    Query();
    askSlowly(1);
    backend.Unassign("table_fill_experiment");
    // The answer for player 42 is still a second away when player 43 signs in.
    SignInToKit(Player + 1);
    askSlowly(3);
    // The assignments of player 42 go with the change of player, not only when the next answer
    // comes.
    EXPECT_EQ(experiments->GetAssignment("table_fill_experiment"), nullptr);
    // After 2 seconds the answer for 42 has come and is ignored. The one for 43 takes 3 seconds
    // and is there after the second wait.
    Wait(2);
    EXPECT_EQ(attempts, 1) << "the other one's answer ends no wait";
    Wait(2);
    EXPECT_EQ(attempts, 2);
    EXPECT_EQ(experiments->GetAssignment("table_fill_experiment"), nullptr);
}

TEST_F(GameExperimentsTest, CrossPromotionFollowsItsExperiment) {
    const auto promo = Get<Tessaro::ICrossPromoService>();
    // The order matters, as each step starts from the state that the one before left. Any case of
    // "true" counts, but "yes" doesn't. An active experiment with an unknown code resets the
    // promotion to None, whereas "false" leaves the earlier Quorin in place.
    const std::tuple<const char*, const char*, CrossPromoType, const char*> steps[] = {
        {"yes", "Dorvan", CrossPromoType::None, "pallaro"},
        {"true", "Dorvan", CrossPromoType::Dorvan, "dorvan"},
        {"true", "Other", CrossPromoType::None, "pallaro"},
        {"True", "Quorin", CrossPromoType::Quorin, "quorin"},
        {"false", "Dorvan", CrossPromoType::Quorin, "quorin"}};
    for (const auto& [isActive, code, game, host] : steps) {
        backend.Assign("cross_promo_experiment", {"A", {{"IsActive", isActive}, {"GameCode", code}}});
        Query();
        promo->ProcessAssignment();
        EXPECT_EQ(promo->CrossPromo(), game) << isActive << code;
        EXPECT_EQ(promo->IsCrossPromoAvailable(), game != CrossPromoType::None);
        EXPECT_THAT(promo->GetUrl(), HasSubstr(host));
    }
    EXPECT_THAT(promo->TrackFamily().value(), testing::StartsWith("gaid:"));

    Get<Tessaro::ITransitionManager>()->Switch(Tessaro::ContextInitializerType::Login);
    Wait(0.1);
    // Processing again must not bring the promotion back from assignments of the player who left.
    promo->ProcessAssignment();
    EXPECT_FALSE(promo->IsCrossPromoAvailable()) << "it was the last player's";
}

}    // namespace
