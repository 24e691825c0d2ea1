#include "engine/ui/input_field.h"

#include "engine/base/console.h"
#include "engine/base/text.h"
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
    void Press(std::initializer_list<Key> keys) {
        Run([&] {
            for (const Key key : keys) input.PressKey(key);
        });
    }

    Node& root = Load(R"(
        <node><Canvas/>
            <node name="Field"><Rectangle size="200 40"/><Image/><Mask/>
                <InputField text="Words" placeholder="Hint" focus="Frame" limit="12"/>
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
    Type("x");    // nobody listens yet
    EXPECT_TRUE(root.Find("Field/Hint")->IsActive());
    Run([] { input.Click("Field"); });
    EXPECT_TRUE(root.Find("Field/Frame")->IsActive());
    Type("Işık\n");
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
    EXPECT_NEAR(caret(end), 188, 0.1f);    // which is two wide
    Press({Key::Home});
    EXPECT_NEAR(caret(0), 10, 0.1f);
    Press({Key::End, Key::Enter});
    EXPECT_NEAR(caret(0), 10, 0.1f);    // at rest it shows the beginning
}

}    // namespace
