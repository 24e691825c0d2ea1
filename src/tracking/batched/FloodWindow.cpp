#include "tracking/batched/FloodWindow.h"

#include <algorithm>

#include "engine/base/clock.h"

namespace Vantor::Orvik::Services::Track {

std::int32_t FloodWindow::CheckFloodControl(std::int32_t count, std::int32_t limit, engine::TimeSpan length) {
    if (length <= engine::TimeSpan::Zero() || limit <= 0) return 0;
    const engine::TimeSpan now = engine::clock.RealSpan();
    std::lock_guard lock(_mutex);
    RemoveOldFloodItems(now - length);
    const std::int32_t admitted = std::min(count, std::max(limit - _held, 0));
    if (admitted > 0) _items.push_back({admitted, now});
    _held += admitted;
    return count - admitted;
}

void FloodWindow::RemoveOldFloodItems(engine::TimeSpan cutOff) {
    for (; !_items.empty() && _items.front().Timestamp < cutOff; _items.pop_front()) _held -= _items.front().Count;
}

}    // namespace Vantor::Orvik::Services::Track
