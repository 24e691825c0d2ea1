#pragma once
#include <vector>

namespace benchmarks {

// The sort into runs and groups by brute force: every okey is tried as every face, and for each every choice of sets.
std::vector<std::vector<int>> PlainSort(const std::vector<int>& tiles, int indicator, int maxTilesInResult);

}    // namespace benchmarks
