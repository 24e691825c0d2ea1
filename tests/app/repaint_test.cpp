#include "engine/render/memory_target.h"
#include "engine/render/surface.h"
#include "tests/support/client/whole_client_fixture.h"

namespace tests {
namespace {

// Draws each frame twice: over the last one, where only what has changed is drawn, and on an empty picture.
class DoubleTarget : public engine::MemoryTarget {
public:
    using MemoryTarget::MemoryTarget;

    void Clear() override {
        const engine::Vec2 size = Size();
        _whole = std::make_unique<MemoryTarget>(static_cast<int>(size.x), static_cast<int>(size.y));
        MemoryTarget::Clear();
    }
    void Triangles(const engine::Raster* raster, std::span<const Vertex> vertices, const Box& clip) override {
        if (_whole) _whole->Triangles(raster, vertices, clip);
        MemoryTarget::Triangles(raster, vertices, clip);
    }
    void Finish() override {
        MemoryTarget::Finish();
        const engine::Raster& drawn = Drawn();
        const auto whole = _whole->Read();
        ++frames;
        moving += drawn.pixels != std::exchange(_last, whole->pixels);
        const auto [wrong, right] = std::ranges::mismatch(drawn.pixels, whole->pixels);
        if (wrong == drawn.pixels.end()) return;
        const auto place = static_cast<int>(wrong - drawn.pixels.begin());
        ADD_FAILURE() << "frame " << frames << ", from " << place % drawn.width << " " << place / drawn.width
                      << " on: " << std::hex << *wrong << " instead of " << *right;
    }

    int frames = 0, moving = 0;

private:
    std::unique_ptr<MemoryTarget> _whole;
    std::vector<std::uint32_t> _last;
};

class RepaintTest : public WholeClientTest {
protected:
    ~RepaintTest() override { engine::CloseSurface(); }

    void Watch(const std::function<void()>& act) {
        constexpr int width = 640, height = 360, frames = 100;
        auto opened = std::make_unique<DoubleTarget>(width, height);
        const DoubleTarget& target = *opened;
        engine::OpenSurface(std::move(opened));
        act();
        while (target.frames < frames) Step(FrameTime);
        EXPECT_GT(target.moving, frames / 10);
        engine::CloseSurface();
    }
};

TEST_F(RepaintTest, WhatHasNotChangedStaysAsItWouldBeDrawn) {
    StartAtLogin();
    World().Kit().Assign("fortune_wheel_experiment", {.variables = {{"IsActive", "true"}}});
    GoHome();
    Watch([this] {
        Press("Settings");
        PressKey(engine::Key::Escape);
    });
    Watch([this] {
        Press("FortuneWheelButton/SafeArea/Free");
        Wait(2);
        PressKey(engine::Key::Escape);
    });
    PlayNow();
    Watch([this] { Press("MenuButton"); });
}

}    // namespace
}    // namespace tests
