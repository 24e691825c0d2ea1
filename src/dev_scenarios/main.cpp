#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "app/startup/Views.h"
#include "dev_scenarios/QuickGame.h"
#include "dev_scenarios/samples/Samples.h"
#include "engine/base/clock.h"
#include "engine/base/format.h"
#include "engine/base/number_text.h"
#include "engine/device/application.h"
#include "engine/device/device.h"
#include "engine/device/device_settings.h"
#include "engine/device/phone.h"
#include "engine/frame.h"
#include "engine/input/script.h"
#include "engine/render/surface.h"
#include "engine/render/texture.h"
#include "engine/scene/scenes.h"
#include "engine/scene/view_file.h"
#include "engine/storage/files.h"
#include "engine/texts/texts.h"
#include "engine/ui/view_samples.h"

using namespace engine;

namespace {

constexpr const char* Help =
    R"(./play [ADDRESS]        a table with three computer players; the client as if opened by a link to ADDRESS
    --server HOST:PORT  of another game server
    --secret TEXT       that it wants
    --watch             the others play
    --auto COUNT        plays so many games by itself, without a window
    --state FILE        gets a line with the table after each message of the server
    --screenshot-every SECONDS    leaves pictures in build/screenshots while it plays by itself
./play --view NAME      one view with sample data, without a server
With either:
    --screenshot FILE   a picture (PNG), without a display
    --size 2400x1080    of the window or the picture
    --language en       of its texts
    --device Dpi=200    another machine than this one; any number of them (src/engine/device/device_settings.h)
    --script FILE       does what the file says, before the picture is taken (src/engine/input/script.h)
)";

struct Options {
    std::string address, view, screenshot, script;
    int width = 0, height = 0, games = 0;
    double screenshotEvery = 0;
    std::vector<std::string> device;
    dev_scenarios::QuickGameOptions game;
};

struct UsageError : std::invalid_argument {
    using std::invalid_argument::invalid_argument;
};

dev_scenarios::GameServerAccess ReadServer(const std::string& text) {
    const auto colon = text.rfind(':');
    int port = 0;
    if (colon != text.npos) TryParseNumber(text.substr(colon + 1), NumberStyle::Whole, port);
    if (port < 1 || port > 65535) throw UsageError("a server reads as 127.0.0.1:47100");
    return {.host = text.substr(0, colon), .port = port};
}

Options Read(const std::vector<std::string>& arguments) {
    Options options;
    std::string secret;
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string& option = arguments[i];
        const auto value = [&]() -> const std::string& {
            if (i + 1 == arguments.size()) throw UsageError(option + " needs a value");
            return arguments[++i];
        };
        const auto positive = [&](auto number) {
            if (!TryParseNumber(value(), NumberStyle::Float, number) || !(number > 0))
                throw UsageError(option + " needs a number above 0");
            return number;
        };
        if (option == "--view") options.view = value();
        else if (option == "--screenshot") options.screenshot = value();
        else if (option == "--script") options.script = value();
        else if (option == "--device") options.device.push_back(value());
        else if (option == "--language") texts.SetLanguage(options.game.language = value());
        else if (option == "--server") options.game.server = ReadServer(value());
        else if (option == "--secret") secret = value();
        else if (option == "--watch") options.game.wish = dev_scenarios::Wish::Watch;
        else if (option == "--auto") options.games = positive(0);
        else if (option == "--state") options.game.stateFile = value();
        else if (option == "--screenshot-every") options.screenshotEvery = positive(0.);
        else if (option == "--size") {
            char end;
            if (std::sscanf(value().c_str(), "%dx%d%c", &options.width, &options.height, &end) != 2 ||
                std::min(options.width, options.height) < 1 ||
                std::max(options.width, options.height) > Texture::LargestSide)
                throw UsageError("a size reads as 1920x1080");
        } else if (option.starts_with("-") || !options.address.empty()) throw UsageError("unknown: " + option);
        else options.address = option;
    }
    if (options.game.server) options.game.server->secret = secret;
    if (options.games && !options.view.empty()) throw UsageError("--auto needs a table, not a view");
    return options;
}

// A view alone, or else a table.
std::unique_ptr<dev_scenarios::QuickGame> Open(const Options& options) {
    for (const std::string& setting : options.device) SetDeviceValue(setting);
    if (options.view.empty()) return std::make_unique<dev_scenarios::QuickGame>(options.game);
    LoadView("Backdrop");
    viewSamples.Open(options.view);
    return nullptr;
}

// Pictures of what a screen of that size shows. Between them nothing is drawn, which is much quicker.
class Camera {
public:
    explicit Camera(const Options& options)
        : _width(options.width ? options.width : 1920), _height(options.height ? options.height : 1080) {
        OpenPicture(_width, _height);    // tells everybody the size
        CloseSurface();
    }
    void Take(const std::string& file) const {
        OpenPicture(_width, _height);
        StepFrame(0);
        SavePng(file);
        CloseSurface();
    }

private:
    const int _width, _height;
};

void SaveScreenshot(const Options& options) {
    engine::clock.TakeInHand();
    const Camera camera(options);
    const auto game = Open(options);
    const auto step = [&](double seconds) { game ? game->Step(seconds) : StepFrame(seconds); };
    const auto rest = [&] {
        for (int i = 0; i < 20; ++i) step(0.1);
    };    // what moves comes to rest
    rest();
    if (!options.script.empty()) {
        InputScript script(options.script);
        while (script.Step()) step(0.02);
        rest();
    }
    camera.Take(options.screenshot);
}

void PlayAlone(const Options& options) {
    if (!options.game.server) engine::clock.TakeInHand();    // another server's time can't be made to pass
    const Camera camera(options);
    const auto game = Open(options);
    int pictures = 0;
    const auto takePicture = [&] {
        if (options.screenshotEvery <= 0 || engine::clock.UnscaledTime() < pictures * options.screenshotEvery) return;
        std::filesystem::create_directories("build/screenshots");
        camera.Take(Format("build/screenshots/{0:D4}.png", ++pictures));
    };
    for (const std::string& result : game->Play(options.games, takePicture)) std::printf("%s\n", result.c_str());
}

void Run(const Options& options) {
    device.productName = "Okey";
    device.multiTouch = false;
    application.launchAddress = options.address;
    OpenWindow("Okey", options.width ? options.width : 1280, options.height ? options.height : 720);
    const auto game = Open(options);
    std::optional<InputScript> script;
    if (!options.script.empty()) script.emplace(options.script);
    RunWindow([&] {
        if (script && !script->Step()) script.reset();
    });
    application.End();
}

}    // namespace

int main(int count, char** arguments) try {
    const std::vector<std::string> given(arguments + 1, arguments + count);
    if (given == std::vector<std::string>{"--help"}) return std::fputs(Help, stdout), 0;
    const Options options = Read(given);
    const bool hasWindow = options.screenshot.empty() && !options.games;
    if (!hasWindow) {
        ::setenv("SDL_AUDIODRIVER", "dummy", false);
        ::setenv("SDL_NO_SIGNAL_HANDLERS", "1", true);    // they turn Ctrl-C into an event, which only a window reads
    } else if (options.view.empty()) {
        files::SetDataDirectory(files::UserDirectory("okey"));
    }
    RegisterPhoneClasses();
    RegisterViews();
    Tessaro::AddSamples(viewSamples);
    SetViewFolders({"assets/views", "src/dev_scenarios/views"});
    if (options.games) PlayAlone(options);
    else if (hasWindow) Run(options);
    else SaveScreenshot(options);
    scenes.Clear();
    CloseSurface();
} catch (const UsageError& error) {
    std::fprintf(stderr, "%s\n%s", error.what(), Help);
    return 2;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
