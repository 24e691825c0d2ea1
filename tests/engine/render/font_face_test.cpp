/*
 * Checks what a font face gives for single characters: the pixels of a drawn glyph, the kerning of
 * a pair, and the error for a font without a file. The glyph tests look at size and darkness
 * instead of comparing with a stored picture. Each face is looked up by family and weight through
 * FontFace::Find.
 */
#include "engine/render/font_face.h"

#include <gmock/gmock.h>

#include <cmath>

using namespace engine;

namespace {

// How dark each column is in the two uppermost rows with ink.
std::vector<float> TopOf(const FontFace::Glyph& glyph) {
    const int width = static_cast<int>(glyph.size.x), height = static_cast<int>(glyph.size.y);
    // The glyph's place is kept as a fraction of its page. Rounding matters, as the product may
    // come out just below a whole pixel and a plain cast would then read one column too far left.
    const int left = static_cast<int>(std::lround(glyph.part.x * glyph.page->Width()));
    const int bottom = static_cast<int>(std::lround(glyph.part.y * glyph.page->Height()));
    std::vector<float> columns(width);
    for (int y = height - 1, rows = 0; y >= 0 && rows < 2; --y) {
        float ink = 0;
        for (int x = 0; x < width; ++x) {
            const float alpha = glyph.page->Pixel(left + x, bottom + y).a;
            columns[x] += alpha;
            ink += alpha;
        }
        // A row counts only if its alphas add up to more than 1, so a faint smoothed edge doesn't
        // use up one of the two rows, though its alpha is still added to the columns.
        rows += ink > 1;
    }
    return columns;
}

TEST(FontFace, ABreveStaysABowAtTheSizesOfTheTheme) {
    for (const char* style : {"popup_title", "screen_title", "button", "body", "label", "seat_name", "caption"})
        for (const float pixelsPerUnit : {1.f, 1.5f}) {
            const FontStyle& font = GetTheme().GetFont(style);
            const auto columns =
                TopOf(FontFace::Find(font.family, font.weight).Draw(U'ğ', font.size * pixelsPerUnit, 0));
            const auto isInked = [](float ink) { return ink > 0.25f; };
            const auto first = std::find_if(columns.begin(), columns.end(), isInked);
            // The base of a reverse iterator points one past the column it found, hence the step
            // back.
            const auto last = std::find_if(columns.rbegin(), columns.rend(), isInked).base() - 1;
            // A straight bar would fill both rows.
            EXPECT_LT(first[(last - first) / 2], 1.4f) << style << " at " << pixelsPerUnit;
        }
}

// As in a text that grows from nothing.
TEST(FontFace, ALetterTooSmallToDrawIsLeftOut) {
    FontFace& face = FontFace::Find("Lato", "Regular");
    for (const float pixels : {0.f, 0.3f, 0.5f, 1.f}) EXPECT_LE(face.Draw(U'i', pixels, 0).size.y, 3) << pixels;
}

// Kerning, wherever the font's file keeps it.
TEST(FontFace, SomeLettersStandCloserThanOthers) {
    FontFace& face = FontFace::Find("Lato", "Bold");
    EXPECT_NEAR(face.Kerning('T', 'a'), -0.11f, 0.002f);
    EXPECT_EQ(face.Kerning('1', '1'), 0);
}

TEST(FontFace, AMissingFileIsNamed) {
    EXPECT_THAT([] { FontFace::Find("Lato", "Nope"); },
                testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("Lato-Nope.ttf: ")));
}

}    // namespace
