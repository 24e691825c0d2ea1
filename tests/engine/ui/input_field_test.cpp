#include "engine/ui/input_field.h"

#include "engine/base/console.h"
#include "engine/base/text.h"
#include "engine/device/device.h"
#include "engine/ui/scroll_area.h"
#include "tests/engine/ui/ui_fixture.h"

using namespace engine;

namespace {

class InputFieldTest : public tests::UiTest {
protected:
    void Run(const std::function<void()>& act) {
        act();
        do StepFrame(0.02);
        while (!input.IsIdle());
    }
    void Type(const char* text) {
        Run([&] { input.Type(text); });
    }
    struct Stroke {
        Stroke(Key key, Modifiers held = {}) : key(key), held(held) {}
        Key key;
        Modifiers held;
    };
    void Press(const std::vector<Stroke>& strokes) {
        Run([&] {
            for (const Stroke& stroke : strokes) input.PressKey(stroke.key, stroke.held);
        });
    }
    std::string Copied() {
        device.SetClipboard("(nothing)");
        Press({Key::Copy});
        return device.Clipboard();
    }
    static Vec2 Behind(const Text& text, std::size_t letter) {    // on the screen
        return camera.ToScreen(text.GetNode().World().Point(text.CaretAt(letter).Center()).XY());
    }

    Node& root = Load(R"(
        <node><Canvas/>
            <node name="Field"><Rectangle size="200 40"/><Image/><Mask/>
                <InputField text="Words" selection="#CDEDE8" placeholder="Hint" focus="Frame" limit="12"/>
                <node name="Frame"><Image/></node>
                <node name="Words"><Rectangle fill="Both" margins="10 0"/><Text align="Left"/></node>
                <node name="Hint"><Text text="Adın"/></node>
            </node>
            <node name="Other"><Rectangle at="Bottom" size="100 100"/><Image/></node>
        </node>)");
    InputField& field = *root.Find("Field")->Get<InputField>();
    std::string events;
    Subscription onChanged = field.onChanged.Add([this](const std::string& text) { events += text + "|"; });
    Subscription onEndEdit = field.onEndEdit.Add([this](const std::string& text) { events += "end " + text + "|"; });
};

TEST_F(InputFieldTest, TakesWhatThePlayerWrites) {
    Type("x");    // the field has no focus yet
    EXPECT_TRUE(root.Find("Field/Hint")->IsActive());
    Run([] { input.Click("Field"); });
    EXPECT_TRUE(root.Find("Field/Frame")->IsActive());
    Type("Işık\a");
    Type("ğ");
    Press({Key::Left, Key::Left, Key::Backspace, Key::Delete, Key::End});
    Type("çÖ😀 uzunca");
    EXPECT_EQ(events, "Işık|Işıkğ|Işkğ|Işğ|IşğçÖ😀 uzun|");
    EXPECT_FALSE(root.Find("Field/Hint")->IsActive());

    events.clear();
    field.SetText("Ali");    // by code
    Press({Key::Home});
    Type("V");
    Press({Key::Enter});
    Type("x");
    EXPECT_EQ(events, "VAli|end VAli|");
    EXPECT_FALSE(root.Find("Field/Frame")->IsActive());
}

TEST_F(InputFieldTest, EndsWhenThePlayerTurnsAway) {
    const struct {
        const char* how;
        std::function<void()> act;
    } ways[]{
        {"a press elsewhere", [] { input.Click("Other"); }},
        {"a press on nothing",
         [] {
             input.Press({1, 1});
             input.Release();
         }},
        {"switched off", [&] { field.SetEnabled(false); }},
        {"hidden", [&] { root.SetActive(false); }},
        {"gone", [&] { root.Destroy(); }},
    };
    std::string errors;
    const Subscription onError = console.Written.Subscribe([&](const ConsoleLine& line) { errors += line.text; });
    for (const auto& way : ways) {
        root.SetActive(true);
        field.SetEnabled(true);
        field.SetText("Ali");
        Run([] { input.Click("Words"); });
        events.clear();
        Run(way.act);
        EXPECT_EQ(events, "end Ali|") << way.how;
    }
    EXPECT_EQ(errors, "");
}

TEST_F(InputFieldTest, ShowsThePlaceWhereItIsWritten) {
    Text& words = *root.Find("Field/Words")->Get<Text>();
    const auto caret = [&](std::size_t letter) {    // in the field, from its left edge
        return words.CaretAt(letter).x + words.GetNode().LocalPosition().x + 100;
    };
    field.SetLimit(0);
    field.SetText("Okey oynayalım");
    Run([&] {
        input.Press(camera.ToScreen(words.GetNode().World().Point({words.CaretAt(4).x + 1, 0}).XY()));
        input.Release();
    });
    Type("!");
    EXPECT_EQ(field.GetText(), "Okey! oynayalım");
    Press({Key::End});
    Type(", sonra da çay içelim mi, ne dersin? ");
    const std::size_t end = Utf16Length(field.GetText());
    EXPECT_NEAR(caret(end), 188, 0.1f);    // the caret is two units wide
    Press({Key::Home});
    EXPECT_NEAR(caret(0), 10, 0.1f);
    Press({Key::End, Key::Enter});
    EXPECT_NEAR(caret(0), 10, 0.1f);    // at rest it shows the beginning

    field.SetText("שלום  ");
    StepFrame(0);
    EXPECT_NEAR(caret(6), 10, 0.1f);
}

constexpr Modifiers shift{.shift = true}, control{.control = true}, both{true, true};

TEST_F(InputFieldTest, WritesInPlaceOfWhatIsSelected) {
    const struct {
        const char* text;
        std::vector<Stroke> strokes;
        const char* selected;
        const char* result;    // once "!" was typed
    } cases[]{
        {"Selam", {Key::SelectAll}, "Selam", "!"},
        {"Selam", {{Key::Left, shift}, {Key::Left, shift}, {Key::Right, shift}}, "m", "Sela!"},
        {"Selam", {{Key::Home, shift}}, "Selam", "!"},
        {"Selam", {Key::Home, Key::Right, {Key::End, shift}}, "elam", "S!"},
        {"Selam", {Key::Home, Key::Right, {Key::Right, shift}, {Key::Right, shift}, Key::Left}, "", "S!elam"},
        {"Selam", {{Key::Left, shift}, {Key::Left, shift}, Key::Right}, "", "Selam!"},
        {"Selam", {Key::SelectAll, Key::Backspace}, "", "!"},
        {"Selam", {Key::Home, {Key::Right, shift}, Key::Delete}, "", "!elam"},
        {"Selam", {{Key::Left, shift}, Key::Cut, Key::Home, Key::Paste}, "", "m!Sela"},
        {"e\u0301👨‍👩‍👧👍🏽",
         {{Key::Left, shift}, {Key::Left, shift}},
         "👨‍👩‍👧👍🏽",
         "e\u0301!"},
        {"a👨‍👩‍👧e\u0301", {Key::Backspace, Key::Backspace}, "", "a!"},

        {"Ali'nin 1.500 çipi", {{Key::Left, control}, {Key::Left, both}}, "1.500 ", "Ali'nin !çipi"},
        {"Ali'nin 1.500 çipi", {Key::Home, {Key::Right, both}}, "Ali'nin", "! 1.500 çipi"},
        {"Çok iyi 😀😀", {{Key::Backspace, control}}, "", "Çok iyi !"},
        {"Çok iyi!!", {{Key::Backspace, control}, {Key::Backspace, control}}, "", "Çok !"},
        {"Çok iyi", {Key::Home, {Key::Delete, control}, {Key::Delete, control}}, "", "!"},
        {"שלום", {Key::Home, Key::Left, {Key::Left, shift}}, "ל", "ש!ום"},
    };
    field.SetLimit(18);    // the longest of them
    Run([] { input.Click("Field"); });
    for (const auto& one : cases) {
        field.SetText("");
        field.SetText(one.text);
        Press(one.strokes);
        EXPECT_EQ(Copied(), *one.selected ? one.selected : "(nothing)") << one.text;
        Type("!");
        EXPECT_EQ(field.GetText(), one.result) << one.text;
    }
}

TEST_F(InputFieldTest, PastesWhatSuitsIt) {
    Node& forms = Load(R"(
        <node><Canvas/>
            <node name="Line"><Rectangle size="200 40"/><Image/><InputField text="." selection="#CDEDE8" limit="14"/><Text/></node>
            <node name="Lines"><Rectangle at="Top" size="200 40"/><Image/><InputField text="." selection="#CDEDE8" keepsLineBreaks="true"/><Text/></node>
            <node name="Number"><Rectangle at="Bottom" size="200 40"/><Image/><InputField text="." selection="#CDEDE8" digits="true"/><Text/></node>
        </node>)");
    root.SetActive(false);
    const struct {
        const char* copied;
        const char *line, *lines, *number;
    } cases[]{
        {"8\r\nmasada\nbul", "8 masada bul", "8\nmasada\nbul", "8"},
        {"656.700", "656.700", "656.700", "656700"},
        {"\uFEFFKU\u200BPON\u2060", "KUPON", "KUPON", ""},
        {"a\tb\x01", "a b", "a b", ""},
        {"Biz: 👨‍👩‍👧❤️", "Biz: 👨‍👩‍👧", "Biz: 👨‍👩‍👧❤️", ""},
        {"Hepimiz 👨‍👩‍👧", "Hepimiz ", "Hepimiz 👨‍👩‍👧", ""},    // half of it is another emoji
    };
    for (const auto& one : cases)
        for (const auto& [name, result] : {std::pair("Line", one.line), {"Lines", one.lines}, {"Number", one.number}}) {
            device.SetClipboard(one.copied);
            Run([&] { input.Click(name); });
            Press({Key::SelectAll, Key::Delete, Key::Paste});
            EXPECT_EQ(forms.Find(name)->Get<InputField>()->GetText(), result) << one.copied;
        }
    Press({Key::SelectAll});
    device.SetClipboard("abc");
    Type("12");
    Press({Key::SelectAll, Key::Paste});
    EXPECT_EQ(forms.Find("Number")->Get<Text>()->GetText(), "12") << "there was nothing to write in its place";
}

// Wherever he presses into it, and however often.
TEST_F(InputFieldTest, AHandThatTremblesReplacesTheWholeAmount) {
    Node& form = Load(R"(
        <node><Canvas/><node name="Number"><Rectangle size="300 40"/><Image/>
            <InputField text="." selection="#CDEDE8" digits="true"/><Text fontSize="32"/></node></node>)");
    root.SetActive(false);
    auto& number = *form.Find("Number")->Get<InputField>();
    const Text& text = *form.Find("Number")->Get<Text>();
    for (std::size_t letter = 0; letter <= 6; ++letter)
        for (const float tremble : {-16.f, -8.f, 8.f, 16.f}) {
            number.SetText("25.125");
            StepFrame(1);
            const Vec2 pressed = Behind(text, letter);
            Run([&] { input.Drag(pressed, pressed + Vec2{tremble, 0}, 3); });
            Type("20000");
            EXPECT_EQ(number.GetText(), "20000") << letter << ", " << tremble;
        }
}

TEST_F(InputFieldTest, GoesUpAndDownInSeveralLines) {
    Node& lines = Load(R"(
        <node><Canvas/><node name="Lines"><Rectangle size="300 200"/><Image/>
            <InputField text="." selection="#CDEDE8" keepsLineBreaks="true"/><Text align="TopLeft" wrap="true"/></node></node>)");
    root.SetActive(false);
    Run([] { input.Click("Lines"); });
    const struct {
        std::vector<Stroke> strokes;
        const char* result;    // "|" was typed in the end
    } cases[]{
        {{Key::Up}, "uzun satır\niki|\nuzun satır"},
        {{Key::Up, Key::Up}, "uzun satır|\niki\nuzun satır"},    // the caret keeps its column
        {{Key::Up, Key::Up, Key::Up}, "|uzun satır\niki\nuzun satır"},
        {{Key::Up, Key::Down, Key::Down}, "uzun satır\niki\nuzun satır|"},
        {{Key::Up, Key::Home}, "uzun satır\n|iki\nuzun satır"},
        {{{Key::Home, control}, Key::End}, "uzun satır|\niki\nuzun satır"},
        {{{Key::Home, control}, Key::Down, {Key::Down, shift}}, "uzun satır\n|uzun satır"},
        {{Key::Up, Key::Enter}, "uzun satır\niki\n|\nuzun satır"},
    };
    auto& edited = *lines.Find("Lines")->Get<InputField>();
    for (const auto& one : cases) {
        edited.SetText("uzun satır\niki\nuzun satır");
        Press(one.strokes);
        Type("|");
        EXPECT_EQ(edited.GetText(), one.result);
        edited.SetText("");
    }
    edited.SetText("Wwwwwwwwwww Wwwwwwwwwww");    // each has a line of its own
    Press({Key::Home});
    Type("|");
    EXPECT_EQ(edited.GetText(), "Wwwwwwwwwww |Wwwwwwwwwww");
}

TEST_F(InputFieldTest, TheMouseSelectsWhereAFingerPullsThePage) {
    Node& page = Load(R"(
        <node><Canvas/><node name="Page"><Rectangle size="400 200"/><Image/><ScrollArea content="Rows"/>
            <node name="Rows"><Rectangle size="400 600"/>
                <node name="Row"><Rectangle size="300 40"/><Image/><InputField text="Line" selection="#CDEDE8"/>
                    <node name="Line"><Rectangle fill="Both"/><Text align="Left" text="Bir iki üç"/></node></node>
            </node></node></node>)");
    root.SetActive(false);
    auto& area = *page.Find("Page")->Get<ScrollArea>();
    const Text& line = *page.Find("Page/Rows/Row/Line")->Get<Text>();
    // Also a little down, as if to scroll the page.
    const auto drag = [&](std::size_t from, std::size_t to, bool isFinger) {
        StepFrame(1);
        area.SetVerticalPosition(0.5f);
        area.Stop();
        StepFrame(0);
        const Vec2 start = Behind(line, from), end = Behind(line, to) + Vec2{0, -20};
        Run([&] {
            input.Press(start, isFinger);
            for (const float way : {0.5f, 1.f}) input.Wait(), input.MoveTo(start + (end - start) * way);
            input.Wait();
        });
        const bool hasMoved = area.VerticalPosition() > 0.5f;
        Run([] { input.Release(); });
        return (hasMoved ? "moved, " : "") + Copied();
    };
    EXPECT_EQ(drag(1, 6, /*isFinger=*/false), "moved, (nothing)") << "it isn't edited yet";
    EXPECT_EQ(drag(1, 6, /*isFinger=*/false), "ir ik");
    EXPECT_EQ(drag(6, 1, /*isFinger=*/false), "ir ik");
    EXPECT_EQ(drag(1, 6, /*isFinger=*/true), "moved, (nothing)");

    StepFrame(1);
    const Vec2 second = Behind(line, 5), third = Behind(line, 9);
    Run([&] { input.Press(second), input.Wait(), input.Release(), input.Wait(), input.Press(second); });
    EXPECT_EQ(Copied(), "iki");
    Run([&] { input.MoveTo(third); });
    EXPECT_EQ(Copied(), "iki ü");
    Run([] { input.Release(); });
}

TEST_F(InputFieldTest, SelectsOnWhileThePointerIsHeldBeyondItsEdge) {
    const std::string all = "0123456789 0123456789 0123456789 0123456789 0123456789";
    field.SetText(all);
    Run([] { input.Click("Field"); });
    Press({Key::End});
    StepFrame(1);
    const Vec2 end = Behind(*root.Find("Field/Words")->Get<Text>(), all.size());
    Run([&] { input.Press(end), input.Wait(), input.MoveTo(end - Vec2{400, 0}); });
    EXPECT_NE(Copied(), all) << "it takes a while";
    for (int i = 0; i < 100; i++) StepFrame(0.05);
    EXPECT_EQ(Copied(), all);
    Run([] { input.Release(); });
    Press({Key::End});
    StepFrame(1);
    EXPECT_EQ(Copied(), "(nothing)") << "the drag has ended";
}

TEST_F(InputFieldTest, TabGoesOnToTheFieldThatIsReadNext) {
    Node& form = Load(R"(
        <node><Canvas/>
            <node name="Lines"><Rectangle position="0 -100" size="600 100"/><Image/><InputField text="." selection="#CDEDE8" keepsLineBreaks="true"/><Text/></node>
            <node name="Right"><Rectangle position="160 5" size="280 60"/><Image/><InputField text="." selection="#CDEDE8"/><Text/></node>
            <node name="Left"><Rectangle position="-160 0" size="280 40"/><Image/><InputField text="." selection="#CDEDE8"/><Text/></node>
            <node name="Known"><Rectangle position="0 70" size="280 40"/><Image/><InputField text="." selection="#CDEDE8"/><Text/></node>
            <node name="Hidden" active="false"><Rectangle position="0 200" size="280 40"/><Image/><InputField text="." selection="#CDEDE8"/><Text/></node>
            <node name="Outside"><Rectangle position="0 900" size="280 40"/><Image/><InputField text="." selection="#CDEDE8"/><Text/></node>
            <node name="Popup" active="false"><Rectangle size="900 600"/><Image/>
                <node name="Code"><Rectangle size="280 40"/><Image/><InputField text="." selection="#CDEDE8"/><Text/></node></node>
        </node>)");
    root.SetActive(false);
    form.Find("Known")->Get<InputField>()->SetEnabled(false);
    const auto edited = [&] {
        std::string names;
        for (const auto* each : form.GetAllInChildren<InputField>())
            if (each->IsEditing()) names += each->GetNode().Name();
        return names;
    };
    const auto pressTab = [&](Modifiers held = {}) {
        Press({{Key::Tab, held}});
        return edited();
    };
    EXPECT_EQ(pressTab(), "");
    Run([] { input.Click("Left"); });
    EXPECT_EQ(pressTab(), "Right");
    EXPECT_EQ(pressTab(), "Lines");
    EXPECT_EQ(pressTab(), "Left");
    EXPECT_EQ(pressTab(shift), "Lines");
    Type("a");
    EXPECT_EQ(pressTab(shift), "Right");
    Type("b");
    EXPECT_EQ(form.Find("Lines")->Get<Text>()->GetText() + form.Find("Right")->Get<Text>()->GetText(), "ab");

    form.Find("Popup")->SetActive(true);
    StepFrame(0);
    Run([] { input.Click("Code"); });
    auto& code = *form.Find("Popup/Code")->Get<InputField>();
    const auto onEnd = code.onEndEdit.Add([&](const std::string&) { ADD_FAILURE() << "it is the only one"; });
    EXPECT_EQ(pressTab(), "Code");
    EXPECT_EQ(pressTab(shift), "Code");
}

TEST_F(InputFieldTest, TabEndsTheEditingAlsoWhereTheNextFieldGoesWithIt) {
    Node& next = Load(R"(
        <node><Canvas/><node name="Next"><Rectangle position="0 -100" size="200 40"/><Image/>
            <InputField text="." selection="#CDEDE8"/><Text/></node></node>)");
    const auto onEnd = field.onEndEdit.Add([&](const std::string&) { next.Destroy(); });
    Run([] { input.Click("Field"); });
    Type("Ali");
    Press({Key::Tab});
    EXPECT_EQ(events, "Ali|end Ali|");
    EXPECT_FALSE(field.IsEditing());
}

}    // namespace
