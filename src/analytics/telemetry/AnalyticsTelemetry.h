#pragma once
#include <map>

#include "analytics/hooks/AnalyticsHooks.h"
#include "analytics/state/ReportSchedule.h"
#include "analytics/state/SharedState.h"
#include "analytics/telemetry/AnalyticsTelemetryBase.h"
#include "analytics/telemetry/DurationHistogram.h"

namespace Vantor::Metrics::Analytics {

// There is no timer: a due report goes out with the next sample or outcome.
class AnalyticsTelemetry : public DefaultAnalyticsTelemetryBase {
public:
    using AnalyticsTelemetryBase::BeginRecordedEvent, AnalyticsTelemetryBase::OnRecordedEvent;

    static std::shared_ptr<AnalyticsTelemetry> Create(std::shared_ptr<SharedState> sharedState,
                                                      std::shared_ptr<AnalyticsHooks> hooks);

    std::string LogServiceUserData;    // for the measurements of the remote log's requests

    void Dispose() override;    // drops what isn't reported yet
    bool IsActive() const override { return !_disposed && _state->HasStarted; }
    bool BeginRecordedEvent(const std::string& eventName, const std::string& eventUserData,
                            RecordedEventId& eventId) override;
    bool EndRecordedEvent(RecordedEventId eventId) override;
    bool OnRecordedEvent(const std::string& eventName, const std::string& eventUserData,
                         engine::TimeSpan eventDuration) override;
    bool BeginCodeFlow(const std::string& codeFlowName, const std::string& codeFlowUserData,
                       CodeFlowId& codeFlowId) override;
    bool EndCodeFlowWithSuccess(CodeFlowId codeFlowId, const std::string& codeFlowSuccessInfo) override;
    bool EndCodeFlowWithFailure(CodeFlowId codeFlowId, const std::string& codeFlowErrorInfo) override;

    void BeginProcessing() override;
    void OnHeartBeat() override;
    void OnAppResumed() override;
    void OnAppPaused() override;

private:
    // What is measured, and the phase in which it began.
    struct Key {
        GamePhase Phase;
        std::string UserData, Name, NameUserData;
        friend auto operator<=>(const Key&, const Key&) = default;
    };
    struct OpenEvent {
        AnalyticsTelemetry::Key Key;
        engine::TimeSpan BeginTime, BackgroundedDuration{};
        std::optional<engine::TimeSpan> PausedAt{};
        engine::TimeSpan Duration() const;    // so far, in the foreground
    };
    struct OpenFlow {
        AnalyticsTelemetry::Key Key;
        engine::TimeSpan BeginTime;
    };
    struct Outcome {
        CodeFlowState State;
        std::string Info;
        std::int32_t Count;
    };

    AnalyticsTelemetry(std::shared_ptr<SharedState> sharedState, std::shared_ptr<AnalyticsHooks> hooks)
        : _state(std::move(sharedState)), _hooks(std::move(hooks)) {}

    const AnalyticsSettings& Settings() const { return *_state->Settings; }
    Key KeyNow(const std::string& name, const std::string& userData) const {
        return {_state->CurrentGamePhase, _state->CurrentUserData, name, userData};
    }
    bool CheckRunning(const char* operation) const;
    bool CheckRoomForEvents(std::size_t present) const;
    bool CheckRoomForFlows(std::size_t present) const;

    void Record(const Key& key, engine::TimeSpan duration);
    void AddSample(const Key& key, engine::TimeSpan duration);
    void DiscardOldEvents();
    void ReportEvent(const Key& key, DurationHistogram& samples) const;

    bool EndCodeFlow(CodeFlowId codeFlowId, CodeFlowState state, const std::string& info);
    void CountOutcome(const Key& key, CodeFlowState state, const std::string& info);
    void CountMissingFlows();
    void ReportFlowsIfDue();
    void ReportFlow(const Key& key, const std::vector<Outcome>& outcomes) const;

    Adapters::LogPerformanceBuilder BuilderFor(const Key& key, std::int64_t samples) const;
    static Track::Taxonomy TaxonomyFor(const Key& key, std::string statistic, std::int64_t samples);

    const std::shared_ptr<SharedState> _state;
    const std::shared_ptr<AnalyticsHooks> _hooks;
    bool _disposed = false;
    engine::TimeSpan _lastHeartBeat;

    RecordedEventId _nextEventId{RecordedEventId::FirstValidId};
    std::map<RecordedEventId, OpenEvent> _begunRecordedEvents;
    std::map<Key, DurationHistogram> _recordedEventSamples;
    ReportSchedule _eventReports;

    CodeFlowId _nextCodeFlowId{CodeFlowId::FirstValidId};
    std::map<CodeFlowId, OpenFlow> _begunCodeFlows;
    std::map<Key, std::vector<Outcome>> _codeFlowCounts;
    ReportSchedule _flowReports;

    engine::Subscription _onBeginLog, _onBeginLogBatch;
};

}    // namespace Vantor::Metrics::Analytics
