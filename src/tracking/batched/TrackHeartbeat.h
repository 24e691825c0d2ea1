#pragma once
#include <mutex>

#include "core_runtime/dispatch/PeriodicJobScheduler.h"
#include "sdk_services/common/ServiceClientBase.h"
#include "tracking/app_load/TrackHooks.h"
#include "tracking/calls/TrackServiceConstants.h"
#include "tracking/model/BatchedTrackServiceBase.h"

namespace Vantor::Orvik::Services::Track {

struct TrackHeartbeatSettings {
    engine::TimeSpan Interval = engine::TimeSpan::FromSeconds(TrackServiceConstants::TrackHeartbeatDefaultIntervalSecs);
    bool InitializeForServer = false;

    struct Builder;
};

struct TrackHeartbeatSettings::Builder : TrackHeartbeatSettings {
    Builder() = default;
    explicit Builder(const TrackHeartbeatSettings& settings) : TrackHeartbeatSettings(settings) {}
    std::shared_ptr<TrackHeartbeatSettings> Build() const;    // null, and reported, unless Interval is positive
};

class TrackHeartbeatBase {
public:
    virtual ~TrackHeartbeatBase() = default;
    virtual void Dispose() = 0;
};

// Reports once an interval how many calls of each kind were made, so the backend can tell how many got lost. Only a
// sample of the clients reports. It rests while the normal queue can't deliver.
class TrackHeartbeat : public TrackHeartbeatBase {
public:
    static constexpr const char* HEARTBEAT_APP_ID = "5005067";
    static constexpr std::int32_t CLIENT_SAMPLE_RATE = 1000, SERVER_SAMPLE_RATE = 1;
    static constexpr std::int32_t BATCH_FLUSH_FAILURE_HEARTBEAT_PAUSE_COUNT = 10;

    // Without a collaborator it reports that, and does nothing. Without settings it takes the default ones.
    TrackHeartbeat(std::shared_ptr<BatchedTrackServiceBase> batchedTrackService,
                   const std::shared_ptr<Core::Util::IHeartBeat>& heartBeat,
                   const std::shared_ptr<TrackHooksBase>& trackHooks,
                   std::shared_ptr<Common::ServiceClientBase> serviceClient,
                   const std::shared_ptr<const TrackHeartbeatSettings>& settings = {});

    Core::Util::PeriodicJobSchedulerBase* JobScheduler() const { return _jobScheduler.get(); }
    const TrackHeartbeatSettings& Settings() const { return _settings; }
    std::int32_t SampleRate() const { return _settings.InitializeForServer ? SERVER_SAMPLE_RATE : CLIENT_SAMPLE_RATE; }
    void Dispose() override;

private:
    void Heartbeat();
    bool IsInSample() const;
    std::optional<CountArgs> TakeReport();    // none outside the sample; the counts begin anew either way
    void OnAppLoadIdInitialized(const AppLoadIdInitializedEventArgs& args);
    void OnTrackCallsGenerated(const TrackCallsGeneratedEventArgs& args);
    void OnBatchFlush(const OnBatchFlushEventArgs& args);

    const std::shared_ptr<BatchedTrackServiceBase> _batchedTrackService;
    const std::shared_ptr<Common::ServiceClientBase> _serviceClient;
    const TrackHeartbeatSettings _settings;
    std::unique_ptr<Core::Util::PeriodicJobSchedulerBase> _jobScheduler;
    std::atomic<std::int32_t> _consecutiveBatchFlushFailureCount = 0;

    std::mutex _statsLock;    // for the counts below; not held while logging, which counts the report itself
    std::array<std::int32_t, TrackApi::KindCount> _trackApiStats{};    // by the id of the kind
    std::int64_t _sequenceId = 0;
    OptionalLong _coldAppLoadId;

    engine::Subscriptions _subscriptions;
};

}    // namespace Vantor::Orvik::Services::Track
