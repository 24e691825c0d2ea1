#include "engine/frame.h"

#include <gtest/gtest.h>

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
    ~Window() override {
        scenes.Clear();
        CloseSurface();
        frameRate = {};
        screen = {};
        device.Graphics.Reset();
        application.Reset();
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
    EXPECT_GE(leaver->time, 0.0099);    // the first frame takes none
}

// A card's Present waits for the screen only if it has something to show.
struct StillCard : MemoryTarget {
    using MemoryTarget::MemoryTarget;
    bool SetVerticalSync(bool on) override { return on; }
    bool HasNews() const override { return false; }
};

TEST_F(Window, KeepsItsPaceWhileNothingChanges) {
    OpenSurface(std::make_unique<StillCard>(64, 36));
    SetVerticalSync(true);
    screen.refreshRate = 50;
    const double start = engine::clock.RealTime();
    WindowFrames frames;
    for (int i = 0; i < 3; ++i) frames.ShowNext();
    EXPECT_GE(engine::clock.RealTime() - start, 0.0599);
}

}    // namespace
