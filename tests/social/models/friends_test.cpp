#include <gmock/gmock.h>

#include "engine/base/clock.h"
#include "shell/prefs/BinaryPrefs.h"
#include "social/models/FriendsManager.h"
#include "tests/support/temporary_directory.h"

using namespace Tessaro;
using testing::ElementsAre;

namespace {

struct FriendsTest : testing::Test {
    tests::TemporaryDirectory folder;
    std::shared_ptr<IPrefs> Prefs() const {
        return std::make_shared<BinaryPrefs>(folder.Path(), std::make_shared<EmptyFileSystemSyncer>());
    }
    FriendsManager friends{Prefs()};

    static IFriendsManager::Friend Make(std::int64_t id, FriendStatus status, std::int64_t lastSeen = 0) {
        const auto made = std::make_shared<FriendModel>();
        made->UserId = id;
        made->FriendStatus = status;
        made->LastSeenInMilliseconds = lastSeen;
        return made;
    }
    std::vector<std::int64_t> Ids() const {
        std::vector<std::int64_t> ids;
        for (const auto& each : friends.FriendsList()) ids.push_back(each->UserId);
        return ids;
    }
};

TEST_F(FriendsTest, ThoseWhoPlayComeFirstThenThoseWhoWereHereLast) {
    int updates = 0;
    const auto updated = friends.OnFriendListUpdated.Subscribe([&](const auto&) { ++updates; });
    friends.SetFriends({Make(1, FriendStatus::Offline, 100), Make(2, FriendStatus::Online),
                        Make(3, FriendStatus::JoinGame), Make(4, FriendStatus::Offline, 200)});
    EXPECT_THAT(Ids(), ElementsAre(3, 2, 4, 1));
    friends.UpdateFriendStatus(1, FriendStatus::Tournament);
    EXPECT_THAT(Ids(), ElementsAre(1, 3, 2, 4));
    EXPECT_EQ(friends.OnlineCount(), 3);
    friends.AddFriend(Make(2, FriendStatus::Tournament));
    friends.RemoveFriend("7");
    friends.UpdateFriendStatus(7, FriendStatus::Online);
    EXPECT_EQ(updates, 2) << "known ones can't be added, unknown ones not changed";
    friends.RemoveFriend("3");
    EXPECT_THAT(Ids(), ElementsAre(1, 2, 4));
}

TEST_F(FriendsTest, WhoIsBlockedOutlivesLogoutAndProgram) {
    friends.UpdateBlockStatus("5", true);
    friends.UpdateBlockStatus("6@", true);
    friends.Clear();
    friends.UpdateBlockStatus("8", true);
    friends.UpdateBlockStatus("8", false);
    const FriendsManager afterRestart(Prefs());
    for (const FriendsManager* each : std::initializer_list<const FriendsManager*>{&friends, &afterRestart}) {
        EXPECT_TRUE(each->IsBlockedUser("5"));
        EXPECT_FALSE(each->IsUserBlockedMe("5"));
        EXPECT_FALSE(each->IsBlockedUser("6"));
        EXPECT_TRUE(each->IsUserBlockedMe("6"));
        EXPECT_FALSE(each->IsBlockedUser("8"));
    }
}

TEST_F(FriendsTest, WhoIsBlockedWaitsForNoAnswerAnyMore) {
    for (const int sender : {5, 55, 5, 6}) friends.AddIncomingFriendRequest(Make(sender, FriendStatus::Online));
    friends.UpdateBlockStatus("5", true);
    friends.UpdateBlockStatus("6@", true);    // he has blocked the player
    EXPECT_EQ(friends.GetIncomingLastFriendRequest()->UserId, 55);
    EXPECT_EQ(friends.GetIncomingLastFriendRequest()->UserId, 6);
    EXPECT_FALSE(friends.GetIncomingLastFriendRequest());
}

TEST_F(FriendsTest, TheNextPlayerHearsWhoHasAskedTheLastOneWithoutEnd) {
    for (int question = 0; question < 20; ++question) friends.Hears(5);
    EXPECT_FALSE(friends.Hears(5));
    friends.Clear();
    EXPECT_TRUE(friends.Hears(5));
}

TEST_F(FriendsTest, SaysWhenAFriendWasHere) {
    engine::clock.TakeInHand();
    constexpr std::int64_t day = 86400;
    const std::pair<std::int64_t, const char*> cases[] = {
        {-5, "0 sn önce"},         {59, "59 sn önce"},        {60, "1 dk önce"},        {7200, "2 saat önce"},
        {29 * day, "29 gün önce"}, {364 * day, "12 ay önce"}, {365 * day, "1 yıl önce"}};
    for (const auto& [seconds, text] : cases) {
        const auto seen = Make(1, FriendStatus::Offline, engine::clock.UnixMilliseconds() - seconds * 1000);
        EXPECT_EQ(FriendInfoModel(*seen).LastSeenTimeFormat(), text);
    }
    friends.SetFriends({Make(2, FriendStatus::Online, engine::clock.UnixMilliseconds() - 7'200'000)});
    friends.UpdateFriendStatus(2, FriendStatus::Offline);
    EXPECT_EQ(FriendInfoModel(*friends.FriendsList().front()).LastSeenTimeFormat(), "0 sn önce") << "who has just left";
    engine::clock.Release();
}

}    // namespace
