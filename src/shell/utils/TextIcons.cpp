#include "shell/utils/TextIcons.h"

#include "engine/render/text_layout.h"

namespace Tessaro {

void TextIcons::Register() {
    constexpr bool isDouble = true;
    engine::textIcons = {{LeaderboardChip, {"icons/chip"}},
                         {TwoChips, {"icons/chip", isDouble}},
                         {Pot, {"icons/pot"}},
                         {TwoDiamonds, {"icons/diamond", isDouble}},
                         {Chip, {"icons/chip"}},
                         {Diamond, {"icons/diamond"}},
                         {Trophy, {"icons/trophy"}}};
}

}    // namespace Tessaro
