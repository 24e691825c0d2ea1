#include "engine/ui/canvas.h"
#include "shell/register.h"
#include "shell/ui/UiButton.h"
#include "tests/engine/ui/ui_fixture.h"

namespace Tessaro {
namespace {

using engine::input, engine::Node, engine::StepFrame, engine::Vec2;

class Buttons : public tests::UiTest {
protected:
    Buttons() { RegisterShell(engine::components); }

    // A view of the game, on a canvas.
    static Node& Open(const std::string& view) {
        engine::SetViewFolders({"assets/views"});
        Node* canvas = engine::Node::Make("Screen").Get();
        canvas->Add<engine::Canvas>();
        Node& opened = *engine::LoadView(view, canvas);
        StepFrame(0);
        return opened;
    }
    static std::string Shown(const Node& node) { return node.Get<engine::Image>()->GetSprite()->Name(); }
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
    EXPECT_EQ(Red(node), 0.75f);
    EXPECT_EQ(clicks, 1);

    input.Press("Button");    // and away from it
    input.MoveTo(Vec2(1, 1));
    input.Release();
    StepFrame(0);
    EXPECT_EQ(Shown(node), "ui/button_primary");
    EXPECT_EQ(content.LocalPosition(), rest);
    EXPECT_EQ(Red(node), 1);
    EXPECT_EQ(clicks, 1);

    button.SetFreeze(true);    // seems disabled, and clicks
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

}  // namespace
}  // namespace Tessaro
