#include "table/rules/OkeySorter.h"
#include "tests/benchmarks/figure.h"
#include "tests/benchmarks/plain_sorter.h"

// Sorting hands with two okeys into runs and groups, beside the same sort without any shortcut.
namespace {

using Tessaro::OkeySorter;
constexpr int MaxTiles = 14;

struct Hand {
    std::vector<int> Tiles;
    int Indicator;
};

// The slowest of some ten thousand.
const Hand hands[] = {
    {{58, 37, 67, 98, 6, 87, 95, 56, 2, 86, 42, 3, 82, 44, 88}, 57},
    {{31, 28, 13, 66, 94, 92, 105, 56, 93, 54, 40, 41, 27, 15, 26}, 91},
    {{97, 46, 27, 56, 57, 55, 31, 44, 72, 18, 59, 3, 58, 68, 28}, 54},
    {{94, 56, 57, 18, 66, 14, 93, 58, 46, 79, 95, 78, 28, 44, 41}, 65},
    {{68, 87, 29, 5, 0, 31, 67, 35, 3, 66, 44, 4, 94, 43}, 34},
};

std::shared_ptr<const OkeySorter::Sets> SortOf(const Hand& hand) {
    return OkeySorter().Sort(hand.Tiles, hand.Indicator, MaxTiles, OkeySorter::SortType::Regular);
}

void Sorter(benchmark::State& state) {
    for (auto _ : state)
        for (const Hand& hand : hands) benchmark::DoNotOptimize(SortOf(hand));
}

void Plain(benchmark::State& state) {
    bool isSame = true;
    for (auto _ : state)
        for (const Hand& hand : hands)
            isSame &= benchmarks::PlainSort(hand.Tiles, hand.Indicator, MaxTiles) == *SortOf(hand);
    if (!isSame) state.SkipWithError("The two sort differently");
}

const benchmarks::Figure figure("sorter", 0.01, Sorter, Plain);

}    // namespace
