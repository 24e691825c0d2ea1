#include "table/rules/RegularSort.h"

#include <algorithm>
#include <bit>
#include <functional>

#include "table/rules/Tile.h"

namespace Tessaro {
namespace {

// A Faces value is a bit mask with 16 bits for each colour. Bit 0 of a colour is its 1, bit 12 its 13.
constexpr int ColorCount = 4, BitsOfColor = 16;
// Numbers masks the 13 bits of one colour. Multiplying such a mask by EveryColor repeats it in all four colours.
constexpr Faces Numbers = 0x1FFF, EveryColor = 0x0001'0001'0001'0001;
constexpr int ShortestSet = 3, LongestGroup = 4;
constexpr int LongestRun = Tile::MaxTileIndex;    // a run of 14 would need the same 1 at both ends
constexpr std::size_t MostOkeys = 2;

Faces NumbersOf(Faces faces, int color) { return faces >> (color * BitsOfColor) & Numbers; }

// The numbers that are held in at least `count` colours, which is 3 or 4.
Faces NumbersInColors(Faces faces, int count) {
    const Faces a = NumbersOf(faces, 0), b = NumbersOf(faces, 1), c = NumbersOf(faces, 2), d = NumbersOf(faces, 3);
    return count == LongestGroup ? a & b & c & d : (a & b & (c | d)) | (c & d & (a | b));
}

// A run may end 12, 13, 1. These copy each 1 to the bit after the 13, and fold it back.
Faces WithHighOnes(Faces faces) { return faces | (faces & EveryColor) << Tile::MaxTileIndex; }
Faces WithoutHighOnes(Faces faces) {
    return (faces | (faces >> Tile::MaxTileIndex & EveryColor)) & Numbers * EveryColor;
}

// The faces that belong to at least one possible run or group.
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

void RegularSort::Complete(OkeySorter::Sets& sets) {
    if (sets.empty() || sets.back().size() == 1) return;
    _isThorough = true;
    _bestCount = _max - 1;    // nothing less will do
    if (!TryFaces(_firstOkey, 0)) sets = _best;
}

// Tries every face for this okey and, recursively, for the next one. Returns false when the best possible result is
// found.
bool RegularSort::TryFaces(std::size_t okey, int firstFace) {
    if (okey == _tiles.size()) {
        if (_best.empty()) Keep();
        Extract(AllTiles(), 0);
        return _bestCount < _max;
    }
    for (int face = firstFace; face < SortTile::FaceCount; ++face) {
        int& held = _held[static_cast<std::size_t>(face)];
        if (held >= 2) continue;    // the game has only two tiles of each face
        _tiles[okey].SetFace(face);
        ++held;
        const bool goesOn = TryFaces(okey + 1, face);
        --held;
        if (!goesOn) return false;
    }
    return true;
}

// Depth-first search: tries runs, then groups, as the next set out of the tiles that are `left`. `placed` counts the
// tiles in the sets taken so far.
void RegularSort::Extract(Tiles left, int placed) {
    Faces faces = 0, twice = 0;
    ForEach(left, [&](const SortTile& tile) {
        twice |= faces & tile.Bit();
        faces |= tile.Bit();
    });
    const Faces inRow = WithHighOnes(faces), runStarts = inRow & inRow >> 1 & inRow >> 2;
    const Faces usable = Usable(faces, runStarts);
    int most = placed;    // upper bound for this branch
    ForEach(left, [&](const SortTile& tile) { most += (tile.Bit() & usable) != 0; });
    if (std::min(most, _max) <= _bestCount) return;

    for (int color = 0; color < ColorCount; ++color)
        for (Faces from = NumbersOf(runStarts, color); from; from &= _isThorough ? from - 1 : 0) {
            Faces starts = from;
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
        Faces group = (numbers & -numbers) * EveryColor & faces;
        const Faces once = group & ~twice;
        // Of four colours, those that another group may need stay.
        if (_isThorough && std::popcount(group) > size) group ^= once & -once;
        if (!Take({FirstOf(left, group, size), std::countr_zero(numbers) + 1}, left, placed)) break;
    }
}

// Adds the set, searches on, and removes it again. Returns false when a longer set would exceed the maximum.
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

// Picks `count` tiles with different faces out of `faces`, lowest ids first.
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

// Stores the sets taken so far as the best result, with the unused tiles as a last list.
void RegularSort::Keep() {
    _best.clear();
    Tiles left = AllTiles();
    for (const Set& set : _taken) {
        std::vector<const SortTile*> members;
        ForEach(set.Members, [&](const SortTile& tile) { members.push_back(&tile); });
        std::ranges::stable_sort(members, {}, [&](const SortTile* tile) {    // a 1 that ends a run sorts last
            return (tile->Value - set.FirstValue + Tile::MaxTileIndex) % Tile::MaxTileIndex;
        });
        _best.push_back(IdsOf(members));
        left &= ~set.Members;
    }
    std::vector<const SortTile*> rest;
    ForEach(left, [&](const SortTile& tile) { rest.push_back(&tile); });
    // By number; equal numbers keep their order in _tiles.
    std::ranges::sort(rest, {}, [](const SortTile* tile) { return std::pair(tile->Value, tile); });
    _best.push_back(IdsOf(rest));
}

template <class Action> void RegularSort::ForEach(Tiles tiles, Action action) const {
    for (; tiles; tiles &= tiles - 1) action(*_byId[static_cast<std::size_t>(std::countr_zero(tiles))]);
}

}    // namespace Tessaro
