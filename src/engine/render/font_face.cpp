#include "engine/render/font_face.h"

#include <SDL_ttf.h>
#include <fribidi.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <stdexcept>

#include "engine/base/text.h"
#include "engine/render/raster.h"
#include "engine/scene/fields.h"

namespace engine {
namespace {

constexpr char Folder[] = "/usr/share/fonts/truetype/";
constexpr int MeasuredSize = 1000;    // large enough for whole pixels to be exact
constexpr int PageSize = 512;
constexpr int MostPages = 24;    // then all letters are drawn anew
constexpr char32_t FirstJoined = 0x110000;
constexpr std::size_t MostJoined = 1 << 20;    // of each font: more than anybody can send in an evening
// Of emoji, whose middle is that of capital letters. The shape is that of the font's pictures.
constexpr float EmojiHeight = 1.15f, EmojiWidth = EmojiHeight * 136 / 128, EmojiBottom = -0.21f;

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

// Accents are placed right only when the font has the direction and script of their letter. It keeps both until the
// next call, and from right to left it mirrors brackets.
void RunAs(char32_t letter, TTF_Font* font) {
    const bool runsLeft = FRIBIDI_IS_RTL(fribidi_get_bidi_type(letter));
    const bool isHebrew = letter < 0x600 || (letter >= 0xFB1D && letter < 0xFB50);
    TTF_SetFontDirection(font, runsLeft ? TTF_DIRECTION_RTL : TTF_DIRECTION_LTR);
    TTF_SetFontScriptName(font, !runsLeft ? "Zzzz" : isHebrew ? "Hebr" : "Arab");
}

// Newer font files keep the kerning where only measuring a whole text finds it.
int ReadKerning(TTF_Font* font, char32_t first, char32_t second) {
    RunAs(U'A', font);
    if (const int pixels = TTF_GetFontKerningSizeGlyphs32(font, first, second)) return pixels;
    const std::string pair = ToUtf8(first) + ToUtf8(second);
    const auto width = [&](bool isKerned) {
        int pixels = 0;
        TTF_SetFontKerning(font, isKerned);
        TTF_SizeUTF8(font, pair.c_str(), &pixels, nullptr);
        return pixels;
    };
    const int apart = width(false);    // first, so that the font is left with kerning on
    return width(true) - apart;
}

char32_t FirstOf(std::string_view text) {
    std::size_t at = 0;
    return NextCharacter(text, at);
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
    const std::string path = Folder + ToLower(family) + "/" + family + "-" + weight + ".ttf";
    auto& face = faces[path];
    if (!face) face.reset(new FontFace(path));
    return *face;
}

std::unique_ptr<FontFace> FontFace::OpenIfThere(const char* file, bool isInColor) {
    try {
        return std::unique_ptr<FontFace>(new FontFace(std::string(Folder) + file, isInColor));
    } catch (const std::runtime_error&) { return nullptr; }
}

FontFace* FontFace::ForOtherLetters() const {
    if (_isBold) {
        static const auto bold = OpenIfThere("dejavu/DejaVuSans-Bold.ttf");
        return bold.get();
    }
    static const auto regular = OpenIfThere("dejavu/DejaVuSans.ttf");
    return regular.get();
}

FontFace* FontFace::ForEmoji() {
    static const auto emoji = OpenIfThere("noto/NotoColorEmoji.ttf", /*isInColor=*/true);
    return emoji.get();
}

void FromField(std::string_view text, FontStyle& font) {
    font = GetTheme().GetFont(text);
    try {
        FontFace::Find(font.family, font.weight);
    } catch (const std::runtime_error& error) { throw FieldError(error.what()); }
}

FontFace::FontFace(const std::string& path, bool isInColor)
    : _files(std::make_unique<Files>()), _isInColor(isInColor), _isBold(!path.ends_with("-Regular.ttf")) {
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

bool FontFace::Has(char32_t character) const { return TTF_GlyphIsProvided32(_files->measured.get(), character); }

char32_t FontFace::Join(std::string_view sign) {
    std::size_t length = 0;
    for (std::size_t at = 0; at < sign.size(); length++)
        if (!Has(NextCharacter(sign, at)) && !_isInColor) return 0;
    const char32_t first = FirstOf(sign);
    if (length < 2 || !Has(first)) return Has(first) ? first : 0;

    const std::string text(sign);
    if (const auto found = _joined.find(text); found != _joined.end()) return found->second;
    const auto isWide = [&](char32_t letter) {
        int width = 0, height = 0;
        RunAs(letter, _files->measured.get());
        TTF_SizeUTF8(_files->measured.get(), text.c_str(), &width, &height);
        return width > height * 3 / 2;
    };
    // A wide text is several signs side by side. But Arabic accents look wide when drawn from left to right, others
    // from right to left.
    const bool isSeveral = isWide(U'A') && isWide(first);
    if (isSeveral || _signs.size() == MostJoined) return 0;
    _signs.push_back(text);
    return _joined[text] = FirstJoined + static_cast<char32_t>(_signs.size() - 1);
}

const FontFace::Measures& FontFace::Measure(char32_t character) {
    const auto [found, isNew] = _measures.try_emplace(character);
    if (!isNew) return found->second;
    Measures& measures = found->second;
    if (_isInColor) {
        measures = {EmojiWidth, 0, EmojiWidth, EmojiBottom, EmojiBottom + EmojiHeight};
    } else if (character >= FirstJoined) {
        measures = Measure(FirstOf(_signs[character - FirstJoined]));
    } else {
        int left = 0, right = 0, bottom = 0, top = 0, advance = 0;
        TTF_GlyphMetrics32(_files->measured.get(), character, &left, &right, &bottom, &top, &advance);
        const auto part = [](int pixels) { return float(pixels) / MeasuredSize; };
        measures = {part(advance), part(left), part(right), part(bottom), part(top)};
    }
    return measures;
}

float FontFace::Kerning(char32_t first, char32_t second) {
    const auto [found, isNew] = _kernings.try_emplace(CacheKey(first, second));
    if (isNew && !_isInColor && std::max(first, second) < FirstJoined)
        found->second = float(ReadKerning(_files->measured.get(), first, second)) / MeasuredSize;
    return found->second;
}

namespace {

bool HasTimeForEmoji() {
    constexpr int most = 4;    // about 10 ms
    static std::int64_t frame = 0;
    static int count = 0;
    if (std::exchange(frame, drawnFrames) != drawnFrames) count = 0;
    return ++count <= most;
}

}    // namespace

const FontFace::Glyph& FontFace::Draw(char32_t character, float pixels, int phase, bool canWait) {
    if (_renewals != pages.renewals) _glyphs.clear(), _emoji.clear();
    _renewals = pages.renewals;
    const int quarters = std::max(1, static_cast<int>(std::lround(std::min(pixels, LargestSize) * 4)));
    const std::uint64_t key = CacheKey(quarters, character, phase);
    if (_isInColor && !canWait && !_glyphs.contains(key) && !HasTimeForEmoji()) return Stretch(character, quarters);
    const auto [found, isNew] = _glyphs.try_emplace(key);
    if (isNew) found->second = _isInColor ? MakePicture(character, quarters) : Make(character, quarters, phase);
    if (isNew && _isInColor) _emoji[character] = {found->second, quarters};
    return found->second;
}

const FontFace::Glyph& FontFace::Stretch(char32_t character, int quarters) {
    const Emoji& made = _emoji[character];
    const float factor = float(quarters) / made.quarters;
    _stretched = made.glyph;
    _stretched.offset = _stretched.offset * factor;
    _stretched.size = _stretched.size * factor;
    return _stretched;
}

namespace {

const std::uint32_t* RowOf(const SDL_Surface& surface, int y) {    // alpha, red, green, blue from the highest byte
    return reinterpret_cast<const std::uint32_t*>(static_cast<const std::uint8_t*>(surface.pixels) + y * surface.pitch);
}

// Puts it on a page, with a free pixel around it for drawing it turned.
FontFace::Glyph Keep(const Raster& drawn, int left, int bottom) {
    const int width = drawn.width + 2, height = drawn.height + 2;
    if (std::max(width, height) > PageSize) return {};
    const auto room = pages.Find(width, height);
    Raster& page = pages.page->GetPicture().Original();
    for (int y = 0; y < drawn.height; y++)
        std::copy_n(drawn.Row(y), drawn.width, page.Row(room.y + 1 + y) + room.x + 1);
    pages.page->GetPicture().Changed();
    const float texel = 1.f / PageSize;
    return {pages.page,
            Rect{room.x * texel, 1 - (room.y + height) * texel, width * texel, height * texel},
            {float(left - 1), float(bottom - 1)},
            {float(width), float(height)}};
}

}    // namespace

// Drawn four times as wide and averaged, so that a letter can begin at any quarter of a pixel; upward it fits whole
// pixels.
FontFace::Glyph FontFace::Make(char32_t character, int quarters, int phase) {
    TTF_Font* font = _files->drawn.get();
    // At 72 dots an inch a point is a pixel. Less than half a one is refused, but changes the font all the same.
    if (std::exchange(_drawnQuarters, 0) != quarters &&
        TTF_SetFontSizeDPI(font, 1, 18 * quarters * Phases, 18 * quarters) != 0)
        return {};
    _drawnQuarters = quarters;
    const bool isJoined = character >= FirstJoined;
    const std::string sign = isJoined ? _signs[character - FirstJoined] : ToUtf8(character);
    RunAs(FirstOf(sign), font);
    const SurfacePtr wide(TTF_RenderUTF8_Blended(font, sign.c_str(), {255, 255, 255, 255}));
    if (!wide) return {};
    int left = 0, bottom = 0, top = 0;
    TTF_GlyphMetrics32(font, FirstOf(sign), &left, nullptr, &bottom, &top, nullptr);
    // The picture has the line height of the font's file. Only our own line height is taken, and what stands out of it.
    const int fileAscent = TTF_FontAscent(font);
    const int ascent = std::min(fileAscent, static_cast<int>(std::ceil(quarters * Ascent / 4)));
    const int descent = (quarters + 3) / 4 - ascent;
    int highest = top;
    if (isJoined) {    // its accents may stand out too, but a pile of them is cut
        const bool isTop =
            std::any_of(RowOf(*wide, 0), RowOf(*wide, 0) + wide->w, [](auto pixel) { return pixel >> 24; });
        top = fileAscent + (isTop ? wide->h - TTF_FontHeight(font) : 0);
        bottom = std::max(top - wide->h, -quarters / 8);
        highest = std::min(top, quarters * 5 / 16);
    }
    const int baseline = std::max(ascent, highest);
    const int firstRow = std::max(fileAscent, top) - baseline;
    const int height = std::min(baseline + std::max(descent, -bottom), wide->h - firstRow);

    // Rounds down, also below 0.
    const auto pixel = [](int quarter) { return (quarter + (Phases << 16)) / Phases - (1 << 16); };
    const int originX = std::max(0, -left);    // in the picture
    const int x0 = pixel(phase - originX), width = pixel(phase - originX + wide->w - 1) + 1 - x0;
    std::vector<int> sums(std::size_t(width) * height);
    for (int y = 0; y < height; y++) {
        const std::uint32_t* row = RowOf(*wide, firstRow + y);
        for (int x = 0; x < wide->w; x++)
            sums[std::size_t(y) * width + pixel(x + phase - originX) - x0] += static_cast<int>(row[x] >> 24);
    }
    if (std::ranges::all_of(sums, std::logical_not())) return {};
    Raster letter(width, height);
    std::ranges::transform(sums, letter.pixels.begin(), [](int sum) {
        return static_cast<std::uint32_t>((sum + Phases / 2) / Phases) * 0x01010101;
    });
    return Keep(letter, x0, baseline - height);
}

// The font has pictures of one size.
FontFace::Glyph FontFace::MakePicture(char32_t character, int quarters) {
    TTF_Font* font = _files->drawn.get();
    const std::string text = character >= FirstJoined ? _signs[character - FirstJoined] : ToUtf8(character);
    SurfacePtr drawn(TTF_RenderUTF8_Blended(font, text.c_str(), {255, 255, 255, 255}));
    TTF_SetFontHinting(font, TTF_HINTING_NORMAL);    // empties the font's cache of pictures
    if (!drawn) return {};
    Texture::Picture picture;
    picture.SetOriginal(ToRaster(text, std::move(drawn)));
    const float size = quarters / 4.f;
    const auto pixels = [&](float part) { return static_cast<int>(std::lround(size * part)); };
    return Keep(*picture.Make(std::max(1, pixels(EmojiWidth)), std::max(1, pixels(EmojiHeight))), 0,
                pixels(EmojiBottom));
}

}    // namespace engine
