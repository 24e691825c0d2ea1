#include <cstdio>
#include <cstdlib>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/base/clock.h"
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
#include "shell/startup/MainScene.h"
#include "shell/startup/Views.h"
#include "standin/doorway.h"
#include "standin/game_services.h"

using namespace engine;

namespace {

constexpr const char* Help = R"(./play [ADDRESS]        the client, as if opened by a link to ADDRESS
./play --view NAME      one view with sample data, without a server
    --screenshot FILE   as a picture (PNG), without a display
    --size 2400x1080    of the window or the picture
    --language en       of its texts
    --device Dpi=200    another machine than this one; any number of them (src/engine/device/device_settings.h)
--script FILE           does what the file says, before the picture is taken (src/engine/input/script.h)
)";

struct Options {
    std::string address, view, screenshot, script;
    int width = 0, height = 0;
    std::vector<std::string> device;
};

struct UsageError : std::invalid_argument { using std::invalid_argument::invalid_argument; };

Options Read(const std::vector<std::string>& arguments) {
    Options options;
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string& option = arguments[i];
        const auto value = [&]() -> const std::string& {
            if (i + 1 == arguments.size()) throw UsageError(option + " needs a value");
            return arguments[++i];
        };
        if (option == "--view") options.view = value();
        else if (option == "--screenshot") options.screenshot = value();
        else if (option == "--script") options.script = value();
        else if (option == "--device") options.device.push_back(value());
        else if (option == "--language") texts.SetLanguage(value());
        else if (option == "--size") {
            char end;
            if (std::sscanf(value().c_str(), "%dx%d%c", &options.width, &options.height, &end) != 2 || options.width < 1 || options.height < 1 ||
                options.width > Texture::LargestSide || options.height > Texture::LargestSide)
                throw UsageError("a size reads as 1920x1080");
        } else if (option.starts_with("-") || !options.address.empty()) throw UsageError("unknown: " + option);
        else options.address = option;
    }
    return options;
}

// The view alone, or else the client.
void Open(const Options& options) {
    for (const std::string& setting : options.device) SetDeviceValue(setting);
    SetViewFolders({"assets/views", "tests/views"});
    if (options.view.empty()) {
        Tessaro::LoadMainScene([](Tessaro::MasterServiceLocator& masterLocator) {
            standin::RegisterGameServices(masterLocator);
            standin::OpenDoorway(masterLocator);
        });
    } else {
        LoadView("Backdrop");
        viewSamples.Open(options.view);
    }
}

void SaveScreenshot(const Options& options) {
    ::setenv("SDL_AUDIODRIVER", "dummy", false);
    engine::clock.TakeInHand();
    OpenPicture(options.width ? options.width : 1920, options.height ? options.height : 1080);
    Open(options);
    const auto rest = [] { for (int i = 0; i < 20; ++i) StepFrame(0.1); };    // what moves comes to rest
    rest();
    if (!options.script.empty()) {
        InputScript script(options.script);
        while (script.Step()) StepFrame(0.02);
        rest();
    }
    SavePng(options.screenshot);
}

void Run(const Options& options) {
    device.productName = "Okey";
    device.multiTouch = false;
    application.launchAddress = options.address;
    OpenWindow("Okey", options.width ? options.width : 1280, options.height ? options.height : 720);
    Open(options);
    std::optional<InputScript> script;
    if (!options.script.empty()) script.emplace(options.script);
    RunWindow([&] { if (script && !script->Step()) script.reset(); });
    application.End();
}

}  // namespace

int main(int count, char** arguments) try {
    const std::vector<std::string> given(arguments + 1, arguments + count);
    if (given == std::vector<std::string>{"--help"}) return std::fputs(Help, stdout), 0;
    const Options options = Read(given);
    if (options.view.empty() && options.screenshot.empty()) files::SetDataDirectory(files::UserDirectory("okey"));
    RegisterPhoneClasses();
    RegisterViews();
    if (options.screenshot.empty()) Run(options);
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
