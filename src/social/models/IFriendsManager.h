#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "social/models/FriendModel.h"

namespace Tessaro {

// The player's friends, those who want to become one, and who has blocked whom. User ids as text are decimal.
struct IFriendsManager {
    using Friend = std::shared_ptr<FriendModel>;
    using Friends = std::vector<Friend>;

    virtual ~IFriendsManager() = default;
    engine::Event<const Friends&> OnFriendListUpdated;    // content or order
    engine::Event<> OnInComingFriendReceived;
    engine::Event<> OnFriendStatusUpdate;
    engine::Event<const Friend&> OnFriendRemove;
    engine::Event<const std::string&> OnUserBlocked;    // the blocker's id
    engine::Event<int, const Friend&> OnFriendReply;    // 1: accepted

    virtual const Friends& FriendsList() const = 0;
    virtual void AddFriend(const Friend& newFriend) = 0;
    virtual void AddIncomingFriendRequest(const Friend& newFriend) = 0;    // unless one of his waits already
    virtual void RemoveFriend(const std::string& uid) = 0;
    virtual Friend GetIncomingLastFriendRequest() = 0;    // takes the oldest one; null if there is none
    virtual void SetFriends(const Friends& friends) = 0;
    // A block ends the requests of that user that wait. An id with "@" at its end says that he has blocked the player.
    virtual void UpdateBlockStatus(const std::string& uid, bool isBlocked) = 0;
    virtual void BlockUser(const std::string& uid) = 0;    // only raises OnUserBlocked
    virtual void UpdateFriendStatus(std::int64_t userId, FriendStatus status) = 0;
    virtual bool IsBlockedUser(const std::string& uid) const = 0;
    virtual bool IsUserBlockedMe(const std::string& uid) const = 0;
    // Counts a question of that user, and says whether the player is told of it. After six in a row only one who has
    // paused is heard: a changed client can ask without end, and would leave the player nothing else to press.
    virtual bool Hears(std::int64_t uid) = 0;
    virtual bool IsFacebookFriend(std::int64_t uid) const = 0;
    virtual bool IsMyFriend(std::int64_t uid) const = 0;
    virtual void FriendReply(int result, const Friend& replier) = 0;    // only raises OnFriendReply
    virtual int OnlineCount() const = 0;
    virtual std::int64_t CurrentWaitingFriendUid() const = 0;    // whose request was taken last
};

}    // namespace Tessaro
