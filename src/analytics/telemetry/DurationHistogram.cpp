#include "analytics/telemetry/DurationHistogram.h"

#include <algorithm>
#include <cmath>

namespace Vantor::Metrics::Analytics {

DurationHistogram::DurationHistogram(double longest, double powerBase)
    : _longest(std::max(longest, 1.)), _powerBase(powerBase), _buckets(IndexOf(_longest) + 1) {}

std::size_t DurationHistogram::IndexOf(double duration) const {
    if (_powerBase <= 1) return 0;    // such buckets wouldn't grow
    return static_cast<std::size_t>(std::log(std::clamp(duration, 1., _longest)) / std::log(_powerBase));
}

void DurationHistogram::Add(double duration) {
    _maxTime = std::max(_maxTime, static_cast<float>(duration));
    Bucket& own = _buckets[IndexOf(duration)];
    if (own.count == UINT16_MAX)
        for (Bucket& bucket : _buckets) bucket.count /= 2, bucket.total /= 2;
    ++own.count;
    own.total += static_cast<float>(duration);
}

std::int64_t DurationHistogram::Count() const {
    std::int64_t count = 0;
    for (const Bucket& bucket : _buckets) count += bucket.count;
    return count;
}

Statistics DurationHistogram::Calculate() const {
    const std::int64_t count = Count();
    float total = 0;
    for (const Bucket& bucket : _buckets) total += bucket.total;
    const auto percentile = [&](int percent) {
        std::int64_t toSkip = count * percent / 100;
        auto bucket = _buckets.begin();
        for (; toSkip >= bucket->count; ++bucket) toSkip -= bucket->count;
        return bucket->total / bucket->count;
    };
    return MakeStatistics(std::trunc(total / count), percentile, _maxTime);
}

void DurationHistogram::Clear() {
    std::ranges::fill(_buckets, Bucket());
    _maxTime = 0;
}

}    // namespace Vantor::Metrics::Analytics
