#include "lobby/models/InviteFromTableQueue.h"

#include <algorithm>

namespace Tessaro {

void InviteFromTableQueue::Add(const Invitation& model) {
    std::lock_guard lock(_lock);
    if (_queue.size() == 2) {
        const auto his = std::find_if(_queue.begin(), _queue.end(),
                                      [&](const Invitation& each) { return each->InviterUid == model->InviterUid; });
        _queue.erase(his == _queue.end() ? _queue.begin() : his);
    }
    _queue.push_back(model);
    _tableIds.push_back(model->TableId);
    OnInvitationReceived.Raise();
}

InviteFromTableQueue::Invitation InviteFromTableQueue::TryGetCurrentInvitation() {
    std::lock_guard lock(_lock);
    if (_queue.empty()) return nullptr;
    const Invitation oldest = _queue.front();
    _queue.pop_front();
    return oldest;
}

bool InviteFromTableQueue::IsInvitedFromTableBefore(std::int64_t tableId) const {
    std::lock_guard lock(_lock);
    return std::find(_tableIds.begin(), _tableIds.end(), tableId) != _tableIds.end();
}

void InviteFromTableQueue::Refuse(std::int64_t inviterUid) {
    std::lock_guard lock(_lock);
    _refusals.Add(inviterUid);
    if (IsRefused(inviterUid))
        std::erase_if(_queue, [=](const Invitation& each) { return each->InviterUid == inviterUid; });
}

bool InviteFromTableQueue::IsRefused(std::int64_t inviterUid) const {
    std::lock_guard lock(_lock);
    return _refusals.AsksInVain(inviterUid);
}

}    // namespace Tessaro
