#include "server_link/responses/SocialResponses.h"

#include "engine/json/json.h"

namespace Tessaro {

void AddFriendResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("user", User);
}

void RemoveFriendResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("userId", UserId);
}

void FriendReplyResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("user", User);
    fields("result", Result);
}

void FriendStatusResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("userId", UId);
    fields("online", Online);
    fields("isInTable", InTable);
    fields("isTrnTable", IsTrnTable);
}

void BlockUserResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("fromUser", FromUser);
    fields("toUser", ToUser);
    fields("ban", IsBlocked);
}

void FetchUserProfileResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields, "resultCode");
    fields("user", Profile);
}

void Top100LeaderboardModel::Describe(engine::JsonFields& fields) {
    fields("TRN", Tournament);
    fields("CHIP", Chip);
    fields("SAFE", Safe);
}

void WeeklyLeaderboardResponse::Describe(engine::JsonFields& fields) {
    IResponse::Describe(fields);
    fields("until", ExpireTime);
    fields("leaderboards", Leaderboards);
}

}    // namespace Tessaro
