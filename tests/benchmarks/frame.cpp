#include <SDL.h>
#include <SDL_image.h>

#include <memory>
#include <string>
#include <vector>

#include "engine/frame.h"
#include "engine/motion/tween.h"
#include "engine/render/camera.h"
#include "engine/render/sprite_renderer.h"
#include "engine/scene/scenes.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "tests/benchmarks/figure.h"

namespace {

using namespace engine;

constexpr int Tiles = 110, Texts = 60, Pictures = 60, Tweens = 20, Routines = 5;
constexpr Vec2 Screen{1920, 1080};

std::string TileName(int number) {
    const char* const colors[]{"red", "blue", "black", "yellow"};
    const int value = number % 13 + 1;
    return std::string("tiles/") + colors[number % 4] + (value < 10 ? "_0" : "_") + std::to_string(value);
}

// Where the n-th thing of a kind stands, in pixels.
Vec2 PlaceOf(int number) { return {80.f + number % 15 * 120, 100.f + number / 15 * 110}; }

Routine CountUp(Text& text) {
    for (int frames = 0;; frames = (frames + 1) % 1000) {
        text.SetText(std::to_string(frames));
        co_await NextFrame();
    }
}

// A table in the middle of a game. What moves goes on for ever.
void MakeTable() {
    camera.FitScreen(Screen);
    for (int i = 0; i < Tiles; ++i) {
        Node& node = *Node::Make("Tile");
        node.SetPosition(camera.ToWorld(PlaceOf(i)));
        node.SetLocalScale({0.588f, 0.588f});
        auto* tile = node.Add<SpriteRenderer>();
        tile->SetSprite(GetSprite(TileName(i)));
        tile->SetLayer(Layer::Tile);
        if (i < Tweens) MoveTo(node, node.Position() + Vec3(1, 0.5f), 0.7f).Loops(Motion::Endless, LoopKind::BackAndForth).Start();
    }
    Node& screen = *Node::Make("Screen");
    screen.Add<Canvas>();
    const auto add = [&](int number) -> Node& {
        Node& node = *Node::Make("Part", &screen);
        Rectangle::Of(node).SetAnchoredPosition((PlaceOf(number) - Screen * 0.5f) * (1 / 1.5f));
        return node;
    };
    for (int i = 0; i < Pictures; ++i) add(i).Add<Image>()->SetSprite(GetSprite("icons/chip"));
    for (int i = 0; i < Texts; ++i) {
        auto* text = add(i).Add<Text>();
        text->SetText("Kaptan Rıfat " + std::to_string(i));
        if (i < Routines) text->StartRoutine(CountUp(*text));
    }
}

void Measure(benchmark::State& state) {
    const Vec3 place = scenes.Find("Tile")->Position();
    const std::string text = scenes.First<Text>()->GetText();
    for (int i = 0; i < 10; ++i) StepFrame(1. / 60);
    if (scenes.Find("Tile")->Position() == place || scenes.First<Text>()->GetText() == text) state.SkipWithError("the table stands still");
    for (auto _ : state) StepFrame(1. / 60);
    scenes.Clear();
}

void Table(benchmark::State& state) {
    MakeTable();
    Measure(state);
}

void TableWithIdleNodes(benchmark::State& state) {
    MakeTable();
    for (int i = 0; i < 100; ++i) {
        Node& group = *Node::Make("Idle", scenes.Find("Screen"));
        for (int j = 0; j < 9; ++j) Node::Make("Picture", &group)->Add<Image>();
    }
    Measure(state);
}

// The same pictures, each ready in the size it is shown in.
void DrawWithSdl(benchmark::State& state) {
    const auto free = [](auto* surface) { SDL_FreeSurface(surface); };
    const std::unique_ptr<SDL_Surface, decltype(free)> target(
        SDL_CreateRGBSurfaceWithFormat(0, static_cast<int>(Screen.x), static_cast<int>(Screen.y), 32, SDL_PIXELFORMAT_ARGB8888), free);
    const auto end = [](SDL_Renderer* renderer) { SDL_DestroyRenderer(renderer); };
    const std::unique_ptr<SDL_Renderer, decltype(end)> renderer(SDL_CreateSoftwareRenderer(target.get()), end);
    struct Picture { SDL_Texture* texture; SDL_Rect place; };
    std::vector<Picture> pictures;
    const auto add = [&](const std::string& name, int width, int height, Vec2 place) {
        SDL_RWops* file = SDL_RWFromFile(("assets/art/" + name + ".svg").c_str(), "rb");
        const std::unique_ptr<SDL_Surface, decltype(free)> surface(IMG_LoadSizedSVG_RW(file, width, height), free);
        SDL_RWclose(file);
        pictures.push_back({SDL_CreateTextureFromSurface(renderer.get(), surface.get()),
                            {static_cast<int>(place.x), static_cast<int>(place.y), surface->w, surface->h}});
    };
    for (int i = 0; i < Tiles; ++i) add(TileName(i), 115, 156, PlaceOf(i));
    for (int i = 0; i < Pictures; ++i) add("icons/chip", 64, 64, PlaceOf(i));
    for (int i = 0; i < Texts; ++i) add("icons/chip", 64, 24, PlaceOf(i));    // a short text
    for (auto _ : state) {
        SDL_RenderClear(renderer.get());
        for (const Picture& picture : pictures) SDL_RenderCopy(renderer.get(), picture.texture, nullptr, &picture.place);
        SDL_RenderPresent(renderer.get());
    }
    for (const Picture& picture : pictures) SDL_DestroyTexture(picture.texture);
}

const benchmarks::Figure figures[] = {
    {"frame-but-drawing", 0.25, Table, DrawWithSdl},
    {"frame-with-1000-idle-nodes", 1.1, TableWithIdleNodes, Table},
};

}  // namespace
