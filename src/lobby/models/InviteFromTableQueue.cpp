#include "lobby/models/InviteFromTableQueue.h"

#include <algorithm>

namespace Tessaro {

void InviteFromTableQueue::Add(const Invitation& model) {
    std::lock_guard lock(_lock);
    if (_queue.size() == 2) _queue.pop();
    _queue.push(model);
    _tableIds.push_back(model->TableId);
    OnInvitationReceived.Raise();
}

InviteFromTableQueue::Invitation InviteFromTableQueue::TryGetCurrentInvitation() {
    std::lock_guard lock(_lock);
    if (_queue.empty()) return nullptr;
    const Invitation oldest = _queue.front();
    _queue.pop();
    return oldest;
}

bool InviteFromTableQueue::IsInvitedFromTableBefore(std::int64_t tableId) const {
    std::lock_guard lock(_lock);
    return std::find(_tableIds.begin(), _tableIds.end(), tableId) != _tableIds.end();
}

}    // namespace Tessaro
