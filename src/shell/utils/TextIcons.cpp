/*
 * Writes the tags that put icons into rich text, and registers the pictures behind their numbers.
 */
#include "shell/utils/TextIcons.h"

#include "engine/base/format.h"
#include "engine/render/text_layout.h"

namespace Tessaro {

std::string TextIcons::Tag(int icon) { return engine::Format("<sprite=\"icons\" index={0}>", icon); }

void TextIcons::Register() {
    constexpr bool isDouble = true;
    // Assigns the whole table, so entries set earlier are dropped. A constant in TextIcons needs
    // an entry here to have a picture.
    engine::textIcons = {{LeaderboardChip, {"icons/chip"}},
                         {TwoChips, {"icons/chip", isDouble}},
                         {Pot, {"icons/pot"}},
                         {TwoDiamonds, {"icons/diamond", isDouble}},
                         {Chip, {"icons/chip"}},
                         {Diamond, {"icons/diamond"}},
                         {Trophy, {"icons/trophy"}}};
}

}    // namespace Tessaro
