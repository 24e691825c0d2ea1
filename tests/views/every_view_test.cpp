/*
 * Opens the game's views from their files and examines them as a player would meet them: they load
 * and copy, exist for the names in use, complain of nothing, and lead somewhere when pressed.
 * Further tests measure the layout at several screen widths, so that chat bubbles, news and long
 * names stay where they belong. The fixture registers components, samples and view folders before
 * a test opens anything. Scenes, screen size, input and clock are shared by the whole program, so
 * tests clear the scenes between views and give the clock back.
 */
#include <gtest/gtest.h>

#include <set>

#include "app/startup/Views.h"
#include "dev_scenarios/register.h"
#include "dev_scenarios/samples/Samples.h"
#include "engine/base/clock.h"
#include "engine/base/console.h"
#include "engine/frame.h"
#include "engine/input/collider.h"
#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "engine/render/surface.h"
#include "engine/scene/scenes.h"
#include "engine/scene/view_file.h"
#include "engine/ui/canvas.h"
#include "engine/ui/view_samples.h"
#include "lobby/info_bar/InfoBarView.h"
#include "shell/screens/ViewName.h"
#include "shell/ui/UiButton.h"
#include "table/chat/ChatBubble.h"
#include "table/screen/BaseGameUIView.h"
#include "table/tournament/ITournamentGame.h"
#include "table/views/TileView.h"

using namespace engine;

namespace {

class EveryView : public testing::Test {
protected:
    EveryView() {
        RegisterViews();
        dev_scenarios::RegisterDeveloperViews(components);
        Tessaro::AddSamples(viewSamples);
        SetViewFolders({"assets/views", "src/dev_scenarios/views"});
    }
    // Also clears up after a test that an ASSERT ended early.
    ~EveryView() override { scenes.Clear(); }
};

// Under a hidden node, so that no hook runs: this is about the files.
TEST_F(EveryView, CanBeLoadedAndCopied) {
    const Ref<Node> hidden = Node::Make("Hidden");
    hidden->SetActive(false);
    // The try is inside the loop, so a broken view is reported and the ones after it are still
    // checked.
    for (const std::string& view : AllViews()) try {
            LoadView(view, hidden.Get())->Copy(hidden.Get());
        } catch (const std::exception& error) { ADD_FAILURE() << error.what(); }
}

TEST_F(EveryView, IsThereForEveryNameThatScreensAskFor) {
    using enum Tessaro::ViewName;
    // Names that have no view. The comparison below works both ways: it fails if a name in use
    // lacks its view, and also if one listed here has got one, so the list cannot go stale.
    const std::set unused{None, RoomSelectionView, DoubleKillView, NewStoreView, OfferWallView};
    for (const auto& [value, name] : Tessaro::NamesOf(None).Members())
        EXPECT_NE(HasView(name), unused.contains(static_cast<Tessaro::ViewName>(value))) << name;
}

// Bound in the file, or by the component that the button belongs to.
void ExpectEveryButtonToLeadSomewhere(const Node& view) {
    for (const auto* button : view.GetAllInChildren<Tessaro::UiButton>()) {
        const Node& node = button->GetNode();
        // A button that is hidden or switched off cannot be pressed in the sample, so it may lack
        // an action.
        if (!node.IsActiveInScene() || !button->IsInteractable()) continue;
        EXPECT_FALSE(button->onClick.IsEmpty()) << view.Name() << ": " << node.Parent()->Name() << "/" << node.Name();
    }
}

// Presses there, and takes the finger away again.
Node* Touched(Vec2 world) {
    // Stays null if nothing is hit. Leave comes before Release, as with a finger that slides off,
    // and Dispatch before the return, while the handler can still write here.
    Node* touched = nullptr;
    const Subscription onPress = input.PressedOn.Subscribe([&](Node* hit) { touched = hit; });
    input.Press(camera.ToScreen(world));
    input.Leave();
    input.Release();
    input.Dispatch();
    return touched;
}

// In the node's own coordinates; callers take it to the world themselves. A collider goes before
// the picture, since it may be larger than what is drawn.
Rect PressableArea(const Node& node) {
    const auto* collider = node.Get<BoxCollider>();
    return collider ? collider->Box() : ShownArea(node);
}

// At least 64 units wide and high, or up to a neighbour that can be pressed or pulled.
void ExpectEveryButtonToFitAFinger(const Node& view) {
    // Half of 64 is 32; one unit less keeps the probe just inside the edge of a button that is
    // exactly large enough.
    constexpr float almostHalf = 31.f / Canvas::UnitsPerWorldUnit;
    for (const auto* button : view.GetAllInChildren<Tessaro::ButtonBase>()) {
        const Node& node = button->GetNode();
        if (!node.IsActiveInScene() || !button->IsInteractable()) continue;
        const Rect area = PressableArea(node);
        const Vec2 middle = node.World().Point(area.Center()).XY();
        const Node* hit = Touched(middle);
        if (!hit || !hit->IsInside(node)) continue;    // something covers it, or it is beside the screen
        // Tries a point to each side of the middle. A point passes if it is off the screen, in the
        // button's own area, on something inside the button, or on a neighbour.
        for (const Vec2 way : {Vec2{-1, 0}, {1, 0}, {0, -1}, {0, 1}}) {
            const Vec2 place = middle + way * almostHalf;
            const auto own = node.World().Under(place);
            if (!camera.Visible().Contains(place) || (own && area.Contains(*own))) continue;    // large enough
            const Node* there = Touched(place);
            const Component* neighbour = there ? there->GetInParents<Tessaro::ButtonBase>() : nullptr;
            // DragHandler is not itself a Component, so a cast across is needed to reach its node.
            if (there && !neighbour) neighbour = dynamic_cast<const Component*>(there->GetInParents<DragHandler>());
            // A list or button that this one lies in is no neighbour: its surface around a small
            // button does not excuse the size.
            const bool isNeighbours = neighbour && !node.IsInside(neighbour->GetNode());
            EXPECT_TRUE(isNeighbours || (there && there->IsInside(node)))
                << view.Name() << ": " << node.Parent()->Name() << "/" << node.Name() << " towards " << way.x << " "
                << way.y << " there is " << (there ? there->Name() : "nothing");
        }
    }
}

TEST_F(EveryView, ShowsItsSampleWithoutAComplaint) {
    engine::clock.TakeInHand();
    OpenPicture(640, 360);
    std::string view;
    // Subscribed before the first view opens, so that complaints while loading count too. Warnings
    // count as well as errors; `view` lives outside the loop so the handler can name the culprit.
    const Subscription onLine = console.Written.Subscribe([&](const ConsoleLine& line) {
        if (line.kind != ConsoleKind::Plain) ADD_FAILURE() << view << ": " << line.text;
    });
    for (const std::string& each : AllViews()) {
        view = each;
        const Ref<Node> node = viewSamples.Open(view);
        // One and a half seconds in all, so the buttons are checked after the view has had time to
        // move into place.
        for (int i = 0; i < 3; ++i) StepFrame(0.5);
        if (EnumValue<Tessaro::ViewName>(view)) {    // others are only parts
            ExpectEveryButtonToLeadSomewhere(*node);
            ExpectEveryButtonToFitAFinger(*node);
        }
        // Otherwise this view could cover the next one and catch its touches.
        scenes.Clear();
    }
    CloseSurface();
    engine::clock.Release();
}

// Two opposite corners are enough as long as the node is not rotated.
Rect InWorld(const Node& node, const Rect& area) {
    const Vec2 low = node.World().Point({area.x, area.y}).XY(),
               high = node.World().Point({area.x + area.width, area.y + area.height}).XY();
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}
Rect InWorld(const Node& node) { return InWorld(node, ShownArea(node)); }

TEST_F(EveryView, WhatIsSaidAtTheTableStaysOnTheScreenAndHidesNoTile) {
    // A long sentence with Turkish letters, a plain one, and 60 letters without a space where a
    // line could break.
    const std::string messages[]{"Bu el çok güzel gidiyor ama okey bir türlü gelmiyor, çaylar benden",
                                 "hello everybody, how are you today my dear friends", std::string(60, 'A')};
    // The same height at 16:9, 4:3 and 20:9, so both a narrower and a wider screen than the usual
    // one are covered.
    for (const auto& [width, height] : {std::pair(640, 360), {480, 360}, {800, 360}}) {
        OpenPicture(width, height);    // sets the size of the screen; nothing is drawn
        CloseSurface();
        Node& layout = *viewSamples.Open("GameSheet")->Parent();
        LoadView("SpectatorBubble", &layout);
        const auto bubbles = layout.GetAllInChildren<Tessaro::ChatBubble>();
        // An ASSERT, because with a bubble missing the checks below would pass without having
        // looked at it.
        ASSERT_EQ(bubbles.size(), 5u);
        for (const std::string& message : messages) {
            for (auto* bubble : bubbles) bubble->ShowBubble(message, /*onBubbleRemoved=*/nullptr);
            for (int i = 0; i < 3; ++i) StepFrame(0.2);
            for (auto* bubble : bubbles) {
                const Rect area = InWorld(*bubble->GetNode().Find("Pop/Bubble"));
                SCOPED_TRACE(testing::Message() << width << " wide, at " << area.x << " " << area.y << ": " << message);
                // What is left after cutting at the screen's edge must be the whole: a bubble 10
                // wide with 2 outside leaves 8 and fails.
                EXPECT_NEAR(area.Intersect(camera.Visible()).width, area.width, 0.001f);
                EXPECT_NEAR(area.Intersect(camera.Visible()).height, area.height, 0.001f);
                // Hidden tiles are passed over, as there is nothing to cover.
                for (auto* tile : layout.GetAllInChildren<Tessaro::TileView>())
                    if (tile->GetNode().IsActiveInScene()) { EXPECT_FALSE(area.Overlaps(InWorld(tile->GetNode()))); }
            }
        }
        scenes.Clear();
    }
}

TEST_F(EveryView, NewsAtTheTableHidesNoButton) {
    constexpr const char* open[]{"GameSheet",      "TournamentGameView", "TimeBonus",       "InGameCampaign",
                                 "StartGamePopup", "EndGamePopup",       "BasicPopupView",  "TournamentEndGameView",
                                 "ChatView",       "InGameStoreView",    "SettingsView",    "FeedbackView",
                                 "ProfileView",    "ProfileOnGifts",     "ProfileOnReport", "ProfileOnAchievements"};
    for (const auto& [width, height] : {std::pair(640, 360), {480, 360}, {800, 360}}) {
        OpenPicture(width, height);
        CloseSurface();
        for (const char* view : open) {
            const Node& seen = *viewSamples.Open(view);
            const Node& bar = *viewSamples.Open("InfoBar");
            StepFrame(0.2);
            // Opens the menu where the view has one, so that its buttons are checked along with
            // the rest.
            if (auto* menu = seen.GetInChildren<Tessaro::InGameMenu>()) menu->OnMenuPressed();
            for (int i = 0; i < 4; ++i) StepFrame(0.2);
            // Measured after the frames above, when the toast has had 0.8 seconds to slide in.
            const Rect news = InWorld(*bar.Find("SafeArea/Slide/Toast"));
            for (const auto* button : seen.GetAllInChildren<Tessaro::ButtonBase>()) {
                const Node& node = button->GetNode();
                // Compares the area that takes the touch, not the picture, since news over its
                // margin would be in the way too.
                EXPECT_FALSE(node.IsActiveInScene() && InWorld(node, PressableArea(node)).Overlaps(news))
                    << width << " wide, " << view << ": " << node.Name();
            }
            scenes.Clear();
        }
    }
}

TEST_F(EveryView, ALongNameStaysInItsFrame) {
    OpenPicture(640, 360);
    CloseSurface();
    // Far wider than either frame and without a space, so the text has to be shrunk or cut to fit.
    const std::string name(300, 'W');
    const Node &bar = *viewSamples.Open("InfoBar"), &end = *viewSamples.Open("TournamentEndGameView");
    bar.Get<Tessaro::InfoBarView>()->ShowMessage(name + " masaya geldi");
    end.Get<Tessaro::ITournamentEndGameView>()->SetWinner(/*isPlayerWinner=*/false,
                                                          {.Name = name, .Chips = "1000", .PicUrl = "", .Level = ""});
    StepFrame(0.2);
    for (const Node* node : {bar.Find("SafeArea/Slide/Toast/Text"), end.Find("Panel/Winner/Caption")}) {
        const auto* text = node->Get<Text>();
        // Both directions are checked, because a text that wraps to save width may grow too high
        // instead.
        EXPECT_LE(text->RenderedSize().x, text->GetRectangle().Width()) << node->Parent()->Name();
        EXPECT_LE(text->RenderedSize().y, text->GetRectangle().Height()) << node->Parent()->Name();
    }
    scenes.Clear();
}

}    // namespace
