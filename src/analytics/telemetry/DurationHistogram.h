#pragma once
#include <cstdint>
#include <vector>

#include "analytics/state/Statistics.h"

namespace Vantor::Metrics::Analytics {

// Durations in milliseconds, in buckets that each are `powerBase` times as wide as the one before.
class DurationHistogram {
public:
    DurationHistogram(double longest, double powerBase);

    void Add(double duration);
    std::int64_t Count() const;
    Statistics Calculate() const;    // needs a sample; a percentile is the average of its bucket
    void Clear();

private:
    struct Bucket {
        std::uint16_t count = 0;
        float total = 0;
    };
    std::size_t IndexOf(double duration) const;

    double _longest, _powerBase;
    std::vector<Bucket> _buckets;
    float _maxTime = 0;
};

}    // namespace Vantor::Metrics::Analytics
