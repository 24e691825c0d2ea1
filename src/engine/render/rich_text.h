#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"

namespace engine {

// A text with marks in it, taken apart:
//   <color=#RRGGBB>, <size=N>, <link="id"> and their ends as </color>; <sprite="icons" index=N>; <space=N>; <br>
// Sizes are in interface units. What is no mark shows as it stands.
struct RichText {
    struct Piece {
        char32_t character = 0;    // Picture and Space stand for what they name
        int picture = 0;           // its number among the icons
        float space = 0;
        std::optional<float> size = {};    // none: that of the text
        std::optional<Color> color = {};
        int link = -1;
    };
    static constexpr char32_t Picture = 0xE000, Space = 0xE001;

    static RichText Parse(std::string_view text, bool isRich);

    std::vector<Piece> pieces;
    std::vector<std::string> links;
};

// Makes a text from outside harmless: no mark in it takes effect, and whichever way it runs, what stands around it
// keeps its order.
std::string Literal(std::string_view text);

}    // namespace engine
