#pragma once
#include <functional>

namespace engine {

// One whole frame, in the order that everything relies on. If a test controls the clock, it advances first.
void StepFrame(double seconds);
void RunFrame(double seconds);    // the same, when so much time has passed already

// How many frames the window shows.
struct FrameRate {
    int verticalSyncs = 1;    // a frame lasts this many refreshes of the screen; with 0 the target holds
    int target = -1;          // frames a second; -1 is as many as the screen shows
};
inline FrameRate frameRate;

// Shows the open window, frame by frame, until the application quits.
void RunWindow(const std::function<void()>& beforeFrame = {});

}    // namespace engine
