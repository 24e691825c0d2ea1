/*
 * Measures how long named events take and how named code flows end. Each Begin method stores an
 * open entry and hands out its id; the matching End method takes the entry out, adds it to the
 * samples or counts of its key and raises a hook. Reports have no timer of their own: they go out
 * during these calls, or during a heartbeat for missing flows, when their schedule is due. The
 * heartbeat also clears entries left open too long. BeginProcessing has to come first, as it
 * starts both schedules.
 */
#include "analytics/telemetry/AnalyticsTelemetry.h"

#include "analytics/adapters/LogServiceBase.h"
#include "analytics/telemetry/AnalyticsTelemetryWrapper.h"
#include "engine/base/clock.h"
#include "engine/base/number_text.h"

namespace Vantor::Metrics::Analytics {

using engine::TimeSpan;

static TimeSpan ElapsedTime() { return engine::clock.RealSpan(); }

// Hands out the current id and moves on to the next, stepping over the invalid one. After such a
// restart an id may repeat, and insert_or_assign in the Begin methods then replaces an entry still
// open under it.
template <class Id> static Id TakeId(Id& next) {
    const Id taken = next;
    if (++next.Id == Id::InvalidId) next.Id = Id::FirstValidId;
    return taken;
}

static std::string NameOf(CodeFlowState state) {
    return state == CodeFlowState::Success ? "Success" : state == CodeFlowState::Failure ? "Failure" : "Missing";
}

std::shared_ptr<AnalyticsTelemetry> AnalyticsTelemetry::Create(std::shared_ptr<SharedState> sharedState,
                                                               std::shared_ptr<AnalyticsHooks> hooks) {
    const std::shared_ptr<AnalyticsTelemetry> made(new AnalyticsTelemetry(std::move(sharedState), std::move(hooks)));
    auto* log = made->_state->LogServiceFacade();
    if (!log || !made->Settings().LogServiceAnalyticsRequired) return made;

    // The handler holds a weak pointer, so the subscription doesn't keep the telemetry alive, and
    // a request that comes after its end is ignored. The pointer needs a finished shared object,
    // hence a factory instead of work in the constructor.
    const auto measure = [weak = std::weak_ptr(made)](const auto& request) {
        if (const auto self = weak.lock())
            engine::ReportIfFails(AnalyticsTelemetryWrapper(self, self->LogServiceUserData)
                                      .WrapWithTelemetry(request.MethodName, request.LogTask));
    };
    made->_onBeginLog = log->BeginLog.Subscribe(measure);
    made->_onBeginLogBatch = log->BeginLogBatch.Subscribe(measure);
    return made;
}

void AnalyticsTelemetry::Dispose() {
    if (std::exchange(_disposed, true)) return;
    if (auto* log = _state->LogServiceFacade()) log->ClearTelemetryEvents();
    _onBeginLog.Cancel();
    _onBeginLogBatch.Cancel();
}

bool AnalyticsTelemetry::CheckRunning(const char* operation) const {
    return AllPass(
        {Preconditions::False(_disposed, "AnalyticsTelemetry was already disposed when calling {0}()", operation),
         _state->CheckStarted()});
}

bool AnalyticsTelemetry::CheckRoomForEvents(std::size_t present) const {
    const int limit = Settings().TelemetryRecordEventLimit;
    // With a limit of 500, the check passes at 499 entries and fails at 500. cmp_less keeps the
    // sign: a plain < would turn a limit of -1 into a huge number and let everything in.
    return Preconditions::True(std::cmp_less(present, limit), "The TelemetryRecordEventLimit of {0} has been reached",
                               limit);
}

bool AnalyticsTelemetry::CheckRoomForFlows(std::size_t present) const {
    const int limit = Settings().TelemetryCodeFlowLimit;
    return Preconditions::True(std::cmp_less(present, limit), "The TelemetryCodeFlowLimit of {0} has been reached",
                               limit);
}

// A schedule that wasn't started has a limiter of 0, which multiplying never raises, so each
// sample would be reported at once.
void AnalyticsTelemetry::BeginProcessing() {
    _eventReports.Start(_state->UtcNow());
    _flowReports.Start(_state->UtcNow());
}

void AnalyticsTelemetry::OnHeartBeat() {
    if (ElapsedTime() - _lastHeartBeat < Settings().TelemetryHeartBeatPeriod) return;
    _lastHeartBeat = ElapsedTime();
    // An exception in the first step skips the second until the next heartbeat, but doesn't reach
    // the caller.
    Guarded([this] {
        DiscardOldEvents();
        CountMissingFlows();
    });
}

void AnalyticsTelemetry::OnAppPaused() {
    for (auto& [id, event] : _begunRecordedEvents) event.PausedAt = ElapsedTime();
}

// An event without PausedAt began in the background, and has been there since.
void AnalyticsTelemetry::OnAppResumed() {
    // An event begun at 10 s, paused at 12 s and resumed at 20 s gets 8 s of background time. If
    // it ends at 25 s, its duration is 25 - 10 - 8 = 7 s.
    for (auto& [id, event] : _begunRecordedEvents) {
        const TimeSpan since = std::exchange(event.PausedAt, {}).value_or(event.BeginTime);
        event.BackgroundedDuration = event.BackgroundedDuration + (ElapsedTime() - since);
    }
}

// --- recorded events

TimeSpan AnalyticsTelemetry::OpenEvent::Duration() const { return ElapsedTime() - BeginTime - BackgroundedDuration; }

bool AnalyticsTelemetry::BeginRecordedEvent(const std::string& eventName, const std::string& eventUserData,
                                            RecordedEventId& eventId) {
    // Reset first, so a refused call doesn't leave an old id with the caller.
    eventId = {};
    if (!AllPass({CheckRunning("BeginRecordedEvent"),
                  Preconditions::NotNullOrEmpty(eventName, "EventName can't be null or empty."),
                  CheckRoomForEvents(_begunRecordedEvents.size())}))
        return false;
    eventId = TakeId(_nextEventId);
    // The key is made at the beginning, so an event that ends in another phase is still filed
    // under the one it began in.
    _begunRecordedEvents.insert_or_assign(eventId, OpenEvent{KeyNow(eventName, eventUserData), ElapsedTime()});
    return true;
}

bool AnalyticsTelemetry::EndRecordedEvent(RecordedEventId eventId) {
    if (!CheckRunning("EndRecordedEvent")) return false;
    // Taking the entry out makes a second end with the same id fail, and leaves the map free for
    // whatever a hook may begin or end.
    const auto ended = _begunRecordedEvents.extract(eventId);
    return Preconditions::False(ended.empty(), "Analytics Telemetry: EndRecordedEvent('unknown')") &&
           Guarded([&] { Record(ended.mapped().Key, ended.mapped().Duration()); });
}

// For a duration the caller has measured: there is no open entry, and no background time is
// subtracted.
bool AnalyticsTelemetry::OnRecordedEvent(const std::string& eventName, const std::string& eventUserData,
                                         TimeSpan eventDuration) {
    return CheckRunning("OnRecordedEvent") && Guarded([&] { Record(KeyNow(eventName, eventUserData), eventDuration); });
}

void AnalyticsTelemetry::Record(const Key& key, TimeSpan duration) {
    if (CheckRoomForEvents(_recordedEventSamples.size())) AddSample(key, duration);
    // Raised even when there was no room for the sample.
    _hooks->RaiseRecordedEvent(key.Phase, key.UserData, key.Name, key.NameUserData, duration);
}

void AnalyticsTelemetry::AddSample(const Key& key, TimeSpan duration) {
    const AnalyticsSettings& settings = Settings();
    // try_emplace only builds a histogram for a key that has none; a known key keeps its own and
    // just gets the sample.
    _recordedEventSamples
        .try_emplace(key, settings.MaxRecordedEventTime.TotalMilliseconds(), settings.RecordedEventTimePowerBase)
        .first->second.Add(duration.TotalMilliseconds());
    if (!_eventReports.IsDue(_state->UtcNow(), settings.SendRecordedEventEveryTimeSpan)) return;
    // First, as the report's own request is measured too, and may call this function again.
    _eventReports.Reported(_state->UtcNow(), settings.SentRecordedEventLimiterMultiplier);
    for (auto& [reported, samples] : _recordedEventSamples) ReportEvent(reported, samples);
}

void AnalyticsTelemetry::ReportEvent(const Key& key, DurationHistogram& samples) const {
    const std::int64_t count = samples.Count();
    if (count == 0) return;
    const Statistics statistics = samples.Calculate();
    // Cleared before anything is sent, because the log request is measured too and may add a
    // sample to this histogram. Clearing it afterwards would lose that sample.
    samples.Clear();
    if (auto* log = _state->LogServiceFacade()) {
        std::vector<Adapters::LogServiceBase::Figure> figures;
        for (std::size_t i = 0; i < statistics.size(); ++i)
            figures.push_back({"event_" + key.Name + "_" + StatisticNames[i], statistics[i]});
        // Leaves the method, so the figures go either to the log or to tracking, not to both.
        return log->LogFigures(BuilderFor(key, count), figures);
    }
    for (std::size_t i = 0; i < statistics.size(); ++i)
        _state->CountInSession("event", engine::ToWhole<std::int64_t>(statistics[i]),
                               TaxonomyFor(key, StatisticNames[i], count));
}

// Age is the duration without background time: with the default of 5 minutes, an event begun 7
// minutes ago that spent 3 of them in the background stays. The hooks are raised only after the
// erasing, since one that begins or ends an event would change the map in the middle of it. A
// discarded event adds no sample.
void AnalyticsTelemetry::DiscardOldEvents() {
    std::vector<Key> discarded;
    std::erase_if(_begunRecordedEvents, [&](const auto& open) {
        const bool isOld = open.second.Duration() >= Settings().DiscardRecordedEventTimeSpan;
        if (isOld) discarded.push_back(open.second.Key);
        return isOld;
    });
    for (const Key& key : discarded)
        _hooks->RaiseDiscardedRecordedEvent(key.Phase, key.UserData, key.Name, key.NameUserData);
}

// --- code flows

bool AnalyticsTelemetry::BeginCodeFlow(const std::string& codeFlowName, const std::string& codeFlowUserData,
                                       CodeFlowId& codeFlowId) {
    codeFlowId = {};
    if (!AllPass({CheckRunning("BeginCodeFlow"),
                  Preconditions::NotNullOrEmpty(codeFlowName, "CodeFlowName can't be null or empty."),
                  CheckRoomForFlows(_begunCodeFlows.size())}))
        return false;
    codeFlowId = TakeId(_nextCodeFlowId);
    _begunCodeFlows.insert_or_assign(codeFlowId, OpenFlow{KeyNow(codeFlowName, codeFlowUserData), ElapsedTime()});
    return true;
}

bool AnalyticsTelemetry::EndCodeFlowWithSuccess(CodeFlowId codeFlowId, const std::string& codeFlowSuccessInfo) {
    return EndCodeFlow(codeFlowId, CodeFlowState::Success, codeFlowSuccessInfo);
}

bool AnalyticsTelemetry::EndCodeFlowWithFailure(CodeFlowId codeFlowId, const std::string& codeFlowErrorInfo) {
    // Checked before the flow is taken out, so a failure without a text leaves the flow open, to
    // be ended properly or counted as missing.
    return Preconditions::NotNullOrEmpty(codeFlowErrorInfo, "CodeFlowError can't be null or empty.") &&
           EndCodeFlow(codeFlowId, CodeFlowState::Failure, codeFlowErrorInfo);
}

bool AnalyticsTelemetry::EndCodeFlow(CodeFlowId codeFlowId, CodeFlowState state, const std::string& info) {
    if (!CheckRunning("EndCodeFlow")) return false;
    const auto ended = _begunCodeFlows.extract(codeFlowId);
    // An unknown id only answers false, without a report as for events: the heartbeat may already
    // have counted the flow as missing.
    return !ended.empty() && Guarded([&] {
        const Key& key = ended.mapped().Key;
        CountOutcome(key, state, info);
        ReportFlowsIfDue();    // also when _codeFlowCounts is full, as only a report empties it
        _hooks->RaiseCodeFlow(key.Phase, key.UserData, key.Name, key.NameUserData, state, info);
    });
}

void AnalyticsTelemetry::CountOutcome(const Key& key, CodeFlowState state, const std::string& info) {
    if (!CheckRoomForFlows(_codeFlowCounts.size())) return;
    std::vector<Outcome>& outcomes = _codeFlowCounts[key];
    // Outcomes are the same only if both state and info match. Two successes without info and one
    // failure with "timeout" make two entries, with counts 2 and 1.
    const auto same = std::ranges::find_if(
        outcomes, [&](const Outcome& known) { return known.State == state && known.Info == info; });
    if (same == outcomes.end()) outcomes.push_back({state, info, 1});
    else ++same->Count;
}

void AnalyticsTelemetry::CountMissingFlows() {
    std::vector<Key> missing;
    std::erase_if(_begunCodeFlows, [&](const auto& open) {
        // Unlike the age of an event, this includes time in the background.
        const bool isOld = ElapsedTime() - open.second.BeginTime >= Settings().MissingCodeFlowTimeSpan;
        if (isOld) missing.push_back(open.second.Key);
        return isOld;
    });
    for (const Key& key : missing) {
        CountOutcome(key, CodeFlowState::Missing, "");
        // Reports once, after the last flow has been counted, so that one report holds all that
        // went missing in this heartbeat. The comparison is by address and needs key to stay a
        // reference; a copy would never match.
        if (&key == &missing.back()) ReportFlowsIfDue();
        _hooks->RaiseMissingCodeFlow(key.Phase, key.UserData, key.Name, key.NameUserData);
    }
}

void AnalyticsTelemetry::ReportFlowsIfDue() {
    if (!_flowReports.IsDue(_state->UtcNow(), Settings().SendCodeFlowEveryTimeSpan)) return;
    _flowReports.Reported(_state->UtcNow(), Settings().SentCodeFlowLimiterMultiplier);
    // The counts are emptied before sending, so a flow that ends while the report goes out is kept
    // for the next one.
    for (const auto& [key, outcomes] : std::exchange(_codeFlowCounts, {})) ReportFlow(key, outcomes);
}

void AnalyticsTelemetry::ReportFlow(const Key& key, const std::vector<Outcome>& outcomes) const {
    std::int64_t sum = 0;
    // The total goes out with each count, so shares can be worked out: 8 successes and 2 failures
    // are sent as 8 of 10 and 2 of 10.
    for (const Outcome& outcome : outcomes) sum += outcome.Count;
    if (auto* log = _state->LogServiceFacade()) {
        std::vector<Adapters::LogServiceBase::Figure> figures;
        for (const auto& [state, info, count] : outcomes)
            figures.push_back({"codeFlow_" + key.Name + "_" + NameOf(state) + "_" + info, static_cast<double>(count)});
        return log->LogFigures(BuilderFor(key, sum), figures);
    }
    for (const auto& [state, info, count] : outcomes)
        _state->CountInSession("code_flow", count,
                               TaxonomyFor(key, NameOf(state) + (info.empty() ? "" : "_" + info), sum));
}

// --- both kinds of report

// The remote log gets the phase of the moment, not that of the key.
Adapters::LogPerformanceBuilder AnalyticsTelemetry::BuilderFor(const Key& key, std::int64_t samples) const {
    Adapters::LogPerformanceBuilder builder;
    _state->FillBuilder(builder);
    // A phase of "InLoading-rooms" and the name's user data "eu" give "InLoading-rooms-eu".
    if (!key.NameUserData.empty()) builder.GamePhase += "-" + key.NameUserData;
    builder.NumberOfSamples = static_cast<std::int32_t>(samples);
    return builder;
}

// Takes the phase from the key, so the count is filed under the phase in which the event or flow
// was recorded. Genus stays unset when the name has no user data.
Track::Taxonomy AnalyticsTelemetry::TaxonomyFor(const Key& key, std::string statistic, std::int64_t samples) {
    return {.Kingdom = key.Name,
            .Phylum = SharedState::GetCurrentGamePhase(key.Phase, key.UserData),
            .Class = std::move(statistic),
            .Family = std::to_string(samples),
            .Genus = key.NameUserData.empty() ? Track::OptionalText() : key.NameUserData};
}

}    // namespace Vantor::Metrics::Analytics
