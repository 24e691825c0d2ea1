#pragma once
#include <set>

#include "core_runtime/net/NetStatusBase.h"
#include "tracking/app_load/TrackAppLoadIdProvider.h"
#include "tracking/app_load/TrackAppTransparencyProvider.h"
#include "tracking/batched/FloodWindow.h"
#include "tracking/batched/TrackQueue.h"
#include "tracking/model/BatchedTrackServiceBase.h"
#include "tracking/model/BatchedTrackSettings.h"

namespace Vantor::Orvik::Services::Track {

// The front through which all tracking passes. It numbers each event, queues and stores it by priority, and answers at
// once; the queues go out in batches through the inner service. Made with std::make_shared. Any thread may log; batches
// leave on the heartbeat's thread.
class BatchedTrackService : public BatchedTrackServiceBase, public std::enable_shared_from_this<BatchedTrackService> {
public:
    struct Setup {
        std::shared_ptr<TrackServiceBase> TrackService;    // posts the batches
        std::shared_ptr<Common::ServiceClientBase> ServiceClient;
        std::shared_ptr<Core::Net::NetStatusBase> NetStatus;
        std::shared_ptr<Core::Util::IHeartBeat> HeartBeat;
        std::shared_ptr<BatchedTrackSettings> Settings;
        std::shared_ptr<IBatchedTrackStorage> NormalPriorityStorage{}, HighPriorityStorage{};    // none: in memory only
        std::function<bool(const TrackCallBase&)> CheckHighPriority{};                           // null: always false
        std::shared_ptr<TrackAppLoadIdProviderBase> AppLoadIdProvider;
        std::shared_ptr<TrackHooks> Hooks;
        std::shared_ptr<TrackAppTransparencyProviderBase> AppTransparencyProvider;
    };
    explicit BatchedTrackService(Setup setup);    // without a collaborator it reports that, and is disposed at once
    ~BatchedTrackService() override { BatchedTrackService::Dispose(); }

    // The two calls about a message wait for a sign-in, as they name the player.
    engine::Task<Result<>> LogCall(const TrackCallArgs& call) override;
    engine::Task<Result<TrackEventError>> LogEvent(std::shared_ptr<TrackEventBase> trackEvent) override;
    engine::Task<LogEventsOutcome> LogEvents(const TrackEventList& trackEvents) override;
    engine::Task<LogBatchOutcome> LogBatch(const TrackCallList& trackCalls) override;
    engine::Task<TrackMultiResult> LogMulti(const TrackCallList& trackCalls) override;
    engine::Task<TrackMultiResult> LogMultiCount(const TrackCallList& trackCalls) override {
        return LogMulti(trackCalls);
    }
    engine::Task<Result<>> LogWindowsAdTracking() override;

    engine::Task<SendKeyResult> BuildSendKey(const BuildSendKeyArgs& args) override;
    engine::Task<SendKeyResult> RebuildSendKey(const RebuildSendKeyArgs& args) override;
    engine::Task<AnalyticsFlowResult> GetAnalyticsFlow(const std::string& appId) override;
    engine::Task<AnalyticsFlowResult> GetSandboxAndAnalyticsFlow(const std::string& appId) override;

    std::shared_ptr<TrackCallFactoryBase> GetTrackCallFactory() override;
    OptionalLong AppLoadId() override;
    OptionalLong CurrentAppLoadId() override;
    OptionalLong InitializeAppLoadId(std::string_view action = DeprecatedApiAction,
                                     bool analyticsTriggered = false) override;
    OptionalLong RefreshAppLoadId(std::string_view action = DeprecatedApiAction,
                                  bool analyticsTriggered = false) override;
    OptionalText CurrentKesh() const override;
    OptionalText CurrentPlayerId() const override;

    void SendImmediately() override;
    void PauseBatchers() override;
    void ResumeBatchers() override;
    void Dispose() override;    // sends nothing more; what is stored comes back at the next start

private:
    using Event = std::shared_ptr<TrackEventBase>;
    using Jobs = std::vector<TrackQueue::EventBatcher::CancelableJob>;
    using BatchDone = std::function<void(Core::Util::BatchRetryType)>;

    // The operations, in BatchedTrackService.cpp.
    bool IsLive() const;    // false once disposed, which it reports
    template <class Operation> auto Guarded(Operation operation);
    template <class Args> engine::Task<Result<>> QueueWhenReady(const Args& args);
    engine::Task<Result<>> Queue(const TrackCallArgs& args);

    // Into the queues, in BatchedTrackServiceAdding.cpp.
    TrackQueue& QueueOf(const TrackEventBase& event);
    bool AddTrackCall(const std::shared_ptr<TrackCallBase>& call);    // false for an invalid one
    void AddTrackEvent(const Event& trackEventBase, bool newCall = true);
    void Stamp(TrackEvent& event, TrackQueue& queue);
    void WritePlayerIdIfSet(JsonFragment& data) const;
    void HandleTrackEventsLoaded(const TrackEventEventArgs& loaded);
    bool IsLoadedForTheFirstTime(const TrackEventBase& event);
    void ReportDrop(const Event& event, const TrackDroppedEventArgs& drop) const;

    // Out of the queues, in BatchedTrackServiceSending.cpp.
    bool CanPost() const;
    void Tick();
    void HandleOnBeforeBatch(const TrackQueue& queue, Jobs& jobs);
    void HandleOnJobDropped(TrackQueue& queue, const TrackQueue::EventBatcher::JobDroppedEventArgs& dropped);
    void SendTrackBatch(TrackQueue& queue, const TrackEventList& events, const BatchDone& done);
    void CompleteBatch(TrackQueue& queue, const TrackEventList& events, Core::Util::BatchRetryType retry,
                       const BatchDone& done);
    void RaiseOnBatchFlush(const TrackQueue& queue, bool success);

    const Setup _setup;
    std::atomic<bool> _disposed = false;
    std::atomic<bool> _isSessionExpired = false;    // until the next sign-in
    FloodWindow _batchFloodWindow, _callSentFloodWindow, _callQueuedFloodWindow;
    TrackQueue _normal, _high;

    std::mutex _loadedMutex;
    std::set<std::pair<std::string, std::int32_t>> _loadedPositions;

    engine::Subscriptions _subscriptions;
};

}    // namespace Vantor::Orvik::Services::Track
