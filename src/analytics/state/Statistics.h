#pragma once
#include <array>
#include <cmath>

namespace Vantor::Metrics::Analytics {

// What is reported of a histogram, in this order: the average, four percentiles, and the largest sample.
inline constexpr std::array StatisticNames{"average", "p50", "p90", "p95", "p99", "p100"};
using Statistics = std::array<double, StatisticNames.size()>;

// `percentile(p)` gives the value at p percent.
template <class Percentile> Statistics MakeStatistics(double average, const Percentile& percentile, float largest) {
    const double rounded = std::trunc(largest + 0.5);
    return {average, percentile(50), percentile(90), percentile(95), percentile(99), rounded};
}

}    // namespace Vantor::Metrics::Analytics
