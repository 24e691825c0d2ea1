#pragma once

namespace Tessaro {

// The profile screen. Open it by IProfileService::OpenProfile, which fetches the profile first.
struct IUserProfileController {
    virtual ~IUserProfileController() = default;
};

}    // namespace Tessaro
