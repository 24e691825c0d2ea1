#include "engine/frame.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/base/clock.h"
#include "engine/device/application.h"
#include "engine/device/device.h"
#include "engine/device/screen.h"
#include "engine/render/memory_target.h"
#include "engine/render/surface.h"
#include "engine/scene/scenes.h"
#include "engine/window_frames.h"

using namespace engine;

namespace {

struct Leaver : Component {
    void OnUpdate(float seconds) override {
        time += seconds;
        if (++frames == 3) application.Quit();
    }
    int frames = 0;
    float time = 0;
};

class Window : public testing::Test {
protected:
    Window() { PumpWindowEvents(); }    // of windows that are gone
    ~Window() override {
        scenes.Clear();
        CloseSurface();
        frameRate = {};
        screen = {};
        device.Graphics.Reset();
        application.Reset();
        engine::clock.Release();
    }
};

TEST_F(Window, ShowsFramesUntilTheApplicationQuits) {
    frameRate = {.verticalSyncs = 0, .target = 200};
    OpenWindow("Test", 640, 360);
    EXPECT_EQ(screen.width, 640);
    const auto* leaver = Node::Make("Leaver")->Add<Leaver>();
    const double start = engine::clock.RealTime();
    RunWindow();
    EXPECT_EQ(leaver->frames, 3);
    EXPECT_GE(engine::clock.RealTime() - start, 0.0149);
    EXPECT_GE(leaver->time, 0.0099);    // no time passes in the first frame
}

// A screen of 50 Hz, by the test's clock. With vertical sync, presenting waits for the next refresh if there is news.
// It always takes 2 ms more.
struct ScreenInHand : MemoryTarget {
    ScreenInHand() : MemoryTarget(64, 36) {}
    bool SetVerticalSync(bool on) override { return syncs = on; }
    bool HasNews() const override { return hasNews; }
    void Present() override {
        const auto now = [] { return std::lround(engine::clock.RealTime() * 1000); };
        if (syncs && hasNews) engine::clock.Advance((20 - now() % 20) / 1000.);
        shown += std::to_string(now()) + " ";
        engine::clock.Advance(0.002);
    }
    bool syncs = false, hasNews = true;
    std::string shown;    // at which milliseconds
};

TEST_F(Window, CountsFromOneDueMomentToTheNext) {
    const struct {
        FrameRate rate;
        bool hasNews, isMinimised;
        std::vector<int> work;    // milliseconds
        const char* shown;
    } cases[]{
        {{0, 100}, true, false, {3, 7, 0, 25, 3, 3}, "10 20 30 57 67 77 "},    // late frames aren't made up for
        {{0, -1}, true, false, {3, 3, 3}, "20 40 60 "},
        {{0, 100}, true, true, {3, 3, 3}, "100 200 300 "},
        {{1, 100}, true, false, {3, 3, 3}, "20 40 60 "},
        {{1, 100}, false, false, {3, 3, 3}, "20 40 60 "},    // nothing to show, so the screen isn't waited for
        {{2, 100}, true, false, {3, 3, 3}, "40 80 120 "},
    };
    for (const auto& [rate, hasNews, isMinimised, work, shown] : cases) {
        engine::clock.TakeInHand();
        auto window = std::make_unique<ScreenInHand>();
        const ScreenInHand& seen = *window;
        window->hasNews = hasNews;
        OpenSurface(std::move(window));
        SetVerticalSync(true);
        screen.refreshRate = 50;
        frameRate = rate;
        application.SetPaused(isMinimised);
        WindowFrames frames;
        for (const int milliseconds : work) frames.ShowNext([&] { engine::clock.Advance(milliseconds / 1000.); });
        EXPECT_EQ(seen.shown, shown);
    }
}

}    // namespace
