#pragma once
#include <chrono>
#include <functional>
#include <thread>

#include "engine/async/main_thread.h"

namespace tests {

inline void RunPosted() { engine::mainThread.RunPosted(); }

// For answers that come from real threads and sockets: steps the main thread until `done()`, false when the real time
// ran out. `step` is a frame of zero seconds where more than posted actions must run.
inline bool WaitUntil(const std::function<bool()>& done, const std::function<void()>& step = RunPosted,
                      double seconds = 90) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
    while (!done()) {
        if (std::chrono::steady_clock::now() > end) return false;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        step();
    }
    return true;
}

}    // namespace tests
