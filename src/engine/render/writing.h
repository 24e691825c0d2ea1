#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/rich_text.h"

namespace engine {

class FontFace;

// What is drawn for a character among its neighbours. Levels are those of the Unicode bidi algorithm: odd ones run to
// the left.
struct LetterForm {
    FontFace* face = nullptr;    // none for what takes no room
    char32_t character = 0;      // joined to its neighbours, mirrored, or a whole sign (FontFace::Join)
    std::int8_t level = 0;
    std::int8_t paragraph = 0;    // that of its paragraph

    bool RunsLeft() const { return level & 1; }
};
// Finds the form of each piece. Returns whether some run to the left.
bool FindForms(std::span<const RichText::Piece> pieces, FontFace& face, std::vector<LetterForm>& letters);

// The places of a line's characters, as they stand from left to right. Blanks at its end get the paragraph's level.
std::vector<int> OrderLine(const std::u32string& line, std::vector<std::int8_t>& levels, int paragraph);

// Wraps a text that stands inside another, so that each keeps its own order, whichever way it runs. `whole` is the text
// that it was cut from, which decides the direction.
std::string Isolated(std::string_view text, std::string_view whole = {});

}    // namespace engine
