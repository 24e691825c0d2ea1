#pragma once
#include <cstdint>
#include <string>

#include "social/models/LoyaltyType.h"

namespace Tessaro {

// JoinGame: sits at a table that can be joined.
enum class FriendStatus { Offline = 0, Online = 1, JoinGame = 2, Tournament = 3 };

struct FriendModel {
    std::int64_t UserId = 0;
    std::string Name;
    std::int64_t Chips = 0;
    bool FType = false;    // a friend on Facebook, too
    Tessaro::FriendStatus FriendStatus = Tessaro::FriendStatus::Offline;
    std::string LastSeen;
    std::int64_t LastSeenInMilliseconds = 0;    // since 1970, UTC
    std::string FacebookImageUrl;
    int Level = 0;
    Tessaro::LoyaltyType LoyaltyType = Tessaro::LoyaltyType::Plus;
    bool IsLoyaltyVisible = false;

    // For sorting: below 0 when this friend comes first. Those who play lead, then those who were here last.
    int CompareTo(const FriendModel& other) const;
    friend bool operator==(const FriendModel& a, const FriendModel& b) { return a.UserId == b.UserId; }
};

// A line of the friends list, as it was when shown.
struct FriendInfoModel {
    explicit FriendInfoModel(const FriendModel& model);
    std::string LastSeenTimeFormat() const;    // "3 h ago"

    std::int64_t Uid;
    std::string Name;
    std::int64_t Chips;
    std::int64_t LastSeenInMilliseconds;
    std::string FacebookImageUrl;
    int Level;
    bool FType;
    Tessaro::FriendStatus FriendStatus;
    Tessaro::LoyaltyType LoyaltyType;
    bool IsLoyaltyVisible;
};

}    // namespace Tessaro
