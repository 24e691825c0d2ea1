#pragma once
#include <atomic>
#include <chrono>

namespace engine {

// How long, by the system's time, Clock::Advance waits for a call on the thread pool before it goes on without it. Long
// enough for a busy machine or a slow disk.
inline std::atomic<std::chrono::milliseconds> poolPatience{std::chrono::seconds(30)};

}    // namespace engine
