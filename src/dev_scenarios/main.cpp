#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <memory>
#include <random>
#include <string>
#include <vector>

#include "app/program/ClientProgram.h"
#include "dev_scenarios/Camera.h"
#include "dev_scenarios/QuickGame.h"
#include "dev_scenarios/Scenarios.h"
#include "dev_scenarios/ads_demo/AdsDemoScene.h"
#include "dev_scenarios/harness/ScenarioRunner.h"
#include "dev_scenarios/register.h"
#include "dev_scenarios/samples/Samples.h"
#include "dev_scenarios/tester/GameTester.h"
#include "engine/base/clock.h"
#include "engine/base/format.h"
#include "engine/base/number_text.h"
#include "engine/base/text.h"
#include "engine/device/application.h"
#include "engine/device/device_settings.h"
#include "engine/frame.h"
#include "engine/input/script.h"
#include "engine/scene/view_file.h"
#include "engine/storage/files.h"
#include "engine/texts/texts.h"
#include "engine/ui/view_samples.h"
#include "standin/switches.h"

using namespace engine;
using Tessaro::Arguments, Tessaro::UsageError;

namespace {

constexpr const char* Usage =
    R"(./play [ADDRESS]        the client in a world of stand-ins (with --deployment: none), as if opened by a link
    --server HOST:PORT  of another game server, for one client: two need --deployment (standin/README.md)
    --secret TEXT       that it wants
    --seed NUMBER       the same one deals the same tiles; left out, each start has a new one
    --switch "TEXT"     something that happens in that world; any number of them (standin --help)
    --prestitial        the ads SDK has an ad to greet the player with
    --tester            three quick taps open a window with switches, and a way to feed it server messages
    --facebook ID       who signs in with Facebook, in place of the practice account (100001)
    --watch             the others play
    --auto COUNT        signs in and plays so many games by itself, without a window
    --state FILE        gets a line with the table after each message of the server
    --screenshot-every SECONDS    leaves pictures in build/screenshots while it plays by itself
./play --view NAME      one view with sample data, without a server; an unknown name lists them
./play --view AdsDemo   the ads engine's debug menu over the stand-in SDK
./play --scenario NAME  plays one, or all of a class, and tells you what to do; an unknown name lists them
    --unattended        without a window: a scripted hand does your part
./play --scenarios      all of them, unattended
    --screenshots FOLDER    gets a picture at every wait that lasts a second, or is for you
With the client or a view:
    --screenshot FILE   a picture (PNG), without a display; after the script, if there is one
    --language en       of its texts
    --device Dpi=200    another machine than this one; any number of them (src/engine/device/device_settings.h)
)";

struct Options {
    Tessaro::ClientOptions client;
    std::string view, screenshot;
    bool hasPrestitial = false;
    std::string scenario, screenshots;
    bool hasTester = false, playsAllScenarios = false, isUnattended = false;
    int games = 0;
    std::int64_t facebookId = 0;
    double screenshotEvery = 0;
    std::vector<std::string> device, switches;
    dev_scenarios::QuickGameOptions game;
};

standin::GameServerAddress ReadServer(const std::string& text) {
    const auto colon = text.rfind(':');
    int port = 0;
    if (colon != text.npos) TryParseNumber(text.substr(colon + 1), NumberStyle::Whole, port);
    if (port < 1 || port > 65535) throw UsageError("a server reads as 127.0.0.1:47100");
    return {.host = text.substr(0, colon), .port = port};
}

template <class Number> Number ReadPositive(const std::string& option, Arguments& arguments) {
    Number number = 0;
    if (!TryParseNumber(arguments.Value(), NumberStyle::Float, number) || !(number > 0))
        throw UsageError(option + " needs a number above 0");
    return number;
}

Options Read(Arguments& arguments) {
    Options options;
    standin::WorldOptions& world = options.game.world = {};
    world.game.seed = std::random_device()();
    options.game.signsIn = false;
    options.game.wish = dev_scenarios::Wish::None;
    std::string secret;
    while (!arguments.AtEnd()) {
        const std::string option = arguments.NextOption();
        if (option == "--view") options.view = arguments.Value();
        else if (option == "--screenshot") options.screenshot = arguments.Path();
        else if (option == "--scenario") options.scenario = arguments.Value();
        else if (option == "--scenarios") options.playsAllScenarios = options.isUnattended = true;
        else if (option == "--unattended") options.isUnattended = true;
        else if (option == "--screenshots") options.screenshots = arguments.Path();
        else if (option == "--tester") options.hasTester = true;
        else if (option == "--device") options.device.push_back(arguments.Value());
        else if (option == "--language") options.game.language = arguments.Value();
        else if (option == "--server") world.backend.gameServer = ReadServer(arguments.Value());
        else if (option == "--secret") secret = arguments.Value();
        else if (option == "--seed") world.game.seed = ReadPositive<std::int64_t>(option, arguments);
        else if (option == "--switch") options.switches.push_back(arguments.Value());
        else if (option == "--prestitial") options.hasPrestitial = true;
        else if (option == "--facebook") options.facebookId = ReadPositive<std::int64_t>(option, arguments);
        else if (option == "--watch") options.game.wish = dev_scenarios::Wish::Watch;
        else if (option == "--auto") options.games = ReadPositive<int>(option, arguments);
        else if (option == "--state") options.game.stateFile = arguments.Path();
        else if (option == "--screenshot-every") options.screenshotEvery = ReadPositive<double>(option, arguments);
        else options.client.Read(option, arguments);
    }
    world.backend.gameServer.secret = world.game.secret = secret;
    options.game.hasOwnWorld = options.client.deployment.empty();
    if (!options.game.hasOwnWorld && (world.backend.gameServer.port || !options.switches.empty()))
        throw UsageError("--server and --switch need the stand-ins, which --deployment leaves out");
    if (options.games && !options.view.empty()) throw UsageError("--auto needs a table, not a view");
    if (!options.screenshots.empty() && !options.isUnattended)
        throw UsageError("--screenshots goes with --scenarios or --unattended");
    if (options.isUnattended && !options.playsAllScenarios && options.scenario.empty())
        throw UsageError("--unattended goes with --scenario");
    const bool isScenario = options.playsAllScenarios || !options.scenario.empty();
    if (isScenario &&
        (options.hasTester || !options.device.empty() || !options.switches.empty() || !options.client.script.empty()))
        throw UsageError("--device, --tester, --switch and --script go with the client or a view, not with scenarios");
    return options;
}

// Simulated time works only if all servers run in this process.
void TakeClockIfAlone(const Options& options) {
    if (options.game.hasOwnWorld && !options.game.world.backend.gameServer.port) engine::clock.TakeInHand();
}

std::unique_ptr<dev_scenarios::QuickGame> StartGame(const Options& options) {
    dev_scenarios::QuickGameOptions gameOptions = options.game;
    if (const std::string profile = files::DataDirectory(); !profile.empty())
        gameOptions.world.bookFile = profile + "/standin-accounts.json";
    auto game = std::make_unique<dev_scenarios::QuickGame>(gameOptions);
    if (options.facebookId) {
        game->Facebook().account = {options.facebookId, "Ada", "Yıldız"};
        game->Facebook().friends.clear();
    }
    for (const std::string& line : options.switches) standin::ThrowSwitch(game->World(), line);
    game->Ads().script.hasPrestitial = options.hasPrestitial;
    if (options.hasTester) Tessaro::Engine::Common::Tester::GameTester::Create(game->Client().Locator());
    return game;
}

constexpr const char* AdsDemoView = "AdsDemo";    // the one view that keeps something: its settings

// Opens a view by itself and returns null, or else starts the client.
std::unique_ptr<dev_scenarios::QuickGame> Open(const Options& options) {
    for (const std::string& setting : options.device) SetDeviceValue(setting);
    if (options.view.empty()) return StartGame(options);
    LoadView("Backdrop");
    if (options.view == AdsDemoView) dev_scenarios::AdsDemoScene::Open();
    else viewSamples.Open(options.view);
    return nullptr;
}

void SaveScreenshot(const Options& options) {
    TakeClockIfAlone(options);
    const dev_scenarios::Camera camera(options.client.width, options.client.height);
    const auto game = Open(options);
    const auto step = [&](double seconds) { game ? game->Step(seconds) : StepFrame(seconds); };
    const auto rest = [&] {
        for (int i = 0; i < 20; ++i) step(0.1);
    };
    rest();
    if (!options.client.script.empty()) {
        InputScript script(options.client.script);
        while (script.Step()) step(0.02);
        rest();
    }
    camera.Take(options.screenshot);
}

void PlayAlone(const Options& options) {
    TakeClockIfAlone(options);
    const dev_scenarios::Camera camera(options.client.width, options.client.height);
    const auto game = Open(options);
    int pictures = 0;
    const auto takePicture = [&] {
        if (options.screenshotEvery <= 0 || engine::clock.UnscaledTime() < pictures * options.screenshotEvery) return;
        std::filesystem::create_directories("build/screenshots");
        camera.Take(Format("build/screenshots/{0:D4}.png", ++pictures));
    };
    game->SignIn();
    for (const std::string& result : game->Play(options.games, takePicture)) std::printf("%s\n", result.c_str());
    application.End();
}

void OpenWindow(const Options& options) {
    try {
        OpenClientWindow(options.client);
    } catch (const std::runtime_error& error) {
        throw std::runtime_error(error.what() +
                                 std::string("; ./play --auto 1 needs none: it plays a game and tells how it went"));
    }
}

void Run(const Options& options) {
    if (options.view.empty()) Tessaro::ShowFailureInBox();
    if ((options.view.empty() || options.view == AdsDemoView) && !UseOwnProfile(options.client, "okey_dev")) return;
    OpenWindow(options);
    const auto game = Open(options);
    RunClientWindow(options.client);
}

bool PlayAllScenarios(const Options& options) {
    std::vector<std::string> handedOn;
    if (!options.screenshots.empty()) handedOn = {"--screenshots", options.screenshots};
    if (const Tessaro::ClientOptions& client = options.client; client.width)
        handedOn.insert(handedOn.end(), {"--size", Format("{0}x{1}", client.width, client.height)});
    const std::string self = std::filesystem::canonical("/proc/self/exe");
    return dev_scenarios::PlayScenariosApart(dev_scenarios::AllScenarios(), self, handedOn, std::cout);
}

bool PlayScenario(const Options& options) {
    const dev_scenarios::ScenarioList all = dev_scenarios::AllScenarios(), named = all.Called(options.scenario);
    if (named.Classes().empty()) throw UsageError(all.Names() + "None of these is called " + options.scenario + ".");
    if (options.isUnattended) {
        dev_scenarios::ScriptedStage stage({options.client.width, options.client.height}, options.screenshots);
        return dev_scenarios::PlayScenarios(named, stage, std::cout);
    }
    OpenWindow(options);
    dev_scenarios::WindowStage stage;
    return dev_scenarios::PlayScenarios(named, stage, std::cout);
}

void PrepareForNoWindow() {
    ::setenv("SDL_AUDIODRIVER", "dummy", false);
    ::setenv("SDL_NO_SIGNAL_HANDLERS", "1", true);    // SDL would turn Ctrl-C into an event, which only a window reads
}

bool RunForDevelopers(Arguments& arguments) {
    const Options options = Read(arguments);
    PrepareClient(options.client);
    if (!options.game.language.empty()) texts.SetLanguage(options.game.language);
    dev_scenarios::RegisterDeveloperViews(components);
    Tessaro::AddSamples(viewSamples);
    SetViewFolders({"assets/views", "src/dev_scenarios/views"});
    if (options.isUnattended || options.games || !options.screenshot.empty()) PrepareForNoWindow();

    if (!options.view.empty() && options.view != AdsDemoView && !HasView(options.view))
        throw UsageError(Join(AllViews(), "\n") + "\nNone of these is called " + options.view + ".");

    if (options.playsAllScenarios) return PlayAllScenarios(options);
    if (!options.scenario.empty()) return PlayScenario(options);
    if (options.games) PlayAlone(options);
    else if (!options.screenshot.empty()) SaveScreenshot(options);
    else Run(options);
    return true;
}

}    // namespace

int main(int count, char** words) {
    bool hasPassed = true;
    const auto run = [&](Arguments& arguments) { hasPassed = RunForDevelopers(arguments); };
    const int exitCode = Tessaro::RunMain(count, words, Usage, run);
    return hasPassed ? exitCode : EXIT_FAILURE;
}
