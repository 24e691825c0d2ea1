#include "table/rules/OkeySorter.h"

#include <algorithm>

#include "shell/logging/Logger.h"
#include "table/rules/RegularSort.h"

namespace Tessaro {
namespace {

std::vector<int> IdsOf(const std::vector<SortTile>& tiles) {
    std::vector<int> ids;
    for (const SortTile& tile : tiles) ids.push_back(tile.Index);
    return ids;
}

SortTile TakeLast(std::vector<SortTile>& tiles) {
    const SortTile last = tiles.back();
    tiles.pop_back();
    return last;
}

OkeySorter::Sets PairSort(const std::vector<int>& ids, int indicator) {
    std::vector<SortTile> okeys, tiles, singles;
    for (const int id : ids) {
        const SortTile tile(id, indicator);
        (tile.TileType == SortTile::Type::Okey ? okeys : tiles).push_back(tile);
    }
    const auto byValue = [](const SortTile& tile) { return std::pair(tile.Value, tile.Color); };
    OkeySorter::Sets sets;
    std::ranges::stable_sort(tiles, {}, &SortTile::Face);
    for (const SortTile& tile : tiles) {
        if (singles.empty() || singles.back().Face() != tile.Face()) singles.push_back(tile);
        else sets.push_back({TakeLast(singles).Index, tile.Index});
    }
    std::ranges::stable_sort(singles, {}, byValue);
    while (!singles.empty() && !okeys.empty()) {
        const int single = TakeLast(singles).Index;
        sets.push_back({single, TakeLast(okeys).Index});
    }
    if (okeys.size() == 2) sets.push_back(IdsOf(std::exchange(okeys, {})));

    singles.insert(singles.end(), okeys.begin(), okeys.end());
    std::ranges::stable_sort(singles, {}, byValue);
    sets.push_back(IdsOf(singles));
    return sets;
}

}    // namespace

std::shared_ptr<const OkeySorter::Sets> OkeySorter::Sort(const std::vector<int>& tiles, int indicator,
                                                         int maxTilesInResult, SortType sortType) {
    if (static_cast<int>(tiles.size()) < maxTilesInResult) return nullptr;
    if (sortType != SortType::Regular && sortType != SortType::Pair) {
        _lastSorted = _lastPairSorted = {};
        Logger::Error("Unknown sort type specified");
        return nullptr;
    }
    Memory& last = sortType == SortType::Pair ? _lastPairSorted : _lastSorted;
    if (!last.result || last.tiles != tiles) {
        Sets sets = sortType == SortType::Pair ? PairSort(tiles, indicator)
                                               : RegularSort(tiles, indicator, maxTilesInResult).Run();
        last = {tiles, std::make_shared<const Sets>(std::move(sets))};
    }
    return last.result;
}

}    // namespace Tessaro
