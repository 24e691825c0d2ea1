#pragma once
#include <vector>

#include "table/rules/OkeySorter.h"
#include "table/rules/SortTile.h"

namespace Tessaro {

// Finds the runs and groups that hold the most tiles. Of equally good ways the first in a fixed order counts, so a hand
// always ends up the same: faces of the okeys from Red 1 on, runs colour by colour before groups, short ones before
// long ones, low numbers before high ones.
class RegularSort {
public:
    RegularSort(const std::vector<int>& tiles, int indicator, int maxTilesInResult);
    RegularSort(const RegularSort&) = delete;
    OkeySorter::Sets Run();
    // Run overlooks some ways to place all tiles but one. If it has left more over, this tries them.
    void Complete(OkeySorter::Sets& sets);

private:
    using Tiles = std::uint32_t;    // bit i stands for _byId[i]

    struct Set {
        Tiles Members;
        int FirstValue;
    };

    bool TryFaces(std::size_t okey, int firstFace);
    void Extract(Tiles left, int placed);
    bool Take(const Set& set, Tiles left, int placed);
    Tiles FirstOf(Tiles left, Faces faces, int count) const;
    void Keep();
    Tiles AllTiles() const { return (Tiles(1) << _tiles.size()) - 1; }
    template <class Action> void ForEach(Tiles tiles, Action action) const;

    std::vector<SortTile> _tiles;    // the okeys last
    std::vector<const SortTile*> _byId;
    std::vector<int> _held;    // how many there are of each face
    std::size_t _firstOkey = 0;
    const int _max;             // the most tiles that the sets may hold together
    std::vector<Set> _taken;    // the sets of the current branch of the search
    int _bestCount = 0;
    bool _isThorough = false;    // tries each run, not only the first one of its length
    OkeySorter::Sets _best;
};

}    // namespace Tessaro
