#pragma once
#include "engine/async/task.h"
#include "tracking/calls/TrackCallFactory.h"
#include "tracking/model/TrackEvent.h"
#include "tracking/model/TrackResults.h"

namespace Vantor::Orvik::Services::Track {

// How everybody tracks. The container's instance is the batched service, whose answers say that a call was accepted,
// not that it was delivered. Who doesn't wait for one writes engine::ReportIfFails(track.LogCount({...})).
class TrackServiceBase {
public:
    static constexpr std::string_view DeprecatedApiAction = "DeprecatedAPI";

    virtual ~TrackServiceBase() = default;

    virtual engine::Task<Result<>> LogCall(const TrackCallArgs& call) = 0;
#define LOG_CALL(Name, Write) \
    engine::Task<Result<>> Log##Name(const Name##Args& args) { return LogCall(args); }
    TRACK_CALLS(LOG_CALL)
#undef LOG_CALL

    virtual engine::Task<Result<TrackEventError>> LogEvent(std::shared_ptr<TrackEventBase> trackEvent) = 0;
    virtual engine::Task<LogEventsOutcome> LogEvents(const TrackEventList& trackEvents) = 0;
    virtual engine::Task<LogBatchOutcome> LogBatch(const TrackCallList& trackCalls) = 0;
    virtual engine::Task<TrackMultiResult> LogMulti(const TrackCallList& trackCalls) = 0;
    virtual engine::Task<TrackMultiResult> LogMultiCount(const TrackCallList& trackCalls) = 0;
    virtual void SendImmediately() = 0;

    // These ask the backend, and are never queued.
    virtual engine::Task<SendKeyResult> BuildSendKey(const BuildSendKeyArgs& args) = 0;
    virtual engine::Task<SendKeyResult> RebuildSendKey(const RebuildSendKeyArgs& args) = 0;
    virtual engine::Task<AnalyticsFlowResult> GetAnalyticsFlow(const std::string& appId) = 0;
    virtual engine::Task<AnalyticsFlowResult> GetSandboxAndAnalyticsFlow(const std::string& appId) = 0;

    // For ad tracking on other platforms: here these succeed at once and do nothing.
    virtual engine::Task<Result<>> LogConversionValue(std::int32_t value);
    virtual engine::Task<Result<>> LogIosAppTrackingTransparencyConsent(std::string_view attAuthStatus,
                                                                        std::string_view attSurface);
    virtual engine::Task<Result<>> LogIosAppTrackingTransparencyConsent(std::string_view attSurface);
    virtual engine::Task<Result<>> LogIosAdNetworkAttributionRegistration();
    virtual engine::Task<Result<>> LogWindowsAdTracking();

    virtual std::shared_ptr<TrackCallFactoryBase> GetTrackCallFactory() = 0;

    // The id of the cold start, and the one that events carry now. The first use makes the id.
    virtual OptionalLong AppLoadId() = 0;
    virtual OptionalLong CurrentAppLoadId() = 0;
    virtual OptionalLong InitializeAppLoadId(std::string_view action = DeprecatedApiAction,
                                             bool analyticsTriggered = false) = 0;
    virtual OptionalLong RefreshAppLoadId(std::string_view action = DeprecatedApiAction,
                                          bool analyticsTriggered = false) = 0;

    // None without a session.
    virtual OptionalText CurrentKesh() const = 0;
    virtual OptionalText CurrentPlayerId() const = 0;

    bool IsThisDraft4Strategy() const { return _isThisDraft4Strategy; }

protected:
    static const engine::Task<Result<>>& SuccessTask();    // one for all callers

    bool _isThisDraft4Strategy = false;
};

}    // namespace Vantor::Orvik::Services::Track
