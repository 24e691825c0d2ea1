/*
 * Sorts frame times into histograms, one for each pair of game phase and user data, and from time
 * to time reduces them to an average, percentiles and a maximum. Add is the way in: it files the
 * frame under the phase and user data of the shared state, then asks the schedule whether a report
 * is due. A due report covers all histograms and empties them, so each report describes only the
 * frames since the one before.
 */
#include "analytics/service/FrameTimes.h"

#include <algorithm>
#include <numeric>

#include "analytics/adapters/LogServiceBase.h"
#include "engine/base/number_text.h"
#include "tracking/events/TelvoPerformanceEvents.h"

namespace Vantor::Metrics::Analytics {

// Rounded up, except that a frame which still reaches 60, 30 or 15 FPS counts as 16, 33 or 66 ms.
static double BucketOfFrame(double frameTimeInMs) {
    // 1000 / 60 is 16.67, so a frame of 16.5 ms lands in bucket 16, where rounding up would give
    // 17. One of 17.2 ms misses 60 FPS and goes to 18.
    for (const float period : {1000.f / 60, 1000.f / 30, 1000.f / 15})
        if (frameTimeInMs < period && frameTimeInMs > std::floor(period)) return std::floor(period);
    return std::ceil(frameTimeInMs);
}

void FrameTimes::FrameData::Add(double frameTimeInMs) {
    // The last bucket also takes every longer frame: with 250 buckets, 400 ms is counted at index
    // 249.
    std::uint16_t& own = Buckets[static_cast<std::size_t>(std::min(BucketOfFrame(frameTimeInMs), Buckets.size() - 1.))];
    // Halving all buckets keeps the proportions, and so the percentiles, roughly as they were. A
    // full bucket goes from 65535 to 32767 before this frame is added, and a bucket of 1 drops to
    // 0.
    if (own == UINT16_MAX)
        for (std::uint16_t& bucket : Buckets) bucket /= 2;
    ++own;
    // Kept apart from the buckets, so the maximum isn't cut off at the last one.
    MaxFrameTime = std::max(MaxFrameTime, static_cast<float>(frameTimeInMs));
}

std::int64_t FrameTimes::FrameData::Count() const {
    return std::accumulate(Buckets.begin(), Buckets.end(), std::int64_t{0});
}

// With 90 frames in bucket 16 and 10 in bucket 40, the sum is 1840 and the average 18, as the
// division is whole. p90 has rank 90 and stays in bucket 16; p95 has rank 95, of which 5 are left
// after that bucket, so it gives 40.
Statistics FrameTimes::FrameData::Calculate() const {
    const std::int64_t count = Count();
    std::int64_t sum = 0;
    for (std::size_t i = 0; i < Buckets.size(); ++i) sum += i * Buckets[i];
    const auto percentile = [&](int percent) {
        std::int64_t rank = std::max<std::int64_t>(count * percent / 100, 1);    // the first frame has rank 1
        std::size_t index = 0;
        // Ends inside the histogram because the rank is at most the count.
        for (; rank > Buckets[index]; ++index) rank -= Buckets[index];
        return static_cast<double>(index);
    };
    return MakeStatistics(sum / count, percentile, MaxFrameTime);
}

void FrameTimes::Add(double frameTimeInMs) {
    const AnalyticsSettings& settings = *_state->Settings;
    FrameData& data = _totalFrameTimes[_state->CurrentGamePhase][_state->CurrentUserData];
    data.Buckets.resize(settings.MaxFrameTimeStored);
    data.Add(frameTimeInMs);
    ++_numberOfSamples;
    _accumulatedFrameTime += frameTimeInMs;

    // The mean is taken over all phases since the last report. By default, low frame rates are
    // reported after 15 seconds instead of 60.
    const bool isSmooth = _accumulatedFrameTime / _numberOfSamples < settings.LowFrameRateInMs;
    if (!_reports.IsDue(_state->UtcNow(), isSmooth ? settings.SendFpsToBackendForHighFrameRatesTimeSpan
                                                   : settings.SendFpsToBackendForLowFrameRatesTimeSpan))
        return;
    for (auto& [phase, byUserData] : _totalFrameTimes)
        for (auto& [userData, frames] : byUserData) CalculateFrameTimesAndSend(phase, userData, frames);
    _numberOfSamples = 0;
    _accumulatedFrameTime = 0;
    _reports.Reported(_state->UtcNow(), settings.FrameRateLimiterMultiplier);
}

void FrameTimes::CalculateFrameTimesAndSend(GamePhase phase, const std::string& userData, FrameData& data) const {
    const std::int64_t count = data.Count();
    // Histograms stay in the map after a report, so a phase without new frames arrives here empty.
    // This also protects the division in Calculate.
    if (count == 0) return;
    const Statistics statistics = data.Calculate();
    const auto whole = [&](std::size_t i) { return engine::ToWhole<std::int64_t>(statistics[i]); };
    const auto category = [](std::size_t i) { return std::string("fps_") + StatisticNames[i]; };

    if (auto* log = _state->LogServiceFacade()) {
        Adapters::LogPerformanceBuilder builder;
        _state->FillBuilder(builder, phase, userData);
        builder.NumberOfSamples = static_cast<std::int32_t>(count);
        std::vector<Adapters::LogServiceBase::Figure> figures;
        for (std::size_t i = 0; i < statistics.size(); ++i) figures.push_back({category(i), statistics[i]});
        log->LogFigures(builder, figures);
    } else {
        for (std::size_t i = 0; i < statistics.size(); ++i)
            _state->CountInSession("performance", whole(i),
                                   {.Kingdom = i == 0 ? "fps" : category(i),
                                    .Phylum = SharedState::GetCurrentGamePhase(phase, userData),
                                    .Class = StatisticNames[i],
                                    .Family = std::to_string(count)});
    }

    // The event's enums have the same order as StatisticNames and GamePhase.
    using Performance = Track::TelvoGamePerformance;
    // These events are sent in either case, with the log facade or without it.
    for (std::size_t i = 0; i < statistics.size(); ++i) {
        Performance event;
        event.SetFpsCategory(static_cast<Performance::EFpsCategory>(i));
        event.SetFpsValue(std::to_string(whole(i)));
        event.SetGamePhase(static_cast<Performance::EGamePhase>(phase));
        event.SetUserData(userData);
        engine::ReportIfFails(_state->TrackService->LogEvent(event.ToTrackEvent()));
    }
    // The buckets are zeroed but keep their number.
    std::ranges::fill(data.Buckets, 0);
    data.MaxFrameTime = 0;
}

}    // namespace Vantor::Metrics::Analytics
