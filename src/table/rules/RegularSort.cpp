#include "table/rules/RegularSort.h"

#include <algorithm>
#include <bit>
#include <functional>

#include "table/rules/Tile.h"

namespace Tessaro {
namespace {

constexpr int ColorCount = 4, BitsOfColor = 16;
// The product of some numbers and it: they in every colour.
constexpr Faces Numbers = 0x1FFF, EveryColor = 0x0001'0001'0001'0001;
constexpr int ShortestSet = 3, LongestGroup = 4;
constexpr int LongestRun = Tile::MaxTileIndex;    // with one more, the same 1 would stand at both ends
constexpr std::size_t MostOkeys = 2;

Faces NumbersOf(Faces faces, int color) { return faces >> (color * BitsOfColor) & Numbers; }

Faces NumbersInColors(Faces faces, int count) {
    const Faces a = NumbersOf(faces, 0), b = NumbersOf(faces, 1), c = NumbersOf(faces, 2), d = NumbersOf(faces, 3);
    return count == LongestGroup ? a & b & c & d : (a & b & (c | d)) | (c & d & (a | b));
}

// In a run a 1 may stand behind the 13, too.
Faces WithHighOnes(Faces faces) { return faces | (faces & EveryColor) << Tile::MaxTileIndex; }
Faces WithoutHighOnes(Faces faces) {
    return (faces | (faces >> Tile::MaxTileIndex & EveryColor)) & Numbers * EveryColor;
}

// What can be in any set at all.
Faces Usable(Faces faces, Faces runStarts) {
    return WithoutHighOnes(runStarts | runStarts << 1 | runStarts << 2) |
           NumbersInColors(faces, ShortestSet) * EveryColor;
}

std::vector<int> IdsOf(const std::vector<const SortTile*>& tiles) {
    std::vector<int> ids;
    for (const SortTile* tile : tiles) ids.push_back(tile->Index);
    return ids;
}

}    // namespace

RegularSort::RegularSort(const std::vector<int>& tiles, int indicator, int maxTilesInResult)
    : _held(SortTile::FaceCount), _max(maxTilesInResult) {
    for (const int id : tiles) _tiles.emplace_back(id, indicator);
    const auto isOkey = [](const SortTile& tile) { return tile.TileType == SortTile::Type::Okey; };
    const auto firstOkey = std::stable_partition(_tiles.begin(), _tiles.end(), std::not_fn(isOkey));
    _firstOkey = static_cast<std::size_t>(firstOkey - _tiles.begin());
    for (auto tile = _tiles.begin(); tile != firstOkey; ++tile) ++_held[static_cast<std::size_t>(tile->Face())];
    for (const SortTile& tile : _tiles) _byId.push_back(&tile);
    std::ranges::stable_sort(_byId, {}, &SortTile::Index);
}

OkeySorter::Sets RegularSort::Run() {
    if (_tiles.size() - _firstOkey <= MostOkeys) TryFaces(_firstOkey, 0);
    return _best;
}

// Gives this okey and those behind it one face after the other. False once nothing can be better.
bool RegularSort::TryFaces(std::size_t okey, int firstFace) {
    if (okey == _tiles.size()) {
        if (_best.empty()) Keep();
        Extract(AllTiles(), 0);
        return _bestCount < _max;
    }
    for (int face = firstFace; face < SortTile::FaceCount; ++face) {
        int& held = _held[static_cast<std::size_t>(face)];
        if (held >= 2) continue;
        _tiles[okey].SetFace(face);
        ++held;
        const bool goesOn = TryFaces(okey + 1, face);
        --held;
        if (!goesOn) return false;
    }
    return true;
}

// Takes one more set of those left, in every way, as long as that can lead to a better result.
void RegularSort::Extract(Tiles left, int placed) {
    Faces faces = 0;
    ForEach(left, [&](const SortTile& tile) { faces |= tile.Bit(); });
    const Faces inRow = WithHighOnes(faces), runStarts = inRow & inRow >> 1 & inRow >> 2;
    const Faces usable = Usable(faces, runStarts);
    int most = placed;
    ForEach(left, [&](const SortTile& tile) { most += (tile.Bit() & usable) != 0; });
    if (std::min(most, _max) <= _bestCount) return;

    for (int color = 0; color < ColorCount; ++color) {
        Faces starts = NumbersOf(runStarts, color);
        for (int length = ShortestSet; starts && length <= LongestRun; ++length) {
            const int start = std::countr_zero(starts);
            const Faces run = WithoutHighOnes(((Faces(1) << length) - 1) << start) << (color * BitsOfColor);
            if (!Take({FirstOf(left, run, length), start + 1}, left, placed)) break;
            starts &= inRow >> (color * BitsOfColor + length);
        }
    }
    for (int size = ShortestSet; size <= LongestGroup; ++size) {
        const Faces numbers = NumbersInColors(faces, size);
        if (!numbers) break;
        const Faces group = (numbers & -numbers) * EveryColor;
        if (!Take({FirstOf(left, group, size), std::countr_zero(numbers) + 1}, left, placed)) break;
    }
}

// False when a longer set would be too much.
bool RegularSort::Take(const Set& set, Tiles left, int placed) {
    placed += std::popcount(set.Members);
    if (placed > _max) return false;
    _taken.push_back(set);
    if (placed > _bestCount) {
        _bestCount = placed;
        Keep();
    }
    if (placed < _max) Extract(left & ~set.Members, placed);
    _taken.pop_back();
    return placed < _max;
}

// One tile of each face, by id.
RegularSort::Tiles RegularSort::FirstOf(Tiles left, Faces faces, int count) const {
    Tiles found = 0;
    for (; count > 0; left &= left - 1) {
        const Faces face = _byId[static_cast<std::size_t>(std::countr_zero(left))]->Bit();
        if (!(faces & face)) continue;
        faces &= ~face;
        found |= left & -left;
        --count;
    }
    return found;
}

void RegularSort::Keep() {
    _best.clear();
    Tiles left = AllTiles();
    for (const Set& set : _taken) {
        std::vector<const SortTile*> members;
        ForEach(set.Members, [&](const SortTile& tile) { members.push_back(&tile); });
        std::ranges::stable_sort(members, {}, [&](const SortTile* tile) {    // a 1 behind the 13
            return (tile->Value - set.FirstValue + Tile::MaxTileIndex) % Tile::MaxTileIndex;
        });
        _best.push_back(IdsOf(members));
        left &= ~set.Members;
    }
    std::vector<const SortTile*> rest;
    ForEach(left, [&](const SortTile& tile) { rest.push_back(&tile); });
    // Then as in _tiles.
    std::ranges::sort(rest, {}, [](const SortTile* tile) { return std::pair(tile->Value, tile); });
    _best.push_back(IdsOf(rest));
}

template <class Action> void RegularSort::ForEach(Tiles tiles, Action action) const {
    for (; tiles; tiles &= tiles - 1) action(*_byId[static_cast<std::size_t>(std::countr_zero(tiles))]);
}

}    // namespace Tessaro
