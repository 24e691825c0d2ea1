#include "engine/texts/texts.h"
#include "shell/ui/DropDown.h"
#include "shell/ui/IdleUiHandler.h"
#include "shell/ui/InputFieldFormatter.h"
#include "shell/ui/TabView.h"
#include "tests/shell/ui/shell_ui_fixture.h"

namespace Tessaro {
namespace {

using engine::input, engine::Node, engine::StepFrame;

class Forms : public tests::ShellUiTest {};

TEST_F(Forms, TabsShowOneSectionAndTellWhatThePlayerOpened) {
    Node& node = *Open("ShellWidgets").Find("Middle");
    auto& tabs = *node.Get<TabView>();
    std::vector<std::string> opened;
    const auto onOpened = tabs.OnSectionOpened.Subscribe(
        [&](const std::string& view, const std::string& section) { opened.push_back(view + "/" + section); });
    const auto shown = [&] {
        return std::pair(node.Find("Sections/Tables")->IsActive(), node.Find("Sections/Friends")->IsActive());
    };
    EXPECT_EQ(shown(), std::pair(true, false));
    Click("Tabs/Tables");
    EXPECT_TRUE(opened.empty());
    Click("Tabs/Friends");
    EXPECT_EQ(shown(), std::pair(false, true));
    EXPECT_EQ(Shown(*node.Find("Tabs/Friends")), "ui/tab_on");
    tabs.SelectTabWithIndex(0);
    EXPECT_EQ(shown(), std::pair(true, false));
    EXPECT_EQ(opened, std::vector<std::string>{"sample/friends"});

    auto& friends = *node.Find("Tabs/Friends")->Get<UiTabButton>();
    friends.SetTabActive(false);
    friends.SetSelected(true);
    EXPECT_EQ(Shown(friends.GetNode()), "ui/tab_off");
}

TEST_F(Forms, ADropDownOpensAndLetsChoose) {
    Node& node = OpenText(R"(<include view="DropDown" name="Sort"><DropDown items="a, b, c, d"/></include>)");
    auto& sort = *node.Get<DropDown>();
    const Node &list = *node.Find("List"), &rows = *node.Find("List/Window/Rows");
    std::vector<int> chosen;
    const auto onSelected = sort.onSelected.Add([&](int index) { chosen.push_back(index); });
    const auto place = [&](int row) {
        return engine::camera.ToScreen(rows.Children()[row + 1]->Get<engine::Rectangle>()->WorldArea().Center());
    };    // the first is the template

    Click("Sort");
    ASSERT_TRUE(list.IsActive());
    input.Press(place(3));
    StepFrame(0);
    EXPECT_TRUE(list.IsActive());
    input.Release();
    StepFrame(0);
    EXPECT_FALSE(list.IsActive());
    EXPECT_EQ(Written(node, "Selected"), "d");
    EXPECT_EQ(chosen, std::vector{3});

    sort.UpdateItems({"x", "y"});    // shorter than the chosen place
    EXPECT_EQ(Written(node, "Selected"), "y");
    StepFrame(0);
    EXPECT_EQ(rows.Children().size(), 3u);
    sort.UpdateItems({});
    EXPECT_EQ(Written(node, "Selected"), "");

    for (const bool isQuick : {false, true}) {    // pressed and released within a frame
        Click("Sort");
        ASSERT_TRUE(list.IsActive());
        input.Press(engine::Vec2(5, 5));
        if (isQuick) input.Release();
        StepFrame(0);
        EXPECT_FALSE(list.IsActive());
        input.Release();
        StepFrame(0);
    }

    const engine::Rect field = node.Get<engine::Rectangle>()->WorldArea();
    const engine::Vec2 justAbove = engine::camera.ToScreen({field.Center().x, field.Top() + 0.03f});
    for (const bool isOpen : {true, false}) {    // the field takes it, being lower than a fingertip
        input.Press(justAbove);
        StepFrame(0);
        input.Release();
        StepFrame(0);
        EXPECT_EQ(list.IsActive(), isOpen);
    }
}

TEST_F(Forms, ADropDownKeepsWhatItGotWhileHidden) {
    Node& node = OpenText(R"(<include view="DropDown" name="Sort" active="false"/>)");
    node.Get<DropDown>()->UpdateItems({"x", "y"});
    node.Get<DropDown>()->SetIndex(1);
    node.SetActive(true);
    EXPECT_EQ(Written(node, "Selected"), "y");
}

TEST_F(Forms, AmountsAreGroupedWhileWrittenAndLimitedAtTheEnd) {
    Node& node = Open("NumberField");
    auto& field = *node.Get<engine::InputField>();
    std::vector<std::int64_t> told;
    const auto onNumber =
        node.Get<InputFieldFormatter>()->onNumberChanged.Add([&](std::int64_t number) { told.push_back(number); });
    Click("NumberField");
    for (const char* typed : {"12", "34", "5"}) {
        input.Type(typed);
        StepFrame(0);
    }
    EXPECT_EQ(field.GetText(), "12.345");
    EXPECT_TRUE(told.empty());
    input.PressKey(engine::Key::Enter);
    StepFrame(0);
    EXPECT_EQ(told, std::vector<std::int64_t>{12345});

    const std::tuple<const char*, std::int64_t, const char*> cases[]{
        {"", 99, "99"},
        {"12.345.678.901", 999'999'999, "999.999.999"},
        {"abc", 99, "99"},
        {"9999999999999999999", 999'999'999, "999.999.999"}};
    for (const auto& [text, number, shown] : cases) {
        node.Get<InputFieldFormatter>()->OnValueChanged(text);
        node.Get<InputFieldFormatter>()->OnEndEdit(text);
        EXPECT_EQ(told.back(), number) << text;
        EXPECT_EQ(field.GetText(), shown) << text;
    }
    node.Get<InputFieldFormatter>()->SetValue(0);
    EXPECT_EQ(field.GetText(), "");
    engine::texts.SetLanguage("en");
    node.Get<InputFieldFormatter>()->SetValue(50'000);
    EXPECT_EQ(field.GetText(), "50,000");
}

TEST_F(Forms, AnAmountIsChangedWhereTheCaretStands) {
    using engine::Key;
    Node& node = Open("NumberField");
    auto& field = *node.Get<engine::InputField>();
    Click("NumberField");
    const struct {
        std::vector<Key> keys;
        const char *typed, *result;
    } cases[]{
        {{Key::Home, Key::Right}, "12", "61.256.700"},
        {{Key::Home, Key::Right, Key::Right, Key::Right, Key::Backspace}, "", "65.700"},    // not the dot
        {{Key::Left, Key::Left, Key::Left, Key::Backspace, Key::Backspace}, "9", "69.700"},
        {{Key::Home, Key::Right, Key::Right, Key::Delete, Key::Delete}, "", "6.500"},
        {{Key::Home, Key::Delete, Key::Delete}, "", "6.700"},
        {{Key::SelectAll}, "25", "25"},
        {{Key::SelectAll, Key::Copy, Key::Delete, Key::Paste}, "", "656.700"},
        {{Key::Home, Key::Paste}, "", "656.700.656.700"},
    };
    for (const auto& [keys, typed, result] : cases) {
        node.Get<InputFieldFormatter>()->SetValue(0);
        node.Get<InputFieldFormatter>()->SetValue(656'700);
        for (const Key key : keys) input.PressKey(key);
        for (const char* letter = typed; *letter; ++letter) input.Type(std::string(1, *letter));
        StepFrame(0);
        EXPECT_EQ(field.GetText(), result);
    }
}

TEST_F(Forms, IdlenessIsToldOnceAfterTheLastTouch) {
    Node& node = OpenText("<node><IdleUiHandler/></node>");
    int idle = 0;
    const auto onIdle = node.Get<IdleUiHandler>()->onIdle.Add([&] { ++idle; });
    const auto pass = [](int seconds) {
        for (int i = 0; i < seconds * 2; ++i) StepFrame(0.5);
    };
    pass(4);
    input.Press(engine::Vec2(5, 5));
    input.Release();
    pass(4);
    EXPECT_EQ(idle, 0);
    pass(20);
    EXPECT_EQ(idle, 1);
    engine::scenes.SendFocus(true);
    pass(2);
    engine::scenes.SendFocus(false);
    pass(20);
    EXPECT_EQ(idle, 1);
}

}    // namespace
}    // namespace Tessaro
