#include "engine/frame.h"

#include <algorithm>
#include <chrono>
#include <thread>
#include <utility>

#include "engine/async/main_thread.h"
#include "engine/base/clock.h"
#include "engine/device/application.h"
#include "engine/device/screen.h"
#include "engine/input/input.h"
#include "engine/motion/moving.h"
#include "engine/render/surface.h"
#include "engine/scene/scenes.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rectangle.h"
#include "engine/window_frames.h"

namespace engine {

void StepFrame(double seconds) {
    if (clock.IsInHand()) clock.Advance(seconds);
    RunFrame(seconds);
}

void RunFrame(double seconds) {
    clock.NextFrame(seconds);
    const float delta = static_cast<float>(clock.Delta());

    FitCanvases();    // before anybody hears that the screen has another size
    input.Dispatch();
    mainThread.RunPosted();
    scenes.Dispatch();
    scenes.Update(delta);
    scenes.StepRoutines();
    StepMotion();
    scenes.LateUpdate(delta);
    RunLayout();
    DrawFrame();
    scenes.StepEndOfFrame();
    scenes.FreeDestroyed();
}

namespace {

// Seconds between two frames, without those that Present waits for the screen. Frames that nobody sees may come rarely.
double TimeOfFrame() {
    constexpr double hidden = 0.1;
    if (application.IsPaused()) return hidden;
    const double refresh = 1. / std::max(screen.refreshRate, 1);
    if (frameRate.verticalSyncs > 0) return refresh * (frameRate.verticalSyncs - (WillPresentWait() ? 1 : 0));
    return frameRate.target > 0 ? 1. / frameRate.target : refresh;
}

void WaitUntil(double moment) {
    const double seconds = moment - clock.RealTime();
    if (seconds <= 0) return;
    if (clock.IsInHand()) clock.Advance(seconds);
    else std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
}

}    // namespace

void WindowFrames::ShowNext(const std::function<void()>& beforeFrame) {
    const double now = clock.RealTime();
    PumpWindowEvents();
    if (beforeFrame) beforeFrame();
    RunFrame(now - std::exchange(_last, now));
    if (const bool wanted = frameRate.verticalSyncs > 0; wanted != _syncs) SetVerticalSync(_syncs = wanted);
    const double from = WillPresentWait() ? now : _due;         // the screen sets the pace, or the clock
    _due = std::max(from + TimeOfFrame(), clock.RealTime());    // a late frame isn't made up for
    WaitUntil(_due);
    Present();
}

void RunWindow(const std::function<void()>& beforeFrame) {
    for (WindowFrames frames; !application.IsQuitting();) frames.ShowNext(beforeFrame);
}

}    // namespace engine
