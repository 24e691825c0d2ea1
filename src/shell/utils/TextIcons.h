#pragma once
#include <string>

namespace Tessaro {

// The icons that texts name by number, as in <sprite="icons" index=7>.
struct TextIcons {
    static constexpr int LeaderboardChip = 0, TwoChips = 1, Pot = 2, TwoDiamonds = 3, Chip = 7, Diamond = 8,
                         Trophy = 16;

    static std::string Tag(int icon);
    static void Register();
};

}    // namespace Tessaro
