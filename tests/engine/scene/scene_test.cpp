/*
 * Checks the life of nodes and components: the order of their hooks, what hiding, destroying and
 * loading do to them, and how placement and sibling order follow a change. Probe notes its hooks
 * into the fixture's lines and can act from inside a hook, which is how the tests change the tree
 * while it is being walked. HiddenFamily builds A with B and C without a hook running; a test then
 * shows the tree, steps frames and compares what Take hands out and empties.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "engine/base/console.h"
#include "engine/frame.h"
#include "engine/scene/scenes.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Lines = std::vector<std::string>;

// Writes down its hooks, and does in them what a test asks for.
class Probe : public Component {
public:
    Probe(Lines& lines, std::string name, std::map<std::string, std::function<void(Probe&)>> actions = {})
        : name(std::move(name)), _lines(lines), _actions(std::move(actions)) {}
    // A component must still reach its node while it is being freed, so the node has to go after
    // it.
    ~Probe() override { EXPECT_FALSE(GetNode().Name().empty()); }

    void OnCreated() override { Note("created"); }
    void OnEnabled() override { Note("enabled"); }
    void OnDisabled() override { Note("disabled"); }
    void OnStart() override { Note("start"); }
    void OnUpdate(float) override { Note("update"); }
    void OnDestroyed() override { Note("destroyed"); }

    const std::string name;

private:
    void Note(const std::string& hook) {
        // Noted before the action, which may throw or destroy this very probe.
        _lines.push_back(name + " " + hook);
        if (const auto action = _actions.find(hook); action != _actions.end()) action->second(*this);
    }
    Lines& _lines;
    const std::map<std::string, std::function<void(Probe&)>> _actions;
};

class SceneTest : public testing::Test {
protected:
    SceneTest() { engine::clock.TakeInHand(); }
    ~SceneTest() override {
        scenes.Clear();
        engine::clock.Release();
    }
    Lines Take() { return std::exchange(lines, {}); }

    // A with B and C below it, each with one probe; hidden.
    Node* HiddenFamily(std::map<std::string, std::function<void(Probe&)>> actionsOfA = {}) {
        Node* a = Node::Make("A").Get();
        // Hidden before a probe is added, or the hooks would run while the family is being built.
        a->SetActive(false);
        a->Add<Probe>(lines, "A", std::move(actionsOfA));
        for (const char* name : {"B", "C"}) Node::Make(name, a)->Add<Probe>(lines, name);
        return a;
    }

    Lines lines;
};

TEST_F(SceneTest, HooksRunDownTheSubtreeOnceItShows) {
    Node* a = HiddenFamily();
    StepFrame(0.1);
    EXPECT_THAT(Take(), IsEmpty());

    a->SetActive(true);
    EXPECT_THAT(Take(), ElementsAre("A created", "A enabled", "B created", "B enabled", "C created", "C enabled"));
    StepFrame(0.1);
    EXPECT_THAT(Take(), ElementsAre("A start", "B start", "C start", "A update", "B update", "C update"));

    a->Child("B")->SetActive(false);
    EXPECT_THAT(Take(), ElementsAre("B disabled"));
    a->SetActive(false);
    EXPECT_THAT(Take(), ElementsAre("A disabled", "C disabled"));
    // Shown below a hidden parent, B gets no hook yet. Once A shows, just "enabled" comes again,
    // since "created" and "start" run once in a life.
    a->Child("B")->SetActive(true);
    EXPECT_FALSE(a->Child("B")->IsActiveInScene());
    a->SetActive(true);
    EXPECT_THAT(Take(), ElementsAre("A enabled", "B enabled", "C enabled"));

    a->Child("C")->MoveFirst();
    StepFrame(0.1);
    EXPECT_THAT(Take(), ElementsAre("A update", "C update", "B update"));

    // Asked twice, it is destroyed once, and not before the frame's updates have run. Hiding goes
    // from the top down, destruction in the exact reverse, so that a child goes before its parent.
    a->Destroy();
    a->Destroy();
    EXPECT_THAT(Take(), IsEmpty());
    StepFrame(0.1);
    EXPECT_THAT(Take(), ElementsAre("A update", "C update", "B update", "A disabled", "C disabled", "B disabled",
                                    "B destroyed", "C destroyed", "A destroyed"));
}

TEST_F(SceneTest, ACreatedHookMayHideOrDestroyItsOwnNode) {
    Node* hiding = HiddenFamily({{"created", [](Probe& probe) { probe.GetNode().SetActive(false); }}});
    hiding->SetActive(true);
    // Hidden by its own hook, A isn't enabled and its children aren't reached. Showing it again
    // goes on from there without a second "created".
    EXPECT_THAT(Take(), ElementsAre("A created"));
    EXPECT_FALSE(hiding->IsActive());
    hiding->SetActive(true);
    EXPECT_THAT(Take(), ElementsAre("A enabled", "B created", "B enabled", "C created", "C enabled"));
    hiding->DestroyNow();
    Take();

    const Ref<Node> dying = HiddenFamily({{"created", [](Probe& probe) { probe.GetNode().DestroyNow(); }}});
    dying->SetActive(true);
    EXPECT_FALSE(dying);
    StepFrame(0.1);
    // There is no "disabled" for A, which wasn't enabled yet, and nothing from B and C, whose
    // "created" hadn't run.
    EXPECT_THAT(Take(), ElementsAre("A created", "A destroyed"));
}

TEST_F(SceneTest, AHookMayDestroyWhatIsAboutToRun) {
    // A's first action takes B away before B's turn to update. Its second destroys a node that is
    // already being destroyed, which must not run the hooks twice.
    Node* a = HiddenFamily({{"update", [](Probe& probe) { probe.GetNode().Child("B")->DestroyNow(); }},
                            {"destroyed", [](Probe& probe) { probe.GetNode().DestroyNow(); }}});
    a->SetActive(true);
    Take();
    StepFrame(0.1);
    EXPECT_THAT(Take(),
                ElementsAre("A start", "B start", "C start", "A update", "B disabled", "B destroyed", "C update"));
    a->DestroyNow();
    EXPECT_THAT(Take(), ElementsAre("A disabled", "C disabled", "C destroyed", "A destroyed"));
}

TEST_F(SceneTest, AFailingHookIsReportedAndTheOthersRun) {
    std::vector<ConsoleLine> reports;
    const auto listening = console.Written.Subscribe([&](const ConsoleLine& line) { reports.push_back(line); });
    HiddenFamily({{"created", [](Probe&) { throw std::runtime_error("no such picture"); }}})->SetActive(true);
    // The exception stays with its hook: A is still enabled and its children follow.
    EXPECT_THAT(Take(), ElementsAre("A created", "A enabled", "B created", "B enabled", "C created", "C enabled"));
    ASSERT_EQ(reports.size(), 1);
    EXPECT_EQ(reports[0].kind, ConsoleKind::Exception);
    EXPECT_THAT(reports[0].text, testing::HasSubstr("no such picture"));
    EXPECT_THAT(reports[0].trace, testing::StartsWith("test_engine_scene 0x"));    // the calls that led there
}

TEST_F(SceneTest, LinksReadNoneFromTheDestructionOn) {
    struct Named {
        virtual ~Named() = default;
    };
    struct Label : Component, Named {};
    Node* parent = Node::Make("Parent").Get();
    const Ref<Node> child = Node::Make("Child", parent);
    Label* label = child->Add<Label>();
    const Ref<Label> link = label;
    const auto named = link.As<Named>();
    EXPECT_EQ(child->Get<Named>(), label);
    EXPECT_EQ(parent->GetInChildren<Named>(), named.Get());

    parent->Destroy();
    // Destroy() waits for the frame's end and leaves links as they are, DestroyNow() cuts them at
    // once.
    EXPECT_TRUE(link);
    parent->DestroyNow();
    EXPECT_FALSE(child);
    EXPECT_FALSE(link);
    EXPECT_FALSE(named);
    EXPECT_EQ(label->GetNode().Name(), "Child");    // the memory is good for the rest of the frame
    // A node can still be made below a destroyed one, but it doesn't count as active in the scene.
    EXPECT_EQ(Node::Make("Late", parent)->IsActiveInScene(), false);
}

TEST_F(SceneTest, ADisabledComponentSleepsAlone) {
    Node* node = Node::Make("A").Get();
    Probe* first = node->Add<Probe>(lines, "first");
    node->Add<Probe>(lines, "second");
    StepFrame(0.1);
    Take();
    first->SetEnabled(false);
    StepFrame(0.1);
    EXPECT_THAT(Take(), ElementsAre("first disabled", "second update"));
    first->Destroy();
    StepFrame(0.1);
    EXPECT_THAT(Take(), ElementsAre("second update", "first destroyed"));
    EXPECT_EQ(node->Get<Probe>()->name, "second");
}

TEST_F(SceneTest, WhatShowsDuringTheUpdatesStartsBeforeItIsDrawn) {
    Node* late = HiddenFamily();
    Node::Make("Opener")->Add<Probe>(
        lines, "Opener",
        std::map<std::string, std::function<void(Probe&)>>{{"update", [late](Probe&) { late->SetActive(true); }}});
    StepFrame(0.1);
    // Created and enabled run inside the opener's update, start follows in the same frame, and the
    // first update has to wait for the next.
    EXPECT_THAT(Take(), ElementsAre("Opener created", "Opener enabled", "Opener start", "Opener update", "A created",
                                    "A enabled", "B created", "B enabled", "C created", "C enabled", "A start",
                                    "B start", "C start"));
}

TEST_F(SceneTest, LoadingReplacesAllButKeptNodes) {
    scenes.Register("Login", [this] { Node::Make("Old")->Add<Probe>(lines, "Old"); });
    scenes.Register("Menu", [this] { Node::Make("New")->Add<Probe>(lines, "New"); });
    scenes.Load("Login");
    Node::Make("Music")->KeepAcrossScenes();
    Node* inner = Node::Make("Inner", scenes.Find("Old")).Get();
    // Kept by itself although its parent isn't: it leaves Old when that goes and becomes a top
    // node, the third beside Music and New.
    inner->KeepAcrossScenes();
    inner->Add<Probe>(lines, "Inner");
    Take();

    // Both wait for the next frame; the unknown name fails its own task and doesn't keep Menu from
    // loading.
    const Task<> loading = scenes.LoadLater("Menu");
    const Task<> failing = scenes.LoadLater("Nowhere");
    EXPECT_EQ(scenes.Current(), "Login");
    StepFrame(0);
    EXPECT_THAT(Take(), ElementsAre("Old disabled", "Old destroyed", "New created", "New enabled", "Inner start",
                                    "New start", "Inner update", "New update"));
    EXPECT_TRUE(loading.IsCompleted());
    EXPECT_THROW(failing.Result(), std::invalid_argument);
    EXPECT_EQ(scenes.Current(), "Menu");
    EXPECT_EQ(scenes.TopNodes().size(), 3u);
}

TEST_F(SceneTest, NodesMoveWithTheirLocalPlacement) {
    Node* board = Node::Make("Board").Get();
    Node* tile = Node::Make("Tile", board).Get();
    Node* face = Node::Make("Face", tile).Get();
    board->SetLocalPosition({10, 0});
    board->SetLocalScale({2, 4, 0});
    board->SetLocalAngles({0, 0, 90});
    tile->SetLocalPosition({1, 1});
    const auto expectAt = [](const Node* node, Vec3 place) {
        EXPECT_NEAR(node->Position().x, place.x, 1e-4);
        EXPECT_NEAR(node->Position().y, place.y, 1e-4);
    };
    // The offset (1, 1) is scaled to (2, 4), turned by 90 degrees to (-4, 2) and moved by (10, 0).
    expectAt(face, {6, 2});

    // The way back: (-8, 8) from the board, turned back to (8, 8) and divided by (2, 4), gives the
    // local (4, 2).
    tile->SetPosition({2, 8});
    expectAt(face, {2, 8});
    EXPECT_NEAR(tile->LocalPosition().x, 4, 1e-4);
    EXPECT_NEAR(tile->LocalPosition().y, 2, 1e-4);

    // No turn in the scene means -90 degrees against the board, which reads as 270.
    tile->SetRotation({});
    EXPECT_NEAR(tile->LocalAngles().z, 270, 1e-3);
    // The local place (4, 2) is kept, so the tile jumps in the scene.
    tile->SetParent(nullptr);
    expectAt(face, {4, 2});
    board->SetParent(face);
    EXPECT_EQ(scenes.Find("Tile/Face/Board"), board);
    tile->SetParent(board);    // into itself: reported, and nothing happens
    EXPECT_EQ(tile->Parent(), nullptr);
}

TEST_F(SceneTest, PlacesAreCutToTheRange) {
    Node* parent = Node::Make("Parent").Get();
    for (const char* name : {"0", "1", "2", "3"}) Node::Make(name, parent);
    const auto order = [parent] {
        std::string names;
        for (const auto& child : parent->Children()) names += child->Name();
        return names;
    };
    const auto move = [&](const char* name, int place) {
        parent->Child(name)->SetPlace(place);
        return order();
    };
    // Places count without the moved node: "0" is taken out of 0123 and put at 2 in 123. Places
    // past either end, such as 5 and -1, become the last and the first.
    EXPECT_EQ(move("0", 2), "1203");
    EXPECT_EQ(move("3", 1), "1320");
    EXPECT_EQ(move("1", 5), "3201");
    EXPECT_EQ(move("2", -1), "2301");
    EXPECT_EQ(parent->Child("0")->Place(), 2);
    // "1" is last already, so moving it there changes nothing and the version must stand still.
    const auto version = scenes.Version();
    parent->Child("1")->MoveLast();    // as things that must stay on top do in every frame
    EXPECT_EQ(scenes.Version(), version);
}

TEST_F(SceneTest, ALooseSubtreeWakesWhenItEnters) {
    auto root = Node::MakeLoose("Dialog");
    Node::MakeLoose("Button", /*active=*/true, root.get())->Add<Probe>(lines, "Button");
    StepFrame(0.1);
    EXPECT_THAT(Take(), IsEmpty());
    // root is emptied here, since the tree belongs to the scene from now on.
    const Ref<Node> dialog = std::exchange(root, nullptr)->Enter(nullptr);
    EXPECT_THAT(Take(), ElementsAre("Button created", "Button enabled"));
    EXPECT_EQ(scenes.Find("Dialog/Button")->GetInParents<Probe>()->name, "Button");

    Node::MakeLoose("Broken")->Add<Probe>(lines, "Broken");    // freed without a hook
    StepFrame(0);
    EXPECT_THAT(Take(), ElementsAre("Button start", "Button update"));
}

}    // namespace
