#pragma once
#include <map>
#include <vector>

#include "analytics/state/ReportSchedule.h"
#include "analytics/state/SharedState.h"
#include "analytics/state/Statistics.h"

namespace Vantor::Metrics::Analytics {

// How smoothly the game runs: a histogram of frame times for each phase, reported ever more rarely.
class FrameTimes {
public:
    explicit FrameTimes(std::shared_ptr<const SharedState> state) : _state(std::move(state)) {}

    void Start(engine::DateTime now) { _reports.Start(now); }
    void Add(double frameTimeInMs);    // to the current phase; reports all phases when that is due

private:
    struct FrameData {
        std::vector<std::uint16_t> Buckets;    // of a millisecond each
        float MaxFrameTime = 0;

        void Add(double frameTimeInMs);
        std::int64_t Count() const;
        Statistics Calculate() const;    // needs a frame
    };
    void CalculateFrameTimesAndSend(GamePhase phase, const std::string& userData, FrameData& data) const;

    const std::shared_ptr<const SharedState> _state;
    std::map<GamePhase, std::map<std::string, FrameData>> _totalFrameTimes;    // by phase and user data
    std::int64_t _numberOfSamples = 0;                                         // since the last report
    double _accumulatedFrameTime = 0;
    ReportSchedule _reports;
};

}    // namespace Vantor::Metrics::Analytics
