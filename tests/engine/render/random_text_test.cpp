/*
 * Sends random and often broken text through parsing, layout, drawing and an input field, and
 * checks rules that hold for whatever text comes. A Scribbler makes the text from a seed and then
 * goes on to choose the keys, so one seed repeats both. The fixture shows the text alone, then as
 * a name between fixed words, and at last pastes it into a field of a loaded scene. The letter
 * size is a member that must be set before anything is laid out.
 */
#include <gtest/gtest.h>

#include <random>

#include "engine/base/format.h"
#include "engine/base/text.h"
#include "engine/device/device.h"
#include "engine/render/memory_target.h"
#include "engine/render/screen_painter.h"
#include "engine/render/text_layout.h"
#include "engine/ui/input_field.h"
#include "tests/support/scene_fixture.h"
#include "tests/support/seeds.h"

using namespace engine;

namespace {

// Writes what nobody would, but somebody may send. Each seed is another text, and the same one in each run.
class Scribbler {
public:
    explicit Scribbler(int seed) : _random(static_cast<std::uint32_t>(seed)) {}

    // The end must be above zero, as it divides.
    std::size_t Below(std::size_t end) { return _random() % end; }
    template <class List> const auto& OneOf(const List& list) { return list[Below(std::size(list))]; }

    std::string Text() {
        static const std::string parts[]{
            // text directions and brackets
            "\u2066", "\u2067", "\u2068", "\u2069", "\u202B", "\u202E", "\u202C", "\u200F", "(", ")", "[", "»", ":)",
            // accents and joiners, whatever they follow
            "\u0336", "\u0301", "\u05B8", "\u0651", "\u20E3", "\u200D", "\u200C", "\uFE0F", "\u2060", "\U000E0061",
            // letters, and signs with accents
            "a", "ğ", "₺\u0336", "…\u0301", "(\u0336", "s\u0327", "שָׁ", "ש", "לו", "بّ", "لا", "٣", "ݐ", "𝓞", "Ｏ",
            "\u0378",
            // emoji, whole and in parts
            "🇹", "🇷", "👩", "🏽", "❤", "1\uFE0F\u20E3", "👩‍👧", "♥",
            // bytes that are no characters
            "\xC3", "\xE2\x82", "\xF0\x9F\x98", "\xED\xA0\x80", "\xFF",
            // markup, whole and cut
            "<color=#FF0000>", "</color>", "<size=30>", "<size=", "<link=\"", "<sprite=\"icons\" index=4>", "<br>", ">",
            // blanks, line breaks and the rest
            " ", "\t", "\n", "\u0085", "\u2029", "\x1C", "\x01", "\u00A0", "\u00AD", "12", ",", "Okey"};
        std::string text;
        // Adds 1 to 12 parts. One in twelve is a nest of isolates, and of the others one in
        // sixteen is repeated 0 to 129 times. They are joined as bytes, so a cut character may
        // stand before anything.
        for (std::size_t left = 1 + Below(12); left > 0; left--) {
            const std::string& part = OneOf(parts);
            if (Below(12) == 0) text += Nested();
            else text += Below(16) == 0 ? Repeated(part, Below(130)) : part;
        }
        return text;
    }

private:
    static std::string Repeated(std::string_view part, std::size_t times) {
        std::string text;
        while (times-- > 0) text += part;
        return text;
    }
    // About as many nested isolates as there are levels of direction, and some ends too many on either side.
    std::string Nested() {
        const std::string kinds[]{"\u2066", "\u2067"};
        const std::size_t first = Below(2);
        std::string text = Repeated("\u2069", Below(6));
        // Each further isolate of the same direction raises the level by two, and the Unicode
        // rules stop at level 125. With 58 to 65 of them, the depth falls on either side of that
        // limit, which is reached after 62 or 63.
        text += Repeated(kinds[first], 58 + Below(8));
        text += Repeated(kinds[1 - first], 1 + Below(3));
        return text += Repeated("\u2069", 60 + Below(10));
    }

    std::mt19937 _random;
};

std::string Spelled(std::string_view text) {
    std::string spelled;
    for (std::size_t at = 0; at < text.size();) {
        const char32_t character = NextCharacter(text, at);
        if (character >= ' ' && character < 0x7F) spelled += static_cast<char>(character);
        else spelled += Format("\\u{0:X4}", static_cast<int>(character));
    }
    return spelled;
}

class RandomText : public tests::SceneTest {
protected:
    RandomText() {
        _camera.FitScreen(_target.Size());
        _camera.SetHalfHeight(_target.Size().y / 2);    // a unit is a pixel
    }

    TextLayout Laid(std::string_view text, bool wraps = true, const char* font = "Lato") const {
        TextStyle style;
        style.font = {font, "Bold", size, 1.5f};
        style.align = {0, 1};
        style.wraps = wraps;
        TextLayout layout;
        // The area is centred on the origin and leaves 5 pixels free on each side of the target.
        layout.Arrange(RichText::Parse(text, /*isRich=*/true), style, {-75, -25, 150, 50});
        return layout;
    }
    // Takes the layout by value, so that each drawing starts from a fresh copy.
    std::vector<std::uint32_t> Drawn(TextLayout layout, float scale = 1) {
        ScreenPainter painter(_target, _camera);
        painter.SetFrame(Matrix::From({}, {}, {scale, scale, 1}));
        _target.Clear();
        layout.Draw(painter, {});
        return _target.Read()->pixels;
    }

    // There must be one letter for each parsed piece, since carets and areas are looked up by that
    // number. The drawings at three scales are thrown away: they only have to come to an end.
    // Comparing the brackets then tells whether this text, or one before it, has spoilt the glyphs
    // that the shared font keeps.
    void ExpectDrawn(const std::string& text) {
        const TextLayout layout = Laid(text);
        EXPECT_EQ(layout.Letters().size(), RichText::Parse(text, /*isRich=*/true).pieces.size());
        for (const float scale : {1.f, -1.f, 0.001f}) Drawn(layout, scale);    // upright, upside down, and too small
        // The same file under another path is a font of its own, which draws nothing else.
        EXPECT_TRUE(Drawn(Laid("(:")) == Drawn(Laid("(:", /*wraps=*/true, "./Lato"))) << "brackets have changed";
    }

    // Shows `text` as a name within a line.
    void ExpectHarmless(const std::string& text) {
        const std::string_view before = "Ali, ", behind = " 12 (a)";
        // Bad bytes are repaired, line breaks become blanks so that all stays on one line, and
        // Literal keeps marks in the name from being read as marks.
        const std::string name = ReplaceBreaks(RepairUtf8(text), ' ');
        const TextLayout layout = Laid(std::string(before) + Literal(name) + std::string(behind), /*wraps=*/false);
        const std::size_t count = layout.Letters().size();
        float right = layout.Bounds().x;
        for (std::size_t i = 0; i < count; i++) {
            // Checks only the 5 letters before the name and the 7 behind it. Those are ASCII, so
            // their bytes and letters have the same count.
            if (i < before.size() || i >= count - behind.size()) {
                EXPECT_NEAR(layout.AreaOf(i).x, right, size / 5) << "letter " << i << " of " << count << " has moved";
            }
            // The largest edge so far, because letters within the name may have no width or stand
            // in reversed order.
            right = std::max(right, layout.AreaOf(i).Right());
        }
    }

    void Press(Key key, Modifiers held = {}) {
        input.PressKey(key, held);
        // Gives the scene a step for each key, before the next one is pressed.
        Step(0.02);
    }
    void ExpectEdited(const std::string& text, Scribbler& scribbler) {
        device.SetClipboard(text);
        // Selecting all first makes the paste replace what the seed before has left.
        Press(Key::SelectAll);
        Press(Key::Paste);
        for (int i = 0; i < 10; i++) {
            constexpr Key keys[]{Key::Left, Key::Right, Key::Up,        Key::Down,   Key::Home,
                                 Key::End,  Key::Left,  Key::Backspace, Key::Delete, Key::Paste};
            const Key key = scribbler.OneOf(keys);
            const bool selects = scribbler.Below(4) == 0, skipsWords = scribbler.Below(4) == 0;
            Press(key, {selects, skipsWords});
        }
        // Repairing must find nothing to do, so neither the paste nor a deletion has cut a
        // character into pieces.
        EXPECT_EQ(RepairUtf8(field.GetText()), field.GetText());
        // The limit from the view below, counted in UTF-16 units, of which many emoji take two.
        EXPECT_LE(Utf16Length(field.GetText()), 60u);

        Press(Key::Right);    // nothing is selected any more
        // Read before Home is pressed, as moving the caret may scroll the words.
        const Vec2 shift = words.GetNode().LocalPosition().XY();
        // Emptied so that the pasted text isn't counted if the caret is already at the start and
        // nothing gets selected.
        device.SetClipboard("");
        Press(Key::Home, {true, true});
        Press(Key::Copy);
        // What is selected from the start to the caret has as many pieces as there are letters
        // before the caret, which gives its index.
        const Rect caret = words.CaretAt(RichText::Parse(device.Clipboard(), /*isRich=*/false).pieces.size());
        // The field of 200 x 60 around the origin, with 0.1 more on each side for rounding.
        const Rect window{-100.1f, -30.1f, 200.2f, 60.2f};
        EXPECT_TRUE(window.Contains(caret.Position() + shift)) << "the caret isn't seen";
    }

    float size = 20;
    // Must stand before the two references below, which are looked up in it as the fixture is
    // built.
    Node& root = Load(R"(
        <node><Canvas/><node name="Field"><Rectangle size="200 60"/><Image/>
            <InputField text="Words" selection="#CDEDE8" limit="60"/>
            <node name="Words"><Rectangle fill="Both"/><Text align="Left"/></node></node></node>)");
    InputField& field = *root.Find("Field")->Get<InputField>();
    const Text& words = *root.Find("Field/Words")->Get<Text>();

private:
    MemoryTarget _target{160, 60};
    Camera _camera;
};

TEST_F(RandomText, IsLaidOutDrawnAndEdited) {
    std::vector<int> seeds(300);
    std::iota(seeds.begin(), seeds.end(), 0);
    field.Edit();
    for (const int seed : tests::Seeds(seeds)) {
        // Made anew for each seed. The text must be taken from it before the keys, or a seed would
        // no longer repeat the same run.
        Scribbler scribbler(seed);
        const std::string text = scribbler.Text();
        SCOPED_TRACE(Format("{0}: {1}", seed, Spelled(text)));
        // Rises by a quarter with each seed, from 12 to 86.75 for the last one.
        size = 12 + static_cast<float>(seed % 400) / 4;    // another one each time, so that all letters are drawn anew
        ExpectDrawn(text);
        ExpectHarmless(text);
        ExpectEdited(text, scribbler);
        if (HasFailure()) break;    // one text says enough
    }
}

}    // namespace
