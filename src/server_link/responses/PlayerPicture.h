#pragma once
#include <string>

#include "social/facebook/IFacebookService.h"

namespace Tessaro {

// The address of the player's picture, in the size for lists and seats.
inline std::string PlayerPicture(const IFacebookService& facebookService, const std::string& uid) {
    return facebookService.GetProfilePictureUrl(uid, 128, 128);
}
inline std::string PlayerPicture(const IFacebookService& facebookService, std::int64_t uid) {
    return PlayerPicture(facebookService, std::to_string(uid));
}

}    // namespace Tessaro
