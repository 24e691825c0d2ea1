#pragma once
#include <map>
#include <string>
#include <string_view>

#include "engine/base/math.h"

namespace engine {

struct FontStyle {
    std::string family;
    std::string weight;      // "Black", "Bold", "Semibold"
    float size = 0;          // interface units
    float lineHeight = 1;    // times the size
};

// The look by name: what assets/theme.xml holds, made from the art kit by tools/make-theme. Sizes are interface units.
class Theme {
public:
    explicit Theme(const std::string& path);    // throws FieldError, "file:line: reason"

    // These throw FieldError when the theme has no such name.
    Color GetColor(std::string_view name) const;
    float GetSize(std::string_view name) const;    // "text_...", "space_...", "radius_...", "opacity_..."
    const FontStyle& GetFont(std::string_view name) const;

private:
    std::map<std::string, Color, std::less<>> _colors;
    std::map<std::string, float, std::less<>> _sizes;
    std::map<std::string, FontStyle, std::less<>> _fonts;
};

const Theme& GetTheme();    // loaded at first use; throws like the constructor while the file is broken

}    // namespace engine
