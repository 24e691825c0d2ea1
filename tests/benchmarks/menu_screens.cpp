/*
 * Drives the whole client through its menu on a clock that is moved by hand. MenuClient sets up
 * screen size, views and game, and its destructor takes them down again, so clients follow one
 * another in a process. MeasureLongestFrame makes a new client for each iteration, puts a target
 * in place that times the gaps between clearings, and reports the longest gap while a screen
 * opens.
 */
#include "tests/benchmarks/menu_screens.h"

#include <algorithm>
#include <cstdlib>
#include <ctime>

#include "app/startup/Views.h"
#include "engine/base/clock.h"
#include "engine/frame.h"
#include "engine/input/input.h"
#include "engine/render/memory_target.h"
#include "engine/scene/scenes.h"
#include "engine/scene/view_file.h"

namespace benchmarks {
namespace {

// Every frame begins its drawing by clearing the target, so from one clearing to the next is a whole frame.
class FrameTimingTarget : public engine::LiveMemoryTarget {
public:
    using LiveMemoryTarget::LiveMemoryTarget;

    void Clear() override {
        const double now = ThreadNanoseconds();
        // The exchange yields the previous clearing and stores this one: clearings at 5, 21 and 30
        // ms give gaps of 16 and 9, so Longest is 16.
        Longest = std::max(Longest, now - std::exchange(_lastClear, now));
        LiveMemoryTarget::Clear();
    }
    double Longest = 0;

private:
    static double ThreadNanoseconds() {
        timespec time{};
        ::clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return static_cast<double>(time.tv_sec) * 1e9 + static_cast<double>(time.tv_nsec);
    }
    double _lastClear = ThreadNanoseconds();
};

}    // namespace

MenuClient::MenuClient() {
    ::setenv("SDL_AUDIODRIVER", "dummy", true);
    engine::clock.TakeInHand();
    if (isOnlyTried) engine::OpenPicture(320, 180);    // sets the size of the screen
    else engine::OpenPicture(1920, 1080);
    engine::CloseSurface();
    engine::SetViewFolders({"assets/views", "src/dev_scenarios/views"});
    RegisterViews();
    dev_scenarios::QuickGameOptions options;
    options.world = standin::WorldOptions::Calm();
    // Signing in is left to the Approach of a Way.
    options.signsIn = false;
    options.wish = dev_scenarios::Wish::None;
    _game.emplace(options);
}

MenuClient::~MenuClient() {
    // The scenes go while the game still exists; the clock is released last.
    engine::scenes.Clear();
    _game.reset();
    engine::input.Reset();
    engine::clock.Release();
}

void MenuClient::Press(const char* path) { engine::input.Click(path); }

void MenuClient::Pass(double seconds) {
    constexpr double frame = 0.05;
    // Two seconds are about 40 steps, and a remainder shorter than a frame still takes a whole
    // one.
    for (; seconds > 0; seconds -= frame) _game->Step(frame);
}

void MenuClient::Step() {
    constexpr double frame = 1. / 60;
    constexpr int framesBetweenWorldSteps = 15;
    if (++_frames % framesBetweenWorldSteps == 0) _game->Step(frame);
    else engine::StepFrame(frame);
}

void FromHome::Approach(MenuClient& client) {
    client.Game().SignIn();
    client.Game().ClosePopups();
}

void MeasureLongestFrame(benchmark::State& state, Move approach, Move open) {
    for (auto _ : state) {
        MenuClient client;
        auto target = std::make_unique<FrameTimingTarget>(engine::screen.width, engine::screen.height);
        // Moving the pointer doesn't move the object, so the reference holds while the surface is
        // open. It is read before CloseSurface.
        double& longest = target->Longest;
        engine::OpenSurface(std::move(target));
        approach(client);
        // Forgets the frames of the approach.
        longest = 0;
        open(client);
        client.Pass(SecondsToOpen);
        state.counters[OwnNanoseconds] = longest;
        if (longest == 0) state.SkipWithError("no frame was drawn");
        engine::CloseSurface();
    }
}

}    // namespace benchmarks
