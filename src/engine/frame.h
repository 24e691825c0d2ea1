#pragma once
#include <functional>

namespace engine {

// One whole frame, in the order that everything relies on. The window's loop hands on the time it measured, tests the
// time they want; a clock in hand moves with it.
void StepFrame(double seconds);
void RunFrame(double seconds);    // the same, for who has moved the clock himself

// How many frames the window shows.
struct FrameRate {
    int verticalSyncs = 1;    // a frame lasts this many refreshes of the screen; with 0 the target holds
    int target = -1;          // frames a second; -1 is as many as the screen shows
};
inline FrameRate frameRate;

// Shows the open window, frame by frame, until the application quits.
void RunWindow(const std::function<void()>& beforeFrame = {});

}    // namespace engine
