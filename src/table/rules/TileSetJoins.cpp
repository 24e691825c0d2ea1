#include <algorithm>

#include "table/rules/TileSet.h"

namespace Tessaro {

std::vector<int> TileSet::OkeyPositions() const {
    std::vector<int> positions;
    for (int i = 0; i < Count(); ++i)
        if (_tiles[static_cast<std::size_t>(i)]->IsJoker) positions.push_back(i);
    return positions;
}

std::vector<int> TileSet::GetJoinIndices(const Tile& tile) const {
    const Tile face = tile.IsFakeJoker() ? *Tile::CreateFakeJokerReplica(_indicator) : tile;
    std::vector<int> indices;
    if (IsRun()) {
        if (face.Color != RunColor && !face.IsJoker) return {};
        const int end = RunStartIndex + Count();
        if (RunStartIndex > Tile::MinTileIndex && (face.Index == RunStartIndex - 1 || face.IsJoker))
            indices.push_back(-1);
        if (end <= Tile::MaxTileIndex && (face.Index == end || face.IsJoker)) indices.push_back(Count());
        if (!face.IsJoker)
            for (const int position : OkeyPositions())
                if (position + RunStartIndex == face.Index) indices.push_back(position);
    } else if (IsGroup()) {
        const auto hasFace = [&](const TilePtr& other) {
            const TilePtr otherFace = FaceOf(other);
            return !other->IsJoker && otherFace->Index == face.Index && otherFace->Color == face.Color;
        };
        if (!face.IsJoker && (face.Index != GroupIndex || std::any_of(_tiles.begin(), _tiles.end(), hasFace)))
            return {};
        if (Count() < MaxGroupCount) indices.push_back(GroupIndex <= 7 ? Count() : -1);
        else if (!face.IsJoker) indices = OkeyPositions();
    } else if (IsPair() && face.Index == PairIndex && face.Color == PairColor) {
        indices = OkeyPositions();
    }
    return indices;
}

bool TileSet::CanJoinAt(const Tile& tile, int index) const {
    const std::vector<int> indices = GetJoinIndices(tile);
    return std::find(indices.begin(), indices.end(), index) != indices.end();
}

bool TileSet::TryToJoinTileAt(const TilePtr& tile, int index, TilePtr& replaced) {
    replaced = nullptr;
    if (!CanJoinAt(*tile, index)) return false;
    if (index == -1) {
        _tiles.insert(_tiles.begin(), tile);
        if (IsRun()) --RunStartIndex;
    } else if (index == Count()) {
        _tiles.push_back(tile);
    } else {
        replaced = std::exchange(_tiles[static_cast<std::size_t>(index)], tile);
    }
    return true;
}

bool TileSet::TryToJoinTile(const TilePtr& tile, int& index, TilePtr& replaced) {
    const std::vector<int> indices = GetJoinIndices(*tile);
    if (indices.empty()) return false;
    index = indices.front();
    TryToJoinTileAt(tile, index, replaced);
    ComputeScores();
    return true;
}

TilePtr TileSet::RecallJoin(const TilePtr& replacement, int index) {
    const auto place = _tiles.begin() + index;
    const TilePtr recalled = *place;
    if (replacement) {
        *place = replacement;
    } else {
        _tiles.erase(place);
        if (IsRun() && index == 0) ++RunStartIndex;
    }
    ComputeScores();
    return recalled;
}

std::vector<TileSetPtr> TileSet::Split() {
    std::vector<int> cuts;
    if (CanSplit())
        for (int cut = MinRunCount;; cut += MinRunCount) {
            cuts.push_back(cut);
            if (Count() - cut <= MaxTileSetLength) break;
        }
    return SplitTileWithIndices(cuts);
}

std::vector<TileSetPtr> TileSet::SplitTileWithIndices(const std::vector<int>& indices) {
    std::vector<TileSetPtr> sets{shared_from_this()};
    for (std::size_t i = 0; i < indices.size(); ++i) {
        const auto end = i + 1 < indices.size() ? _tiles.begin() + indices[i + 1] : _tiles.end();
        sets.push_back(std::make_shared<TileSet>(std::vector(_tiles.begin() + indices[i], end), _indicator));
    }
    if (!indices.empty()) _tiles.resize(static_cast<std::size_t>(indices.front()));
    ComputeScores();
    return sets;
}

void TileSet::UnSplit(const std::vector<TileSetPtr>& sets) {
    for (const TileSetPtr& set : sets) _tiles.insert(_tiles.end(), set->_tiles.begin(), set->_tiles.end());
    ComputeScores();
}

void TileSet::Reverse() {
    if (isReversed) std::reverse(_tiles.begin(), _tiles.end());
}

}    // namespace Tessaro
