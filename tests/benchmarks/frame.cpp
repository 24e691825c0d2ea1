#include "engine/frame.h"

#include <cstdlib>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>

#include "app/startup/Views.h"
#include "dev_scenarios/QuickGame.h"
#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/motion/tween.h"
#include "engine/render/camera.h"
#include "engine/render/sprite_renderer.h"
#include "engine/render/surface.h"
#include "engine/scene/scenes.h"
#include "engine/scene/view_file.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "table/model/ActiveGameModel.h"
#include "tests/benchmarks/figure.h"
#include "tests/benchmarks/recorded_frame.h"
#include "tests/benchmarks/whole_frame.h"

namespace {

using namespace engine;
using benchmarks::RecordedFrame;

constexpr int Tiles = 110, Texts = 60, Pictures = 60, Tweens = 20, Routines = 5;
constexpr Vec2 Screen{1920, 1080};

std::string TileName(int number) {
    const char* const colors[]{"red", "blue", "black", "yellow"};
    const int value = number % 13 + 1;
    return std::string("tiles/") + colors[number % 4] + (value < 10 ? "_0" : "_") + std::to_string(value);
}

// Where the n-th thing of a kind stands, in pixels.
Vec2 PlaceOf(int number) { return {80.f + number % 15 * 120, 100.f + number / 15 * 110}; }

void UseScreen() {
    OpenPicture(static_cast<int>(Screen.x), static_cast<int>(Screen.y));    // sets the size of the screen
    CloseSurface();                                                         // but nothing is drawn
}

Routine CountUp(Text& text) {
    for (int frames = 0;; frames = (frames + 1) % 1000) {
        text.SetText(std::to_string(frames));
        co_await NextFrame();
    }
}

// A table in the middle of a game. Its animations never end.
void MakeTable() {
    UseScreen();
    for (int i = 0; i < Tiles; ++i) {
        Node& node = *Node::Make("Tile");
        node.SetPosition(camera.ToWorld(PlaceOf(i)));
        node.SetLocalScale({0.588f, 0.588f});
        auto* tile = node.Add<SpriteRenderer>();
        tile->SetSprite(GetSprite(TileName(i)));
        tile->SetLayer(Layer::Tile);
        if (i < Tweens)
            MoveTo(node, node.Position() + Vec3(1, 0.5f), 0.7f).Loops(Motion::Endless, LoopKind::BackAndForth).Start();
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
    if (scenes.Find("Tile")->Position() == place || scenes.First<Text>()->GetText() == text)
        state.SkipWithError("the table stands still");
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

void DrawTable(benchmark::State& state) {
    static const auto frame = [] {
        MakeTable();
        StepFrame(0);
        RecordedFrame recorded;
        scenes.Clear();
        return recorded;
    }();
    frame.DrawWithSdl(state);
}

// The whole client in the middle of a game against the stand-in, played by a script.
class RealGame {
public:
    RealGame() {
        ::setenv("SDL_AUDIODRIVER", "dummy", true);
        engine::clock.TakeInHand();
        UseScreen();
        SetViewFolders({"assets/views", "src/dev_scenarios/views"});
        RegisterViews();
        _game.emplace(dev_scenarios::QuickGameOptions());
        _model = _game->Get<Tessaro::ActiveGameModel>();
        _player.emplace(_model);
        constexpr int pileAfterTwoRounds = 40;
        while (!_game->Client().Table() || !_model->IsGameActive || _model->PileCount > pileAfterTwoRounds) {
            if (engine::clock.RealTime() > 600) throw std::runtime_error("no game gets going");
            Play(0.1);
        }
    }
    ~RealGame() {
        _game.reset();
        scenes.Clear();
        input.Reset();
        engine::clock.Release();
    }

    Tessaro::ActiveGameModel& Model() const { return *_model; }

    // Frames, of which the last waits for the server. That and the player's thinking count as work of the frames.
    void Play(double seconds, int frames = 1) {
        while (frames-- > 0) {
            if (const auto table = _game->Client().Table()) _player->Step(*table);
            if (frames > 0) StepFrame(seconds);
            else _game->Step(seconds);
        }
    }

private:
    std::optional<dev_scenarios::QuickGame> _game;
    std::shared_ptr<Tessaro::ActiveGameModel> _model;
    std::optional<dev_scenarios::ScriptedPlayer> _player;
};

// The mean of a stretch that is long enough for everybody to draw and discard.
void RealTable(benchmark::State& state) {
    constexpr int seconds = 30, rate = 60, framesBetweenPings = 15;
    RealGame game;
    int turns = 0;
    const Subscription onTurn = game.Model().OnTurnChanged.Subscribe([&](const std::string&) { ++turns; });
    while (state.KeepRunningBatch(seconds * rate))
        for (int frame = 0; frame < seconds * rate; frame += framesBetweenPings)
            game.Play(1. / rate, framesBetweenPings);
    if (turns < 4) state.SkipWithError("the table stands still");
}

struct RunningTable {
    void Step() { game.Play(1. / 60); }
    RealGame game;
};

const benchmarks::Figure figures[] = {
    {"frame-but-drawing", 0.01, Table, DrawTable},
    {"frame-of-the-real-table-but-drawing", 0.01, RealTable, benchmarks::SameFrameWithSdl<RunningTable>},
    {"frame-whole-table", 1.1, benchmarks::WholeFrames<RunningTable>, benchmarks::SameFrameWithSdl<RunningTable>},
    {"frame-with-1000-idle-nodes", 1.1, TableWithIdleNodes, Table},
};

}    // namespace
