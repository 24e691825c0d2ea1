#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "server_link/responses/FriendsData.h"
#include "server_link/responses/IResponse.h"
#include "social/models/Top100Model.h"
#include "social/models/UserProfile.h"

// Friends, profiles and the boards of the week.
namespace Tessaro {

struct ResponseCommandTables;

// Somebody wants to be a friend.
struct AddFriendResponse : IResponse {
    std::optional<FriendsData> User;
    void Describe(engine::JsonFields& fields);
};

struct RemoveFriendResponse : IResponse {
    std::string UserId;
    void Describe(engine::JsonFields& fields);
};

// Somebody's answer to the player's friend request.
struct FriendReplyResponse : IResponse {
    std::optional<FriendsData> User;
    int Result = 0;
    void Describe(engine::JsonFields& fields);
};

struct FriendStatusResponse : IResponse {
    std::int64_t UId = 0;
    bool Online = false, InTable = false, IsTrnTable = false;
    void Describe(engine::JsonFields& fields);
};

struct BlockUserResponse : IResponse {
    std::string FromUser, ToUser;
    int IsBlocked = 0;    // 1: blocked, else unblocked
    void Describe(engine::JsonFields& fields);
};

struct FetchUserProfileResponse : IResponse {
    using ProfileModel = UserProfile;    // the message has the same members
    std::shared_ptr<ProfileModel> Profile;
    void Describe(engine::JsonFields& fields);
};

struct Top100LeaderboardModel {
    std::optional<WeeklyBoards::Board> Tournament, Chip, Safe;
    void Describe(engine::JsonFields& fields);
};

struct WeeklyLeaderboardResponse : IResponse {
    std::int64_t ExpireTime = 0;    // Unix milliseconds
    Top100LeaderboardModel Leaderboards;
    void Describe(engine::JsonFields& fields);
};
struct PreviousWeekLeaderboardResponse : WeeklyLeaderboardResponse {};

void RegisterSocialAnswers(ResponseCommandTables& table);

}    // namespace Tessaro
