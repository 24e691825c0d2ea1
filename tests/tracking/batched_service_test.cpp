#include "engine/base/format.h"
#include "tests/tracking/tracking_fixture.h"
#include "tracking/batched/TrackHeartbeat.h"
#include "tracking/events/TelvoComplianceEvents.h"
#include "tracking/transport/TrackServiceJson.h"

namespace tests {
namespace {

using Cause = TrackEventDroppedCause;

struct BatchedTracking : TrackingFixture {
    void Count(int count) {
        for (int i = 0; i < count; ++i) engine::ReportIfFails(Track().LogCount({.Counter = "move", .Value = i}));
    }
    [[nodiscard]] engine::Subscription NoteDrops() {
        return Track().OnCallDropped.Subscribe(
            [this](const auto& drop) { drops.emplace_back(drop.Cause, drop.CancelReason); });
    }
    BatchedTrackSettings& Limits() { return *run->Get<BatchedTrackSettings>(); }
    std::string Member(const std::string& event, const std::string& name, std::size_t which = 0) {
        return backend.Tracked(event).at(which).Member(name);
    }

    using Drop = std::pair<Cause, OptionalText>;
    std::vector<Drop> drops;
};

TEST_F(BatchedTracking, ACountLeavesAfterTheIntervalBehindTheStartUpEvents) {
    Start();
    SignIn();
    EXPECT_TRUE(Track().LogCount({.Counter = "login"}).Result().IsSuccessful());
    int batches = 0;
    const auto counting = Track().OnBeforeSend.Subscribe([&](auto&) { ++batches; });
    Pass(4.9);
    EXPECT_EQ(batches, 0);
    Pass(0.1);
    ASSERT_TRUE(TrackRun::Await([&] { return !Counts().empty(); }));

    const auto records = backend.Tracked();
    const std::int64_t id = *Track().AppLoadId();
    EXPECT_EQ(records.front().event, "count.cold_app_load_id.1.0.0");
    EXPECT_EQ(records.back().json,
              engine::Format(R"({{"counter":"login","clientDeviceTs":{0},"value":null,"appLoadId":"{1}",)"
                             R"("playerId":"12001","telvoEvent":"count","index":{2}}})",
                             Now, id, records.size() - 1));
    EXPECT_EQ(backend.Web().Requests().at(0).Header("tv-app-load-id"), std::to_string(id - 1));
    EXPECT_THAT(FailedChecks(), IsEmpty());
}

TEST_F(BatchedTracking, EachPriorityNumbersItsOwnEvents) {
    options.Folder = "";    // it all works without a place for files, too
    StartSettled();
    const auto startUp = std::ssize(backend.Tracked());
    Count(101);
    for (int level = 0; level < 51; ++level) engine::ReportIfFails(Track().LogLevel({.Level = level}));
    Track().SendImmediately();
    ASSERT_TRUE(TrackRun::Await([&] { return std::ssize(backend.Tracked()) == startUp + 152; }));
    const auto counts = Counts(), levels = backend.Tracked("level");
    EXPECT_EQ(counts[99 - startUp].index, 99);
    EXPECT_EQ(counts[100 - startUp].index, 0);
    EXPECT_NE(counts.front().batchUuid, counts.back().batchUuid);
    EXPECT_EQ(levels[49].index, 49);
    EXPECT_EQ(levels[50].index, 0);
    EXPECT_THAT(backend.Web().Requests(), SizeIs(2));
}

TEST_F(BatchedTracking, NoKeyStandsTwiceAndAnEventLoggedTwiceArrivesTwice) {
    StartSettled();
    TelvoTermsOfService terms;
    terms.SetPlayerId(7);
    const auto event = terms.ToTrackEvent();
    engine::ReportIfFails(
        Track().LogEvents({event, event, nullptr, std::make_shared<TrackEvent>("", "", "", /*highPriority=*/false),
                           std::make_shared<TrackEvent>("bare", "1", "{}", /*highPriority=*/false)}));
    ASSERT_TRUE(run->Flush());
    EXPECT_THAT(backend.Tracked("count.terms_of_service"), SizeIs(2));
    EXPECT_EQ(Member("count.terms_of_service", "playerId", 1), "7");
    EXPECT_THAT(backend.Tracked("bare.1"), SizeIs(1));
}

TEST_F(BatchedTracking, AFinalRefusalIsNotRepeatedAndRetriesEnd) {
    StartSettled();
    const auto noting = NoteDrops();
    for (const auto& fault : {WebFault::Status(500), WebFault::BrokenJson()}) {
        backend.Web().Fail(EventsPath, fault);
        Count(1);
        EXPECT_TRUE(run->Flush());
    }
    backend.Web().Fail(EventsPath, WebFault::Status(503));
    Count(1);
    for (int attempt = 0; attempt < 6; ++attempt) {
        EXPECT_THAT(drops, IsEmpty());
        EXPECT_FALSE(run->Flush());
    }
    EXPECT_THAT(drops, ElementsAre(Drop(Cause::MaxRetriesReached, {})));
}

TEST_F(BatchedTracking, ALostAnswerBringsTheSameEventAgain) {
    StartSettled();
    backend.Web().Fail(EventsPath, WebFault::LostAnswer().Times(1));
    Count(1);
    while (!run->Flush()) {}    // the HTTP library may repeat the request itself
    ASSERT_THAT(Counts(), SizeIs(1));
    EXPECT_EQ(Counts()[0].arrivals, 2);
}

TEST_F(BatchedTracking, ListenersAndFloodControlCutABatch) {
    StartSettled();
    Limits().SetMaxCallsSentBeforeFlood(std::ssize(backend.Tracked()) + 2);
    const auto noting = NoteDrops();
    const auto cancelling =
        Track().OnBeforeSend.Subscribe([](auto& batch) { batch.TrackCalls[0] = {{}, true, "mine"}; });
    Count(5);
    ASSERT_TRUE(run->Flush());
    const Drop flooded(Cause::CallsSentMaxFloodControl, {});
    EXPECT_THAT(std::exchange(drops, {}), ElementsAre(Drop(Cause::Canceled, "mine"), flooded, flooded));
    EXPECT_EQ(Counts().back().Member("value"), "2");

    Limits().SetMaxBatchesSentBeforeFlood(2);
    Count(1);
    Track().SendImmediately();
    EXPECT_THAT(std::exchange(drops, {}), ElementsAre(Drop(Cause::BatchesSentMaxFloodControl, {})));

    // What is exactly as old as the window still counts.
    Track().PauseBatchers();
    Limits().SetMaxCallsQueuedBeforeFlood(1);
    engine::clock.Advance(60);
    Count(1);
    EXPECT_THAT(std::exchange(drops, {}), ElementsAre(Drop(Cause::CallsQueuedMaxFloodControl, {})));
    engine::clock.Advance(0.001);
    Count(1);
    EXPECT_THAT(drops, IsEmpty());
}

TEST_F(BatchedTracking, WhileOfflineAFlushFailsOnceAnIntervalAndRestsTheHeartbeat) {
    StartSettled();
    const auto* schedule = std::static_pointer_cast<TrackHeartbeat>(run->Get<TrackHeartbeatBase>())->JobScheduler();
    int failures = 0;
    const auto counting = Track().OnBatchFlush.Subscribe([&](auto& flush) { failures += !flush.Success; });
    run->SetOnline(false);
    Count(1);
    for (int second = 0; second < 50; ++second) Pass(1);
    EXPECT_EQ(failures, 9);
    EXPECT_EQ(schedule->State(), Core::Util::PeriodicJobSchedulerState::Running);
    Pass(1);
    EXPECT_EQ(schedule->State(), Core::Util::PeriodicJobSchedulerState::Stopped);
    run->SetOnline(true);
    EXPECT_TRUE(run->Flush());
    EXPECT_EQ(schedule->State(), Core::Util::PeriodicJobSchedulerState::Running);
}

TEST_F(BatchedTracking, OnePlayerInAThousandReportsTheCallsMade) {
    for (const std::int64_t player : {12001, 12000}) {
        StartSettled(player);
        Track().PauseBatchers();
        Count(3);
        engine::ReportIfFails(Track().LogVisit({}));
        Pass(60);
        ASSERT_TRUE(run->Flush());
    }
    ASSERT_THAT(Counts(), SizeIs(7));
    const auto report = Counts().back();
    EXPECT_EQ(report.Member("value"), "4");
    EXPECT_THAT(report.Member("genus"), testing::MatchesRegex("0:0;1:0;2:0;3:0;4:3;.*;31:1;32:0"));
    EXPECT_EQ(report.Member("attribute"), std::to_string(*Track().AppLoadId()));
    EXPECT_EQ(report.Member("overrideAppId"), "5005067");
    EXPECT_EQ(report.Member("phylum"), "1767268920");
}

TEST_F(BatchedTracking, AMessageWaitsForTheSignIn) {
    Start();
    const auto logged = Track().LogMessage({.Channel = "invite"});
    EXPECT_FALSE(logged.IsDone());
    SignIn();
    EXPECT_TRUE(Answered(logged).IsSuccessful());
    ASSERT_TRUE(run->Flush());
    EXPECT_EQ(Member("message", "fromPlayerId"), "12001");
}

TEST_F(BatchedTracking, InvalidCallsExceptionsAndDisposalAreAnswers) {
    StartSettled();
    EXPECT_EQ(Track().LogCount({}).Result().ErrorValue<Cause>(), Cause::PreconditionFailed);
    EXPECT_THAT(Track().LogMulti({JsonTrackCallFactory().CreateVisitTrack({}), nullptr}).Result().CallResults,
                ElementsAre(true, false));

    Limits().SetMaxCallsQueuedBeforeFlood(1);
    const auto throwing = Track().OnCallDropped.Subscribe([](auto&) { throw std::runtime_error("listener"); });
    EXPECT_EQ(Track().LogLevel({}).Result().ErrorInfo()->Message, "Exception has been thrown in BatchedTrackService.");

    // A post that is under way ends without a flush.
    bool isSent = false;
    const auto sent = Track().OnAfterSent.Subscribe([&](auto&) { isSent = true; });
    const auto flushed = Track().OnBatchFlush.Subscribe([](auto&) { ADD_FAILURE(); });
    Track().SendImmediately();
    Track().Dispose();
    EXPECT_TRUE(TrackRun::Await([&] { return isSent; }));
    EXPECT_EQ(Track().LogLevel({}).Result().ErrorValue<Cause>(), Cause::ServiceDisposed);
    EXPECT_EQ(Track().LogEvents({}).Result().ErrorInfo()->Message, "BatchedTrackService disposed");
    EXPECT_EQ(Track().CurrentPlayerId(), "12001");
}

TEST_F(BatchedTracking, AppLoadIdsTieEachStartAndRefreshToTheOneBefore) {
    StartSettled();
    const std::string first = std::to_string(*Track().AppLoadId());
    StartSettled();
    const std::string cold = std::to_string(*Track().AppLoadId());
    EXPECT_EQ(Member("count.cold_app_load_id", "value", 0), first);
    EXPECT_EQ(Member("count.cold_app_load_id", "value", 1), first);
    EXPECT_EQ(Member("count.cold_app_load_counter", "value", 1), "2");

    const std::string warm = std::to_string(*Track().RefreshAppLoadId("OnResume", /*analyticsTriggered=*/true));
    EXPECT_FALSE(options.Prefs->HasKey(TrackAppLoadIdProvider::PREFS_WARM_APP_LOAD_ID_KEY));
    Track().RefreshAppLoadId("OnRenewSession");
    ASSERT_TRUE(run->Flush());
    EXPECT_THAT(backend.Tracked("count.warm_app_load_id"), SizeIs(3));
    EXPECT_EQ(Member("count.warm_app_load_id", "value"), cold);
    EXPECT_EQ(Member("count.warm_app_load_id", "kingdom"), "OnResume");
    EXPECT_EQ(Member("count.warm_app_load_id", "appLoadId", 1), warm);
    EXPECT_EQ(Member("count.warm_app_load_counter", "value", 1), "2");
}

TEST_F(BatchedTracking, TheStartUpEventsDescribeTheDevice) {
    using namespace Core::Platform;
    struct Phone : TrackedDevice {
        std::string PreferredLanguage() const override { return "tr-TR"; }
        Size MainDisplaySize() const override { return {1080, 2400}; }
        Size MainDisplayPhysicalSize() const override { return {3, 4}; }
        Core::Platform::GPUArchitecture GPUArchitecture() const override { return GPUArchitecture::NoValue; }
        std::vector<PhysicalMemoryInfo> PhysicalMemoryInfos() const override { return {{"", "", MemoryType::DDR4}}; }
        std::vector<DeviceControllerInfo> DeviceControllerInfos() const override {
            return {{DeviceControllerType::Touch, "A", "x"}, {DeviceControllerType::Touch, "B", "x"}};
        }
    };
    options.Device = std::make_shared<Phone>();
    StartSettled();
    const std::array<const char*, 3> cases[] = {
        {"count.client_build_version", "kingdom", "3.1.4"},
        {"count.device_locale", "kingdom", "tr_TR"},
        {"count.device_display", "kingdom", "1080x2400"},
        {"count.device_display", "family", "5.0"},
        {"count.device_display", "class", "no_notch"},
        {"count.device_gpu_profile", "kingdom", "unknown"},
        {"count.device_ram_profile", "kingdom", "ddr4"},
        {"count.device_controller", "genus", "A_B"},
        {"count.device_controller", "phylum", "x"},
        {"demographic.player_demographics", "channel", "5001_appLoadId-metadata_internal"}};
    for (const auto& [event, member, wanted] : cases) EXPECT_EQ(Member(event, member), wanted) << event;
    EXPECT_THAT(backend.Tracked("count.time_zone"), IsEmpty());
}

TEST_F(BatchedTracking, ThePreferenceStorageHandsItsEventsBackInsideInit) {
    const auto open = [&] {
        return std::make_shared<PreferencesTrackStorage>(options.Prefs, std::make_shared<JsonTrackCallFactory>(), "a",
                                                         options.Limits.NormalPrioritySettings);
    };
    const auto before = open();
    before->Init();
    before->Store(std::make_shared<TrackEvent>("kept", "1", "{}", /*highPriority=*/false));

    StartSettled();
    const auto service = std::make_shared<BatchedTrackService>(
        BatchedTrackService::Setup{.TrackService = run->Get<TrackServiceJson>(),
                                   .ServiceClient = run->Get<Common::ServiceClientBase>(),
                                   .NetStatus = run->Get<Core::Net::NetStatusBase>(),
                                   .HeartBeat = run->Get<Core::Util::IHeartBeat>(),
                                   .Settings = run->Get<BatchedTrackSettings>(),
                                   .NormalPriorityStorage = open(),
                                   .AppLoadIdProvider = run->Get<TrackAppLoadIdProviderBase>(),
                                   .Hooks = run->Get<TrackHooks>(),
                                   .AppTransparencyProvider = run->Get<TrackAppTransparencyProviderBase>()});
    service->SendImmediately();
    EXPECT_TRUE(TrackRun::Await([&] { return !backend.Tracked("kept.1").empty(); }));
}

}    // namespace
}    // namespace tests
