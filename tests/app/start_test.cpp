#include <SDL.h>

#include "analytics/game/DummyMarketingServices.h"
#include "analytics/game/IAppsFlyerTrackService.h"
#include "analytics/game/ISumoLogicService.h"
#include "app/program/ClientProgram.h"
#include "app/startup/MainScene.h"
#include "engine/base/console.h"
#include "engine/device/application.h"
#include "engine/device/crash_note.h"
#include "engine/device/local_notifications.h"
#include "engine/scene/messages.h"
#include "engine/ui/text.h"
#include "lobby/deep_links/IDeepLinkService.h"
#include "server_link/models/BuildInfo.h"
#include "shell/contexts/IMainStarter.h"
#include "tests/app/client_fixture.h"

namespace tests {
namespace {

using enum ContextInitializerType;

struct Funnel : ISumoLogicService {
    std::string& events;
    explicit Funnel(std::string& events) : events(events) {}
    void OnAppStarted(engine::DateTime, bool isFirstInstall) override {
        events += isFirstInstall ? "first|" : "again|";
    }
    void OnInteractive() override {}
    void OnLoginStart(const std::string&) override {}
    void OnVendorLogin(const std::string&, const std::string&) override {}
    void OnWebLogin() override {}
    void OnWebLoginFail(const std::string&) override {}
    void OnGameServerLogin(const std::string&) override {}
    void OnMainView() override {}
    void OnSuccessfulLogin() override {}
    void OnSocketError(const std::string&, const std::string&) override {}
};

// A main function. `end` is called in the frame in which home becomes the table.
[[noreturn]] void RunUntilTable(const std::string& profile, void (*end)()) {
    char* words[] = {nullptr};
    std::exit(RunMain(1, words, "", [&](Arguments&) {
        engine::clock.TakeInHand();
        ClientOptions options;
        options.profile = profile;
        PrepareClient(options);
        dev_scenarios::QuickGameOptions gameOptions;
        gameOptions.hasAds = false;    // the practice SDKs print lines
        dev_scenarios::QuickGame game(gameOptions);
        while (!game.Client().Table()) engine::StepFrame(0.02);
        end();
    }));
}

// Each EXPECT_EXIT runs this test again in a process that never removes its folder, so that lies inside the first one.
TEST(ClientProgramDeathTest, EndsInAnyFrameWithoutACrash) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const TemporaryDirectory profile;
    const std::string usual = std::filesystem::temp_directory_path();
    ::setenv("TMPDIR", profile.Path().c_str(), true);
    const auto endDisplay = [] { std::exit(1); };    // as Xlib does when it loses the display
    const auto closeWindow = [] {};
    EXPECT_EXIT(RunUntilTable(profile.Path(), endDisplay), testing::ExitedWithCode(1), "^$");
    EXPECT_EXIT(RunUntilTable(profile.Path(), closeWindow), testing::ExitedWithCode(0), "^$");
    ::setenv("TMPDIR", usual.c_str(), true);
}

TEST(ClientProgramDeathTest, TheLogTellsHowThisRunAndTheLastOneEnded) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const TemporaryDirectory own;
    ::setenv("PROFILE", own.Path().c_str(), false);    // the programs that end get here, too
    engine::clock.SetZone("Europe/Istanbul");
    const std::string profile = std::getenv("PROFILE");
    const auto crash = [] {
        Logger::Info("the last word");
        ::raise(SIGABRT);
    };
    const auto fail = [] { throw std::runtime_error("the tiles are gone"); };
    EXPECT_EXIT(RunUntilTable(profile, crash), testing::KilledBySignal(SIGABRT), "^$");
    for (const std::string& file : engine::files::ListFiles(profile))
        if (file.ends_with(".log")) engine::files::DeleteFile(file);    // the next one has the same name
    EXPECT_EXIT(RunUntilTable(profile, fail), testing::ExitedWithCode(1), "^the tiles are gone\n$");
    ::unsetenv("PROFILE");
    engine::clock.SetZone("");

    std::string log;
    for (const std::string& file : engine::files::ListFiles(profile))
        if (file.ends_with(".log")) log += engine::files::ReadText(file);
    const std::string build = BuildInfo::VersionAndNumber() + ' ' + engine::BuildId();
    const std::vector<std::string> texts{"System: Linux",
                                         "\nBuild: " + build + '\n',
                                         "\nTimes: UTC. At 20260101 12:00 the player's clock showed 20260101 15:00\n",
                                         "| INFO | the last word\n",
                                         ", build " + build + ": SIGABRT\n",
                                         "\ntest_app 0x",
                                         "std.runtime_error: the tiles are gone\ntest_app 0x"};
    for (const std::string& text : texts) EXPECT_NE(log.find(text), log.npos) << text;
}

TEST_F(ClientTest, OpensTheLoginOnceThePlayerAnsweredAboutNotifications) {
    pushNotifications->status = NotificationPermissionStatus::NotDetermined;
    StartAtLogin();
    const auto& user = *Get<UserModel>();
    EXPECT_EQ(user.CurrentContext, ContextType());
    ASSERT_TRUE(pushNotifications->answer);
    pushNotifications->answer(false);
    EXPECT_EQ(user.CurrentContext, ContextType::Login);
    EXPECT_EQ(user.PrevContext, ContextType::Login);
}

TEST_F(ClientTest, KnowsTheFirstStartAndSetsTheFrameRateASecondLater) {
    Replace<ISumoLogicService>(std::make_shared<Funnel>(events));
    for (const char* expected : {"first|", "again|"}) {
        engine::frameRate = {};
        StartAtLogin();
        EXPECT_EQ(TakeEvents(), expected);
        Wait(0.9);
        EXPECT_EQ(engine::frameRate.target, -1);
        Wait(0.2);
        EXPECT_EQ(engine::frameRate.target, 60);
        EXPECT_EQ(engine::frameRate.verticalSyncs, 0);
        engine::scenes.Clear();
    }
}

TEST_F(ClientTest, KeepsTheScreenAwakeOnlyWhileItIsSeen) {
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0);
    SDL_EnableScreenSaver();
    StartAtLogin();
    EXPECT_FALSE(SDL_IsScreenSaverEnabled());
    for (const bool isMinimised : {true, false}) {
        engine::application.SetPaused(isMinimised);
        EXPECT_EQ(SDL_IsScreenSaverEnabled(), isMinimised);
    }
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

TEST_F(ClientTest, SaysWhyItFailsToStart) {
    std::string console;
    const engine::Subscription onLine =
        engine::console.Written.Subscribe([&](const engine::ConsoleLine& line) { console += line.text; });
    const auto failing = [](MasterServiceLocator&) { throw std::runtime_error("the disk is full"); };
    EXPECT_THAT([&] { StartClient(failing); }, testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("full")));
    EXPECT_THAT(console, testing::HasSubstr("the disk is full"));
}

TEST_F(ClientTest, LeadsThroughItsThreeContexts) {
    StartAtLogin();
    const engine::Subscription onLine =
        engine::console.Written.Subscribe([](const engine::ConsoleLine& line) { ADD_FAILURE() << line.text; });
    for (const auto type : {Menu, Game, Menu, Login}) {
        Switch(type);
        Wait(3);
        EXPECT_EQ(Get<UserModel>()->CurrentContext, static_cast<ContextType>(type));
        EXPECT_EQ(Get<ITransitionController>()->GetState(), ITransitionController::State::Closed);
    }
}

TEST_F(ClientTest, TheMenuSaysThatTheConnectionIsSlow) {
    StartAtLogin();
    Switch(Menu);
    Wait(3);
    Get<UserModel>()->IsTakenOver = true;    // the server is silent to this device, not slow
    remoteLayer->RaiseSlowConnection();
    Wait(1);
    EXPECT_FALSE(Find("Toast/Text"));
    Get<UserModel>()->IsTakenOver = false;
    remoteLayer->RaiseSlowConnection();
    Wait(1);
    EXPECT_EQ(TextOf("Toast/Text"), "Bağlantın yavaş");
}

TEST_F(ClientTest, HandsOnTheAddressItWasOpenedWithAndTheNotification) {
    struct Links : IDeepLinkService {
        std::vector<std::string> urls;
        void SetDeeplink(const std::string& url) override { urls.push_back(url); }
    };
    const auto deepLinks = std::make_shared<Links>();
    Replace<IDeepLinkService>(deepLinks);
    engine::application.launchAddress = "okey://table";
    engine::localNotifications.lastTappedData = "okey://gift";
    StartAtLogin();
    EXPECT_EQ(deepLinks->urls, (std::vector<std::string>{"okey://table", "okey://gift"}));
    engine::application.launchAddress.clear();
    engine::localNotifications.lastTappedData.clear();
}

TEST_F(ClientTest, TheFirstStatusOfTheOfferWallDecides) {
    StartAtLogin();
    tapJoy->OnTapJoyServiceStatus.Raise(false);
    tapJoy->OnTapJoyServiceStatus.Raise(true);
    EXPECT_FALSE(Find("MainScene/OfferWall") || tapJoy->isObjectCreated);

    Restart();
    tapJoy->OnTapJoyServiceStatus.Raise(true);
    EXPECT_TRUE(Find("MainScene/OfferWall") && tapJoy->isObjectCreated && tapJoy->isObjectInitialized);
}

TEST_F(ClientTest, ForwardsWhatTheAttributionServiceCallsBack) {
    struct Attribution : DummyMarketingService {
        std::string calls;
        void Init(bool) override {}
        void onInviteLinkGenerated(const std::string& link) override { calls += "link " + link + "|"; }
        void onInviteLinkGeneratedFailure(const std::string& error) override { calls += "no link " + error + "|"; }
        void onOpenStoreLinkGenerated(const std::string& link) override { calls += "store " + link + "|"; }
        void onConversionDataSuccess(const std::string& data) override { calls += "conversion " + data + "|"; }
        void onConversionDataFail(const std::string& error) override { calls += "no conversion " + error + "|"; }
        void onAppOpenAttribution(const std::string& data) override { calls += "open " + data + "|"; }
        void onAppOpenAttributionFailure(const std::string& error) override { calls += "no open " + error + "|"; }
    };
    const auto attribution = std::make_shared<Attribution>();
    Replace<IAppsFlyerTrackService>(attribution);
    StartAtLogin();
    Wait(0.02);    // the answers to the start have come
    const auto log = fakes::LogLines::Listen();
    const std::string node = Get<IMainStarter>()->Behaviour().GetNode().Name();
    for (const char* callback :
         {"onInviteLinkGenerated", "onInviteLinkGeneratedFailure", "onOpenStoreLinkGenerated",
          "onConversionDataSuccess", "onConversionDataFail", "onAppOpenAttribution", "onAppOpenAttributionFailure"})
        engine::SendNodeMessage(node, callback, "x");
    Wait(0.02);
    EXPECT_EQ(attribution->calls, "link x|no link x|store x|conversion x|no conversion x|open x|no open x|");
    EXPECT_EQ(log->lines.front(), "Info: [MainStarter]::[onInviteLinkGenerated]; link: x");
}

}    // namespace
}    // namespace tests
