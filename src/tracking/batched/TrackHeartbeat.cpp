#include "tracking/batched/TrackHeartbeat.h"

#include "core_runtime/results/MultiPreconditions.h"
#include "engine/base/format.h"
#include "engine/base/text.h"

namespace Vantor::Orvik::Services::Track {

std::shared_ptr<TrackHeartbeatSettings> TrackHeartbeatSettings::Builder::Build() const {
    if (!Core::ErrorHandling::Preconditions::True(Interval > engine::TimeSpan::Zero(), "Interval > TimeSpan.Zero"))
        return nullptr;
    return std::make_shared<TrackHeartbeatSettings>(*this);
}

TrackHeartbeat::TrackHeartbeat(std::shared_ptr<BatchedTrackServiceBase> batchedTrackService,
                               const std::shared_ptr<Core::Util::IHeartBeat>& heartBeat,
                               const std::shared_ptr<TrackHooksBase>& trackHooks,
                               std::shared_ptr<Common::ServiceClientBase> serviceClient,
                               const std::shared_ptr<const TrackHeartbeatSettings>& settings)
    : _batchedTrackService(std::move(batchedTrackService))
    , _serviceClient(std::move(serviceClient))
    , _settings(settings ? *settings : TrackHeartbeatSettings()) {
    Core::ErrorHandling::MultiPreconditions checks;
    checks.NotNull(_batchedTrackService, "batchedTrackService");
    checks.NotNull(heartBeat, "heartBeat");
    checks.NotNull(trackHooks, "trackHooks");
    checks.NotNull(_serviceClient, "serviceClient");
    if (!checks.IsSuccessful()) return;

    Core::Util::PeriodicJobSchedulerSettings::Builder schedule;
    schedule.Interval = _settings.Interval;
    _jobScheduler = std::make_unique<Core::Util::PeriodicJobScheduler>(heartBeat, schedule.Build());
    _jobScheduler->Start(_settings.Interval);

    _subscriptions.Add(_jobScheduler->OnUpdate, [this] { Heartbeat(); });
    _subscriptions.Add(trackHooks->AppLoadIdInitialized, [this](auto& args) { OnAppLoadIdInitialized(args); });
    _subscriptions.Add(trackHooks->TrackCallsGenerated, [this](auto& args) { OnTrackCallsGenerated(args); });
    _subscriptions.Add(_batchedTrackService->OnBatchFlush, [this](auto& args) { OnBatchFlush(args); });
}

void TrackHeartbeat::Dispose() {
    if (_subscriptions.IsEmpty()) return;
    _subscriptions.Clear();
    _jobScheduler->Dispose();
}

void TrackHeartbeat::Heartbeat() {
    const auto report = TakeReport();
    const auto factory = report ? _batchedTrackService->GetTrackCallFactory() : nullptr;
    if (!factory) return;
    const auto call = factory->CreateCountTrack(*report);
    call->AddTag(TrackCallTag::HeartbeatStat);
    engine::ReportIfFails(_batchedTrackService->LogBatch({call}));
}

bool TrackHeartbeat::IsInSample() const {
    if (SampleRate() == 1) return true;
    const auto session = _serviceClient->Session();
    return session && session->HasPlayerId() && session->PlayerId().Value() % SampleRate() == 0;
}

std::optional<CountArgs> TrackHeartbeat::TakeReport() {
    std::lock_guard lock(_statsLock);
    const auto counts = std::exchange(_trackApiStats, {});
    if (!IsInSample()) return {};

    std::vector<std::string> pairs;
    std::int64_t total = 0;
    for (const TrackApi& kind : TrackApi::TrackApis) {
        pairs.push_back(engine::Format("{0}:{1}", kind.Id, counts[kind.Id]));
        total += counts[kind.Id];
    }
    const auto client = _serviceClient->Settings();
    return CountArgs{
        .Counter = "csharp",    // the backend's name for this line of the kit
        .Value = total,
        .Taxonomy = {.Kingdom = _settings.InitializeForServer ? "ServerORVIKHeartbeatV1.0" : "MobileORVIKHeartbeatV1.0",
                     .Class = client ? client->VantorAppId : "",
                     .Family = std::to_string(_sequenceId++),
                     .Genus = engine::Join(pairs, ";")},
        .Attribute = TrackValue(_coldAppLoadId).ToString(),
        .OverrideAppId = HEARTBEAT_APP_ID};
}

void TrackHeartbeat::OnAppLoadIdInitialized(const AppLoadIdInitializedEventArgs& args) {
    std::lock_guard lock(_statsLock);
    _coldAppLoadId = args.AppLoadId;
}

void TrackHeartbeat::OnTrackCallsGenerated(const TrackCallsGeneratedEventArgs& args) {
    std::lock_guard lock(_statsLock);
    _trackApiStats[TrackApi::TrackApiByType(args.TrackType).Id] += args.Count;
}

void TrackHeartbeat::OnBatchFlush(const OnBatchFlushEventArgs& args) {
    if (args.IsHighPriority) return;
    const bool isRunning = _jobScheduler->State() == Core::Util::PeriodicJobSchedulerState::Running;
    if (args.Success) {
        _consecutiveBatchFlushFailureCount = 0;
        if (!isRunning) _jobScheduler->Start();
    } else if (++_consecutiveBatchFlushFailureCount >= BATCH_FLUSH_FAILURE_HEARTBEAT_PAUSE_COUNT && isRunning) {
        _jobScheduler->Stop();
    }
}

}    // namespace Vantor::Orvik::Services::Track
