/*
 * Plays the person in front of the client, on a clock that moves only as the test steps it. The
 * constructor brings the engine's globals into a known state, and the destructor empties the
 * scenes and then resets them for the next test. Look-ups walk the nodes that are shown, and
 * waiting is made of single frames. Presses queue input, let frames of no length work it off, and
 * then give the client time to react.
 */
#include "tests/support/scene_fixture.h"

#include <algorithm>

#include "engine/assets/deployment.h"
#include "engine/base/format.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "engine/device/application.h"
#include "engine/device/device.h"
#include "engine/device/local_notifications.h"
#include "engine/net/reachability.h"
#include "engine/register.h"
#include "engine/render/surface.h"
#include "engine/storage/files.h"
#include "engine/storage/preferences.h"
#include "engine/texts/texts.h"
#include "engine/ui/text.h"
#include "tests/support/failure.h"

namespace engine {

// These sit in the namespace of their types, where gtest finds them by argument-dependent look-up
// and prints numbers instead of raw bytes.
void PrintTo(Vec2 vector, std::ostream* out) { *out << vector.x << " " << vector.y; }
void PrintTo(Vec3 vector, std::ostream* out) { *out << vector.x << " " << vector.y << " " << vector.z; }
void PrintTo(const Rect& rect, std::ostream* out) {
    *out << rect.x << " " << rect.y << " " << rect.width << " " << rect.height;
}

}    // namespace engine

namespace tests {

// The second is a tolerance: taking off FrameTime again and again can leave a sliver above zero,
// which would cost a frame too many.
static constexpr double ReactionTime = 0.5, NoTimeAtAll = 1e-6;

static void SetScreenSize(int width, int height) {
    engine::screen.width = width;
    engine::screen.height = height;
    engine::camera.FitScreen({static_cast<float>(width), static_cast<float>(height)});
}

SceneTest::SceneTest() {
    engine::clock.TakeInHand();
    // A fixed seed gives each test the same random numbers in every run.
    engine::random.Seed(1);
    SetScreenSize(1920, 1080);
    engine::files::SetDataDirectory(_profile.Path());
    // Must follow the new data directory, or the preferences would still be those from before.
    engine::preferences.Reload();
    engine::SetViewFolders({_views.Path(), "assets/views", "src/dev_scenarios/views"});
    engine::RegisterEngine(engine::components);
}

// As when a program starts: the next test may look at what this one, or the client in it, has set.
static void ForgetSettings() {
    engine::application.Reset();
    engine::localNotifications.planned.clear();
    engine::localNotifications.lastTappedData.clear();
    engine::screen = {};
    engine::frameRate = {};
    engine::device.Locale.Reset();
    engine::clock.SetZone("");
    engine::texts.SetLanguage("tr");
    engine::OverrideDeployment("assets/resources/deployment.json");
    engine::CountLoopbackAsNetwork(false);
    engine::SetReachability({});
}

SceneTest::~SceneTest() {
    // The nodes go while the profile and the settings they may use are still in place.
    engine::scenes.Clear();
    engine::clock.Advance(0);    // waits for the pool: a call under way there may still write into the profile
    engine::input.Reset();
    ForgetSettings();
    engine::SetViewFolders({"assets/views"});
    engine::files::SetDataDirectory("");
    engine::preferences.Reload();
    engine::clock.Release();
}

// --- time

void SceneTest::Step(double seconds) { engine::StepFrame(seconds); }

void SceneTest::Wait(double seconds) {
    // Whole frames, then the rest: were FrameTime 0.1, a wait of 0.25 would step 0.1, 0.1 and
    // 0.05.
    for (; seconds > NoTimeAtAll; seconds -= FrameTime) Step(std::min(seconds, FrameTime));
}

void SceneTest::WaitUntil(const std::function<bool()>& isSo, double atMostSeconds, const std::string& forWhat) {
    // Asks before the first step, so what already holds costs no time. A limit of 0 still allows
    // one frame, as only a negative rest gives up.
    for (double left = atMostSeconds; !isSo(); left -= FrameTime) {
        if (left < 0) GiveUp(engine::Format("waited {0} seconds in vain", atMostSeconds) + forWhat);
        Step(FrameTime);
    }
}

engine::Node& SceneTest::WaitFor(std::string_view path, double atMostSeconds) {
    WaitUntil([&] { return Find(path) != nullptr; }, atMostSeconds, " for " + std::string(path));
    return *Find(path);
}

// --- what is on the screen

static void CollectShown(engine::Node& node, std::string_view path, std::vector<engine::Node*>& found) {
    // A node that is inactive or destroyed hides all that is below it.
    if (!node.IsActiveInScene() || node.IsDestroyed()) return;
    // The search goes on below a match, so nested matches count too, and the outer one comes
    // first.
    if (node.IsCalled(path)) found.push_back(&node);
    for (const auto& child : node.Children()) CollectShown(*child, path, found);
}

std::vector<engine::Node*> SceneTest::FindAll(std::string_view path, const Node* top) {
    std::vector<Node*> found;
    // `top` itself is never a match, only what is below it. Null means all scenes.
    for (const auto& node : top ? top->Children() : engine::scenes.TopNodes()) CollectShown(*node, path, found);
    return found;
}

engine::Node* SceneTest::Find(std::string_view path, const Node* top) {
    const std::vector<Node*> found = FindAll(path, top);
    return found.empty() ? nullptr : found.front();
}

engine::Node& SceneTest::TheOnly(std::string_view path, const Node* top) {
    const std::vector<Node*> found = FindAll(path, top);
    // GiveUp must not return, since an empty list has no front.
    if (found.size() != 1) GiveUp(engine::Format("{0} nodes on the screen are called {1}", found.size(), path));
    return *found.front();
}

std::string SceneTest::TextOf(std::string_view path, const Node* top) {
    // Matches without a text are passed over, so the first that has one answers. NotShown keeps
    // "no such text" apart from an empty one.
    for (const Node* node : FindAll(path, top))
        if (const auto* text = node->Get<engine::Text>()) return text->GetText();
    return NotShown;
}

static void CollectScreens(const engine::Node& top, std::vector<std::string>& found) {
    for (const auto& node : top.Children()) {
        if (!node->IsActive() || node->IsDestroyed()) continue;
        // Stops at the first node named like a view, so views within an open screen aren't listed.
        // Other nodes are only looked through.
        if (engine::HasView(node->Name())) found.push_back(node->Name());
        else CollectScreens(*node, found);
    }
}

std::string SceneTest::OpenScreens() {
    std::vector<std::string> found;
    for (const auto& node : engine::scenes.TopNodes())
        if (node->IsActive()) CollectScreens(*node, found);
    return found.empty() ? "none" : engine::Join(found, ", ");
}

void SceneTest::GiveUp(const std::string& reason) { tests::GiveUp(reason + "; open screens: " + OpenScreens()); }

void SceneTest::TakePicture(const std::string& file) {
    engine::OpenPicture(engine::screen.width, engine::screen.height);
    // A frame between opening and saving fills the picture, and its length of 0 keeps the clock
    // where it is.
    Step(0);
    engine::SavePng(file);
    engine::CloseSurface();
}

// --- the person

static void WorkOffInput() {
    while (!engine::input.IsIdle()) engine::StepFrame(0);
}

void SceneTest::FinishInput() {
    {
        // Ends with the inner block, so the last frame runs without it.
        const auto silence = Silence();
        WorkOffInput();
    }
    Step(0);
}

void SceneTest::Press(std::string_view path, const Node* top) {
    engine::StepFrame(0);    // what has just been shown gets its place
    const engine::Ref<Node> target = &TheOnly(path, top);
    {
        // Either may contain the other: the press may land on a label inside the wanted button, or
        // the wanted node may be a label inside the button that takes it. The subscription ends
        // before the wait, so later presses aren't judged.
        const engine::Subscription onPress = engine::input.PressedOn.Subscribe([&](const Node* hit) {
            EXPECT_TRUE(hit && (hit->IsInside(*target) || target->IsInside(*hit)))
                << LineOfTest() << path << " lies under " << (hit ? hit->Name() : "nothing that takes a press");
        });
        engine::input.Click(*target);
        FinishInput();
    }
    Wait(ReactionTime);
}

void SceneTest::DoublePress(const Node& button, double untilNextPress) {
    {
        const auto silence = Silence();
        // Both clicks are queued before any frame runs, so the second comes without time to react
        // to the first.
        for (int press = 0; press < 2; ++press) engine::input.Click(button);
        WorkOffInput();
        if (untilNextPress > 0) {
            // Time passes for the client alone.
            for (; untilNextPress > NoTimeAtAll; untilNextPress -= FrameTime) engine::RunFrame(FrameTime);
            // Goes to the same place and not to the button, which may be gone by now; whatever
            // lies there gets it.
            engine::input.Press(engine::input.Position());
            engine::input.Wait();
            engine::input.Release();
            WorkOffInput();
        }
    }
    Step(0);
    Wait(ReactionTime);
}

void SceneTest::TypeInto(std::string_view path, std::string_view text) {
    // The press comes first and has its time to react, so the field can be ready for the text.
    Press(path);
    engine::input.Type(text);
    Wait(ReactionTime);
}

void SceneTest::PressKey(engine::Key key) {
    engine::input.PressKey(key);
    Wait(ReactionTime);
}

// Unlike Press, this neither checks what lies on top nor waits for a reaction.
void SceneTest::Click(std::string_view path) {
    engine::input.Click(path);
    FinishInput();
}

void SceneTest::Resize(int width, int height, engine::Screen::Margins margins) {
    SetScreenSize(width, height);
    engine::screen.margins = margins;
    Step(0);
    Step(0);    // what follows the screen's size has moved, and its layout follows
}

// --- views of the test's own

void SceneTest::WriteView(const std::string& name, const std::string& text) {
    engine::files::WriteText(_views / (name + ".xml"), text);
}

engine::Node& SceneTest::Load(const std::string& text, Node* parent) {
    // Each call writes over the same file, so views that refer to one another need WriteView with
    // names of their own.
    WriteView("View", text);
    return *engine::LoadView("View", parent);
}

}    // namespace tests
