#include "social/models/FriendsManager.h"

#include <algorithm>
#include <utility>

#include "engine/base/clock.h"
#include "engine/base/errors.h"
#include "shell/utils/Constants.h"

namespace Tessaro {

FriendsManager::FriendsManager(std::shared_ptr<IPrefs> prefs) : _prefs(std::move(prefs)) { LoadBlockedUsers(); }

void FriendsManager::LoadBlockedUsers() try {
    _blockedUsers = _prefs->GetData<std::vector<std::string>>(Constants::PrefKeyBlockedUsers);
} catch (const engine::CastError&) { _blockedUsers.clear(); }

IFriendsManager::Friend FriendsManager::Find(std::int64_t uid) const {
    const auto found =
        std::find_if(_friends.begin(), _friends.end(), [=](const Friend& each) { return each->UserId == uid; });
    return found == _friends.end() ? nullptr : *found;
}

void FriendsManager::Sort() {
    std::stable_sort(_friends.begin(), _friends.end(),
                     [](const Friend& a, const Friend& b) { return a->CompareTo(*b) < 0; });
}

void FriendsManager::AddFriend(const Friend& newFriend) {
    if (IsMyFriend(newFriend->UserId)) return;
    _friends.push_back(newFriend);
    DropRequestsOfFriends();
    Sort();
    OnFriendListUpdated.Raise(_friends);
}

void FriendsManager::RemoveFriend(const std::string& uid) {
    const auto found = std::find_if(_friends.begin(), _friends.end(),
                                    [&](const Friend& each) { return std::to_string(each->UserId) == uid; });
    if (found == _friends.end()) return;
    const Friend removed = *found;
    _friends.erase(found);
    Sort();
    OnFriendRemove.Raise(removed);
    OnFriendListUpdated.Raise(_friends);
}

void FriendsManager::SetFriends(const Friends& friends) {
    _friends = friends;
    DropRequestsOfFriends();
    Sort();
    OnFriendListUpdated.Raise(_friends);
}

void FriendsManager::UpdateFriendStatus(std::int64_t userId, FriendStatus status) {
    const Friend changed = Find(userId);
    if (!changed) return;
    const bool hasLeft = status == FriendStatus::Offline && changed->FriendStatus != status;
    if (hasLeft) changed->LastSeenInMilliseconds = engine::clock.UnixMilliseconds();    // the server doesn't say
    changed->FriendStatus = status;
    Sort();
    OnFriendListUpdated.Raise(_friends);
    OnFriendStatusUpdate.Raise();
}

// Two may have asked each other, and one has accepted.
void FriendsManager::DropRequestsOfFriends() {
    std::erase_if(_requests, [this](const Friend& sender) { return IsMyFriend(sender->UserId); });
}

bool FriendsManager::Hears(std::int64_t uid) {
    constexpr double secondsForOne = 5, mostAhead = 6 * secondsForOne;
    const double now = engine::clock.RealTime();
    double& until = _askedUntil[uid];
    until = std::clamp(until, now, now + mostAhead) + secondsForOne;
    return until <= now + mostAhead;
}

void FriendsManager::AddIncomingFriendRequest(const Friend& newFriend) {
    if (std::ranges::count(_requests, newFriend->UserId, &FriendModel::UserId)) return;
    _requests.push_back(newFriend);
    OnInComingFriendReceived.Raise();
}

IFriendsManager::Friend FriendsManager::GetIncomingLastFriendRequest() {
    if (_requests.empty()) return nullptr;
    const Friend oldest = _requests.front();
    _requests.pop_front();
    _currentWaitingFriendUid = oldest->UserId;
    return oldest;
}

void FriendsManager::UpdateBlockStatus(const std::string& uid, bool isBlocked) {
    if (IsBlockedUser(uid) == isBlocked) return;
    if (isBlocked) {
        _blockedUsers.push_back(uid);
        std::erase_if(_requests, [&](const Friend& sender) { return std::to_string(sender->UserId) == uid; });
    } else std::erase(_blockedUsers, uid);
    _prefs->SetData(Constants::PrefKeyBlockedUsers, _blockedUsers);
}

bool FriendsManager::IsBlockedUser(const std::string& uid) const {
    return std::find(_blockedUsers.begin(), _blockedUsers.end(), uid) != _blockedUsers.end();
}

bool FriendsManager::IsUserBlockedMe(const std::string& uid) const {
    return IsBlockedUser(uid + Constants::Profile::BlockedMeDelimiter);
}

bool FriendsManager::IsFacebookFriend(std::int64_t uid) const {
    const Friend found = Find(uid);
    return found && found->FType;
}

int FriendsManager::OnlineCount() const {
    return static_cast<int>(std::count_if(_friends.begin(), _friends.end(), [](const Friend& each) {
        return each->FriendStatus != FriendStatus::Offline;
    }));
}

// The blocked users are read again at once: the next change writes the whole list, and would lose them.
void FriendsManager::Clear() {
    _friends.clear();
    _requests.clear();
    _askedUntil.clear();
    LoadBlockedUsers();
}

}    // namespace Tessaro
