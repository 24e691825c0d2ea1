#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "social/models/FriendModel.h"

namespace engine {
class JsonFields;
}

namespace Tessaro {

struct IFacebookService;

// Somebody who is a friend, or wants to be one.
struct FriendsData {
    std::int64_t Uid = 0;
    std::string Name;
    std::int64_t LastSeenInMilliseconds = 0;
    std::string Chips;     // in digits
    bool FType = false;    // also on Facebook
    int Level = 0;
    bool Online = false, InTable = false, InTournamentTable = false;
    int Status = 0;    // a LoyaltyType
    bool StatusVisibility = false;

    std::int64_t ChipAmount() const;    // 0 when it isn't known
    std::shared_ptr<FriendModel> ToFriend(const IFacebookService& facebookService) const;
    void Describe(engine::JsonFields& fields);
};

FriendStatus PresenceOf(bool isInTable, bool isInTournamentTable, bool isOnline);

}    // namespace Tessaro
