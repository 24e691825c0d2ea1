#pragma once
#include <string>

namespace Tessaro {

// Asks people who don't play to come and play.
struct IInviteService {
    virtual ~IInviteService() = default;
    virtual std::string InviteUrl() const = 0;    // the player's own link; empty while there is none
    virtual void Invite() = 0;
};

}    // namespace Tessaro
