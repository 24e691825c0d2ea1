#pragma once
#include <memory>
#include <vector>

namespace Tessaro {

// Sorts a hand of up to 28 tiles: into runs and groups that hold as many tiles as possible, or into pairs. Okeys stand
// for any tile. It remembers the last hand and result of each kind, and may run on any thread, one sort at a time.
class OkeySorter {
public:
    enum class SortType { None = 0, Regular = 1, Pair = 2 };
    using Sets = std::vector<std::vector<int>>;    // tile ids, set by set; what is left over comes last

    // Null when there are fewer tiles than `maxTilesInResult`.
    std::shared_ptr<const Sets> Sort(const std::vector<int>& tiles, int indicator, int maxTilesInResult,
                                     SortType sortType);

private:
    struct Memory {
        std::vector<int> tiles;
        std::shared_ptr<const Sets> result;
    };
    Memory _lastSorted, _lastPairSorted;
};

}    // namespace Tessaro
