#pragma once
#include <atomic>
#include <chrono>

namespace engine {

// How long, by the system's time, Clock::Advance waits for a call on the thread pool before it goes on without it. Long
// enough that a busy machine or a slow disk is never taken for a call that can't end.
inline std::atomic<std::chrono::milliseconds> poolPatience{std::chrono::seconds(30)};

}    // namespace engine
