#pragma once
#include "engine/base/date_time.h"

namespace Vantor::Metrics::Analytics {

// When the next report of statistics is due. Each one multiplies the wait, so a long session sends few.
class ReportSchedule {
public:
    void Start(engine::DateTime now) { _lastReport = now, _limiter = 1; }
    bool IsDue(engine::DateTime now, engine::TimeSpan interval) const {
        return static_cast<float>((now - _lastReport).Ticks()) >= static_cast<float>(interval.Ticks()) * _limiter;
    }
    void Reported(engine::DateTime now, float multiplier) { _lastReport = now, _limiter *= multiplier; }

private:
    engine::DateTime _lastReport;
    float _limiter = 0;
};

}    // namespace Vantor::Metrics::Analytics
