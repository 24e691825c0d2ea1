#pragma once
#include <cstdint>
#include <deque>
#include <mutex>

#include "engine/base/date_time.h"

namespace Vantor::Orvik::Services::Track {

// A rate limiter with a sliding window. Thread-safe.
class FloodWindow {
public:
    // Admits as many units as the limit has room for, and returns how many are too many. A limit or a length of 0 or
    // less limits nothing.
    std::int32_t CheckFloodControl(std::int32_t count, std::int32_t limit, engine::TimeSpan length);

private:
    struct FloodWindowItem {
        std::int32_t Count;
        engine::TimeSpan Timestamp;    // real time
    };

    void RemoveOldFloodItems(engine::TimeSpan cutOff);

    std::mutex _mutex;    // for all below
    std::deque<FloodWindowItem> _items;
    std::int32_t _held = 0;
};

}    // namespace Vantor::Orvik::Services::Track
