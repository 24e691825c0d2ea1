#pragma once
#include <memory>
#include <string>
#include <unordered_map>

#include "engine/render/texture.h"
#include "engine/scene/theme.h"

namespace engine {

// One weight of a font. Its measures are exact at every size: parts of that size. Main thread only.
class FontFace {
public:
    // Throws std::runtime_error with file and reason.
    static FontFace& Find(const std::string& family, const std::string& weight);

    struct Measures {
        float advance = 0;
        float left = 0, right = 0, bottom = 0, top = 0;    // of the ink; all 0 for a blank
    };
    const Measures& Measure(char32_t character);
    float Kerning(char32_t first, char32_t second);
    float Capitals() const { return _capitals; }    // their height
    // Of a line, from its baseline. A font's file says something else on each Debian.
    static constexpr float Ascent = 0.805f, Descent = 0.195f;

    // A letter's pixels: part of a page that it shares with others.
    struct Glyph {
        std::shared_ptr<Texture> page;    // none for a blank
        Rect part;                        // 0 to 1
        Vec2 offset, size;                // pixels; from the letter's origin to the lower left corner
    };
    static constexpr int Phases = 4;    // a letter may stand at quarters of a pixel
    static constexpr float LargestSize = 256;
    const Glyph& Draw(char32_t character, float pixels, int phase);    // good until the next call

    ~FontFace();

private:
    struct Files;
    explicit FontFace(const std::string& path);
    Glyph Make(char32_t character, int quarters, int phase);

    std::unique_ptr<Files> _files;
    float _capitals = 0;
    std::unordered_map<char32_t, Measures> _measures;
    std::unordered_map<std::uint64_t, float> _kernings;
    std::unordered_map<std::uint64_t, Glyph> _glyphs;
    int _renewals = 0;
    int _drawnQuarters = 0;    // the size that the drawn font has now; another one takes long to set
};

void FromField(std::string_view text, FontStyle& font);    // by its name in the theme; its file has to be readable

}    // namespace engine
