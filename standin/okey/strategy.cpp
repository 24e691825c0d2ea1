/*
 * Makes the decisions of a player from his hand: how to lay it out, whether it can finish, what to
 * take and what to throw. Everything rests on an Arrangement, which splits the hand into sets and
 * a rest; the decisions mostly compare the sizes of rests. Runs and groups come from Search, which
 * tries combinations by backtracking, pairs from a single pass in ArrangePairs. Search counts
 * faces instead of tiles, since twins are interchangeable, and Best turns faces back into tiles at
 * the end.
 */
#include "standin/okey/strategy.h"

#include <algorithm>
#include <array>
#include <cstdlib>

namespace standin {
namespace {

// Okey marks an okey's place in a set and lies outside the faces 0 to 51.
constexpr int Faces = 52, Okey = -1;

// How likely two faces are to become a set.
int Nearness(int a, int b) {
    // Equal numbers in two colours may become a group. Twins count 0, since no run or group holds
    // both.
    if (a % 13 == b % 13) return a == b ? 0 : 3;
    if (a / 13 != b / 13) return 0;
    const int distance = std::abs(a - b);
    const int around = std::min(a, b) % 13 == 0 ? 13 - distance : distance;    // the 1 follows the 13
    // Neighbours give 3, one gap 2, two gaps 1. For 1 and 13 the distance 12 turns into 13 - 12 =
    // 1, so they give 3 as well.
    return std::max(0, 4 - std::min(distance, around));
}

int Index(const Face& face) { return face.colour * 13 + face.number - 1; }

// Goes through the faces in order. Each tile is left out, or starts a set with later ones and okeys.
class Search {
public:
    // Hand and judge are kept by reference and must outlive the search. A fake okey is counted
    // under the face it plays as.
    Search(const Tiles& hand, const Judge& judge) : _hand(hand), _judge(judge) {
        for (const int tile : hand) {
            if (judge.IsOkey(tile)) ++_okeys;
            else ++_left[Index(judge.PlaysAs(tile))], ++_undecided;
        }
    }

    Arrangement Best() {
        Decide(0, 0);
        Arrangement result;
        result.rest = _hand;
        // Finds a tile for a face and removes it from the rest, so none is used twice. The search
        // is always successful because sets use no more of a face than the hand holds. What
        // remains, unused okeys included, is the rest.
        const auto take = [&](int face) {
            const auto tile = std::find_if(result.rest.begin(), result.rest.end(), [&](int tile) {
                return _judge.IsOkey(tile) ? face == Okey : face == Index(_judge.PlaysAs(tile));
            });
            const int taken = *tile;
            result.rest.erase(tile);
            return taken;
        };
        for (const Tiles& set : _best)
            std::transform(set.begin(), set.end(), std::back_inserter(result.sets.emplace_back()), take);
        return result;
    }

private:
    // All faces below `face` are used up or left out. Each branch restores the counts before the
    // next one starts.
    void Decide(int face, int covered) {
        while (face < Faces && !_left[face]) ++face;
        // Gives up when even covering everything that is left can't reach the best: 9 covered and
        // 2 undecided against 12. A tie goes on, since its rest may be better.
        if (covered + _undecided + _okeys < _bestCovered) return;
        if (face == Faces) return Compare(covered);
        TryRuns(face, covered);
        TryGroups(face, covered);
        // Leaves out one copy only; a twin is decided by the next call at the same face.
        --_left[face], --_undecided;
        _rest.push_back(face);
        Decide(face, covered);
        _rest.pop_back();
        ++_left[face], ++_undecided;
    }

    // Runs of 3 to 5 tiles; a longer one is made of several.
    void TryRuns(int face, int covered) {
        const int colour = face / 13, number = face % 13 + 1;
        for (int size = 3; size <= 5; ++size) {
            // Places before `number` need okeys, because lower tiles are already decided; hence no
            // start further back than there are okeys. A run may reach place 14, the 1 behind the
            // 13.
            for (int first = std::max(1, number - _okeys); first <= number && first + size <= 15; ++first)
                Fill(face, covered, colour, first, number, size);
            // The 1 is decided before 12 and 13, so a run that ends with it has to be tried from
            // here: size 3 starts at 15 - 3 = 12.
            if (number == 1) Fill(face, covered, colour, 15 - size, 14, size);
        }
    }

    void Fill(int face, int covered, int colour, int first, int anchor, int size) {
        _sets.emplace_back();
        FillRun(face, covered, colour, first, anchor, size);
        _sets.pop_back();
    }

    // Puts a tile or an okey at the next place of the run that is being made.
    void FillRun(int face, int covered, int colour, int next, int anchor, int size) {
        const int done = static_cast<int>(_sets.back().size());
        // Goes on at the same face, as its twin may still be undecided.
        if (done == size) return Decide(face, covered + size);
        // Place 14 wraps round to the 1 of the same colour.
        const int wanted = colour * 13 + (next - 1) % 13;
        WithTile(wanted, [&] { FillRun(face, covered, colour, next + 1, anchor, size); });
        // The anchor must be the real tile, or the set wouldn't use the face that is being
        // decided.
        if (next != anchor) WithOkey([&] { FillRun(face, covered, colour, next + 1, anchor, size); });
    }

    void TryGroups(int face, int covered) {
        _sets.emplace_back();
        // Further colours are tried only upwards, so the same group isn't built in several orders.
        WithTile(face, [&] { FillGroup(face, face + 13, covered); });
        _sets.pop_back();
    }

    void FillGroup(int face, int next, int covered) {
        const int size = static_cast<int>(_sets.back().size());
        // Three tiles are tried as a finished group before a fourth is added.
        if (size >= 3) Decide(face, covered + size);
        if (size == 4) return;
        for (; next < Faces; next += 13) WithTile(next, [&] { FillGroup(face, next + 13, covered); });
        // After an okey only okeys may follow, which again avoids the same group in another order.
        WithOkey([&] { FillGroup(face, Faces, covered); });
    }

    // Takes a tile, runs the step and puts the tile back. The step must leave `_sets` as it found
    // it, or the wrong tile would be put back.
    template <class Step> void WithTile(int face, const Step& step) {
        if (!_left[face]) return;
        --_left[face], --_undecided;
        _sets.back().push_back(face);
        step();
        _sets.back().pop_back();
        ++_left[face], ++_undecided;
    }

    template <class Step> void WithOkey(const Step& step) {
        if (!_okeys) return;
        --_okeys;
        _sets.back().push_back(Okey);
        step();
        _sets.back().pop_back();
        ++_okeys;
    }

    // More covered tiles win. On a tie the rest whose tiles are nearer to each other wins, and on
    // a full tie the one found first.
    void Compare(int covered) {
        if (covered < _bestCovered) return;
        int hope = 0;
        for (std::size_t i = 0; i < _rest.size(); ++i)
            for (std::size_t j = 0; j < i; ++j) hope += Nearness(_rest[i], _rest[j]);
        if (covered == _bestCovered && hope <= _bestHope) return;
        _bestCovered = covered, _bestHope = hope, _best = _sets;
    }

    const Tiles& _hand;
    const Judge& _judge;
    std::array<int, Faces> _left{};
    int _undecided = 0, _okeys = 0;
    Tiles _rest;
    Board _sets, _best;
    int _bestCovered = 0, _bestHope = -1;
};

// The tile must be in the hand, since erasing at end() is undefined.
Tiles Without(Tiles hand, int tile) {
    hand.erase(std::find(hand.begin(), hand.end(), tile));
    return hand;
}

Arrangement Arrange(const Tiles& hand, const Judge& judge, bool goesDouble) {
    return goesDouble ? ArrangePairs(hand, judge) : Arrange(hand, judge);
}

}    // namespace

Arrangement Arrange(const Tiles& hand, const Judge& judge) { return Search(hand, judge).Best(); }

Arrangement ArrangePairs(const Tiles& hand, const Judge& judge) {
    Arrangement result;
    Tiles okeys;
    for (const int tile : hand) {
        if (judge.IsOkey(tile)) {
            okeys.push_back(tile);
            continue;
        }
        // The rest holds single tiles that wait for a twin, each compared by the face it plays as.
        const auto twin = std::find_if(result.rest.begin(), result.rest.end(),
                                       [&](int other) { return judge.PlaysAs(other) == judge.PlaysAs(tile); });
        if (twin == result.rest.end()) {
            result.rest.push_back(tile);
            continue;
        }
        // Copied into the set before erase() makes the iterator invalid.
        result.sets.push_back({*twin, tile});
        result.rest.erase(twin);
    }
    for (const int okey : okeys) {
        // Okeys complete the singles, oldest first. Without singles the first okey waits in the
        // rest and a second one pairs with it.
        if (result.rest.empty()) result.rest.push_back(okey);
        else result.sets.push_back({result.rest.front(), okey}), result.rest.erase(result.rest.begin());
    }
    return result;
}

std::optional<Finish> FindFinish(const Tiles& hand, const Judge& judge, bool goesDouble) {
    // Of 15 tiles 14 must be in sets, so two left over settle it without the costly loop. An empty
    // rest goes on, since a set may be able to spare a tile.
    if (Arrange(hand, judge, goesDouble).rest.size() > 1) return {};
    Tiles lasts = hand;
    // Okeys come first, so finishing with an okey is preferred where it is possible.
    std::stable_partition(lasts.begin(), lasts.end(), [&](int tile) { return judge.IsOkey(tile); });
    for (const int last : lasts) {
        Arrangement arrangement = Arrange(Without(hand, last), judge, goesDouble);
        if (arrangement.rest.empty()) return Finish{std::move(arrangement.sets), last};
    }
    return {};
}

bool WantsTile(const Tiles& hand, int tile, const Judge& judge, bool goesDouble) {
    if (judge.IsOkey(tile)) return true;
    Tiles more = hand;
    more.push_back(tile);
    // The hand grows by one, so a rest that doesn't grow means that one more tile is in a set: 5
    // left over before and 5 after is a yes.
    return Arrange(more, judge, goesDouble).rest.size() <= Arrange(hand, judge, goesDouble).rest.size();
}

Tiles ChooseDiscards(const Tiles& hand, const Judge& judge, bool goesDouble) {
    Tiles rest = Arrange(hand, judge, goesDouble).rest;
    // Okeys are never offered for discarding, even when no set needs them.
    std::erase_if(rest, [&](int tile) { return judge.IsOkey(tile); });
    // The hand must hold at least one tile that isn't an okey.
    if (rest.empty())    // all tiles are in sets, but it isn't a winning hand
        return {*std::find_if(hand.rbegin(), hand.rend(), [&](int tile) { return !judge.IsOkey(tile); })};
    // For pairs, the single that came into the rest last is offered first.
    if (goesDouble) return {rest.rbegin(), rest.rend()};
    std::vector<std::pair<int, int>> byUse;
    for (const int tile : rest) {
        int use = 0;
        // The tile also meets itself here, which adds 0.
        for (const int other : rest) use += Nearness(Index(judge.PlaysAs(tile)), Index(judge.PlaysAs(other)));
        byUse.emplace_back(use, tile);
    }
    // The least useful comes first; equal ones go by tile number.
    std::sort(byUse.begin(), byUse.end());
    std::transform(byUse.begin(), byUse.end(), rest.begin(), [](const auto& entry) { return entry.second; });
    return rest;
}

bool WantsToGoDouble(const Tiles& hand, const Judge& judge) {
    // Five pairs are two short of the seven needed. Even then runs and groups are kept unless they
    // leave more than five tiles over.
    return ArrangePairs(hand, judge).sets.size() >= 5 && Arrange(hand, judge).rest.size() > 5;
}

}    // namespace standin
