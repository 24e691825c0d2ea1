/*
 * Sorts tiles into runs and groups by recursive search, as a plain counterpart for a faster sort.
 * PlainSort sets the okeys aside, gives them one face after another and has SortTiles judge each
 * hand; Extract takes a set, goes on with the remaining tiles and keeps the choice that places the
 * most. Ids 0 to 103 are the 52 faces twice over, 104 and 105 are the jokers. The last list of a
 * result holds the tiles that fit nowhere.
 */
#include "tests/benchmarks/plain_sorter.h"

#include <algorithm>

namespace benchmarks {
namespace {

enum class TileType { Okey, Joker, Regular };

// Index is the id and tells twins apart; Color and Value are the face that the tile counts as at
// the moment, which for an okey changes during the search.
struct SortTile {
    int Color, Value;
    TileType Type;
    int Index;

    SortTile(int id, int indicator) : Index(id) {
        // The okey is the next value in the indicator's colour, with 1 after 13: indicator 5 gives
        // face 6, while 12 and its twin 64 give 0.
        const int okey = (indicator + (indicator % 13 == 12 ? -12 : 1)) % 52;
        Type = id == 104 || id == 105 ? TileType::Joker : id % 52 == okey ? TileType::Okey : TileType::Regular;
        // A joker stands for the okey's ordinary face.
        SetFace((Type == TileType::Regular ? id : okey) % 52);
    }
    void SetFace(int face) {
        // Face 25 is colour 1, value 13; Face turns it back.
        Color = face / 13;
        Value = face % 13 + 1;
    }
    int Face() const { return Color * 13 + Value - 1; }
};

using Set = std::vector<SortTile>;
using Sets = std::vector<Set>;

int CountOf(const Sets& sets) {
    int count = 0;
    for (const Set& set : sets) count += static_cast<int>(set.size());
    return count;
}

int CountOf(const Set& tiles, int face) {
    return static_cast<int>(
        std::count_if(tiles.begin(), tiles.end(), [&](const SortTile& tile) { return tile.Face() == face; }));
}

// Goes by id, for a twin with the same face is another tile.
bool Contains(const Set& set, const SortTile& tile) {
    return std::any_of(set.begin(), set.end(), [&](const SortTile& other) { return other.Index == tile.Index; });
}

Set Without(const Set& tiles, const Set& taken) {
    Set rest;
    for (const SortTile& tile : tiles)
        if (!Contains(taken, tile)) rest.push_back(tile);
    return rest;
}

// Expects tiles of one colour sorted by value, and returns the first run of exactly this length,
// or nothing.
Set FindRun(const Set& ofColor, int length) {
    const int count = static_cast<int>(ofColor.size());
    if (count < length - 1) return {};
    // One start more than the length alone would allow, because a 1 at the front may close a run:
    // of 1, 12, 13 the run 12-13-1 starts at index 1.
    for (int p = 0; p <= count - length + 1 && p < count; ++p) {
        const int start = ofColor[static_cast<std::size_t>(p)].Value, end = start + length - 1;
        // 14 stands for the 1 after 13; a run can't go on from there to 2.
        if (end > 14) continue;
        Set run;
        for (int value = start; value <= end; ++value) {
            // Takes the first of two twins and leaves the other for a later set.
            const auto tile = std::find_if(ofColor.begin(), ofColor.end(), [&](const SortTile& other) {
                return other.Value == value || (value == 14 && other.Value == 1);
            });
            if (tile == ofColor.end()) break;
            run.push_back(*tile);
        }
        if (static_cast<int>(run.size()) == length) return run;
    }
    return {};
}

Set FindGroup(const Set& sorted, int size) {
    for (int value = 1; value <= 13; ++value) {
        Set group;
        for (const SortTile& tile : sorted)
            if (tile.Value == value && std::none_of(group.begin(), group.end(),
                                                    [&](const SortTile& other) { return other.Color == tile.Color; }))
                group.push_back(tile);
        if (group.size() < 3 || static_cast<int>(group.size()) < size) continue;
        // With four colours and a size of 3 the colour found last is left out.
        group.erase(group.begin() + size, group.end());
        return group;
    }
    return {};
}

// The tiles are those not yet used by current; best is shared by the whole recursion and changes
// only for a larger count, so the first of equal choices stays.
void Extract(Sets& best, const Sets& current, const Set& tiles, int max) {
    Set sorted = tiles;
    std::stable_sort(sorted.begin(), sorted.end(), [](const SortTile& a, const SortTile& b) {
        return a.Index != b.Index ? a.Index < b.Index : a.Value < b.Value;
    });
    // False ends the caller's loop over sizes: no set was found, or the tiles have reached or
    // passed max. Otherwise the rest is searched with this set taken, and then the next size gets
    // its turn.
    const auto goesOn = [&](const Set& found) {
        if (found.empty()) return false;
        Sets candidate = current;
        candidate.push_back(found);
        const int count = CountOf(candidate);
        if (count <= max && count > CountOf(best)) {
            best = candidate;
            if (count == max) return false;
        }
        if (count > max) return false;
        Extract(best, candidate, Without(sorted, found), max);
        return true;
    };
    for (int color = 0; color < 4; ++color) {
        Set ofColor;
        for (const SortTile& tile : sorted)
            if (tile.Color == color) ofColor.push_back(tile);
        std::stable_sort(ofColor.begin(), ofColor.end(),
                         [](const SortTile& a, const SortTile& b) { return a.Value < b.Value; });
        // A longer run contains a shorter one from the same start, so the first failure settles
        // the longer lengths.
        for (int length = 3; length <= std::min(static_cast<int>(ofColor.size()), 13); ++length)
            if (!goesOn(FindRun(ofColor, length))) break;
    }
    for (int size = 3; size <= 4; ++size)
        if (!goesOn(FindGroup(sorted, size))) break;
}

Sets SortTiles(const Set& tiles, int max) {
    Sets best;
    Extract(best, {}, tiles, max);
    Set left = tiles;
    for (const Set& set : best) left = Without(left, set);
    std::stable_sort(left.begin(), left.end(), [](const SortTile& a, const SortTile& b) { return a.Value < b.Value; });
    // Added even when empty, so that back() exists and its size tells how many tiles are left.
    best.push_back(left);
    return best;
}

}    // namespace

std::vector<std::vector<int>> PlainSort(const std::vector<int>& tiles, int indicator, int maxTilesInResult) {
    Set okeys, others;
    for (const int id : tiles) {
        const SortTile tile(id, indicator);
        (tile.Type == TileType::Okey ? okeys : others).push_back(tile);
    }
    // The fewest tiles that can be left: 15 tiles with at most 14 in sets leave 1. The maximum
    // mustn't exceed the number of tiles, or this unsigned difference wraps round.
    const std::size_t target = tiles.size() - static_cast<std::size_t>(maxTilesInResult);
    Sets best;
    const auto isEnough = [&](const Set& candidate) {
        Sets result = SortTiles(candidate, maxTilesInResult);
        if (best.empty() || result.back().size() < best.back().size()) best = std::move(result);
        // Nothing can beat this count, so the search over faces ends here.
        return best.back().size() == target;
    };
    const auto with = [](Set candidate, SortTile okey, int face) {
        okey.SetFace(face);
        candidate.push_back(okey);
        return candidate;
    };
    if (okeys.empty()) best = SortTiles(others, maxTilesInResult);
    if (okeys.size() == 1)
        for (int face = 0; face < 52; ++face)
            if (CountOf(others, face) < 2 && isEnough(with(others, okeys[0], face))) break;
    bool isDone = okeys.size() != 2;
    for (int i = 0; i < 52 && !isDone; ++i) {
        if (CountOf(others, i) >= 2) continue;
        const Set withFirst = with(others, okeys[0], i);
        // Starts at i since swapping the two okeys changes nothing: at most 1378 pairs instead of
        // 2704.
        for (int j = i; j < 52 && !isDone; ++j)
            if (CountOf(withFirst, j) < 2) isDone = isEnough(with(withFirst, okeys[1], j));
    }
    std::vector<std::vector<int>> ids;
    for (const Set& set : best) {
        ids.emplace_back();
        for (const SortTile& tile : set) ids.back().push_back(tile.Index);
    }
    return ids;
}

}    // namespace benchmarks
