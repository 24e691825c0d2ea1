/*
 * Follows text from its marks to its pixels. RichText::Parse splits a string into pieces,
 * TextLayout::Arrange gives each of them a place as a letter, and Draw hands the letters to a
 * painter. Some tests read the letters, bounds, links and carets directly, while others draw to
 * memory and measure the result with Ink or count letters with LetterCounter. Tests with icons
 * fill the global textIcons and must empty it again for those that follow.
 */
#include "engine/render/text_layout.h"

#include <gtest/gtest.h>

#include "engine/base/text.h"
#include "engine/render/memory_target.h"
#include "engine/render/screen_painter.h"

namespace engine {
namespace {

TextStyle Style() {
    TextStyle style;
    style.font = {"Lato", "Bold", 20, 1.5f};
    return style;
}

TextLayout Laid(std::string_view text, const TextStyle& style, Rect area, bool isRich = false) {
    TextLayout layout;
    layout.Arrange(RichText::Parse(text, isRich), style, area);
    return layout;
}

// What stands on each line, joined by "|".
std::string Lines(const TextLayout& layout) {
    std::string text;
    float baseline = 0;
    for (const auto& letter : layout.Letters()) {
        // A change of baseline marks a new line. Letters of one line share exactly the same value,
        // so comparing floats for equality is fine here. Blanks at the end of a line are kept,
        // while the line break itself is left out.
        if (!text.empty() && letter.baseline != baseline) text += "|";
        baseline = letter.baseline;
        if (letter.character != '\n') AppendUtf8(text, letter.character);
    }
    return text;
}

TEST(TextLayout, BreaksLinesBetweenWords) {
    struct Case {
        const char* text;
        float width;
        const char* lines;
    };
    // A blank stays on the line that it ends, and a hyphen allows a break behind it, but a
    // no-break space allows none. A word wider than the area is split between letters, as the ten
    // letters "i" are into five and five. Even an area too narrow for one letter gets that letter,
    // or the layout could not move on.
    for (const auto& [text, width, lines] :
         {Case{"Masadan kalk", 500, "Masadan kalk"}, Case{"Masadan kalk", 100, "Masadan |kalk"},
          Case{"bir  iki üç dört", 45, "bir  |iki |üç |dört"}, Case{"bir\niki üç\n", 500, "bir|iki üç"},
          Case{"on-line", 40, "on-|line"}, Case{"100\u00A0M çip", 60, "100\u00A0M |çip"},
          Case{"iiiiiiiiii", 26, "iiiii|iiiii"}, Case{"W", 1, "W"}, Case{"", 100, ""}}) {
        EXPECT_EQ(Lines(Laid(text, Style(), {0, 0, width, 100})), lines) << text;
    }
}

// A font draws a box for blanks that it doesn't have.
TEST(TextLayout, DrawsNoBlank) {
    for (const char* text : {"a b", "a\tb", "a\u3000b"}) {
        const TextLayout layout = Laid(text, Style(), {0, 0, 100, 50});
        // The blank keeps its entry among the letters, so that indices still match the text, but
        // it isn't visible.
        EXPECT_TRUE(layout.Letters()[0].visible && !layout.Letters()[1].visible) << text;
    }
}

TEST(TextLayout, KeepsToItsEdges) {
    const Rect area{10, 20, 300, 200};
    TextStyle style = Style();
    // The lambda changes the shared style, so the alignment of its last call stays in force for
    // the capitals below. For both directions 0 is the left or lower edge and 1 the right or upper
    // one, with y going up.
    const auto bounds = [&](Vec2 align) {
        style.align = align;
        return Laid("Hızlı\nH", style, area).Bounds();
    };
    EXPECT_FLOAT_EQ(bounds({0, 1}).x, 10);
    EXPECT_FLOAT_EQ(bounds({0, 1}).Top(), 220);
    EXPECT_FLOAT_EQ(bounds({1, 0}).Right(), 310);
    EXPECT_FLOAT_EQ(bounds({1, 0}).y, 20);
    EXPECT_FLOAT_EQ(bounds({0.5f, 0.5f}).Center().x, 160);
    // The first line takes 1.5 times the size, the last one the size.
    EXPECT_FLOAT_EQ(bounds({0.5f, 0.5f}).height, 50);

    const TextLayout capitals = Laid("H\nH", style, area);
    // Letter 1 is the line break, so this is the middle between the top of the first H and the
    // foot of the second. It must be the middle of the area, 20 + 200 / 2 = 120, which holds only
    // while the style is still centred.
    EXPECT_NEAR((capitals.Letters()[0].corners[1].y + capitals.Letters()[2].corners[0].y) / 2, 120, 0.01f);
}

TEST(TextLayout, FindsTheLargestSizeThatFits) {
    TextStyle style = Style();
    style.smallest = 8;
    style.largest = 40;
    for (const char* text : {"Masadan kalk", "Çok uzun bir metin, kutuya sığana kadar küçülür", "İ"}) {
        const Rect area{0, 0, 150, 50};
        const TextLayout fitting = Laid(text, style, area);
        // A tenth is left for rounding.
        EXPECT_LE(fitting.Bounds().width, 150.1f) << text;
        EXPECT_LE(fitting.Bounds().height, 50.1f) << text;
        TextStyle larger = Style();
        // Laid out at a fixed size half a unit larger, the text must no longer fit, unless the
        // largest size was reached already. So the search ends within half a unit of the best
        // size.
        larger.font.size = fitting.FontSize() + 0.5f;
        const TextLayout next = Laid(text, larger, area);
        EXPECT_TRUE(fitting.FontSize() == 40 || next.Bounds().height > 50 || next.Bounds().width > 150)
            << text << " " << fitting.FontSize();
    }
    // Nothing fits here, and the size stops at the smallest allowed, even though the text then
    // runs over.
    EXPECT_EQ(Laid("Bu metin hiçbir boyutta bu kadar küçük bir kutuya sığmaz", style, {0, 0, 20, 10}).FontSize(), 8);

    style = Style();
    style.ellipsis = true;
    // Two lines take 30 + 20 = 50 and fit into 51, while a third would need 80. The text is
    // therefore cut on the second line, with room kept for the ellipsis.
    const TextLayout cut = Laid("Bu metin iki satıra sığmıyor ama denedik", style, {0, 0, 150, 51});
    EXPECT_EQ(Lines(cut), "Bu metin iki |satıra sığmıyor…");
    EXPECT_LE(cut.Bounds().width, 150);
    style.wraps = false;
    // Without wrapping the width alone decides, and the blank before the ellipsis is dropped.
    EXPECT_EQ(Lines(Laid("Çiğdem Yılmaz", style, {0, 0, 90, 20})), "Çiğdem…");
}

TEST(RichText, ReadsMarksAndShowsWhatIsNone) {
    struct Case {
        const char* text;
        const char* shown;
    };
    // Whatever isn't a complete mark with a usable value is shown as it was written: a colour of
    // two digits, an end without a start, a negative size or a huge space. In the last case the
    // outer "<size=" is plain text, yet the whole mark inside it is read.
    for (const auto& [text, shown] :
         {Case{"<color=#FF0000>a</color>b", "ab"}, Case{"<b>a</b> <color=#12> </link>", "<b>a</b> <color=#12> </link>"},
          Case{"a<br>b", "a\nb"}, Case{"1 < 2 > 0 <", "1 < 2 > 0 <"},
          Case{"<size=-3>x<space=1e99>", "<size=-3>x<space=1e99>"},
          Case{"<sprite=\"icons\" index=x>", "<sprite=\"icons\" index=x>"}, Case{"<size=<size=9>x", "<size=x"}}) {
        std::string plain;
        for (const RichText::Piece& piece : RichText::Parse(text, /*isRich=*/true).pieces)
            AppendUtf8(plain, piece.character);
        EXPECT_EQ(plain, shown);
    }
    // Color and link overlap instead of nesting, and each ends at its own end mark. The space and
    // the icon are pieces of their own, so with the two letters there are four.
    const RichText text = RichText::Parse(
        "<color=#0000FF><size=30>a</size><space=2/><link=\"rules\">b</color></link><sprite=\"icons\" index=8>",
        /*isRich=*/true);
    ASSERT_EQ(text.pieces.size(), 4u);
    EXPECT_EQ(text.pieces[0].size, 30);
    EXPECT_EQ(text.pieces[0].color, (Color{0, 0, 1, 1}));
    EXPECT_EQ(text.pieces[1].space, 2);
    EXPECT_EQ(text.links.at(text.pieces[2].link), "rules");
    // Empty means that no mark applies, which leaves the value to the style.
    EXPECT_EQ(text.pieces[2].size, std::nullopt);
    EXPECT_EQ(text.pieces[3].picture, 8);
    EXPECT_EQ(text.pieces[3].color, std::nullopt);

    const std::string name = "<color=#FF0000>Ali</color>";
    // What Literal does to the name must not show, whether the text is then read with marks or
    // without.
    EXPECT_EQ(Lines(Laid(Literal(name), Style(), {0, 0, 900, 100}, /*isRich=*/true)), name);
    EXPECT_EQ(Lines(Laid(Literal(name), Style(), {0, 0, 900, 100}, /*isRich=*/false)), name);
}

TEST(TextLayout, KnowsTheLinkUnderAPoint) {
    const TextLayout layout =
        Laid("bkz. <link=\"https://a.b\">kurallar</link> .", Style(), {0, 0, 300, 30}, /*isRich=*/true);
    // Corners 0 and 2 lie opposite each other, so half their sum is the middle of the letter.
    const auto middle = [&](std::size_t letter) {
        return (layout.Letters()[letter].corners[0] + layout.Letters()[letter].corners[2]) * 0.5f;
    };
    // The link begins at letter 5, behind "bkz. ", so letter 6 is within it and letter 1 before
    // it. The assertion comes first because the next line reads through the pointer.
    ASSERT_NE(layout.LinkAt(middle(6)), nullptr);
    EXPECT_EQ(*layout.LinkAt(middle(6)), "https://a.b");
    EXPECT_EQ(layout.LinkAt(middle(1)), nullptr);
    EXPECT_EQ(layout.LinkAt(middle(6) + Vec2{0, 40}), nullptr);
}

TEST(TextLayout, TheCaretFollowsLineBreaks) {
    const TextLayout layout = Laid("ab\ncd", Style(), {0, 0, 300, 100});
    ASSERT_EQ(layout.Letters().size(), 5u);
    // Caret n stands before letter n. The line break is letter 2, so caret 2 is still on the first
    // line and caret 3 begins the second, which is lower and so has the smaller y. Caret 5 is one
    // past the last letter and takes that letter's right edge.
    EXPECT_EQ(layout.CaretAt(2).y, layout.CaretAt(0).y);
    EXPECT_EQ(layout.CaretAt(3).x, layout.AreaOf(3).x);
    EXPECT_LT(layout.CaretAt(3).y, layout.CaretAt(2).y);
    EXPECT_EQ(layout.CaretAt(5).x, layout.AreaOf(4).Right());
}

// The box of all that isn't black, in pixels from the lower left.
Rect Ink(MemoryTarget& target) {
    const auto frame = target.Read();
    // Starts with the edges the wrong way round. If no pixel is bright enough, the width comes out
    // negative, here minus the width of the frame, and the icon test relies on that to tell an
    // empty picture.
    int left = frame->width, right = 0, top = frame->height, bottom = 0;
    for (int y = 0; y < frame->height; y++)
        for (int x = 0; x < frame->width; x++)
            if ((frame->Row(y)[x] & 255) > 40)
                left = std::min(left, x), right = std::max(right, x + 1), top = std::min(top, y),
                bottom = std::max(bottom, y + 1);
    // Rows are counted from the top, so the lower edge is the height less the last row.
    return {float(left), float(frame->height - bottom), float(right - left), float(bottom - top)};
}

TEST(TextLayout, ShowsIconsByTheirNumbers) {
    // Both numbers show the same picture. The second has a flag set, with which it must come out
    // at least 1.3 times as wide.
    textIcons = {{4, {"icons/chip"}}, {5, {"icons/chip", true}}};
    MemoryTarget target(200, 100);
    Camera camera;
    camera.FitScreen({200, 100});
    camera.SetHalfHeight(50);    // a unit is a pixel
    const auto inkOf = [&](const char* text) {
        ScreenPainter painter(target, camera);
        target.Clear();
        Laid(text, Style(), {-50, -20, 100, 40}, /*isRich=*/true).Draw(painter, {});
        return Ink(target).width;
    };
    const float one = inkOf("<sprite=\"icons\" index=4>"), two = inkOf("<sprite=\"icons\" index=5>");
    EXPECT_GT(one, 10);
    EXPECT_GT(two, one * 1.3f);
    EXPECT_LT(inkOf("<sprite=\"icons\" index=6>"), 0) << "an unknown one shows nothing";
    textIcons.clear();
}

TEST(TextLayout, DrawsLettersWhereTheyAre) {
    MemoryTarget target(400, 200);
    Camera camera;
    camera.FitScreen({400, 200});
    camera.SetHalfHeight(100);
    for (const char* text : {"H", "ğ", "İ", "j", "Q", "ש"}) {
        for (const float size : {13.f, 40.f, 150.f}) {
            TextStyle style = Style();
            style.font.size = size;
            // An area without size, a little beside the origin, so that the letters don't start on
            // whole pixels.
            TextLayout layout = Laid(text, style, {-0.4f, 0, 0, 0});
            const auto& corners = layout.Letters()[0].corners;
            // Compares the box of the ink with the corners that the layout tells. The origin is at
            // pixel (200, 100), hence the sums.
            const auto expectInk = [&](Vec2 low, Vec2 high, const char* how, float scale = 1) {
                ScreenPainter painter(target, camera);
                painter.SetFrame(Matrix::From({}, {}, {scale, scale, 1}));
                target.Clear();
                layout.Draw(painter, {});
                const Rect ink = Ink(target);
                // Smoothed edges and rounding need some room, which grows with the letter: 1.56
                // pixels at size 13 and 4.3 at 150.
                const float room = 1.3f + size * 0.02f;
                EXPECT_NEAR(ink.x, low.x + 200, room) << text << size << how;
                EXPECT_NEAR(ink.y, low.y + 100, room) << text << size << how;
                EXPECT_NEAR(ink.Right(), high.x + 200, room) << text << size << how;
                EXPECT_NEAR(ink.Top(), high.y + 100, room) << text << size << how;
            };
            expectInk(corners[0], corners[2], " upright");
            // A scale of -1 both ways is half a turn, so the upper right corner, negated, becomes
            // the lower left one.
            expectInk(corners[2] * -1, corners[0] * -1, " upside down", -1);
            // Worked out before the corners are set, since `corners` refers to the letter that is
            // about to change.
            const Vec2 low = corners[0] * 0.5f, high = corners[2] * 0.5f;
            // The order is lower left, upper left, upper right, lower right. This shrinks the
            // letter to half its size towards the origin, and the drawing must follow.
            layout.SetCorners(0, {low, Vec2{low.x, high.y}, high, Vec2{high.x, low.y}});
            expectInk(low, high, " moved");
        }
    }
}

struct LetterCounter : ScreenPainter {
    using ScreenPainter::ScreenPainter;
    void TrianglesInPixels(const Texture& texture, std::span<const Corner> corners) override {
        // A letter is drawn as two triangles, which makes six corners. The call is passed on, so
        // the letters are counted and still drawn.
        letters += corners.size() / 6;
        ScreenPainter::TrianglesInPixels(texture, corners);
    }
    std::size_t letters = 0;
};

// Wherever the window's edge runs, what it shows is whole, and few letters outside of it are drawn.
TEST(TextLayout, DrawsOnlyWhatTheWindowShows) {
    MemoryTarget target(400, 400);
    Camera camera;
    camera.FitScreen({400, 400});
    camera.SetHalfHeight(200);
    textIcons = {{4, {"icons/chip"}}};
    std::string text;
    for (int line = 0; line < 60; line++)
        text += "jÂẤg\u0323\u0323\u0323\u0323 🙂ש\u05B8 É\u0302\u0302\u0302\u0302 <sprite=\"icons\" index=4>ğf\n";
    TextLayout layout = Laid(text, Style(), {-1000, -1000, 2000, 2000}, /*isRich=*/true);

    for (const float degrees : {0.f, 30.f, 90.f}) {
        const auto draw = [&](const Rect* window) {
            LetterCounter painter(target, camera);
            painter.SetFrame(Matrix::From({}, Quaternion::FromAngles({0, 0, degrees}), {1.5f, 1.5f, 1}));
            painter.SetClip(window);
            target.Clear();
            layout.Draw(painter, {}, {1, 0, 0, 1});
            // The frame drawn without a window is held while the same target is cleared and drawn
            // again, so the comparison depends on later drawing leaving it as it is.
            return std::pair(target.Read(), painter.letters);
        };
        const auto [whole, all] = draw(nullptr);
        for (int shift = 0; shift < 40; shift += 3) {
            // Moving the window in steps of 3 lets its edges cut through the letters at many
            // places.
            const Rect window{float(shift), float(shift), 60, 50};
            const auto [part, letters] = draw(&window);
            EXPECT_LT(letters, 150u);
            int differences = 0;
            // The window starts at (shift, shift) from the middle of the target. Counted from the
            // top, that is rows 150 - shift to 200 - shift and columns 200 + shift to 260 + shift,
            // so only pixels within the window are compared.
            for (int y = 150 - shift; y < 200 - shift; y++)
                for (int x = 200 + shift; x < 260 + shift; x++)
                    for (const int channel : {0, 8, 16})
                        differences += std::abs(int(part->Row(y)[x] >> channel & 255) -
                                                int(whole->Row(y)[x] >> channel & 255)) > 2;
            EXPECT_EQ(differences, 0) << degrees << " " << shift;
        }
    }
    textIcons.clear();
}

TEST(TextLayout, AFrameWaitsForFewNewEmoji) {
    // A live target gets at most 4 new emoji in a frame, so all 80 are there after 20 frames, with
    // the count going 4, 8, 12 and so on.
    constexpr std::size_t count = 80, most = 4;
    std::string text;
    for (char32_t emoji = U'🍀'; emoji < U'🍀' + count; emoji++) text += ToUtf8(emoji);    // no other test draws them
    TextLayout layout = Laid(text, Style(), {-150, -150, 300, 300});
    Camera camera;
    camera.FitScreen({400, 400});
    camera.SetHalfHeight(200);
    Rect ink;
    const auto draw = [&](auto target) {
        // Each drawing must be a frame of its own, or the next one would have no new emoji to add.
        drawnFrames++;
        LetterCounter painter(target, camera);
        layout.Draw(painter, {});
        ink = Ink(target);
        return painter.letters;
    };
    for (std::size_t drawn = most; drawn <= count; drawn += most) EXPECT_EQ(draw(LiveMemoryTarget(400, 400)), drawn);
    // Halves the size on the screen, for which the emoji would have to be drawn anew. All must
    // show at once nonetheless, stretched from those already there.
    camera.SetHalfHeight(400);
    EXPECT_EQ(draw(LiveMemoryTarget(400, 400)), count) << "while a text shrinks, none goes out";
    // Copied now, because the next drawing writes over `ink`.
    const Rect stretched = ink;
    // This kind of target isn't shown live, so it may take the time to draw all emoji at their
    // exact size. Their box may differ from the stretched one by 2 pixels at most.
    EXPECT_EQ(draw(MemoryTarget(400, 400)), count) << "a picture of the screen has all";
    for (const auto& [side, exact] : {std::pair(stretched.x, ink.x),
                                      {stretched.y, ink.y},
                                      {stretched.Right(), ink.Right()},
                                      {stretched.Top(), ink.Top()}})
        EXPECT_NEAR(side, exact, 2);
}

// Combining marks may be as wide as a letter.
TEST(TextLayout, NothingStandsFarOutOfItsRoom) {
    MemoryTarget target(800, 100);
    Camera camera;
    // The text stands near the middle, with about 400 pixels to either side, so marks that run far
    // out would be seen and not cut off by the picture's edge.
    camera.FitScreen({800, 100});
    camera.SetHalfHeight(50);
    // The second number is how many pixels the ink may be wider than the bounds of the layout.
    // Piled up marks that were set side by side, each with a width of its own, would soon go
    // beyond it.
    for (const auto& [text, most] : {std::pair("a\u0488\u0488\u0488\u0488\u0488\u0488", 20),
                                     {"ກຳຳຳຳຳຳຳຳ", 20},
                                     {"É\u0302\u0302\u0302\u0302", 20},
                                     {"1\uFE0F\u20E3", 20},
                                     {"س\u064C", 2}}) {
        ScreenPainter painter(target, camera);
        target.Clear();
        TextLayout layout = Laid(text, Style(), {0, 0, 0, 0});
        layout.Draw(painter, {});
        EXPECT_LT(Ink(target).width, layout.Bounds().width + most) << text;
    }
}

}    // namespace
}    // namespace engine
