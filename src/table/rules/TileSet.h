#pragma once
#include <memory>
#include <vector>

#include "table/rules/Tile.h"

namespace Tessaro {

class TileSet;
using TileSetPtr = std::shared_ptr<TileSet>;

// Tiles side by side in one row of the rack, and what they are together: decided once, when the set is made. Make it
// with std::make_shared.
class TileSet : public std::enable_shared_from_this<TileSet> {
public:
    enum class Sort { Run = 0, Pair = 1, Group = 2, Unsorted = 3 };
    static constexpr int PairCount = 2, MinGroupCount = 3, MaxGroupCount = 4, MinRunCount = 3;
    static constexpr int MaxTileSetLength = 5;    // the longest that Split leaves whole

    TileSet(std::vector<TilePtr> tiles, int indicator);    // from left to right

    Sort SortType() const { return _sortType; }
    bool IsSorted() const { return _sortType != Sort::Unsorted; }
    bool IsPair() const { return _sortType == Sort::Pair; }
    bool IsGroup() const { return _sortType == Sort::Group; }
    bool IsRun() const { return _sortType == Sort::Run; }
    int Count() const { return static_cast<int>(_tiles.size()); }
    TilePtr Last() const { return _tiles.empty() ? nullptr : _tiles.back(); }
    bool CanSplit() const { return Count() > MaxTileSetLength; }
    const std::vector<TilePtr>& GetTiles() const { return _tiles; }
    bool Contains(const Tile& tile) const;

    bool isReversed = false;    // a run only when read from right to left
    int GroupIndex = 0;         // a group's number
    int RunStartIndex = -1;     // a run's lowest number
    TileColor RunColor = TileColor::None;
    int PairIndex = 0;    // a pair's face; two fake okeys have none
    TileColor PairColor = TileColor::None;
    int TotalScore = 0, PenaltyScore = 0;

    // Where a tile can join: -1 in front, Count() behind, or in place of the okey at that position.
    std::vector<int> GetJoinIndices(const Tile& tile) const;
    bool CanJoin(const Tile& tile) const { return !GetJoinIndices(tile).empty(); }
    bool CanJoinAt(const Tile& tile, int index) const;
    bool TryToJoinTileAt(const TilePtr& tile, int index, TilePtr& replaced);
    bool TryToJoinTile(const TilePtr& tile, int& index, TilePtr& replaced);
    // Takes the tile at that place out again, and returns it. Without a replacement the set gets shorter.
    TilePtr RecallJoin(const TilePtr& replacement, int index);

    // These keep the front part in this set, and return it with the parts cut off, from left to right.
    std::vector<TileSetPtr> Split();
    std::vector<TileSetPtr> SplitTileWithIndices(const std::vector<int>& indices);
    std::vector<TileSetPtr> SplitTileWithStartIndex(int index) { return SplitTileWithIndices({index}); }
    void UnSplit(const std::vector<TileSetPtr>& sets);
    void Reverse();    // a run that reads from right to left

private:
    TilePtr FaceOf(const TilePtr& tile) const;    // a fake okey's is the okey's
    bool CheckPair();
    bool CheckGroup();
    bool CheckRun(const std::vector<TilePtr>& reading);
    void ComputeScores();
    std::vector<int> OkeyPositions() const;

    std::vector<TilePtr> _tiles;
    Sort _sortType = Sort::Unsorted;
    const int _indicator;
};

}    // namespace Tessaro
