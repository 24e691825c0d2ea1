#pragma once
#include <cstdint>
#include <deque>
#include <mutex>

#include "engine/base/date_time.h"

namespace Vantor::Orvik::Services::Track {

// Counts units within a sliding window of time. Any thread.
class FloodWindow {
public:
    // Records as many of the units as the limit has room for, and answers how many are left over. A limit or a length
    // that is not above 0 limits nothing.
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
