#pragma once
#include <cstdint>
#include <string>

#include "social/models/FriendModel.h"

namespace Tessaro {

// Somebody who can be asked to a table, or who waits at one.
struct InviteTablePlayer {
    std::int64_t Uid = 0;
    std::string Name;
    std::int64_t Chips = 0;
    int Level = 0;
    bool IsInvited = false;
    std::string Image;    // address of the picture
    Tessaro::LoyaltyType LoyaltyType = Tessaro::LoyaltyType::Plus;
    bool IsLoyaltyVisible = false;

    bool HasImage() const { return Uid >= 1 && !Image.empty(); }
    friend bool operator==(const InviteTablePlayer& a, const InviteTablePlayer& b) { return a.Uid == b.Uid; }
};

struct InviteTablePlayerBuild {
    static InviteTablePlayer ConvertToInvitablePlayer(const FriendModel& model) {
        return {.Uid = model.UserId,
                .Name = model.Name,
                .Chips = model.Chips,
                .Level = model.Level,
                .Image = model.FacebookImageUrl};
    }
};

}    // namespace Tessaro
