#include "analytics/adapters/OrvikLogServiceAdapter.h"
#include "analytics/telemetry/AnalyticsTelemetryWrapper.h"
#include "sdk_services/log/LogService.h"
#include "tests/analytics/package/analytics_fixture.h"

namespace tests {
namespace {

using engine::TimeSpan;

struct AnalyticsTelemetryTest : AnalyticsTest {
    AnalyticsTelemetryBase& Telemetry() { return *kit->Get<AnalyticsTelemetryBase>(); }
    void EndFlow(const std::string& name) {
        CodeFlowId flow;
        Telemetry().BeginCodeFlow(name, "", flow);
        Telemetry().EndCodeFlowWithSuccess(flow, "");
    }
};

TEST_F(AnalyticsTelemetryTest, ReportsDurationsWithoutTheTimeInTheBackground) {
    Launch();
    Deliver();
    Telemetry().OnRecordedEvent("load", "room", TimeSpan::FromMilliseconds(10));
    RecordedEventId event;
    Telemetry().BeginRecordedEvent("load", "room", event);
    engine::clock.Advance(0.1);
    analytics->OnAppPaused();
    Deliver();
    engine::clock.Advance(60);
    analytics->OnAppResumed();
    EXPECT_TRUE(Telemetry().EndRecordedEvent(event));
    Deliver();
    EXPECT_THAT(Arrived("count event", {"class", "value"}),
                ElementsAre("class=average value=55", "class=p50 value=100", "class=p90 value=100",
                            "class=p95 value=100", "class=p99 value=100", "class=p100 value=100"));
    EXPECT_THAT(Arrived("count event", {"kingdom", "phylum", "family", "genus"}),
                testing::Each("kingdom=load phylum=InGame family=2 genus=room"));
    EXPECT_FALSE(Telemetry().EndRecordedEvent(event));
}

TEST_F(AnalyticsTelemetryTest, CountsHowTasksEndAndWhatNeverDoes) {
    using Outcome = Vantor::Core::Util::Result<>;
    Launch();
    Deliver();
    const AnalyticsTelemetryWrapper wrapper(kit->Get<AnalyticsTelemetryBase>(), "");
    const engine::TaskSource<Outcome> never;
    for (const auto& task :
         {engine::Task<Outcome>::From({}), engine::Task<Outcome>::From({}), engine::Task<Outcome>::Cancelled(),
          engine::Task<Outcome>::From(Outcome::Error("full")), never.Task()})
        EXPECT_EQ(wrapper.WrapWithTelemetry("save", task).Status(), task.Status());

    int discarded = 0;
    const auto listener = kit->Get<AnalyticsHooksBase>()->DiscardedRecordedEvent.Subscribe(
        [&](const auto& event) { discarded += event.Discarded; });
    engine::clock.Advance(5 * 60);
    analytics->OnHeartBeat();
    Deliver();
    EXPECT_THAT(Arrived("count code_flow", {"class", "value", "family"}),
                ElementsAre("class=Success_success value=2 family=5", "class=Failure_TaskCanceled value=1 family=5",
                            "class=Failure_full value=1 family=5", "class=Missing value=1 family=5"));
    EXPECT_EQ(discarded, 1);
}

TEST_F(AnalyticsTelemetryTest, AFullTableOfFlowsIsStillReportedAndEmptied) {
    Launch([](AnalyticsSettings& settings, auto&) { settings.TelemetryCodeFlowLimit = 1; });
    EndFlow("first");
    Pass(60);
    EndFlow("refused");
    EXPECT_THAT(reports.Take(), ElementsAre(HasSubstr("The TelemetryCodeFlowLimit of 1 has been reached")));
    Pass(120);
    EndFlow("third");
    Deliver();
    EXPECT_THAT(Arrived("count code_flow", {"kingdom"}), ElementsAre("kingdom=first", "kingdom=third"));
}

TEST_F(AnalyticsTelemetryTest, WithAFacadeStatisticsGoToTheRemoteLogWhoseRequestsAreMeasured) {
    Launch([](AnalyticsSettings& settings, Vantor::Core::Orvik::Initializer& kit) {
        const auto client = kit.Get<ServiceClientBase>();
        const auto log = std::make_shared<Log::LogService>(client, client->Settings());
        settings.LogServiceFacade = std::make_shared<Adapters::Implementations::OrvikLogServiceAdapter>(log, 3);
        settings.LogServiceFacade->AddEntryModifier(
            [](Adapters::LogMetricBase& metric) { metric.Json.Set("extra", 1); });
    });
    Lines measured;
    const auto listener = kit->Get<AnalyticsHooksBase>()->CodeFlow.Subscribe(
        [&](const auto& flow) { measured.push_back(*flow.CodeFlowInfo); });
    const auto sentLast = [&](std::size_t requests) {
        Until([&] { return measured.size() == requests; });
        std::string body;
        for (const standin::WebRequest& request : backend.Web().Requests())
            if (request.target.find("/perf/") != std::string::npos) body = request.body;
        return body;
    };
    analytics->OnCrash("boom");
    EXPECT_THAT(sentLast(1), testing::AllOf(HasSubstr(R"("crashInfo":"boom")"), HasSubstr(R"("extra":1)")));

    Pass(15);
    analytics->DoTrackFrameTime(100);    // a slow frame is reported early; of the six figures the batch keeps three
    EXPECT_THAT(sentLast(2), testing::AllOf(HasSubstr("fps_p95"), HasSubstr("fps_p100"), Not(HasSubstr("fps_p90"))));
    EXPECT_THAT(measured, ElementsAre("success", "success"));
    Deliver();
    EXPECT_THAT(Arrived("count crash", {}), IsEmpty());
    EXPECT_THAT(Arrived("count performance", {}), IsEmpty());
}

}    // namespace
}    // namespace tests
