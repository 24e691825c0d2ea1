#include "shell/ui/SpriteButton.h"
#include "shell/ui/SpriteToggleButton.h"
#include "shell/ui/TwoButtonField.h"
#include "shell/ui/UiSwitchButton.h"
#include "shell/ui/UiToggleButton.h"
#include "tests/shell/ui/shell_ui_fixture.h"

namespace Tessaro {
namespace {

using engine::input, engine::Node, engine::StepFrame, engine::Vec2;

class Buttons : public tests::ShellUiTest {
protected:
    static float Red(const Node& node) { return node.Get<engine::Image>()->GetColor().r; }
};

TEST_F(Buttons, ShowWhatThePointerDoes) {
    Node& node = Open("Button");
    auto& button = *node.Get<UiButton>();
    const Node& content = *node.Find("Content");
    const auto rest = content.LocalPosition();
    int clicks = 0, sounds = 0;
    const auto onClick = button.AddOnClickListener([&] { ++clicks; });
    const auto onAny = ButtonBase::OnButtonClicked.Subscribe([&] { EXPECT_EQ(++sounds, clicks); });

    input.Press("Button");
    StepFrame(0);
    EXPECT_EQ(Shown(node), "ui/button_primary_pressed");
    EXPECT_LT(content.LocalPosition().y, rest.y);
    input.Release();
    StepFrame(0);
    EXPECT_EQ(Shown(node), "ui/button_primary");
    EXPECT_EQ(content.LocalPosition(), rest);
    EXPECT_LT(Red(node), 1);
    EXPECT_EQ(clicks, 1);

    input.Press("Button");    // and away from it
    input.MoveTo(Vec2(1, 1));
    input.Release();
    StepFrame(0);
    EXPECT_EQ(Shown(node), "ui/button_primary");
    EXPECT_EQ(content.LocalPosition(), rest);
    EXPECT_EQ(Red(node), 1);
    EXPECT_EQ(clicks, 1);

    button.SetFreeze(true);    // looks disabled, and still clicks
    input.Press("Button");
    StepFrame(0);
    EXPECT_EQ(Shown(node), "ui/button_disabled");
    EXPECT_EQ(content.LocalPosition(), rest);
    input.Release();
    StepFrame(0);
    EXPECT_EQ(clicks, 2);
    button.SetFreeze(false);

    button.CloseInteraction();
    input.Click("Button");
    for (int i = 0; i < 3; ++i) StepFrame(0);
    EXPECT_EQ(Shown(node), "ui/button_disabled");
    EXPECT_EQ(clicks, 2);
    EXPECT_EQ(sounds, 2);
}

TEST_F(Buttons, TakeOnlyPressesThatWereMeant) {
    Node& node = Open("Button");
    auto& button = *node.Get<UiButton>();
    int clicks = 0;
    const auto onClick = button.AddOnClickListener([&] { ++clicks; });
    // The finger comes down so many frames after the last one did, or after the button changed, and up a frame later.
    const auto takes = [&](int frames, double frame = 0.02) {
        for (; frames > 2; --frames) StepFrame(frame);
        input.Press("Button");
        StepFrame(frame);
        input.Release();
        StepFrame(frame);
        return std::exchange(clicks, 0) == 1;
    };
    for (int press = 0; press < 2; ++press) input.Press("Button"), input.Release();
    StepFrame(0);
    EXPECT_EQ(std::exchange(clicks, 0), 2) << "however quick the second";

    button.GiveTimeToLook();
    EXPECT_FALSE(takes(15));
    EXPECT_TRUE(takes(15));
    Wait(1);
    button.GiveTimeToLook();
    EXPECT_FALSE(takes(0, 5)) << "nobody saw it while the picture stood still";
    EXPECT_TRUE(takes(22));

    Wait(1);
    input.Press("Button");
    StepFrame(0);
    button.GiveTimeToLook();
    Wait(1);
    input.Release();
    StepFrame(0);
    EXPECT_EQ(clicks, 0) << "it changed under the finger";
}

TEST_F(Buttons, ComeBackUpWhateverEndsThePress) {
    Node& node = Open("Button");
    auto& button = *node.Get<UiButton>();
    const auto rest = node.Find("Content")->LocalPosition();
    const std::pair<const char*, std::function<void(bool)>> ends[]{
        {"disabled", [&](bool end) { button.SetInteractable(!end); }},
        {"frozen", [&](bool end) { button.SetFreeze(end); }},
        {"hidden", [&](bool end) { node.SetActive(!end); }}};
    for (const auto& [name, end] : ends) {
        input.Press("Button");
        StepFrame(0);
        ASSERT_NE(node.Find("Content")->LocalPosition(), rest) << name;
        end(true);
        input.Release();
        StepFrame(0);
        end(false);
        StepFrame(0);
        EXPECT_EQ(node.Find("Content")->LocalPosition(), rest) << name;
        EXPECT_EQ(Shown(node), "ui/button_primary") << name;
    }
}

TEST_F(Buttons, KeepToTheirEdgeWhenTheScreenChangesUnderTheFinger) {
    Node& root = OpenText(R"(<node><Rectangle fill="Both"/>
        <include view="BackButton" name="Back"><Rectangle at="TopRight" position="-40 -40"/></include></node>)");
    input.Press("Back");
    StepFrame(0);
    Resize(1440, 1080);
    input.Release();
    StepFrame(0);
    EXPECT_EQ(RectangleOf(root, "Back").AnchoredPosition(), Vec2(-40, -40));
}

TEST_F(Buttons, KeepTheColourOfTheirPicture) {
    Node& root = OpenText(
        R"(<node><node name="Area"><Rectangle size="90 90"/><Image color="#00000000"/><UiButton/></node></node>)");
    const auto& image = *root.Find("Area")->Get<engine::Image>();
    auto& button = *root.Find("Area")->Get<UiButton>();
    input.Press("Area");
    StepFrame(0);
    EXPECT_EQ(image.Alpha(), 0);
    input.Release();
    StepFrame(0);
    EXPECT_EQ(image.Alpha(), 0);
    button.CloseInteraction();
    EXPECT_EQ(image.Alpha(), 0);
}

TEST_F(Buttons, KeepTheLookTheyGotWhileHidden) {
    Node& node = OpenText(R"(<include view="HudButton" name="A" active="false"/>)");
    auto& button = *node.Get<UiButton>();
    button.CloseInteraction();
    const engine::Color disabled = node.Get<engine::Image>()->GetColor();
    EXPECT_LT(disabled.a, 1);
    node.SetActive(true);
    EXPECT_EQ(node.Get<engine::Image>()->GetColor(), disabled);
    button.OpenInteraction();
    EXPECT_EQ(node.Get<engine::Image>()->GetColor(), engine::Color(1, 1, 1, 1));
}

TEST_F(Buttons, ToggleAndTellAfterwards) {
    Node& node = Open("TickBox");
    auto& box = *node.Get<UiToggleButton>();
    std::vector<bool> told;
    const auto onToggle = box.onToggle.Add([&](bool on) { told.push_back(on); });
    box.SetValue(false);
    EXPECT_EQ(Shown(node), "ui/toggle_off");
    EXPECT_TRUE(told.empty());
    Click("TickBox");
    EXPECT_EQ(Shown(node), "ui/toggle_on");
    Click("TickBox");
    EXPECT_EQ(Shown(node), "ui/toggle_off");
    EXPECT_EQ(told, (std::vector{true, false}));
}

TEST_F(Buttons, StandInTheWorldToo) {
    Node& root = OpenText(R"(
        <node><node name="Pile" position="2 1"><SpriteRenderer sprite="tiles/back"/><BoxCollider/><SpriteButton pressedSprite="tiles/fake_okey" iconHolder="Mark"/>
                <node name="Mark" position="0.1 0.2"/></node>
            <node name="Sound" position="-2 1"><SpriteRenderer sprite="icons/sound"/><BoxCollider/><SpriteToggleButton offImage="icons/offline"/></node></node>)",
                          true);
    const Node &pile = *root.Find("Pile"), &sound = *root.Find("Sound");
    int clicks = 0;
    const auto onClick = pile.Get<SpriteButton>()->onClick.Add([&] { ++clicks; });
    StepFrame(0);
    input.Press("Pile");
    StepFrame(0);
    EXPECT_EQ(pile.Get<engine::SpriteRenderer>()->GetSprite()->Name(), "tiles/fake_okey");
    EXPECT_FLOAT_EQ(root.Find("Pile/Mark")->LocalPosition().y, 0.15f);
    input.Release();
    StepFrame(0);
    pile.Get<SpriteButton>()->SetInteractable(false);
    Click("Sound");
    EXPECT_EQ(sound.Get<engine::SpriteRenderer>()->GetSprite()->Name(), "icons/offline");
    Click("Pile");
    EXPECT_EQ(clicks, 1);
}

TEST_F(Buttons, ASwitchSlidesUnderAPressAndJumpsByCode) {
    Node& node = Open("Switch");
    auto& lever = *node.Get<UiSwitchButton>();
    std::vector<bool> told;
    lever.ValueChanged([&](bool on) { told.push_back(on); });
    const auto knob = [&] { return RectangleOf(node, "Knob").AnchoredPosition().x; };
    const float off = knob(), width = RectangleOf(node, "Off").Width();

    lever.SetIsOn(false);
    EXPECT_TRUE(told.empty());
    lever.SetIsOn(true);
    EXPECT_EQ(knob(), -off);
    EXPECT_EQ(RectangleOf(node, "On").Width(), width);
    EXPECT_EQ(RectangleOf(node, "Off").Width(), 0);

    Click("Switch");
    StepFrame(0.1);
    EXPECT_GT(knob(), off);
    EXPECT_LT(knob(), -off);
    lever.SetIsOn(true);    // ends the slide that the press began
    StepFrame(1);
    EXPECT_EQ(knob(), -off);
    lever.Toggle(false);
    lever.Clear();
    EXPECT_EQ(knob(), off);
    EXPECT_EQ(told, (std::vector{true, false, true, false}));
}

TEST_F(Buttons, ArrowsChooseAValue) {
    Node& node = Open("ChoiceField");
    auto& field = *node.Get<TwoButtonField>();
    std::vector<int> chosen;
    const auto onSelected = field.onSelected.Add([&](int index) { chosen.push_back(index); });
    field.SetValues({{"1.000", {}}, {"disconnected", {}}, {"9.000", {}}});
    Click("Left");
    EXPECT_EQ(Written(node, "Box/Value"), "1.000");
    Click("Right");
    EXPECT_EQ(Written(node, "Box/Value"), engine::texts.Text("disconnected"));
    Click("Right");
    EXPECT_FALSE(node.Find("Right")->Get<UiButton>()->IsInteractable());
    field.SetIndex(0);
    EXPECT_EQ(chosen, (std::vector{1, 2}));

    Node& round = OpenText(R"(<include view="ChoiceField" name="Round"><TwoButtonField loops="true">
        <itemPairs text="a"/><itemPairs text="b"/><itemPairs text="c"/></TwoButtonField></include>)");
    Click("Round/Left");
    EXPECT_EQ(Written(round, "Box/Value"), "c");
    Click("Round/Right");
    EXPECT_EQ(Written(round, "Box/Value"), "a");
}

}    // namespace
}    // namespace Tessaro
