#pragma once
#include <cstdlib>
#include <numeric>
#include <vector>

namespace tests {

// For tests that act at random: the usual seeds, or as many as MONKEYS in the environment says.
inline std::vector<int> Seeds(std::vector<int> usual) {
    const char* count = std::getenv("MONKEYS");
    if (!count) return usual;
    std::vector<int> seeds(static_cast<std::size_t>(std::atoi(count)));
    std::iota(seeds.begin(), seeds.end(), 0);
    return seeds;
}

}    // namespace tests
