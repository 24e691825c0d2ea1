#pragma once
#include "shell/utils/Constants.h"
#include "table/rules/List2D.h"
#include "table/rules/OkeySorter.h"
#include "table/rules/TileSet.h"

namespace Tessaro {

// The tiles on the player's rack: two rows of fourteen cells. It tells tiles apart by their ids.
class RackList : public List2D<Tile> {
public:
    static constexpr int Columns = Constants::Tile::ColumnTileCount, Rows = 2;
    explicit RackList(const std::vector<TilePtr>& tiles = {}) : List2D(Columns, Rows, tiles) {}

    std::vector<TilePtr> ToList() const;              // column by column, which is how the sorter gets them
    void UpdateWithEmptyTile(const TilePtr& tile);    // replaces the face-down one, if there is one

    // Adds a tile that isn't on the rack yet. If the cell is taken, others move towards the nearest gap; true when none
    // had to.
    bool TryToInsertWithShiftingAt(Index2D index, const TilePtr& tile);
    // Moves a sorted set so that `holdingTile` comes to the target. Refused when there is something in the way or the
    // row ends.
    bool TryToMoveTileSet(const TileSet& tileSet, Index2D targetIndex, const Tile& holdingTile);

    // The sets that lie on the rack. The cell of `finishedTile` counts as free.
    std::vector<TileSetPtr> GetSets(int indicator, const Tile* finishedTile = nullptr) const;

    // The same tiles laid out in sets with a free cell between; null when there is nothing to sort.
    std::shared_ptr<RackList> Sort(OkeySorter& sorter, int indicator, OkeySorter::SortType sortType) const;
    void ApplySort(const RackList& grid) { *this = grid; }

private:
    bool IsSame(const Tile& a, const Tile& b) const override { return a.Id == b.Id; }
    bool TryToShiftAt(Index2D index);
};

}    // namespace Tessaro
