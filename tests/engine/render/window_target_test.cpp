#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/frame.h"
#include "engine/render/sprite_renderer.h"
#include "engine/render/surface.h"
#include "engine/scene/scenes.h"

namespace engine {
namespace {

class PlainWindow : public testing::Test {
protected:
    PlainWindow() {
        OpenWindow("Test", 640, 360);
        for (Uint32 id = 1; !_window; ++id) _window = SDL_GetWindowFromID(id);
        PumpWindowEvents();    // that it opened
    }
    ~PlainWindow() override {
        scenes.Clear();
        CloseSurface();
    }

    // Pixels of the window that are not those of the frame.
    int WrongOnes() {
        const SDL_Surface* shown = SDL_GetWindowSurface(_window);
        const auto frame = ReadFrame();
        EXPECT_EQ(shown->w, frame->Width());
        int wrong = 0;
        for (int y = 0; y < shown->h; ++y)
            for (int x = 0; x < shown->w; ++x) {
                Uint8 red, green, blue;
                SDL_GetRGB(
                    reinterpret_cast<const Uint32*>(static_cast<const char*>(shown->pixels) + y * shown->pitch)[x],
                    shown->format, &red, &green, &blue);
                wrong += Color::FromBytes(red, green, blue, 255) != frame->Pixel(x, shown->h - 1 - y);
            }
        return wrong;
    }
    void ShowFrame() {
        PumpWindowEvents();
        StepFrame(0.01);
        Present();
    }
    void Spoil() { SDL_FillRect(SDL_GetWindowSurface(_window), nullptr, 0x808080); }
    void Tell(SDL_WindowEventID what) {
        SDL_Event event{};
        event.type = SDL_WINDOWEVENT;
        event.window.windowID = SDL_GetWindowID(_window);
        event.window.event = static_cast<Uint8>(what);
        SDL_PushEvent(&event);
    }

    SDL_Window* _window = nullptr;
};

TEST_F(PlainWindow, GetsWhatHasChangedAndAllOfItWhenItWasSpoiled) {
    Node& node = *Node::Make("Dot");
    node.Add<SpriteRenderer>()->SetSprite(Sprite::Whole(Texture::Blank(20, 20, {1, 0, 0, 1})));
    ShowFrame();
    EXPECT_EQ(WrongOnes(), 0);
    node.SetPosition({1, 0.5f});
    ShowFrame();
    EXPECT_EQ(WrongOnes(), 0);

    Spoil();
    ShowFrame();
    const int all = 640 * 360;
    EXPECT_EQ(WrongOnes(), all);    // nothing has changed, so nothing is sent
    node.SetPosition({0, 0});
    ShowFrame();
    EXPECT_LT(WrongOnes(), all);
    EXPECT_GT(WrongOnes(), all * 9 / 10);
    Tell(SDL_WINDOWEVENT_EXPOSED);
    ShowFrame();
    EXPECT_EQ(WrongOnes(), 0);

    SDL_SetWindowSize(_window, 700, 400);
    ShowFrame();
    EXPECT_EQ(WrongOnes(), 0);
}

}    // namespace
}    // namespace engine
