#include "engine/ui/list_view.h"

#include "engine/ui/text.h"
#include "tests/engine/ui/ui_fixture.h"

using namespace engine;

namespace {

class ListViewTest : public tests::UiTest {
protected:
    // 300 x 300 in the middle of the screen; one interface unit is one and a half pixels.
    ListView& Open(const std::string& list, const std::string& row) {
        Node& root = Load(
            R"(<node name="Root"><Canvas/><node name="List"><Rectangle size="300 300"/><Image/><Mask/><List content="Rows" row="Row" )" +
            list + R"(/><node name="Rows"><Rectangle fill="Both"/><node name="Row">)" + row +
            "</node></node></node></node>");
        ListView& view = *root.Find("List")->Get<ListView>();
        view.SetCalls(
            [&, this](Node& node, int item) {
                calls += "+" + std::to_string(item);
                node.SetName(std::to_string(item));
                if (auto* text = node.Get<Text>()) text->SetText(texts[item]);
            },
            [&, this](Node& node) { calls += "-" + node.Name(); });
        return view;
    }
    static void PassFrames(int frames = 1) {
        for (int i = 0; i < frames; ++i) StepFrame(0.05);
    }
    std::string Calls() { return std::exchange(calls, ""); }
    // The rows that are there, in their order, with the distance from the window's beginning.
    static std::string Shown(const ListView& view) {
        std::string shown;
        for (const auto& node : view.Content()->GetNode().Children()) {
            if (!node->IsActive()) continue;
            const Rectangle& row = *node->Get<Rectangle>();
            const float start = view.IsHorizontal() ? row.Corner().x : -row.Corner().y - row.Height();
            shown += node->Name() + ":" + std::to_string(std::lround(start)) + " ";
        }
        return shown;
    }

    std::string calls;
    std::vector<std::string> texts;
};

constexpr auto fixedRow = R"(<Rectangle at="Top" fill="Width" height="100"/>)";

TEST_F(ListViewTest, HasRowsOnlyForWhatCanBeSeen) {
    ListView& list = Open("gap=\"10\"", fixedRow);
    list.SetItems(100);
    EXPECT_EQ(Calls(), "+0+1+2");
    const Node* const first = list.Row(0);
    list.SetItems(100);
    EXPECT_EQ(Calls(), "-0-1-2+0+1+2");
    EXPECT_EQ(list.Row(0), first) << "its buttons know for whom they stood";
    EXPECT_EQ(Shown(list), "0:0 1:110 2:220 ");
    list.SetVerticalPosition(0);
    EXPECT_EQ(Calls(), "-0-1-2+97+98+99");
    EXPECT_EQ(Shown(list), "97:-20 98:90 99:200 ");
    EXPECT_EQ(list.FirstItem(), 97);
    EXPECT_EQ(list.MiddleItem(), 98);
    EXPECT_EQ(list.Row(3), nullptr);
    EXPECT_NEAR(list.Row(98)->Position().y, 60.f / 96, 0.001f);

    list.Append();
    EXPECT_EQ(Calls(), "");
    list.Change(98, 1, 0);    // the others move up, and have other numbers
    EXPECT_EQ(Calls(), "-98+98+99");
    list.SetItems(1);
    EXPECT_EQ(Calls(), "-97-98-99+0");
    EXPECT_EQ(Shown(list), "0:0 ");
    list.SetItems(0);
    EXPECT_EQ(Calls(), "-0");
    EXPECT_EQ(list.FirstItem(), -1);
    EXPECT_EQ(list.MiddleItem(), -1);
}

TEST_F(ListViewTest, FollowsAChat) {
    for (int i = 0; i < 40; ++i)
        texts.push_back(i % 3 ? "Kolay gelsin"
                              : "Herkese iyi oyunlar, bol şans, güzel taşlar ve sıcak bir bardak çay dilerim");
    ListView& list = Open("gap=\"4\"", R"(<Rectangle at="Top" width="280"/><Text text="Bir satır" wrap="true"/>)");
    const auto toLast = [&] {
        list.ScrollTo(list.Count() - 1, {.seconds = 0.2f, .rowPoint = 0.5f, .windowPoint = 0.5f});
    };
    const auto rest = [&] {    // where the last row's lower edge is
        const Rectangle& last = *list.Row(list.Count() - 1)->Get<Rectangle>();
        return -last.Corner().y;
    };
    list.SetItems(39);
    toLast();
    PassFrames(5);
    EXPECT_NEAR(rest(), 300, 0.1f);
    // Each row has its own height.
    EXPECT_LT(list.Row(37)->Get<Rectangle>()->Height() * 2, list.Row(36)->Get<Rectangle>()->Height());
    list.Append();
    toLast();
    PassFrames(5);
    EXPECT_NEAR(rest(), 300, 0.1f);

    // Rows that are met on the way up may be higher than was thought: nothing jumps under the finger.
    const int seen = list.FirstItem() + 1;
    const float before = list.Row(seen)->Position().y;
    input.Press("List");
    for (int i = 1; i <= 10; ++i) {
        input.Wait();
        input.MoveTo(Vec2{960, 540 + -15.f * i});
    }
    float last = before;
    while (!input.IsIdle()) {
        PassFrames();
        if (!list.Row(seen)) break;    // pushed out
        EXPECT_LE(list.Row(seen)->Position().y, last + 0.001f);
        last = list.Row(seen)->Position().y;
    }
    EXPECT_NEAR(last, before - 90.f / 96, 0.01f);    // less the way until the drag began
    EXPECT_TRUE(list.IsDragging());
}

TEST_F(ListViewTest, FollowsAFingerThoughItMovedSinceThePress) {
    ListView& list = Open("", fixedRow);
    list.SetItems(100);
    input.Press("List");
    PassFrames();
    list.ScrollTo(50);    // as a chat does for each new line
    for (const float y : {570.f, 720.f}) input.MoveTo(Vec2{960, y});
    PassFrames(5);
    EXPECT_EQ(Shown(list), "51:0 52:100 53:200 ");
}

TEST_F(ListViewTest, KeepsItsPlaceWhenItsSizeChanges) {
    const auto quarterRow = R"(<Rectangle anchorMin="0 0.75" anchorMax="1 1" size="0 0"/>)";
    const struct {
        const char* row;
        int count;
        float position;
        const char *shown, *lower, *higher;    // at heights of 300, 200 and 400
    } cases[]{
        {fixedRow, 100, 1, "0:0 1:100 2:200 ", "0:0 1:100 ", "0:0 1:100 2:200 3:300 "},
        {fixedRow, 100, 0, "97:0 98:100 99:200 ", "98:0 99:100 ", "96:0 97:100 98:200 99:300 "},
        {quarterRow, 100, 0, "96:0 97:75 98:150 99:225 ", "96:0 97:50 98:100 99:150 ", "96:0 97:100 98:200 99:300 "},
        {quarterRow, 100, 0.5f, "48:0 49:75 50:150 51:225 ", "48:0 49:50 50:100 51:150 ", "48:0 49:100 50:200 51:300 "},
        {quarterRow, 3, 0, "0:0 1:75 2:150 ", "0:0 1:50 2:100 ", "0:0 1:100 2:200 "},
    };
    for (const auto& [row, count, position, shown, lower, higher] : cases) {
        ListView& list = Open("", row);
        list.SetItems(count);
        list.SetVerticalPosition(position);
        for (const auto& [height, expected] : {std::pair(300, shown), {200, lower}, {400, higher}, {300, shown}}) {
            list.GetNode().Get<Rectangle>()->SetHeight(height);
            PassFrames();
            EXPECT_EQ(Shown(list), expected) << row << height;
        }
        scenes.Clear();
    }
}

TEST_F(ListViewTest, TurnsPages) {    // each row is a page; the list goes on to a new one as it comes into view
    ListView& list = Open("horizontal=\"true\" vertical=\"false\"", R"(<Rectangle fill="Both"/>)");
    int snapped = 0;
    list.SetCalls([&](Node& node, int item) {
        node.SetName(std::to_string(item));
        if (!list.IsDragging()) return;
        list.Stop();
        list.ScrollTo(item, {.seconds = 0.25f, .onDone = [&] { ++snapped; }});
    });
    list.SetItems(3);
    EXPECT_EQ(Shown(list), "0:0 ");
    input.Drag("List", {-90, 0}, 2);
    PassFrames(10);
    EXPECT_EQ(Shown(list), "1:0 ");
    EXPECT_EQ(snapped, 1);
    list.ScrollTo(2, {.seconds = 0.1f});
    PassFrames(2);
    EXPECT_EQ(Shown(list), "2:0 ");
    input.Drag("List", {90, 0}, 2);
    PassFrames(10);
    EXPECT_EQ(Shown(list), "1:0 ");
}

TEST_F(ListViewTest, RestsWithAWheelInTheMiddle) {
    ListView& list =
        Open("horizontal=\"true\" vertical=\"false\" ends=\"50\" snaps=\"true\"", R"(<Rectangle size="200 200"/>)");
    list.SetItems(5);
    EXPECT_EQ(Shown(list), "0:50 1:250 ");
    EXPECT_EQ(list.Row(0)->LocalPosition().x, 150);    // from the left edge
    list.ScrollTo(1, {.seconds = 0.4f, .rowPoint = -0.25f});
    PassFrames(4);
    list.ScrollTo(4, {.seconds = 0.2f, .replaces = false});
    PassFrames(5);
    EXPECT_EQ(Shown(list), "0:-150 1:50 2:250 ");
    input.Drag("List", {-180, 0}, 4);    // 120 units
    PassFrames(60);
    EXPECT_EQ(list.Row(list.MiddleItem())->LocalPosition().x, 150);
    EXPECT_GE(list.MiddleItem(), 2);
}

TEST_F(ListViewTest, TheWheelTurnsPages) {
    const struct {
        const char* what;
        std::vector<float> notches;    // towards the player
        double pause;                  // between them
        int first, page;
    } cases[]{
        {"a notch", {1}, 0.1, 0, 1},
        {"several", {1, 1, 1}, 0.1, 0, 3},
        {"back", {-1}, 0.1, 3, 2},
        {"at an end", {1, 1}, 0.1, 8, 9},
        {"a fine wheel", {0.25f, 0.25f, 0.25f, 0.25f, 0.25f}, 0.1, 0, 1},
        {"a touch now and then", {0.7f, 0.7f}, 1, 0, 0},
        {"a sweep over a touchpad, by parts", std::vector(20, 0.5f), 0.015, 0, 2},
        {"the same, as notches", std::vector(10, 1.f), 0.03, 0, 2},
    };
    ListView& list = Open(R"(horizontal="true" vertical="false" snaps="true")", R"(<Rectangle fill="Both"/>)");
    list.SetItems(10);
    for (const auto& one : cases) {
        list.ScrollTo(one.first);
        PassFrames(20);
        for (const float notches : one.notches) {
            list.OnWheel({{0, -notches}});
            StepFrame(one.pause);
        }
        PassFrames(20);
        EXPECT_EQ(Shown(list), std::to_string(one.page) + ":0 ") << one.what;
    }
}

}    // namespace
