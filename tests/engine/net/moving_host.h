#pragma once
#include <atomic>

namespace tests {

// A host whose name can lead elsewhere at any time.
struct MovingHost {
    static constexpr auto name = "moving.test";
    std::atomic<const char*> address = "127.0.0.1";
    std::atomic<int> lookUps = 0;

    const char* LookUp() { return ++lookUps, address; }
};
inline MovingHost movingHost;

}    // namespace tests
