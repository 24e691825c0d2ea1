#include <SDL.h>
#include <SDL_image.h>

#include <cstdlib>
#include <string>

#include "app/startup/Views.h"
#include "dev_scenarios/QuickGame.h"
#include "engine/device/phone.h"
#include "engine/frame.h"
#include "engine/render/surface.h"
#include "engine/scene/view_file.h"
#include "tests/benchmarks/figure.h"

namespace {

constexpr int Width = 1280, Height = 720;

void HideFromTheDesktop() {
    ::setenv("SDL_VIDEODRIVER", "dummy", true);
    ::setenv("SDL_AUDIODRIVER", "dummy", true);
}

// As in ./play.
void ShowFirstFrame() {
    HideFromTheDesktop();
    engine::RegisterPhoneClasses();
    RegisterViews();
    engine::OpenWindow("Okey", Width, Height);
    engine::SetViewFolders({"assets/views", "src/dev_scenarios/views"});
    dev_scenarios::QuickGameOptions options;
    options.signsIn = false;
    static const dev_scenarios::QuickGame game(options);    // static: to destroy it is no part of the start
    engine::StepFrame(0);
    engine::Present();
}

// A window with the same pictures, each in the size it is shown in.
void ShowPictures() {
    HideFromTheDesktop();
    SDL_Init(SDL_INIT_VIDEO);
    SDL_Window* window = SDL_CreateWindow("Okey", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, Width, Height, 0);
    SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, 0);
    struct Picture {
        const char* name;
        int width, height;
    };
    const Picture pictures[] = {
        {"ui/background", Width, Height},
        {"ui/shadow", 675, 337},
        {"ui/popup_frame", 640, 300},
        {"ui/button_primary", 186, 61},
        {"ui/button_secondary", 186, 61},
        {"icons/seat", 29, 29},
        {"icons/eye", 29, 29},
    };
    for (const Picture& picture : pictures) {
        SDL_RWops* file = SDL_RWFromFile(("assets/art/" + std::string(picture.name) + ".svg").c_str(), "rb");
        SDL_Surface* surface = IMG_LoadSizedSVG_RW(file, picture.width, picture.height);
        SDL_Texture* texture = SDL_CreateTextureFromSurface(renderer, surface);
        const SDL_Rect place{0, 0, picture.width, picture.height};
        SDL_RenderCopy(renderer, texture, nullptr, &place);
    }
    SDL_RenderPresent(renderer);
}

const benchmarks::Figure figure("start-to-first-frame", 2, ShowFirstFrame, ShowPictures);

}    // namespace
