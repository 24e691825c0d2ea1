/*
 * Each draw takes its bits from one shared engine, so an extra call anywhere changes every later
 * result for the same seed.
 */
#include "engine/base/random.h"

#include <algorithm>

namespace engine {

Random::Random() : Random(std::uint64_t{std::random_device{}()} << 32 | std::random_device{}()) {}

double Random::Next() { return static_cast<double>(_engine() >> 11) * 0x1p-53; }

float Random::Between(float from, float to) {
    const double share = static_cast<double>(_engine() >> 11) / ((1ull << 53) - 1);    // 1 included
    return static_cast<float>(from + (static_cast<double>(to) - from) * share);
}

// A count of 0 or less also gives 0, so callers must rule out an empty list themselves.
int Random::Index(int count) { return static_cast<int>(Whole(0, std::max(count, 1) - 1)); }

std::int64_t Random::Whole(std::int64_t from, std::int64_t to) {
    return std::uniform_int_distribution(std::min(from, to), std::max(from, to))(_engine);
}

}    // namespace engine
