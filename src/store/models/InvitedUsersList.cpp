#include "store/models/InvitedUsersList.h"

#include <algorithm>
#include <utility>

#include "engine/base/clock.h"

namespace Tessaro {

void InviteeUserModel::Describe(engine::JsonFields& fields) {
    fields("uid", Uid);
    fields.Line("name", Name);
    fields("level", Level);
    fields("chip", Chip);
}

void InvitedUsersList::SetInviteeUserModels(std::vector<InviteeUserModel> invitees) {
    _inviteeUserModels = std::move(invitees);
    LastUpdated = engine::clock.LocalNow();
    OnInvitedUsersUpdated.Raise();
}

void InvitedUsersList::RemoveInvitedByUid(const std::string& uid) {
    const auto invitee = std::ranges::find(_inviteeUserModels, uid, &InviteeUserModel::Uid);
    if (invitee == _inviteeUserModels.end()) return;
    _inviteeUserModels.erase(invitee);
    ++_removalCount;
    OnInvitedUsersUpdated.Raise();
}

void InvitedUsersList::Clear() {
    LastUpdated = engine::DateTime::Min();
    _inviteeUserModels.clear();
    ++_removalCount;
}

}    // namespace Tessaro
