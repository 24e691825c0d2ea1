#include "engine/frame.h"
#include "engine/render/surface.h"
#include "engine/scene/view_file.h"
#include "engine/texts/texts.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "lobby/models/SettingsModel.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/screens/BasicPopupManager.h"
#include "shell/screens/ILoadingController.h"
#include "shell/screens/ITransitionController.h"
#include "shell/screens/LocalizationController.h"
#include "shell/screens/Messages.h"
#include "table/model/ActiveGameModel.h"
#include "tests/support/client/screens_fixture.h"
#include "tests/support/fakes/context.h"

namespace Tessaro {
namespace {

class Overlays : public tests::ScreensTest {
protected:
    std::string log;
    std::function<void()> Note(const std::string& text) {
        return [this, text] { log += text + " "; };
    }
};

TEST_F(Overlays, TheCurtainFollowsWhatWasAskedMeanwhile) {
    const auto curtain = locator->Get<ITransitionController>();
    using enum ITransitionController::State;
    const auto follow = [&](const std::string& steps) {
        log.clear();
        std::istringstream words(steps);
        for (std::string step; words >> step;) {
            if (step == "open") curtain->AnimateOpen(Note("covered"));
            if (step == "close") curtain->AnimateClose(Note("uncovered"));
            if (step == "wait") Wait(2);
            if (step == "moment") Wait(0.1);
        }
        const engine::Node* view = On("Middle", "TransitionView");
        EXPECT_EQ(view && view->IsActive(), curtain->GetState() != Closed) << steps;
        return log;
    };
    EXPECT_EQ(follow("open wait"), "covered ") << "before its view was there";
    EXPECT_EQ(follow("open"), "covered ");
    EXPECT_EQ(follow("close close wait"), "uncovered ");
    EXPECT_EQ(follow("close"), "uncovered ");
    EXPECT_EQ(follow("open moment close moment"), "");
    EXPECT_EQ(curtain->GetState(), Opening);
    EXPECT_EQ(follow("wait"), "covered uncovered ");
    EXPECT_EQ(follow("open wait close moment open wait"), "covered uncovered covered ");
    EXPECT_EQ(curtain->GetState(), Open);
    EXPECT_EQ(follow("close moment open close wait wait"), "uncovered covered ");
    EXPECT_EQ(curtain->GetState(), Closed);
    EXPECT_EQ(follow("open moment close open wait wait"), "covered ");
    EXPECT_EQ(curtain->GetState(), Open);
}

TEST_F(Overlays, TheCurtainDoesNotJumpBackWhenItIsAskedTwice) {
    const auto curtain = locator->Get<ITransitionController>();
    Wait(0.1);
    const engine::Node& strip = *On("Middle", "TransitionView")->Child("Strip1");
    for (const auto ask : {&ITransitionController::AnimateOpen, &ITransitionController::AnimateClose}) {
        std::invoke(ask, curtain, /*callback=*/nullptr);
        Wait(0.2);
        const float height = strip.LocalPosition().y;
        std::invoke(ask, curtain, /*callback=*/nullptr);
        engine::StepFrame(0.01);
        EXPECT_LE(strip.LocalPosition().y, height);    // it only ever falls
        Wait(2);
    }
}

// How often a point of the screen turns brighter or darker, by a tenth of the full range or more.
struct Flicker {
    int turns = 0;
    float latest = 0, direction = 0;
    void See(float brightness) {
        const float change = brightness - latest;
        const bool goesOn = change * direction > 0;
        if (!goesOn && std::abs(change) < 0.1f) return;
        if (!goesOn) ++turns;
        latest = brightness;
        direction = change;
    }
};

TEST_F(Overlays, TheCurtainDoesNotFlash) {
    constexpr int width = 640, height = 360, mostTurns = 2 * 3;       // more in a second can bring on fits
    constexpr int fieldWidth = width / 3, fieldHeight = width / 4;    // 10 degrees for the eye
    const auto curtain = locator->Get<ITransitionController>();
    WriteView("Page", R"(<node name="Page"><Rectangle fill="Both"/><Image color="#FFFFFF"/></node>)");
    engine::LoadView("Page", stage->Child("Bottom"));    // the brightest screen that it can cover
    Wait(0.1);
    engine::OpenPicture(width, height);
    curtain->AnimateOpen(nullptr);
    curtain->AnimateClose(nullptr);    // as soon as it has come, as on a quick machine
    Wait(0.15);                        // the next second is the worst

    std::vector<Flicker> points(fieldWidth * fieldHeight);    // in the middle, where it is worst
    for (int frame = 0; frame < 60; ++frame) {
        engine::StepFrame(1. / 60);
        const auto shown = engine::ReadFrame();
        for (int i = 0; i < std::ssize(points); ++i) {
            const engine::Color color =
                shown->Pixel((width - fieldWidth) / 2 + i % fieldWidth, (height - fieldHeight) / 2 + i / fieldWidth);
            points[i].See((color.r + color.g + color.b) / 3);
        }
    }
    const auto flashing = std::ranges::count_if(points, [](auto& point) { return point.turns > mostTurns; });
    EXPECT_LT(flashing, std::ssize(points) / 5);
    engine::CloseSurface();
}

TEST_F(Overlays, TheLoadingOverlayEndsByItselfWhenAsked) {
    const auto loading = locator->Get<ILoadingController>();
    loading->Show();
    Wait(0.3);
    EXPECT_TRUE(loading->IsActive()) << "wanted before its view was there";
    loading->ShowWithTimeout(0, Note("never"));
    Wait(2);
    EXPECT_TRUE(loading->IsActive());
    loading->ShowWithTimeout(2, Note("hidden"));
    Wait(1);
    loading->Hide();
    loading->ShowWithTimeout(2, Note("replaced"));
    Wait(1);
    loading->Show();
    Wait(3);
    EXPECT_TRUE(loading->IsActive());
    loading->ShowWithTimeout(2, [&] { Note(loading->IsActive() ? "too early" : "dismissed")(); });
    Wait(3);
    EXPECT_FALSE(loading->IsActive());
    EXPECT_EQ(log, "dismissed ");
}

TEST_F(Overlays, TheLoadingOverlayStaysForWhoeverHoldsIt) {
    const auto loading = locator->Get<ILoadingController>();
    std::map<std::string, LoadingHold> holds;
    holds["early"] = loading->Hold();
    Wait(0.3);
    EXPECT_TRUE(loading->IsActive()) << "held before its view was there";
    holds.clear();
    const std::map<std::string, std::function<void()>> steps{
        {"A+", [&] { holds["A"] = loading->Hold(); }},
        {"A-", [&] { holds.erase("A"); }},
        {"B+", [&] { holds["B"] = loading->Hold(); }},
        {"B-", [&] { holds.erase("B"); }},
        {"move", [&] { holds["B"] = std::move(holds["A"]); }},
        {"show", [&] { loading->Show(); }},
        {"hide", [&] { loading->Hide(); }},
        {"limit", [&] { loading->ShowWithTimeout(2, Note("over")); }},
        {"wait", [&] { Wait(3); }},
        {"clear", [&] { loading->Clear(); }},
    };
    const struct {
        const char* steps;
        const char* covered;    // after each step
        const char* heard = "";
    } cases[] = {
        {"A+ A-", "10"},
        {"A+ A+ A-", "110"},
        {"A+ B+ A- hide B-", "11110"},
        {"A+ move A- B-", "1110"},
        {"show A+ A- hide", "1110"},
        {"A+ show hide A-", "1110"},
        {"limit A+ A- wait", "1110", "over "},
        {"A+ limit wait A-", "1110", "over "},
        {"A+ limit hide wait A-", "11110"},
        {"A+ limit clear wait B+ A- B-", "1100110"},
    };
    for (const auto& each : cases) {
        log.clear();
        std::string covered;
        std::istringstream words(each.steps);
        for (std::string step; words >> step;) {
            steps.at(step)();
            covered += loading->IsActive() ? '1' : '0';
        }
        EXPECT_EQ(covered, each.covered) << each.steps;
        EXPECT_EQ(log, each.heard) << each.steps;
    }
}

TEST_F(Overlays, TextsFollowTheLanguageOfTheSettings) {
    const auto settings = std::make_shared<SettingsModel>();
    locator->Add<SettingsModel>(settings);
    engine::texts.SetLanguage("en");
    LocalizationController localization(*locator);
    EXPECT_EQ(engine::texts.Language(), "tr");
    settings->SetLanguageCode("en");
    EXPECT_EQ(engine::texts.Language(), "en");
    settings->SetLanguageCode("tr");
    localization.Dispose();
    settings->SetLanguageCode("en");
    EXPECT_EQ(engine::texts.Language(), "tr");
}

// --- message popups

class Popups : public Overlays {
protected:
    Popups() {
        locator->Add<ITransitionManager>(transitions);
        locator->Add<ActiveGameModel>(game);
        manager = std::make_shared<BasicPopupManager>(*locator);
    }
    BasicPopupModel::Builder Message(const std::string& text) {
        BasicPopupButton close{PopupButtonType::Close, "", Note("closed-" + text), true};
        BasicPopupButton keep{PopupButtonType::GreenWithText, "Tamam", Note("pressed-" + text), false};
        BasicPopupModel::Builder builder;
        return builder.SetMessage(text).SetLeftButton(close).SetRightButton(keep);
    }
    void Open(const BasicPopupModel::Builder& builder, bool disposeLastPopup = false) {
        manager->CreateBasicPopup(builder.Build(), disposeLastPopup);
        Wait(0.3);
    }
    std::string Shown(const char* layer = "Middle") const {    // the messages on the screen, the lowest first
        std::string messages;
        for (const auto& node : stage->Child(layer)->Children())
            if (node->Name() == "BasicPopupView" && node->IsActive())
                messages += node->Find("Popup/Message/Text")->Get<engine::Text>()->GetText() + " ";
        return messages;
    }

    const std::shared_ptr<ITransitionManager> transitions = std::make_shared<fakes::Transitions>();
    const std::shared_ptr<ActiveGameModel> game = std::make_shared<ActiveGameModel>();
    std::shared_ptr<IBasicPopupManager> manager;
};

TEST_F(Popups, ShowWhatTheirModelSays) {
    Open(Message("A").SetTitle("Okey").WithBackground());
    const engine::Node& popup = *On("Middle", "BasicPopupView");
    const auto isThere = [&](const char* path) { return popup.Find(path)->IsActiveInScene(); };
    EXPECT_EQ(popup.Find("Popup/Title")->Get<engine::Text>()->GetText(), "Okey");
    EXPECT_TRUE(isThere("Popup/Title"));
    EXPECT_TRUE(isThere("Popup/Buttons/Left/Content/Icon"));
    EXPECT_TRUE(popup.Find("Popup/Buttons/Left/Content/Icon")->Get<engine::Image>()->GetSprite());
    EXPECT_FALSE(isThere("Popup/Buttons/Left/Content/Label"));
    EXPECT_FALSE(isThere("Popup/Buttons/Right/Content/Icon"));
    const auto& background = *popup.Find("Background")->Get<engine::Image>();
    EXPECT_TRUE(background.IsVisible() && background.IsHittable());
    Press("Right");
    EXPECT_EQ(Shown(), "A ");
    Press("Left");
    EXPECT_EQ(Shown(), "");
    EXPECT_EQ(log, "pressed-A closed-A ");

    BasicPopupModel::Builder plain;
    Open(plain.SetMessage("B").WithForegroundClick().WithOnTop());
    EXPECT_EQ(Shown("Top"), "B ");
    const engine::Node& second = *On("Top", "BasicPopupView");
    for (const char* path : {"Popup/Buttons/Left", "Popup/Buttons/Right", "Popup/Title"})
        EXPECT_FALSE(second.Find(path)->IsActive()) << path;
    const auto& clear = *second.Find("Background")->Get<engine::Image>();
    EXPECT_FALSE(clear.IsVisible() || clear.IsHittable());
}

TEST_F(Popups, LieBeforeOpenListsAndBeforeScreensThatOpenLater) {
    constexpr char list[] = R"(<node><Rectangle fill="Both"/><Canvas order="10"/><Image/></node>)";
    constexpr char screen[] = R"(<node><Rectangle fill="Both"/><Image/></node>)";
    Load(list, stage->Child("Top"));
    Open(Messages::Notice("A"));
    Load(screen, stage->Child("Top"));
    Press("BasicPopupView/Popup/Buttons/Right");
    EXPECT_EQ(Shown("Top"), "");

    const auto overlay = locator->Get<ILoadingController>()->Hold();
    Open(Messages::Notice("B"));
    EXPECT_FALSE(engine::drawList.HitAt({0, 0})->GetNode().IsInside(*On("Top", "BasicPopupView")));
}

TEST_F(Popups, KeepTheirButtonsInReachHoweverMuchTheyHaveToSay) {
    engine::camera.FitScreen({2160, 1080});    // no screen is lower than 2:1
    std::string message;
    for (int line = 0; line < 40; ++line) message += "Bakım çalışması var.\n";
    const BasicPopupButton button{PopupButtonType::GreenWithText, "Yeni sürümü şimdi mağazadan indir", Note("go")};
    Open(BasicPopupModel::Builder().SetTitle("Okey").SetMessage(message).SetRightButton(button));
    const engine::Node& view = *On("Middle", "BasicPopupView");
    const auto areaOf = [&](const char* path) { return view.Find(path)->Get<engine::Rectangle>()->WorldArea(); };
    EXPECT_LT(areaOf("Popup").height, areaOf("Background").height);
    EXPECT_LT(areaOf("Popup/Buttons/Right/Content/Label").width, areaOf("Popup/Buttons/Right").width);

    for (int pull = 0; pull < 3; ++pull) {
        engine::input.Drag("Message", {0, 600});
        Wait(2);
    }
    EXPECT_NEAR(areaOf("Popup/Message/Text").y, areaOf("Popup/Message").y, 0.01) << "its end can be read";
    Press("Right");
    EXPECT_EQ(log, "go ");
}

TEST_F(Popups, AreShownOnceForEachId) {
    Open(Message("A").WithUniqueId("x"));
    Open(Message("B").WithUniqueId("x"));
    Open(Message("C"));
    Open(Message("C"));
    EXPECT_EQ(Shown(), "A C C ");
    Open(Message("D").WithUniqueId("y"), /*disposeLastPopup=*/true);    // instead of the newest one
    EXPECT_EQ(Shown(), "A C D ");
}

TEST_F(Popups, EndWithTheEnvironmentAndWithTheGame) {
    fakes::Context context;
    Open(Message("A").WithUniqueId("x"));
    manager->CreateBasicPopup(Message("B").WithUniqueId("y").Build());    // its view is still on its way
    transitions->OnContextChanged.Raise(context);
    manager->CreateBasicPopup(Message("C").WithUniqueId("y").Build());
    Wait(0.5);
    EXPECT_EQ(Shown(), "C ");
    game->SetGameState(ActiveGameModel::State::Ending);
    Wait(0.5);
    EXPECT_EQ(Shown(), "");

    WriteView("BasicPopupView", "<broken");
    Open(Message("D").WithUniqueId("x"));
    engine::SetViewFolders({"assets/views"});
    Open(Message("E").WithUniqueId("x"));
    EXPECT_EQ(Shown(), "E ");
}

}    // namespace
}    // namespace Tessaro
