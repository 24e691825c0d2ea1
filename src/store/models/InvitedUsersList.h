#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/date_time.h"
#include "engine/base/event.h"
#include "engine/json/json.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

// Somebody who came by the player's invitation.
struct InviteeUserModel {
    std::string Uid, Name;
    int Level = 0;
    std::int64_t Chip = 0;
    std::string ProfileImageUrl;    // the backend doesn't send it
    void Describe(engine::JsonFields& fields);
};

// The invited people whose reward the player hasn't claimed.
class InvitedUsersList : public IClearable {
public:
    engine::Event<> OnInvitedUsersUpdated;
    engine::DateTime LastUpdated;    // local

    const std::vector<InviteeUserModel>& InviteeUserModels() const { return _inviteeUserModels; }
    void SetInviteeUserModels(std::vector<InviteeUserModel> invitees);
    void RemoveInvitedByUid(const std::string& uid);
    void Clear() override;
    int RemovalCount() const { return _removalCount; }    // answers to requests from before a removal are outdated

private:
    std::vector<InviteeUserModel> _inviteeUserModels;
    int _removalCount = 0;
};

}    // namespace Tessaro
