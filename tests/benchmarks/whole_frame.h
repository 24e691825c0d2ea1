#pragma once
#include <benchmark/benchmark.h>

#include "engine/device/screen.h"
#include "engine/render/memory_target.h"
#include "engine/render/surface.h"
#include "tests/benchmarks/figure.h"
#include "tests/benchmarks/recorded_frame.h"

// Both sides of a figure "frame-whole-...". A Scene is a class whose constructor brings a screen up, with
// `engine::clock` stepped by hand and `engine::screen` set, and whose Step() runs one frame of it:
//
//     {"frame-whole-table", 1.1, WholeFrames<RunningTable>, SameFrameWithSdl<RunningTable>}
namespace benchmarks {

// Draws all of each frame, also what has not changed.
class WholeFrameTarget : public engine::LiveMemoryTarget {
public:
    using LiveMemoryTarget::LiveMemoryTarget;
    void Finish() override {
        DrawWhole();
        LiveMemoryTarget::Finish();
    }
};

// Frames with their drawing, in software as on a machine without a graphics card.
template <class Scene, class Target> void FramesOn(benchmark::State& state) {
    constexpr int framesToRasterise = 8;
    const int batch = isOnlyTried ? 1 : 120;
    Scene scene;
    engine::OpenSurface(std::make_unique<Target>(engine::screen.width, engine::screen.height));
    for (int frame = 0; frame < framesToRasterise; ++frame) scene.Step();
    while (state.KeepRunningBatch(batch))
        for (int frame = 0; frame < batch; ++frame) scene.Step();
    engine::CloseSurface();
}

template <class Scene> void WholeFrames(benchmark::State& state) { FramesOn<Scene, WholeFrameTarget>(state); }
template <class Scene> void ShownFrames(benchmark::State& state) { FramesOn<Scene, engine::LiveMemoryTarget>(state); }

template <class Scene, RecordedFrame::Pieces Kept = RecordedFrame::Pieces::Upright>
void SameFrameWithSdl(benchmark::State& state) {
    static const auto frame = [] {
        const Scene scene;
        return RecordedFrame(Kept);
    }();
    frame.DrawWithSdl(state);
}

}    // namespace benchmarks
