#pragma once
#include <deque>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "shell/locator/IServiceLocator.h"
#include "shell/prefs/IPrefs.h"
#include "social/models/IFriendsManager.h"

namespace Tessaro {

class FriendsManager : public IFriendsManager, public IClearable {
public:
    explicit FriendsManager(std::shared_ptr<IPrefs> prefs);

    const Friends& FriendsList() const override { return _friends; }
    void AddFriend(const Friend& newFriend) override;
    void AddIncomingFriendRequest(const Friend& newFriend) override;
    void RemoveFriend(const std::string& uid) override;
    Friend GetIncomingLastFriendRequest() override;
    void SetFriends(const Friends& friends) override;
    void UpdateBlockStatus(const std::string& uid, bool isBlocked) override;
    void BlockUser(const std::string& uid) override { OnUserBlocked.Raise(uid); }
    void UpdateFriendStatus(std::int64_t userId, FriendStatus status) override;
    bool IsBlockedUser(const std::string& uid) const override;
    bool IsUserBlockedMe(const std::string& uid) const override;
    bool Hears(std::int64_t uid) override;
    bool IsFacebookFriend(std::int64_t uid) const override;
    bool IsMyFriend(std::int64_t uid) const override { return Find(uid) != nullptr; }
    void FriendReply(int result, const Friend& replier) override { OnFriendReply.Raise(result, replier); }
    int OnlineCount() const override;
    std::int64_t CurrentWaitingFriendUid() const override { return _currentWaitingFriendUid; }
    void Clear() override;

private:
    Friend Find(std::int64_t uid) const;
    void Sort();
    void DropRequestsOfFriends();
    void LoadBlockedUsers();

    const std::shared_ptr<IPrefs> _prefs;
    Friends _friends;
    std::deque<Friend> _requests;
    std::map<std::int64_t, double> _askedUntil;    // by user: when his last questions are forgotten, in real time
    std::vector<std::string> _blockedUsers;        // those of all accounts on this device
    std::int64_t _currentWaitingFriendUid = 0;
};

}    // namespace Tessaro
