#include "engine/input/input.h"

#include <gmock/gmock.h>

#include <utility>

#include "engine/input/collider.h"
#include "engine/input/script.h"
#include "engine/render/sprite_renderer.h"
#include "tests/engine/ui/ui_fixture.h"

using namespace engine;

namespace {

std::string heard;

// Components that write down what they hear, after the name of their node.
template <class... Handlers> struct Ear : Component, Handlers... {
    void Hear(const char* what) { heard += GetNode().Name() + "." + what + " "; }
};
struct Pressable
    : Ear<PointerDownHandler, PointerUpHandler, PointerClickHandler, PointerEnterHandler, PointerExitHandler> {
    void OnPointerDown(const PointerEvent&) override { Hear("down"); }
    void OnPointerUp(const PointerEvent& event) override { Hear(event.isCancelled ? "cancelled" : "up"); }
    void OnPointerClick(const PointerEvent&) override { Hear("click"); }
    void OnPointerEnter(const PointerEvent&) override { Hear("enter"); }
    void OnPointerExit(const PointerEvent&) override { Hear("exit"); }
};
struct Draggable : Ear<DragAwaitHandler, DragBeginHandler, DragHandler, DragEndHandler> {
    bool isGliding = false;
    bool OnDragAwait(const PointerEvent&) override {
        Hear("await");
        return std::exchange(isGliding, false);
    }
    void OnDragBegin(const PointerEvent&) override { Hear("begin"); }
    void OnDrag(const PointerEvent&) override { Hear("drag"); }
    void OnDragEnd(const PointerEvent& event) override { Hear(event.isCancelled ? "broken-off" : "end"); }
};

struct Scrollable : Ear<WheelHandler> {
    bool OnWheel(const WheelEvent& event) override {
        Hear(event.notches.y > 0 ? "up" : "down");
        return GetNode().Name() != "Short";
    }
};

class InputTest : public tests::UiTest {
protected:
    InputTest() {
        components.Add<Pressable>("Pressable");
        components.Add<Draggable>("Draggable");
        components.Add<Scrollable>("Scrollable");
        components.Add<SpriteRenderer>("SpriteRenderer");
    }
    // Steps frames until all input has been played.
    static void Run() {
        do StepFrame(0.02);
        while (!input.IsIdle());
    }
};

// A list of two buttons; beside it a tile on a rack, with an area of its own in its upper half. 144 pixels are one unit
// of the world.
constexpr auto table = R"(
    <node name="Game">
        <node name="Screen"><Canvas/>
            <node name="List"><Rectangle at="Left" size="400 400"/><Image/><Draggable/><Scrollable/>
                <node name="First"><Rectangle at="Top" size="400 100"/><Image/><Pressable/>
                    <node name="Label"><Rectangle fill="Both"/><Image/></node></node>
                <node name="Second"><Rectangle at="Bottom" size="400 100"/><Image/><Pressable/>
                    <node name="Knob"><Rectangle at="Left" size="50 50"/><Image/><Draggable/></node></node>
            </node>
        </node>
        <node name="Rack" position="3 0"><BoxCollider size="6 2" physics="Rack"/><SpriteRenderer layer="Table"/><Pressable/></node>
        <node name="Tile" position="3 0"><BoxCollider size="1 1"/><SpriteRenderer layer="Tile"/><Pressable/><Draggable/>
            <node name="Pick" position="0 0.25"><BoxCollider size="1 0.5"/><Pressable/></node></node>
    </node>)";

TEST_F(InputTest, TellsThoseWhoAreConcerned) {
    Node& game = Load(table);
    Node& tile = *game.Find("Tile");
    const Vec2 low = camera.ToScreen({3, -0.25f}), rack = camera.ToScreen({5, 0});
    const auto slide = [&](float pixels, bool isFinger) {
        const Vec2 button = camera.ToScreen(game.Find("Screen/List/First")->World().Point({}).XY());
        input.Press(button, isFinger);
        input.MoveTo(button - Vec2{0, pixels});
        input.Release();
    };
    const struct {
        const char* what;
        std::function<void()> act;
        const char* told;
    } cases[]{
        {"a click on a part of a button in a list", [] { input.Click("First/Label"); },
         "First.enter List.await First.down First.up First.click "},
        {"a finger that trembles", [] { input.Drag("First", {6, 6}, 1); },
         "First.enter List.await First.down First.up First.click "},
        {"a fingertip rolls while it taps, a hand trembles on the mouse",
         [&] {
             for (const bool isFinger : {true, false}) slide(21, isFinger), slide(23, isFinger);
         },
         "First.enter List.await First.down First.up First.click "
         "List.await First.down First.up List.begin List.drag List.end "
         "List.await First.down First.up First.click "
         "List.await First.down First.up List.begin List.drag List.end "},
        {"where nothing is to be clicked the mouse drags sooner", [] { input.Drag("List", {0, 11}, 1); },
         "List.await List.begin List.drag List.end "},
        {"so does what lies on something that is", [] { input.Drag("Second/Knob", {0, 11}, 1); },
         "Second.enter Knob.await Second.down Second.up Knob.begin Knob.drag Knob.end "},
        {"a finger only stops a list that glides, the mouse presses its button too",
         [&] {
             for (const bool isFinger : {true, false}) {
                 game.Find("Screen/List")->Get<Draggable>()->isGliding = true;
                 slide(0, isFinger);
                 Run();
             }
         },
         "First.enter List.await List.await First.down First.up First.click "},
        {"the list is dragged by a button", [] { input.Drag("First", {0, -30}, 2); },
         "First.enter List.await First.down First.up List.begin List.drag List.end "},
        {"a drag that ends on another button", [] { input.Drag("First", {0, -450}, 1); },
         "First.enter List.await First.down First.exit Second.enter First.up List.begin List.drag List.end "},
        {"its own drag, let go over it",
         [&] {
             input.Press(low);
             input.MoveTo(low + Vec2{40, 0});
             input.Release();
         },
         "Tile.enter Tile.await Tile.down Tile.begin Tile.drag Tile.up Tile.click Tile.end "},
        {"let go elsewhere",
         [&] {
             input.Press(low);
             input.MoveTo(rack);
             input.Release();
         },
         "Tile.enter Tile.await Tile.down Tile.exit Rack.enter Tile.begin Tile.drag Tile.up Tile.end "},
        {"onto a part of it and off again",
         [&] {
             input.MoveTo(low);
             input.MoveTo("Pick");
             input.MoveTo(low);
         },
         "Tile.enter Pick.enter Pick.exit "},
        {"held, whatever becomes of it",
         [&] {
             input.Press(low);
             Run();
             tile.SetParent(game.Find("Rack"));
             tile.SetLocalPosition({0, 0});
             tile.Get<SpriteRenderer>()->SetLayer(Layer::Default);
             tile.Get<BoxCollider>()->SetEnabled(false);
             input.MoveTo(rack);
             input.Press(low);    // another finger
             input.Release();
             Run();
             tile.SetParent(&game);
             tile.SetLocalPosition({3, 0});
             tile.Get<SpriteRenderer>()->SetLayer(Layer::Tile);
             tile.Get<BoxCollider>()->SetEnabled(true);
         },
         "Tile.enter Tile.await Tile.down Tile.exit Rack.enter Tile.begin Tile.drag Tile.up Tile.end "},
        {"the focus goes, and the release with it; the next press counts",
         [&] {
             input.Press(low);
             input.MoveTo(low + Vec2{40, 0});
             input.Cancel();
             input.Press("First");
             input.Cancel();
             input.Click("First");
         },
         "Tile.enter Tile.await Tile.down Tile.begin Tile.drag Tile.cancelled Tile.broken-off "
         "Tile.exit First.enter List.await First.down First.cancelled List.await First.down First.up First.click "},
        {"hidden under the finger, and shown again",
         [&] {
             input.Press(low);
             Run();
             tile.SetActive(false);
             Run();
             tile.SetActive(true);
             input.MoveTo(low + Vec2{40, 0});
             input.Release();
         },
         "Tile.enter Tile.await Tile.down Rack.enter Rack.exit Tile.enter "},
    };
    for (const auto& one : cases) {
        input.Leave();
        Run();
        heard.clear();
        one.act();
        Run();
        EXPECT_EQ(heard, one.told) << one.what;
    }
    heard.clear();
    tile.Destroy();    // the pointer rests
    Run();
    EXPECT_EQ(heard, "Rack.enter ");
}

TEST_F(InputTest, TellsWhatThePointerAndTheKeysDidInAFrame) {
    std::string frames;
    const auto note = [&](double seconds = 0.1) {
        StepFrame(seconds);
        const auto touch = input.GetTouch();
        frames += std::string(input.WentDown() ? "down " : "") + (input.IsHeld() ? "held " : "") +
                  (input.WentUp() ? "up " : "") + (input.WasPressed(Key::Escape) ? "back " : "") +
                  (touch ? std::to_string(touch->taps) : "") + "|";
    };
    input.PressKey(Key::Escape);
    for (int i = 0; i < 3; ++i) {
        input.Press({50, 60});
        note();
        input.Release();
        note();
    }
    EXPECT_EQ(input.Position(), (Vec2{50, 60}));
    note();
    note(0.5);
    input.Press({50, 60});
    input.Release();    // a quick finger
    note();
    for (int i = 0; i < 2; ++i) input.Press({50, 60}), input.Release();
    note(1);    // in so long a frame they needn't have been quick
    input.Press({50, 60});
    note();
    EXPECT_EQ(frames, "down held back 1|up 1|down held 2|up 2|down held 3|up 3|||down up 1|down up 1|down held 1|");
}

TEST_F(InputTest, FindsCollidersByPlace) {
    Node& game = Load(table);
    BoxCollider* rack = game.Find("Rack")->Get<BoxCollider>();
    EXPECT_EQ(ColliderAt({3, 0}, {"Pile", "Rack"}), rack);    // below the tile
    EXPECT_EQ(ColliderAt({3, 0}, {"Pile"}), nullptr);
    EXPECT_EQ(ColliderAt({3, 1.1f}, {"Rack"}), nullptr);
    rack->SetEnabled(false);
    EXPECT_EQ(ColliderAt({3, 0}, {"Rack"}), nullptr);
}

TEST_F(InputTest, NamesNodesThatCannotBePressed) {
    Node& game = Load(table);
    game.Find("Tile")->SetActive(false);
    for (const char* path : {"Pick", "Nobody", "Rack/First"})
        EXPECT_THROW(input.Click(path), std::invalid_argument) << path;
    game.Find("Screen/List/Second")->SetName("First");
    EXPECT_THROW(input.Click("First"), std::invalid_argument);    // which one?
}

// Runs a script. Returns what it typed, or why it stopped.
std::string Follow(const std::string& lines) {
    tests::TemporaryDirectory folder;
    std::ofstream(folder / "walk") << lines;
    std::string typed;
    const Subscription onTyped = input.Typed.Subscribe([&](std::string_view text) { typed += text; });
    const Subscription onKey = input.KeyDown.Subscribe([&](Key key, Modifiers) { typed += "<" + EnumName(key) + ">"; });
    InputScript script(folder / "walk");
    try {
        while (script.Step()) StepFrame(0.1);
    } catch (const std::runtime_error& error) { return std::string(error.what()).substr((folder / "walk").size()); }
    return typed;
}

struct Fragile : Component, PointerDownHandler {
    void OnPointerDown(const PointerEvent&) override {
        const Ref<Fragile> self = this;
        const Ref<Node> node = &GetNode();
        GetNode().DestroyNow();
        heard += self || node ? "there" : "gone";
    }
};

TEST_F(InputTest, LinksToWhatAPressDestroysReadNoneAtOnce) {
    components.Add<Fragile>("Fragile");
    Load(R"(<node name="Egg"><BoxCollider size="1 1"/><Fragile/></node>)");
    heard.clear();
    input.Click("Egg");
    Run();
    EXPECT_EQ(heard, "gone");
}

Routine ShowLater(Node& node) {
    co_await Seconds{0.5};
    node.SetActive(true);
}

struct SwappingItsIcon : Pressable {
    void OnPointerClick(const PointerEvent& event) override {
        Pressable::OnPointerClick(event);
        for (const auto& icon : GetNode().Children()) icon->SetActive(!icon->IsActive());
    }
};

struct Vanishing : Pressable {
    void OnPointerClick(const PointerEvent& event) override {
        Pressable::OnPointerClick(event);
        GetNode().SetActive(false);
    }
};

TEST_F(InputTest, TheSecondHalfOfADoublePressGoesNotThroughWhatTheFirstClosed) {
    components.Add<Vanishing>("Vanishing");
    components.Add<SwappingItsIcon>("SwappingItsIcon");
    const Node& screen = Load(R"(<node name="Screen"><Canvas/>
        <node name="Below"><Rectangle fill="Both"/><Image/><Pressable/></node>
        <node name="Sound"><Rectangle at="Left" size="100 100"/><Image/><SwappingItsIcon/>
            <node name="On"><Rectangle fill="Both"/><Image/></node>
            <node name="Off" active="false"><Rectangle fill="Both"/><Image/></node></node>
        <node name="List"><Rectangle at="Right" size="100 400"/><Image/><Draggable/>
            <node name="Row"><Rectangle size="100 100"/><Image/><Pressable/></node></node>
        <node name="Popup"><Rectangle size="400 400"/><Image/><Vanishing/></node></node>)");
    const Vec2 middle = camera.ScreenSize() * 0.5f;
    const auto clicks = [&](double pause, Vec2 place, const char* on = "Below", double nextFrame = 0.02) {
        StepFrame(pause);
        heard.clear();
        input.Press(place), input.Wait(), input.Release();
        StepFrame(nextFrame);
        Run();
        return heard.find(on + std::string(".click")) != std::string::npos;
    };
    EXPECT_FALSE(clicks(1, middle));    // on the popup
    EXPECT_FALSE(clicks(0.1, middle));
    EXPECT_TRUE(clicks(0.1, {10, 10})) << "another place was meant";
    EXPECT_TRUE(clicks(0, {10, 10})) << "what was hit is still there";
    screen.Find("Popup")->SetActive(true);
    EXPECT_FALSE(clicks(1, middle));
    EXPECT_TRUE(clicks(0.4, middle));
    screen.Find("Popup")->SetActive(true);
    EXPECT_FALSE(clicks(1, middle));
    EXPECT_FALSE(clicks(0, middle, "Below", 0.5)) << "it came while a slow frame still showed the popup";
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(clicks(0, {10, middle.y}, "Sound")) << "only its icon has gone";

    input.Drag("Row", {0, 50});
    Run();
    screen.Find("List/Row")->SetActive(false);    // as a list does with what has left it
    heard.clear();
    input.Drag("List", {0, 50});
    Run();
    EXPECT_THAT(heard, testing::HasSubstr("List.begin")) << "a second flick isn't the half of a double press";
}

TEST_F(InputTest, TheWheelIsForWhatLiesUnderThePointer) {
    const Node& screen = Load(R"(<node name="Screen"><Canvas/>
        <node name="Page"><Rectangle fill="Both"/><Image/><Scrollable/>
            <node name="Long"><Rectangle at="Left" size="200 200"/><Image/><Scrollable/>
                <node name="Button"><Rectangle at="Top" size="200 50"/><Image/></node></node>
            <node name="Short"><Rectangle at="Right" size="200 200"/><Image/><Scrollable/></node></node>
        <node name="Popup" active="false"><Rectangle fill="Both"/><Image/></node></node>)");
    const struct {
        const char* what;
        std::function<void()> before;
        const char* told;
    } cases[]{
        {"on a button in a list", [] { input.MoveTo("Button"); }, "Long.down "},
        {"on a list that has nothing to scroll", [] { input.MoveTo("Short"); }, "Short.down Page.down "},
        {"while something is held", [] { input.Press("Button"); }, ""},
        {"once it is let go", [] { input.Release(); }, "Long.down "},
        {"on a popup", [&] { screen.Find("Popup")->SetActive(true); }, ""},
        {"outside the window", [&] { screen.Find("Popup")->SetActive(false), input.Leave(); }, ""},
    };
    for (const auto& one : cases) {
        one.before();
        Run();
        heard.clear();
        input.TurnWheel({0, -1});
        Run();
        EXPECT_EQ(heard, one.told) << one.what;
    }
}

TEST_F(InputTest, FollowsAScript) {
    Node& game = Load(table);
    Node& screen = *game.Find("Screen");
    screen.SetActive(false);
    game.Find("Rack")->Get<Pressable>()->StartRoutine(ShowLater(screen));
    heard.clear();
    const double start = engine::clock.Time();
    EXPECT_EQ(Follow("# a walk\n\nclick First/Label\r\npress 1392 504\n  move Second\nrelease\nwheel 0 -1\ndrag First "
                     "0 -30\nkey "
                     "escape\ntype Işık, çay\nwait 1"),
              "<Escape>Işık, çay");
    EXPECT_EQ(heard,
              "First.enter List.await First.down First.up First.click First.exit Tile.enter Tile.await Tile.down "
              "Tile.exit Second.enter "
              "Tile.begin Tile.drag Tile.up Tile.end List.down Second.exit First.enter List.await First.down First.up "
              "List.begin List.drag List.drag List.end ");
    EXPECT_GT(engine::clock.Time() - start, 2.5);    // half a second until the list is there, and what the frames take
    screen.SetActive(false);
    EXPECT_EQ(Follow("wait 0.1\nclick First"), ":2: no node on the screen is called First");
    EXPECT_EQ(Follow("jump"), ":1: there is no jump");
    EXPECT_EQ(Follow("drag Tile"), ":1: drag takes a node and two numbers");
    EXPECT_EQ(Follow("wait long"), ":1: long is no number");
}

}    // namespace
