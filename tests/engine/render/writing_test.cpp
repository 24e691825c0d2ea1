/*
 * Checks how text becomes letters in their places and then pixels: direction, carets, emoji,
 * joined letters and accents. Written arranges a text in one fixed style; Seen reads the result
 * from left to right as a string, and Picture draws it into memory, so that two texts can be
 * compared by their pixels. Many tests need no stored images, because they compare one spelling
 * with another that must look the same or have the same width.
 */
#include "engine/render/writing.h"

#include <gtest/gtest.h>

#include <numeric>

#include "engine/base/text.h"
#include "engine/render/font_face.h"
#include "engine/render/memory_target.h"
#include "engine/render/screen_painter.h"
#include "engine/render/text_layout.h"

namespace engine {
namespace {

struct Options {
    float width = 900;
    bool ellipsis = false;
};

// Parses the text as rich text, so colour tags work. The box is 50 high, enough for two lines;
// with an ellipsis it is 20, so that the text has to end in its first line.
TextLayout Written(std::string_view text, const Options& options = {}) {
    TextStyle style;
    style.font = {"Lato", "Bold", 20, 1.5f};
    style.align = {0, 1};
    style.ellipsis = options.ellipsis;
    TextLayout layout;
    layout.Arrange(RichText::Parse(text, /*isRich=*/true), style,
                   {-140, -20, options.width, options.ellipsis ? 20.f : 50.f});
    return layout;
}

// What takes room, from left to right, with "|" between two lines.
std::string Seen(const TextLayout& layout) {
    const auto& letters = layout.Letters();
    // Letters are kept in the order of the text, so their indices are sorted by place: the higher
    // baseline first, then from left to right. The stable sort keeps the text's order for letters
    // in the same place.
    std::vector<std::size_t> order(letters.size());
    std::iota(order.begin(), order.end(), 0);
    std::ranges::stable_sort(order, [&](std::size_t a, std::size_t b) {
        return std::pair(-letters[a].baseline, layout.AreaOf(a).x) <
               std::pair(-letters[b].baseline, layout.AreaOf(b).x);
    });
    std::string text;
    const std::size_t* last = nullptr;
    for (const std::size_t& i : order) {
        // Characters without width, such as direction marks, are left out.
        if (layout.AreaOf(i).width == 0) continue;
        if (last && letters[i].baseline != letters[*last].baseline) text += "|";
        AppendUtf8(text, letters[i].character);
        last = &i;
    }
    return text;
}

TEST(Writing, EachTextRunsItsWay) {
    struct Case {
        std::string text, seen;
        Options options = {};
    };
    // The second string holds the characters of the first in reverse, as they stand from left to
    // right. An editor may turn Hebrew and Arabic by itself, so the cases here can look different
    // from what they contain.
    const std::string longName = "אלכסנדרה כהן", turned = "ןהכ הרדנסכלא";
    // The Latin words and numbers keep their own direction inside the others. Marks in a text must
    // not turn what follows it, as the name with U+2069 and the one with U+202E show. At a width
    // of 60 the line breaks, and its last space stands at the left, where a line from right to
    // left ends.
    for (const auto& [text, seen, options] : std::vector<Case>{
             {"שרה kazandı", "הרש kazandı"},
             {"Elif D.: مرحبا كيف", "Elif D.: فيك ابحرم"},
             {"שרה כ. 2!", "!2 .כ הרש"},
             {"مرحبا Elif كيف 12؟", "؟12 فيك Elif ابحرم"},
             {Isolated(longName) + " geldi.", turned + " geldi."},
             {"<color=#FF0000>" + Literal(longName) + ":</color> " + Literal("מה? 1"), turned + ": 1 ?המ"},
             {Literal("שרה\u2069") + " (a)", "הרש (a)"},
             {"\u202E\u2067Ali\u202C masada", "Ali masada"},
             {"שלום עולם", " םולש|םלוע", {60}},
             {"שלום עולם לכולם", "…לוע םולש", {105, true}},
         })
        EXPECT_EQ(Seen(Written(text, options)), seen) << text;
}

TEST(Writing, BracketsTurnRound) {
    std::vector<LetterForm> forms;
    FindForms(RichText::Parse("(א)", /*isRich=*/false).pieces, FontFace::Find("Lato", "Bold"), forms);
    // In a run from right to left the opening bracket comes first but stands at the right, so it
    // needs the form of the closing one.
    EXPECT_EQ(forms[0].character, U')');
    EXPECT_EQ(forms[2].character, U'(');
}

TEST(Writing, TheCaretGoesAlongWithTheText) {
    const TextLayout layout = Written("a שלום");
    const auto caret = [&](std::size_t letter) { return layout.CaretAt(letter).x; };
    // Letters 2 to 5 are the Hebrew word. The caret before its first letter stands at that
    // letter's right edge, and each further one is more to the left, up to the left edge of letter
    // 5 at the end of the text.
    EXPECT_EQ(caret(2), layout.AreaOf(2).Right());
    EXPECT_EQ(caret(3), layout.AreaOf(2).x);
    EXPECT_EQ(caret(6), layout.AreaOf(5).x);
    EXPECT_GT(caret(5), caret(6));

    const TextLayout family = Written("👨‍👩‍👧b");    // five characters make the first sign
    ASSERT_EQ(family.Letters().size(), 6u);
    // The caret can't stand inside a joined sign, so all places after its first character share
    // its right edge.
    for (std::size_t i = 1; i <= 5; i++) EXPECT_EQ(family.CaretAt(i).x, family.AreaOf(0).Right());
}

// A text drawn into a picture of 300 x 60 pixels. Equal pictures mean that two texts look the
// same, whatever characters they are made of.
class Picture {
public:
    explicit Picture(std::string_view text, Color color = {}) {
        MemoryTarget target(300, 60);
        Camera camera;
        camera.FitScreen({300, 60});
        camera.SetHalfHeight(30);    // a unit is a pixel
        ScreenPainter painter(target, camera);
        target.Clear();
        Written(text).Draw(painter, color);
        _frame = target.Read();
    }
    // How colourful its most colourful pixel is; 0 for grey.
    int Colorfulness() const {
        int most = 0;
        for (const std::uint32_t pixel : _frame->pixels) {
            // Red is in the lowest byte. A pixel of 200, 120 and 40 counts as 160, while grey has
            // three equal channels and counts as 0.
            const int red = pixel & 255, green = pixel >> 8 & 255, blue = pixel >> 16 & 255;
            most = std::max(most, std::max({red, green, blue}) - std::min({red, green, blue}));
        }
        return most;
    }
    friend bool operator==(const Picture& a, const Picture& b) { return a._frame->pixels == b._frame->pixels; }

private:
    std::shared_ptr<Raster> _frame;
};

TEST(Writing, EmojiAreInColorAndOtherSignsInThatOfTheText) {
    // The signs below consist of one to several characters. Had one fallen apart into its pieces,
    // it would be wider than this.
    const float one = Written("😀").Bounds().width;
    for (const char* sign : {"😀", "❤️", "👍🏽", "👩‍🚀", "🇹🇷", "1️⃣", "🌶", "❤‍🔥"}) {
        EXPECT_EQ(Written(sign).Bounds().width, one) << sign;
        EXPECT_GT(Picture(sign).Colorfulness(), 60) << sign;
    }
    // The text's colour leaves emoji as they are, but its alpha fades them: at 0.2 a difference of
    // 255 between channels shrinks to 51, below the 60 asked for above.
    EXPECT_EQ(Picture("😀", {1, 0, 0, 1}), Picture("😀"));
    EXPECT_LT(Picture("😀", {1, 1, 1, 0.2f}).Colorfulness(), 60);
    EXPECT_NE(Picture("👍🏽"), Picture("👍"));
    for (const char* text : {"♥☺★", "שלום", "©™ 1"}) EXPECT_EQ(Picture(text).Colorfulness(), 0) << text;
    EXPECT_EQ(Written("🧑‍🧑").Bounds().width, 2 * one) << "no picture shows these two together";
}

// With invisible characters a sign becomes another that looks the same.
TEST(Writing, NobodyCanSendSoManySignsThatOthersFallApart) {
    std::string many;
    // The two invisible characters are the remainder and the quotient of i by 90, so the 5000
    // signs all differ though each looks like a thumb.
    for (char32_t i = 0; i < 5000; i++) many += "👍" + ToUtf8(0xE0020 + i % 90) + ToUtf8(0xE0020 + i / 90);
    Written(many);
    // A sign that comes after the flood must still be one picture, as wide as the thumb without a
    // skin colour.
    EXPECT_EQ(Written("👍🏿").Bounds().width, Written("👍").Bounds().width);
}

TEST(Writing, LettersJoinAndCarryTheirAccents) {
    // Joined letters are narrower than three single ones, and the pair on the next line becomes
    // one sign, the same as U+FEFB.
    EXPECT_LT(Written("ببب").Bounds().width, 2.5f * Written("ب").Bounds().width);
    EXPECT_EQ(Written("لا").Bounds().width, Written("\uFEFB").Bounds().width);
    // A letter followed by its accent must give the same pixels as the single character for both.
    EXPECT_EQ(Picture("s\u0327 I\u0307 g\u0306"), Picture("ş İ ğ"));
    EXPECT_EQ(Picture("𝓞𝔃𝐚𝟗 Ｏｋ！"), Picture("Oza9 Ok!"));
    EXPECT_EQ(Picture("a\u200D\u200F\u202Eb\uFE0F"), Picture("ab")) << "those are no letters";
    // Equal pictures would mean that both letters got one common sign instead of their own.
    EXPECT_NE(Picture("ش"), Picture("ס"));
    EXPECT_NE(Picture("₽"), Picture("\u0378")) << "no font has a sign for the second one";
}

}    // namespace
}    // namespace engine
