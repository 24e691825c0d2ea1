/*
 * Leaves the overflow check to compiler built-ins and picks the limit by the sign of a.
 */
#pragma once
#include <cstdint>
#include <limits>

namespace engine {

// For numbers from outside: clamps the result instead of overflowing.
constexpr std::int64_t SaturatingAdd(std::int64_t a, std::int64_t b) {
    using Limits = std::numeric_limits<std::int64_t>;
    std::int64_t sum = 0;
    // A sum overflows only when both signs agree, so a alone tells the side.
    return !__builtin_add_overflow(a, b, &sum) ? sum : a < 0 ? Limits::min() : Limits::max();
}

constexpr std::int64_t SaturatingSubtract(std::int64_t a, std::int64_t b) {
    using Limits = std::numeric_limits<std::int64_t>;
    std::int64_t difference = 0;
    // Here 0 minus the minimum gives the maximum.
    return !__builtin_sub_overflow(a, b, &difference) ? difference : a < 0 ? Limits::min() : Limits::max();
}

}    // namespace engine
