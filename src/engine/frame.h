#pragma once

namespace engine {

// One whole frame, in the order that everything relies on. The window's loop hands on the time it measured, tests the time
// they want; a clock in hand moves with it.
void StepFrame(double seconds);

}  // namespace engine
