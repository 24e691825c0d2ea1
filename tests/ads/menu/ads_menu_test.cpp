#include "app/startup/Views.h"
#include "dev_scenarios/ads_demo/AdsDemoScene.h"
#include "dev_scenarios/ads_demo/TestDemo.h"
#include "dev_scenarios/ads_menu/panels/BrandedHud.h"
#include "dev_scenarios/register.h"
#include "engine/async/main_thread.h"
#include "engine/base/console.h"
#include "engine/storage/preferences.h"
#include "engine/ui/input_field.h"
#include "standin/web/web_server.h"
#include "tests/support/scene_fixture.h"
#include "tests/support/wait.h"

namespace tests {
namespace {

using testing::Contains, testing::ElementsAre, testing::HasSubstr, testing::IsEmpty;

class AdsMenu : public SceneTest {
protected:
    using Lines = std::vector<std::string>;

    AdsMenu() {
        RegisterViews();
        dev_scenarios::RegisterDeveloperViews(engine::components);
    }
    ~AdsMenu() override {
        engine::scenes.Clear();
        engine::mainThread.DropPosted();
        EXPECT_THAT(errors, IsEmpty());
    }

    void StartDemo() {
        engine::scenes.Clear();
        demo = &dev_scenarios::AdsDemoScene::Open();
        calls.clear();
        onCall = demo->sdk.Called().Subscribe([this](const std::string& call) { calls.push_back(call); });
        Wait(0.2);
    }
    void PressAll(std::initializer_list<const char*> paths) {
        for (const char* path : paths) Press(path);
    }
    std::string TakeDialog() {
        const std::string message = TextOf("Dialog/Frame/Message");
        Press("Ok");
        return message;
    }
    static std::string ValueOf(const std::string& field) {
        return TheOnly(field + "/Value").Get<engine::InputField>()->GetText();
    }
    static Lines NamesIn(const char* path, bool (*counts)(Node&)) {
        Lines names;
        for (const auto& child : TheOnly(path).Children())
            if (counts(*child)) names.push_back(child->Name());
        return names;
    }
    static Lines Cells() {
        return NamesIn("Cells", [](Node&) { return true; });
    }
    static Lines LiveButtons(const char* row = "Buttons") {
        return NamesIn(row, [](Node& button) { return button.Get<Tessaro::UiButton>()->IsInteractable(); });
    }

    dev_scenarios::AdsDemoScene* demo = nullptr;
    Lines calls, errors;
    engine::Subscription onCall;
    const engine::Subscription onLine = engine::console.Written.Subscribe([this](const engine::ConsoleLine& line) {
        if (line.kind != engine::ConsoleKind::Plain) errors.push_back(line.text);
    });
};

TEST_F(AdsMenu, TheDemoStartsTheSdkWithTheSettingsOfTheLastRun) {
    engine::screen.dpi = 480;
    StartDemo();
    EXPECT_THAT(calls, Contains("addAttribute(name, PELORA_DEMO)"));
    EXPECT_THAT(calls, Contains("start(object, object, object, 5004584, 3, object, 1.0, 11.2.1)"));
    PressAll({"Settings", "Mediator/Choice"});
    Click("Mediator/Choice/List/Window/Rows");    // the middle one of three
    Wait(0.5);
    EXPECT_EQ(TextOf("Toast/Message"), "Mediator changed to helium. Restart the app to use the new mediator.");
    PressAll({"ContinueLoading/Box", "ContinueLoading/Box", "Privacy"});
    EXPECT_EQ(ValueOf("Subject") + ValueOf("Gdpr") + ValueOf("Ccpa"), "TrueFalseTrue");
    Press("Back");
    EXPECT_TRUE(Find("AdsSettingsPanel") && !Find("AdsPrivacyPanel"));

    engine::screen.dpi = 0;
    StartDemo();
    EXPECT_THAT(calls, Contains("setDefaultMediator(helium)"));
    EXPECT_THAT(calls, Contains("setContinueLoadingEnabled(true)"));
    EXPECT_THAT(calls, Contains(HasSubstr("5004584, 13,")));
    Press("Pause");
    EXPECT_EQ(calls.back(), "pause(object)");
    engine::scenes.First<TestDemo>()->Dispose();
    EXPECT_FALSE(Vantor::Ads::Engine::Integration::PeloraManager::Instance()->IsStarted());

    PressAll({"Settings", "StartsSdk/Box"});
    StartDemo();
    EXPECT_THAT(calls, IsEmpty());
}

TEST_F(AdsMenu, CustomSlotsAreKeptAndOpenTheirPanel) {
    engine::preferences.SetText("RWD", ":a:on_iOS");
    StartDemo();
    Press("Custom");
    for (const auto& [type, name] : {std::pair("I12", "x"), {"DAP", "y"}, {"CC", "z:z"}}) {
        Press("Add new custom Ad slot");
        TheOnly("NewType/Value").Get<engine::InputField>()->SetText(type);
        TheOnly("NewName/Value").Get<engine::InputField>()->SetText(name);
        Press("Add");
    }
    EXPECT_THAT(Cells(), ElementsAre("Add new custom Ad slot", "a", "x"));
    EXPECT_EQ(engine::preferences.GetText("I12"), ":x");

    PressAll({"x", "Precache"});
    EXPECT_EQ(TextOf("Path"), "Custom/x");
    EXPECT_EQ(TakeDialog(), "Ad Loaded.");
    PressAll({"Back", "Back", "Back"});
    EXPECT_EQ(demo->sdk.LiveAds(), 0);
    EXPECT_FALSE(Find("Body"));
    PressAll({"Open", "Prestitial", "Precache", "Show", "PracticeAd/SafeArea/Close"});
    for (const char* toast : {"Ad loaded.", "Ad displayed.", "Ad dismissed.", NotShown})
        WaitUntil([&] { return TextOf("Toast/Message") == toast; }, 4);
}

TEST_F(AdsMenu, ARewardedAdIsDrivenToItsCreditAndItsImpression) {
    standin::WebServer pictures;
    const std::string png = engine::ToText(engine::Texture::Blank(8, 8, {1, 0, 0, 1})->ToPng());
    pictures.Route("GET", "icon", [png](const standin::WebRequest&) { return standin::WebAnswer::Text(200, png); });
    StartDemo();
    demo->sdk.script.mode = standin::AdsScript::Mode::InstantReward;
    demo->sdk.script.brandedHudIcon =
        R"({"title":"Tea","width":20.9,"height":10,"url":")" + pictures.Address() + "/icon\"}";
    PressAll({"Rewarded", "MOB_KOVELA_OKEY_RWD"});
    EXPECT_THAT(LiveButtons(), ElementsAre("Precache", "Show", "Dispose", "Impression"));
    Press("Precache");
    const auto* icon = TheOnly("Hud").GetInChildren<engine::RawImage>();
    ASSERT_TRUE(tests::WaitUntil([&] { return icon->GetTexture() != nullptr; }, [this] { Step(0); }));
    EXPECT_EQ(icon->GetTexture()->Size(), (engine::Vec2{20, 10}));
    EXPECT_EQ(icon->GetTexture()->Pixel(19, 9), (engine::Color{1, 0, 0, 1}));
    EXPECT_EQ(TakeDialog(), "Ad loaded.");

    Press("Show");
    EXPECT_EQ(
        TakeDialog(),
        "Credit Validation adSlot MOB_KOVELA_OKEY_RWD for surface MOB_KOVELA_OKEY_RWD_SHOW_BUTTON Success: coins = 1");
    EXPECT_EQ(TextOf("Reward"), "Reward: coins = 1");
    Press("Impression");
    EXPECT_EQ(ValueOf("SlotName") + " " + ValueOf("Revenue"), "MOB_KOVELA_OKEY_RWD 1.250000E-002");
    PressAll({"Close", "Dispose"});
    EXPECT_THAT(LiveButtons(), ElementsAre("Create", "Impression"));
    EXPECT_EQ(TextOf("Reward"), "Reward: None");
    EXPECT_FALSE(icon->GetTexture());
}

TEST_F(AdsMenu, APlacedAdFollowsTheScreenWhileItIsShown) {
    StartDemo();
    const auto showsAfterTurning = [this] {
        using enum engine::Orientation;
        calls.clear();
        engine::screen.orientation = engine::screen.orientation == LandscapeLeft ? LandscapeRight : LandscapeLeft;
        Wait(0.5);
        return std::ranges::count_if(calls, [](const std::string& call) { return call.starts_with("showBannerAd"); });
    };
    PressAll({"Banner", "Show", "Ok", "Dispose", "Create", "Show"});
    EXPECT_EQ(showsAfterTurning(), 1);
    EXPECT_EQ(TakeDialog(), "Ad displayed.");
    EXPECT_EQ(TakeDialog(), "Ad displayed.");
    Press("Hide");
    EXPECT_EQ(showsAfterTurning(), 0);

    demo->sdk.script.displaysWithoutMemory = 1;
    PressAll({"Back", "Dynamic placement", "Show"});
    EXPECT_THAT(calls, Contains("showDAP(object, object, 768, 756, 100, 100)"));
    EXPECT_EQ(TextOf("Toast/Message"), "DAP failed to display at DEMO_DAP_surfaceName.: low memory at show");
}

TEST_F(AdsMenu, EachOfSeveralSlotsHasItsOwnRow) {
    StartDemo();
    demo->sdk.script.failedLoads = 1;
    PressAll({"Rewarded", "Both slots", "Second/Buttons/Create", "Second/Buttons/Precache"});
    EXPECT_EQ(TextOf("Second/Buttons/Precache/Label"), "Precache (Failed)");
    Press("Second/Buttons/Precache");
    EXPECT_THAT(LiveButtons("First/Buttons"), ElementsAre("Create"));
    EXPECT_THAT(LiveButtons("Second/Buttons"), ElementsAre("Show", "Dispose"));
    Press("Second/Buttons/Show");
    EXPECT_THAT(calls, Contains("createRewardedAd(object, MOB_KOVELA_OKEY_RWD_FAST)"));
    EXPECT_THAT(calls,
                Contains("showRewardedAd(object, object, MOB_KOVELA_OKEY_RWD,MOB_KOVELA_OKEY_RWD_FAST_SHOW_BUTTON)"));
}

TEST_F(AdsMenu, CustomContentIsListedAndItsClicksReported) {
    StartDemo();
    PressAll({"Custom content", "Load"});
    EXPECT_THAT(Cells(), ElementsAre("Line item: DEMO_CONTENT-1", "Line item: DEMO_CONTENT-2"));
    Press("Line item: DEMO_CONTENT-2");
    EXPECT_THAT(TextOf("Json"), HasSubstr("Simit"));
    TypeInto("Address", "nowhere");
    PressAll({"Track", "Handle"});
    EXPECT_THAT(calls, Contains("trackClickedCustomContent(DEMO_CONTENT-2, nowhere)"));
    EXPECT_EQ(TextOf("Toast/Message"), "Failed to handle click: nowhere");
    PressAll({"ToItems", "ToLoader", "Back"});
    EXPECT_EQ(demo->sdk.LiveAds(), 0);
}

}    // namespace
}    // namespace tests
