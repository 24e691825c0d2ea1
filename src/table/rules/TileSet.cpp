#include "table/rules/TileSet.h"

#include <algorithm>
#include <set>

namespace Tessaro {

TileSet::TileSet(std::vector<TilePtr> tiles, int indicator) : _tiles(std::move(tiles)), _indicator(indicator) {
    if (CheckPair()) _sortType = Sort::Pair;
    else if (CheckGroup()) _sortType = Sort::Group;
    else if (CheckRun(_tiles)) _sortType = Sort::Run;
    else if (CheckRun({_tiles.rbegin(), _tiles.rend()})) {
        _sortType = Sort::Run;
        isReversed = true;
    }
    ComputeScores();
}

bool TileSet::Contains(const Tile& tile) const {
    return std::any_of(_tiles.begin(), _tiles.end(), [&](const TilePtr& other) { return other.get() == &tile; });
}

TilePtr TileSet::FaceOf(const TilePtr& tile) const {
    return tile->IsFakeJoker() ? Tile::CreateFakeJokerReplica(_indicator) : tile;
}

bool TileSet::CheckPair() {
    if (Count() != PairCount) return false;
    const Tile &left = *_tiles[0], &right = *_tiles[1];
    if (left.IsFakeJoker() && right.IsFakeJoker()) return true;
    if (left.IsJoker && right.IsJoker) return false;
    const TilePtr first = FaceOf(_tiles[left.IsJoker ? 1 : 0]), second = FaceOf(_tiles[left.IsJoker ? 0 : 1]);
    const bool isSameFace = first->Index == second->Index && first->Color == second->Color;
    // An okey pairs with any tile. A fake okey stands for one face, and pairs with that alone.
    const bool hasFakeJoker = left.IsFakeJoker() || right.IsFakeJoker();
    if (!isSameFace && (hasFakeJoker || !second->IsJoker)) return false;
    PairIndex = first->Index;
    PairColor = first->Color;
    return true;
}

bool TileSet::CheckGroup() {
    if (Count() < MinGroupCount || Count() > MaxGroupCount) return false;
    std::set<TileColor> colors;
    for (const TilePtr& tile : _tiles) {
        if (tile->IsJoker) continue;
        const TilePtr face = FaceOf(tile);
        if (colors.empty()) GroupIndex = face->Index;
        if (face->Index != GroupIndex || !colors.insert(face->Color).second) return false;
    }
    return !colors.empty();
}

// Each neighbour must go on from the one before. An okey behind a tile stands for the next number, up to 13; numbered
// tiles may go on from 13 to 1.
bool TileSet::CheckRun(const std::vector<TilePtr>& reading) {
    RunStartIndex = -1;
    RunColor = TileColor::None;
    if (Count() < MinRunCount) return false;
    int reached = -1;    // no number is known yet
    int leadingOkeys = 0;
    TilePtr left = FaceOf(reading[0]);
    for (std::size_t i = 1; i < reading.size(); ++i) {
        const TilePtr right = FaceOf(reading[i]);
        bool fits;
        if (left->IsJoker && reached < 0) {
            ++leadingOkeys;
            fits = true;
            if (!right->IsJoker) {
                reached = right->Index;
                RunColor = right->Color;
                RunStartIndex = right->Index - leadingOkeys;
                fits = RunStartIndex > 0;
            }
        } else if (right->IsJoker) {
            if (!left->IsJoker) {
                if (RunStartIndex < 0) RunStartIndex = left->Index;
                RunColor = left->Color;
                reached = left->Index;
            }
            fits = ++reached <= Tile::MaxTileIndex;
        } else if (left->IsJoker) {
            fits = right->Color == RunColor && right->Index == reached + 1;
            reached = right->Index;
        } else {
            if (RunStartIndex < 0) {
                RunStartIndex = left->Index;
                RunColor = left->Color;
            }
            fits = left->Color == right->Color &&
                   (right->Index == left->Index + 1 ||
                    (left->Index == Tile::MaxTileIndex && right->Index == Tile::MinTileIndex));
        }
        if (!fits) return false;
        left = right;
    }
    return true;
}

void TileSet::ComputeScores() {
    TotalScore = 0;
    if (IsPair()) TotalScore = 1;
    else if (IsGroup()) TotalScore = Count() * GroupIndex;
    else if (IsRun()) TotalScore = Count() * RunStartIndex + Count() * (Count() - 1) / 2;

    constexpr int OkeyPenalty = 101;
    PenaltyScore = 0;
    for (const TilePtr& tile : _tiles) PenaltyScore += tile->IsJoker ? OkeyPenalty : FaceOf(tile)->Index;
}

}    // namespace Tessaro
