/*
 * Decides by faces whether tiles form a run, a group or a pair. An okey fits any place, while a
 * fake okey plays as the face that the okey gave up, so the checks sort out the okeys before they
 * ask PlaysAs. Wins builds on these checks, and InOrder relies on what IsRun has proved. Nothing
 * changes after construction.
 */
#include "standin/okey/judge.h"

#include <iterator>
#include <map>
#include <set>

namespace standin {

// The okey is the next number in the indicator's colour: 5 gives 6, and 13 gives 13 % 13 + 1 = 1.
Judge::Judge(int indicator) : _indicator(FaceOf(indicator)), _okey{_indicator.colour, _indicator.number % 13 + 1} {}

bool Judge::IsRun(const Tiles& tiles) const {
    const int size = static_cast<int>(tiles.size());
    if (size < 3 || size > 13) return false;
    std::set<int> numbers, colours;
    for (const int tile : tiles) {
        if (IsOkey(tile)) continue;
        const Face face = PlaysAs(tile);
        colours.insert(face.colour);
        // A number can't come twice in a run.
        if (!numbers.insert(face.number).second) return false;
    }
    if (colours.size() > 1) return false;
    if (numbers.empty()) return true;
    // Numbers differ, so a span below the size means that okeys fill every gap: 4, okey, 6 has
    // span 2 and size 3. Spare okeys go to the ends.
    if (*numbers.rbegin() - *numbers.begin() < size) return true;
    // A 1 may also stand behind the 13.
    if (!numbers.erase(1)) return false;
    // With the 1 counted as 14, the run 12, 13, 1 gives 14 - 12 = 2 < 3. But 13, 1, 2 gives 12 and
    // fails.
    return 14 - *numbers.begin() < size;
}

bool Judge::IsGroup(const Tiles& tiles) const {
    if (tiles.size() < 3 || tiles.size() > 4) return false;
    std::set<int> numbers, colours;
    std::size_t okeys = 0;
    for (const int tile : tiles) {
        if (IsOkey(tile)) {
            ++okeys;
            continue;
        }
        numbers.insert(PlaysAs(tile).number);
        colours.insert(PlaysAs(tile).colour);
    }
    // Two tiles of one colour shrink the set of colours, so the sum falls short of the size.
    return numbers.size() <= 1 && colours.size() + okeys == tiles.size();
}

bool Judge::IsPair(const Tiles& tiles) const {
    if (tiles.size() != 2) return false;
    return IsOkey(tiles[0]) || IsOkey(tiles[1]) || PlaysAs(tiles[0]) == PlaysAs(tiles[1]);
}

Tiles Judge::InOrder(const Tiles& set) const {
    if (!IsRun(set)) return set;
    std::map<int, int> byNumber;
    Tiles okeys;
    for (const int tile : set) {
        if (IsOkey(tile)) okeys.push_back(tile);
        else byNumber[PlaysAs(tile).number] = tile;
    }
    if (byNumber.empty()) return set;
    constexpr int behind13 = 14;
    // IsRun accepted so wide a span only because of a 1 that stands behind the 13, so extract(1)
    // finds it.
    if (byNumber.rbegin()->first - byNumber.begin()->first >= std::ssize(set))
        byNumber[behind13] = byNumber.extract(1).mapped();

    Tiles run;
    const auto place = [&](Tiles::iterator where) {
        run.insert(where, okeys.back());
        okeys.pop_back();
    };
    int next = byNumber.begin()->first;
    for (const auto& [number, tile] : byNumber) {
        for (; next < number; ++next) place(run.end());
        run.push_back(tile);
        ++next;
    }
    // Spare okeys go behind until place 14 is filled, then in front: 12, 13 and two okeys become
    // okey, 12, 13, okey.
    for (; !okeys.empty(); ++next) place(next <= behind13 ? run.end() : run.begin());
    return run;
}

bool Judge::Wins(const Board& board, bool goesDouble) const {
    std::size_t count = 0;
    for (const Tiles& set : board) {
        if (!(goesDouble ? IsPair(set) : IsRun(set) || IsGroup(set))) return false;
        count += set.size();
    }
    // The 15th tile is put down separately and isn't on the board. For pairs, 14 tiles mean seven.
    return count == 14;
}

}    // namespace standin
