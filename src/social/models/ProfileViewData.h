#pragma once
#include <cstdint>
#include <string>

namespace Tessaro {

enum class ProfileDataBuildType { Classic = 0, Gift = 1 };    // Gift: the screen opens on the gifts

// A player as the profile screen shows them; texts are ready.
struct ProfileViewData {
    std::int64_t Uid = 0;
    std::string UserName, Level, Chips, JoinDate, PpUrl;
    bool IsBlockedUser = false, IsUserBlockedMe = false;
    bool IsMyFriend = false, IsFbUser = false, IsFbFriend = false, AmIFacebookUser = false;
    bool IsNotProperPlayer = false;    // a computer player or a guest
    bool IsMe = false;
    bool IsGameActive = false, IsSpectator = false, IsGift = false, AmIInTable = false;
};

}    // namespace Tessaro
