#pragma once

namespace Tessaro {

// The profile of the player who was asked for last, as other screens open it.
struct IUserProfileController {
    virtual ~IUserProfileController() = default;
};

}    // namespace Tessaro
