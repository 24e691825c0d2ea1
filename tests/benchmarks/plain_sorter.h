#pragma once
#include <vector>

namespace benchmarks {

// The sort into runs and groups as one would tell it: every okey tried as every face, and every way to take sets tried
// for each.
std::vector<std::vector<int>> PlainSort(const std::vector<int>& tiles, int indicator, int maxTilesInResult);

}    // namespace benchmarks
