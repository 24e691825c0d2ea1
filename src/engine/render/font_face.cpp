#include "engine/render/font_face.h"

#include <SDL_ttf.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <stdexcept>

#include "engine/base/text.h"
#include "engine/render/raster.h"
#include "engine/scene/fields.h"

namespace engine {
namespace {

constexpr int MeasuredSize = 1000;    // large enough for whole pixels to be exact
constexpr int PageSize = 512;
constexpr int MostPages = 24;    // then all letters are drawn anew

// Where the letters of all fonts lie: in rows, each as high as its highest letter.
struct Pages {
    std::shared_ptr<Texture> page;    // the last; full ones live as long as letters use them
    int x = 0, y = 0, rowHeight = 0;
    int count = 0, renewals = 0;

    struct Room {
        int x, y;
    };
    Room Find(int width, int height) {
        if (x + width > PageSize) x = 0, y += rowHeight, rowHeight = 0;
        if (!page || y + height > PageSize) {
            page = Texture::Blank(PageSize, PageSize, {0, 0, 0, 0});
            if (++count > MostPages) count = 1, renewals++;
            x = y = rowHeight = 0;
        }
        const Room room{x, y};
        x += width;
        rowHeight = std::max(rowHeight, height);
        return room;
    }
};
Pages pages;

std::uint64_t CacheKey(std::uint64_t a, std::uint64_t b, std::uint64_t c = 0) { return a << 32 | b << 8 | c; }

// Newer files of a font keep it where only the setting of whole texts finds it.
int ReadKerning(TTF_Font* font, char32_t first, char32_t second) {
    if (const int pixels = TTF_GetFontKerningSizeGlyphs32(font, first, second)) return pixels;
    std::string pair;
    AppendUtf8(pair, first);
    AppendUtf8(pair, second);
    const auto width = [&](bool isKerned) {
        int pixels = 0;
        TTF_SetFontKerning(font, isKerned);
        TTF_SizeUTF8(font, pair.c_str(), &pixels, nullptr);
        return pixels;
    };
    const int apart = width(false);    // first, as the font stays with what was set last
    return width(true) - apart;
}

}    // namespace

struct FontFace::Files {
    struct Close {
        void operator()(TTF_Font* font) const {
            if (TTF_WasInit()) TTF_CloseFont(font);
        }
    };
    std::unique_ptr<TTF_Font, Close> measured, drawn;
};

FontFace& FontFace::Find(const std::string& family, const std::string& weight) {
    static std::map<std::string, std::unique_ptr<FontFace>> faces;
    const std::string path = "/usr/share/fonts/truetype/" + ToLower(family) + "/" + family + "-" + weight + ".ttf";
    auto& face = faces[path];
    if (!face) face.reset(new FontFace(path));
    return *face;
}

void FromField(std::string_view text, FontStyle& font) {
    font = GetTheme().GetFont(text);
    try {
        FontFace::Find(font.family, font.weight);
    } catch (const std::runtime_error& error) { throw FieldError(error.what()); }
}

FontFace::FontFace(const std::string& path) : _files(std::make_unique<Files>()) {
    if (!TTF_WasInit() && TTF_Init() != 0)
        throw std::runtime_error(std::string("fonts can't be used: ") + TTF_GetError());
    for (auto* file : {&_files->measured, &_files->drawn}) {
        file->reset(TTF_OpenFont(path.c_str(), MeasuredSize));
        if (!*file) throw std::runtime_error(path + ": the font can't be read: " + TTF_GetError());
    }
    TTF_SetFontHinting(_files->measured.get(), TTF_HINTING_NONE);
    TTF_SetFontHinting(_files->drawn.get(), TTF_HINTING_NORMAL);
    _capitals = Measure('H').top;
}

FontFace::~FontFace() = default;

const FontFace::Measures& FontFace::Measure(char32_t character) {
    const auto [found, isNew] = _measures.try_emplace(character);
    if (isNew) {
        int left = 0, right = 0, bottom = 0, top = 0, advance = 0;
        TTF_GlyphMetrics32(_files->measured.get(), character, &left, &right, &bottom, &top, &advance);
        const auto part = [](int pixels) { return float(pixels) / MeasuredSize; };
        found->second = {part(advance), part(left), part(right), part(bottom), part(top)};
    }
    return found->second;
}

float FontFace::Kerning(char32_t first, char32_t second) {
    const auto [found, isNew] = _kernings.try_emplace(CacheKey(first, second));
    if (isNew) found->second = float(ReadKerning(_files->measured.get(), first, second)) / MeasuredSize;
    return found->second;
}

const FontFace::Glyph& FontFace::Draw(char32_t character, float pixels, int phase) {
    if (_renewals != pages.renewals) _glyphs.clear();
    _renewals = pages.renewals;
    const int quarters = std::max(1, static_cast<int>(std::lround(std::min(pixels, LargestSize) * 4)));
    const auto [found, isNew] = _glyphs.try_emplace(CacheKey(quarters, character, phase));
    if (isNew) found->second = Make(character, quarters, phase);
    return found->second;
}

// Drawn four times as wide and averaged, so that a letter can begin at any quarter of a pixel; upward it fits whole
// pixels.
FontFace::Glyph FontFace::Make(char32_t character, int quarters, int phase) {
    TTF_Font* font = _files->drawn.get();
    // At 72 dots an inch a point is a pixel. Less than half a one is refused, and the font keeps the size it had.
    if (quarters != _drawnQuarters && TTF_SetFontSizeDPI(font, 1, 18 * quarters * Phases, 18 * quarters) != 0)
        return {};
    _drawnQuarters = quarters;
    SDL_Surface* wide = TTF_RenderGlyph32_Blended(font, character, {255, 255, 255, 255});
    if (!wide) return {};
    int left = 0, bottom = 0, top = 0;
    TTF_GlyphMetrics32(font, character, &left, nullptr, &bottom, &top, nullptr);
    // The picture is as high as a line is by the font's file. Only a line of ours is taken, and what stands out of it.
    const int fileAscent = TTF_FontAscent(font);
    const int ascent = std::min(fileAscent, static_cast<int>(std::ceil(quarters * Ascent / 4)));
    const int descent = (quarters + 3) / 4 - ascent, baseline = std::max(ascent, top);
    const int firstRow = std::max(fileAscent, top) - baseline;
    const int height = std::min(baseline + std::max(descent, -bottom), wide->h - firstRow);

    // Rounds down, also below 0.
    const auto pixel = [](int quarter) { return (quarter + (Phases << 16)) / Phases - (1 << 16); };
    const int originX = std::max(0, -left);    // in the picture
    const int x0 = pixel(phase - originX), width = pixel(phase - originX + wide->w - 1) + 1 - x0;
    std::vector<int> sums(std::size_t(width) * height);
    for (int y = 0; y < height; y++) {
        const auto* row = reinterpret_cast<const std::uint32_t*>(static_cast<const std::uint8_t*>(wide->pixels) +
                                                                 (firstRow + y) * wide->pitch);
        for (int x = 0; x < wide->w; x++)
            sums[std::size_t(y) * width + pixel(x + phase - originX) - x0] += static_cast<int>(row[x] >> 24);
    }
    SDL_FreeSurface(wide);
    if (std::max(width, height) + 2 > PageSize || std::ranges::all_of(sums, std::logical_not())) return {};

    const auto room = pages.Find(width + 2, height + 2);    // a free pixel around it, for drawing it turned
    Raster& page = pages.page->GetPicture().Original();
    for (int y = 0; y < height; y++)
        for (int x = 0; x < width; x++) {
            const auto alpha = static_cast<std::uint32_t>((sums[std::size_t(y) * width + x] + Phases / 2) / Phases);
            page.Row(room.y + 1 + y)[room.x + 1 + x] = alpha * 0x01010101;
        }
    pages.page->GetPicture().Changed();
    const float texel = 1.f / PageSize;
    return {pages.page,
            Rect{room.x * texel, 1 - (room.y + height + 2) * texel, (width + 2) * texel, (height + 2) * texel},
            {float(x0 - 1), float(baseline - height - 1)},
            {float(width + 2), float(height + 2)}};
}

}    // namespace engine
