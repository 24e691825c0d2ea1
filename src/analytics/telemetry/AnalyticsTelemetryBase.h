#pragma once
#include <compare>
#include <cstdint>
#include <string>

#include "engine/base/date_time.h"

namespace Vantor::Metrics::Analytics {

template <class Kind> struct TelemetryId {
    static constexpr std::uint32_t InvalidId = 0, FirstValidId = 1;
    std::uint32_t Id = InvalidId;
    friend auto operator<=>(TelemetryId, TelemetryId) = default;
};
using RecordedEventId = TelemetryId<struct OfRecordedEvent>;
using CodeFlowId = TelemetryId<struct OfCodeFlow>;

// Measures the client's own operations, and reports them in sums: how long they take (recorded events), and how they
// end (code flows). Every answer says whether the call took effect. Main thread only.
class AnalyticsTelemetryBase {
public:
    virtual ~AnalyticsTelemetryBase() = default;
    virtual void Dispose() = 0;
    virtual bool IsActive() const = 0;

    bool BeginRecordedEvent(const std::string& eventName, RecordedEventId& eventId) {
        return BeginRecordedEvent(eventName, "", eventId);
    }
    virtual bool BeginRecordedEvent(const std::string& eventName, const std::string& eventUserData,
                                    RecordedEventId& eventId) = 0;
    virtual bool EndRecordedEvent(RecordedEventId eventId) = 0;
    bool OnRecordedEvent(const std::string& eventName, engine::TimeSpan eventDuration) {
        return OnRecordedEvent(eventName, "", eventDuration);
    }
    virtual bool OnRecordedEvent(const std::string& eventName, const std::string& eventUserData,
                                 engine::TimeSpan eventDuration) = 0;

    virtual bool BeginCodeFlow(const std::string& codeFlowName, const std::string& codeFlowUserData,
                               CodeFlowId& codeFlowId) = 0;
    virtual bool EndCodeFlowWithSuccess(CodeFlowId codeFlowId, const std::string& codeFlowSuccessInfo) = 0;
    virtual bool EndCodeFlowWithFailure(CodeFlowId codeFlowId, const std::string& codeFlowErrorInfo) = 0;
};

// Adds what the analytics service calls.
class DefaultAnalyticsTelemetryBase : public AnalyticsTelemetryBase {
public:
    virtual void BeginProcessing() = 0;
    virtual void OnHeartBeat() = 0;
    virtual void OnAppResumed() = 0;
    virtual void OnAppPaused() = 0;
};

}    // namespace Vantor::Metrics::Analytics
