#pragma once
#include "tracking/app_load/TrackAppLoadIdProvider.h"
#include "tracking/transport/StandardPropsStrategy.h"

namespace Vantor::Orvik::Services::Track {

// The track service that talks to the backend: every operation is one request, and nothing is tried again. Any thread
// may call it; answers come on the service client's thread.
class TrackServiceJson : public TrackServiceBase {
public:
    struct Setup {
        std::shared_ptr<Common::ServiceClientBase> ServiceClient;
        std::shared_ptr<TrackAppLoadIdProviderBase> AppLoadIdProvider;
        std::shared_ptr<TrackHooks> Hooks;
        std::shared_ptr<Core::Platform::DeviceInfoBase> DeviceInfo = Core::Platform::DeviceInfo::Instance();
        std::shared_ptr<StandardPropsStrategyBase> StandardPropsStrategy{};    // none: Draft5
    };
    explicit TrackServiceJson(Setup setup);    // without a collaborator it reports that, and every request fails

    engine::Task<Result<>> LogCall(const TrackCallArgs& call) override;

    // Items without a batch position get one, and keep it for another attempt.
    engine::Task<Result<TrackEventError>> LogEvent(std::shared_ptr<TrackEventBase> trackEvent) override;
    engine::Task<LogEventsOutcome> LogEvents(const TrackEventList& trackEvents) override;
    engine::Task<LogBatchOutcome> LogBatch(const TrackCallList& trackCalls) override;
    engine::Task<TrackMultiResult> LogMulti(const TrackCallList& trackCalls) override;
    engine::Task<TrackMultiResult> LogMultiCount(const TrackCallList& trackCalls) override;
    void SendImmediately() override {}

    engine::Task<SendKeyResult> BuildSendKey(const BuildSendKeyArgs& args) override;
    engine::Task<SendKeyResult> RebuildSendKey(const RebuildSendKeyArgs& args) override;
    engine::Task<AnalyticsFlowResult> GetAnalyticsFlow(const std::string& appId) override;
    engine::Task<AnalyticsFlowResult> GetSandboxAndAnalyticsFlow(const std::string& appId) override;

    std::shared_ptr<TrackCallFactoryBase> GetTrackCallFactory() override { return _trackCallFactory; }
    OptionalLong AppLoadId() override;
    OptionalLong CurrentAppLoadId() override;
    OptionalLong InitializeAppLoadId(std::string_view action = DeprecatedApiAction,
                                     bool analyticsTriggered = false) override;
    OptionalLong RefreshAppLoadId(std::string_view action = DeprecatedApiAction,
                                  bool analyticsTriggered = false) override;
    OptionalText CurrentKesh() const override;
    OptionalText CurrentPlayerId() const override;

private:
    static constexpr const char *ServiceExceptionText = "Exception has been thrown in TrackServiceJson.",
                                *NoSessionText = "serviceClient.Session must be set";

    // Runs `request`; when that throws, or the service is unusable, the answer is what `fail` gives.
    template <class Request, class Fail> auto Guarded(Request request, Fail fail) const {
        try {
            if (!_isUsable) throw std::logic_error("TrackServiceJson lacks a collaborator.");
            return request();
        } catch (...) { return decltype(request())::From(fail()); }
    }

    // Ends the open object of the body with the app-load id, and posts it.
    engine::Task<Common::TextResult> Post(const std::string& path, JsonFragment& body);

    bool HasSession() const;    // false without a session, which it reports
    bool PassesOwnChecks(const TrackCallArgs& call) const;
    engine::Task<Result<>> SendCall(const TrackCallArgs& call);
    bool WriteIdentity(JsonFragment& body, const TrackApi& api) const;
    void WriteOwnIds(JsonFragment& body, std::initializer_list<std::string_view> keys) const;
    engine::Task<SendKeyResult> RequestSendKey(const std::string& path, const std::string& operation,
                                               const std::function<bool(JsonFragment&)>& write);
    engine::Task<AnalyticsFlowResult> RequestAnalyticsFlow(const std::string& path, const std::string& appId);

    void CountGenerated(const TrackCallBase& call) const;
    engine::Task<TrackMultiResult> SendMulti(const std::string& path, std::string_view listKey,
                                             const std::function<void(JsonFragment&)>& writeRecords);
    engine::Task<LogBatchOutcome> SendBatch(const TrackCallList& trackCalls);
    engine::Task<LogEventsOutcome> SendEvents(const TrackEventList& trackEvents);

    Setup _setup;
    bool _isUsable;
    const std::shared_ptr<TrackCallFactoryBase> _trackCallFactory = std::make_shared<JsonTrackCallFactory>();
};

}    // namespace Vantor::Orvik::Services::Track
