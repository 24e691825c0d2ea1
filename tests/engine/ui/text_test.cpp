/*
 * Loads small scenes with texts and checks their measured size, their content and the place of
 * single letters. A change to a text shows in its own measurements at once, while the rectangle
 * around it follows only with the next StepFrame, so some checks step a frame and others
 * deliberately don't. The language is shared by all texts, and a test that switches it relies on
 * the fixture to put it back.
 */
#include "engine/ui/text.h"

#include "engine/ui/canvas.h"
#include "tests/engine/ui/ui_fixture.h"

using namespace engine;

namespace {

class TextTest : public tests::UiTest {
protected:
    // A test may leave the shared texts in English; without this the Turkish expectations of a
    // later test would depend on the order of the tests.
    ~TextTest() override { texts.SetLanguage("tr"); }
    static Text& TextOf(const Node& root, const char* path) { return *root.Find(path)->Get<Text>(); }
};

TEST_F(TextTest, ARectangleWithoutASizeFollowsItsText) {
    const Node& root = Load(R"(
        <node><Canvas/>
            <node name="Free"><Text text="Okey" fontSize="20"/></node>
            <node name="Narrow"><Rectangle width="100"/><Text text="Taş çekme sırası sende, elini aç" fontSize="20" wrap="true"/></node>
        </node>)");
    StepFrame(0);
    Text &free = TextOf(root, "Free"), &narrow = TextOf(root, "Narrow");
    const Vec2 small = free.RenderedSize();
    EXPECT_GT(small.x, 30);
    EXPECT_EQ(free.GetRectangle().Area().Size(), small);
    // The given width stays and only the height follows the wrapped lines. More than twice the
    // height of a single line means that the text took at least three.
    EXPECT_EQ(narrow.GetRectangle().Width(), 100);
    EXPECT_LE(narrow.RenderedSize().x, 100);
    EXPECT_GT(narrow.GetRectangle().Height(), 2 * small.y);

    free.SetText("Okey\nOkey");
    EXPECT_GT(free.RenderedSize().y, small.y * 1.5f);    // at once
    // No frame has passed since SetText, so the rectangle still has the height of one line
    // although the text already measures two.
    EXPECT_EQ(free.GetRectangle().Height(), small.y);
    StepFrame(0);
    EXPECT_EQ(free.GetRectangle().Area().Size(), free.RenderedSize());
}

TEST_F(TextTest, AKeyFollowsTheLanguageUntilCodeSetsAText) {
    const Node& root = Load(R"(
        <node><Canvas/><node name="A"><Text key="disconnected"/></node><node name="B"><Text key="alert_slow_connection"/></node></node>)");
    const std::string turkish = texts.Text("disconnected");
    EXPECT_EQ(TextOf(root, "A").GetText(), turkish);
    TextOf(root, "B").SetText("7");
    // The copy is made before the language changes, which shows that a copy keeps the key and not
    // just the words it had at that moment.
    const Text& copy = *root.Find("A")->Copy()->Get<Text>();
    texts.SetLanguage("en");
    EXPECT_NE(TextOf(root, "A").GetText(), turkish);
    EXPECT_EQ(TextOf(root, "A").GetText(), texts.Text("disconnected"));
    EXPECT_EQ(copy.GetText(), texts.Text("disconnected"));
    EXPECT_EQ(TextOf(root, "B").GetText(), "7");
}

TEST_F(TextTest, AutomaticSizeIsTheLargestThatFits) {
    const Node& root = Load(
        R"(<node><Canvas/><node name="A"><Rectangle size="120 30"/><Text text="Oyna" fontSize="24" shrink="true"/></node></node>)");
    Text& text = TextOf(root, "A");
    // The font size is the upper limit here: a short text that fits into 120 by 30 stays at 24 and
    // isn't enlarged.
    EXPECT_EQ(text.FontSize(), 24);
    text.SetText("Hemen oyuna katıl");
    const float chosen = text.FontSize();
    EXPECT_LT(chosen, 20);
    EXPECT_LE(text.RenderedSize().x, 120);
    text.SetAutomaticSize(false);
    text.SetFontSize(12);
    EXPECT_EQ(text.FontSize(), 12);
    text.SetAutomaticSize(true);
    // Going back to the automatic size must give the earlier result again, whatever size was set
    // by hand in between.
    EXPECT_EQ(text.FontSize(), chosen);
}

TEST_F(TextTest, FindsTheLinkUnderAPointOfTheScreen) {
    const Node& root = Load(R"(<node><Canvas/><node name="A"><Rectangle size="300 40"/><Text align="Left" fontSize="20"
        text="&lt;link=&quot;terms&quot;&gt;Şartlar&lt;/link&gt; ve gizlilik" rich="true"/></node></node>)");
    const Text& text = TextOf(root, "A");
    const Vec2 start = camera.ToScreen(text.GetRectangle().WorldArea().Position());
    // At one and a half pixels to a unit, 30 pixels up is 20 units, the middle of the rectangle's
    // 40. The text is aligned left, so 20 pixels in lies on the link and 200 pixels in is past it.
    EXPECT_EQ(text.LinkAt(start + Vec2{20, 30}), "terms");
    EXPECT_EQ(text.LinkAt(start + Vec2{200, 30}), std::nullopt);
}

TEST_F(TextTest, MeasuresUnitsOfTheWorldWithoutACanvas) {
    const Node& root = Load(
        R"(<node><node name="World"><Text text="Okey"/></node><node name="Screen"><Canvas/><node name="A"><Text text="Okey"/></node></node></node>)");
    EXPECT_NEAR(TextOf(root, "World").RenderedSize().x * Canvas::UnitsPerWorldUnit,
                TextOf(root, "Screen/A").RenderedSize().x, 0.01);
    // A text without a canvas above it has a drawing order of its own; under a canvas it has none.
    EXPECT_NE(TextOf(root, "World").OwnOrder(), nullptr);
    EXPECT_EQ(TextOf(root, "Screen/A").OwnOrder(), nullptr);
}

TEST_F(TextTest, MovedLettersHoldUntilTheTextChanges) {
    const Node& root =
        Load(R"(<node><Canvas/><node name="A"><Rectangle size="300 40"/><Text text="a b"/></node></node>)");
    Text& text = TextOf(root, "A");
    text.Rebuild();
    ASSERT_EQ(text.Letters().size(), 3u);
    // The space counts as a letter, though an invisible one, so the indexes of letters match those
    // of the characters here.
    EXPECT_FALSE(text.Letters()[1].visible);
    auto corners = text.Letters()[0].corners;
    for (Vec2& corner : corners) corner.y += 5;
    text.SetCorners(0, corners);
    EXPECT_FALSE(text.HasChanged());
    EXPECT_EQ(text.Letters()[0].corners, corners);
    text.SetText("a c");
    EXPECT_TRUE(text.HasChanged());
    // Nothing calls Rebuild after SetText, so reading the letters is enough to get the new layout,
    // and the moved corners are gone with the old one.
    EXPECT_NE(text.Letters()[0].corners, corners);
}

}    // namespace
