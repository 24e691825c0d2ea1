#include "lobby/models/SettingsModel.h"

#include "engine/base/format.h"

namespace Tessaro {

std::string SettingsModel::GetConfig() const {
    return engine::Format("c-{0}:v-{1}:f-{2}:s-{3}:i-{4}:p-{5}", int(IsChatActive), int(IsVibrationActive.Value()),
                          int(IsFriendRequestActive), int(_isSoundActive), int(IsInvitationActive),
                          int(_isLoyaltyVisibilityActive));
}

}    // namespace Tessaro
