#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/render/texture.h"
#include "engine/scene/theme.h"

namespace engine {

// One weight of a font, or the pictures of emoji. Its measures are fractions of the font size, exact at every one. Main
// thread only.
class FontFace {
public:
    // Throws std::runtime_error with file and reason.
    static FontFace& Find(const std::string& family, const std::string& weight);
    // For characters that this font lacks. Null where the font isn't installed.
    FontFace* ForOtherLetters() const;
    static FontFace* ForEmoji();

    bool Has(char32_t character) const;
    // Turns several characters that make one sign, such as a letter with its accents or a family emoji, into one number
    // beyond those of Unicode, which the functions below take. 0 when the font can't draw them so.
    char32_t Join(std::string_view sign);
    bool IsInColor() const { return _isInColor; }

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
    // Good until the next call. New emoji take long: with `canWait` false a frame makes only a few, and stretches the
    // others from another size, or leaves them blank.
    const Glyph& Draw(char32_t character, float pixels, int phase, bool canWait = true);

    ~FontFace();

private:
    struct Files;
    explicit FontFace(const std::string& path, bool isInColor = false);
    static std::unique_ptr<FontFace> OpenIfThere(const char* file, bool isInColor = false);
    Glyph Make(char32_t character, int quarters, int phase);
    Glyph MakePicture(char32_t character, int quarters);
    const Glyph& Stretch(char32_t character, int quarters);

    std::unique_ptr<Files> _files;
    const bool _isInColor, _isBold;
    float _capitals = 0;
    std::vector<std::string> _signs;    // by the numbers that Join gave them
    std::unordered_map<std::string, char32_t> _joined;
    std::unordered_map<char32_t, Measures> _measures;
    std::unordered_map<std::uint64_t, float> _kernings;
    std::unordered_map<std::uint64_t, Glyph> _glyphs;
    struct Emoji {
        Glyph glyph;
        int quarters = 1;
    };
    std::unordered_map<char32_t, Emoji> _emoji;    // each as it was made last
    Glyph _stretched;
    int _renewals = 0;
    int _drawnQuarters = 0;    // the size that the drawn font has now; another one takes long to set
};

void FromField(std::string_view text, FontStyle& font);    // by its name in the theme; its file has to be readable

}    // namespace engine
