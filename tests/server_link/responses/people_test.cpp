// The lobby's rooms and tables, and other people: friends, invitations, profiles, the boards of the week.
#include "lobby/models/InviteFromTableQueue.h"
#include "lobby/models/RoomModel.h"
#include "lobby/models/SettingsModel.h"
#include "server_link/responses/LobbyResponses.h"
#include "server_link/responses/TournamentResponses.h"
#include "shell/prefs/BinaryPrefs.h"
#include "social/models/FriendsManager.h"
#include "social/models/LeaderboardCategories.h"
#include "social/models/Top100Model.h"
#include "social/models/TournamentLobbyModel.h"
#include "store/models/InvitedUsersList.h"
#include "tests/server_link/responses/world.h"
#include "tests/support/fakes/log_lines.h"
#include "tests/support/fakes/profiles.h"

using namespace Tessaro;

namespace {

struct PeopleAnswers : tests::World {
    PeopleAnswers() {
        user->UserId = "100";
        settings->IsInvitationActive = true;
        settings->IsFriendRequestActive = true;
        friends->UpdateBlockStatus("66", true);
        Hear("rooms", rooms->OnRoomsUpdated);
        Hear("room", room->JoinRoomResulted);
        Hear("tables", room->OnTableUpdated);
        Hear("invitation", invitations->OnInvitationReceived);
        Hear("friends", friends->OnFriendListUpdated);
        Hear("request", friends->OnInComingFriendReceived);
        Hear("status", friends->OnFriendStatusUpdate);
        Hear("removed", friends->OnFriendRemove);
        Hear("blocked", friends->OnUserBlocked);
        Hear("reply", friends->OnFriendReply, "result, user");
        Hear("board", thisWeek->OnTop100Updated);
        Hear("last board", lastWeek->OnTop100Updated);
    }

    const std::shared_ptr<UserModel> user = Add<UserModel>();
    const std::shared_ptr<RoomModelList> rooms = Add<RoomModelList>();
    const std::shared_ptr<CurrentRoomModel> room = Add<CurrentRoomModel>();
    const std::shared_ptr<SettingsModel> settings = Add<SettingsModel>();
    const std::shared_ptr<InviteFromTableQueue> invitations = Add<InviteFromTableQueue>();
    const std::shared_ptr<TournamentLobbyModel> tournamentLobby = Add<TournamentLobbyModel>();
    const std::shared_ptr<Top100Model> thisWeek = Add<Top100Model>();
    const std::shared_ptr<PreviousTop100Model> lastWeek = Add<PreviousTop100Model>();
    const std::shared_ptr<FriendsManager> friends = Add<IFriendsManager, FriendsManager>(
        std::make_shared<BinaryPrefs>("", std::make_shared<EmptyFileSystemSyncer>()));
    const std::shared_ptr<tests::Pictures> pictures = Add<IFacebookService, tests::Pictures>();
    const std::shared_ptr<fakes::Profiles> profiles = Add<IProfileService, fakes::Profiles>();
};

TEST_F(PeopleAnswers, TheLobbyKnowsItsRoomsAndTables) {
    const auto known = std::make_shared<RoomModel>();
    known->Id = 7;
    rooms->SetRooms({known});
    rooms->SelectedItemType = MenuItemType::ClassicRooms;
    room->PendingRoom = known;
    const std::string tables =
        R"("tableList":[{"tableId":5000000000,"bet":250,"safe":900,"state":"OPEN","isDouble":true,)"
        R"("players":[null,{"uid":"9","name":"Can","status":17,"statusVisibility":1},null,{"uid":-3}]}]})";
    const auto list = [&] {
        tests::Values all = VALUES(room->Users, room->Tables.size());
        for (const auto& table : room->Tables) {
            const auto& t = *table;
            all = all + "; " + VALUES(t.Id, t.GameCost, t.Bet, t.IsPairs, t.MaxPlayerCount);
            for (const auto& s : t.Users)
                all = all + "; " +
                      (s ? VALUES(s->UserId, s->Name, s->FacebookImageUrl, s->LoyaltyType, s->IsLoyaltyVisible)
                         : "free seat");
        }
        return all;
    };
    Follow({
        {R"({"command":1016,"error_code":0,"totalUsers":40,"roomUserCount":[{"roomId":8,"users":3},{"roomId":7,"users":5}]})",
         "rooms", [&] { return VALUES(rooms->TotalCcu, known->Users); }, "40, 5"},
        {R"({"command":1016,"error_code":0,"totalUsers":41})", ""},
        {R"({"command":1001,"error_code":0})", "room 0", [&] { return VALUES(room->Id, !room->PendingRoom); },
         "7, true"},
        {R"({"command":1001,"error_code":2})", "room 2", [&] { return VALUES(room->Id); }, "7"},
        {R"({"command":1005,"error_code":0,"userCount":5,)" + tables, "tables", list,
         "5, 1; 5000000000, 250, 900, true, 4; free seat; 9, Can, 9@128, 17, true; free seat; -3, , , 0, false"},
        {R"({"command":1005,"error_code":1,"userCount":0,"tableList":[]})", "",
         [&] { return VALUES(room->Tables.size()); }, "1"},
        {R"({"command":1005,"error_code":0,"userCount":6,"tableList":[{"tableId":2},{"tableId":3}]})", "tables", list,
         "6, 2; 2, 0, 0, false, 0; 3, 0, 0, false, 0"},
        {R"({"command":1005,"error_code":0,"userCount":7})", "", list, "7, 0"},
    });
}

TEST_F(PeopleAnswers, ATableInvitesOnceAndOnlyWhoWantsIt) {
    const auto invitation = [](int table, int from, int code = 0) {
        return R"({"command":2005,"resultCode":)" + std::to_string(code) + R"(,"table":{"tableId":)" +
               std::to_string(table) + R"(,"bet":250,"safe":900,"isDouble":true},"invitingUser":{"uid":)" +
               std::to_string(from) + R"(},"players":[{"uid":9,"name":"Can","chips":5,"level":2}]})";
    };
    const auto log = fakes::LogLines::Listen();
    tournamentLobby->SetIsActive(true);
    Follow({{invitation(1, 9), ""}});
    tournamentLobby->SetIsActive(false);
    settings->IsInvitationActive = false;
    Follow({{invitation(1, 9), ""}});
    settings->IsInvitationActive = true;
    Follow({{invitation(1, 9, 5), ""}, {invitation(1, 66), ""}, {R"({"command":2005,"resultCode":0})", ""}});
    EXPECT_THAT(log->lines, testing::ElementsAre("Info: Table Invitation prevented because user is blocked!"));
    Follow({{invitation(1, 9), "invitation"}, {invitation(1, 9), ""}});
    const auto received = invitations->TryGetCurrentInvitation();
    const InviteTablePlayer& waiting = received->WaitingPlayers.at(0);
    EXPECT_EQ(VALUES(received->TableId, received->InviterUid, received->GameCost, received->Jackpot, received->IsPairs,
                     waiting.Uid, waiting.Name, waiting.Chips, waiting.Level, waiting.Image),
              "1, 9, 250, 900, true, 9, Can, 5, 2, 9@128");
}

TEST_F(PeopleAnswers, FriendsComeAndGo) {
    const auto log = fakes::LogLines::Listen();
    const std::string can =
        R"("user":{"uid":9,"name":"Can","chips":"9000000000","online":true,"isTrnTable":true,"level":2}})";
    const std::string other = "200";
    const auto status = [&] { return VALUES(friends->FriendsList().at(0)->FriendStatus); };
    Follow({
        {R"({"command":3006,"error_code":0,)" + can, "request",
         [&] {
             const auto sender = friends->GetIncomingLastFriendRequest();
             return VALUES(sender->UserId, sender->Name, sender->Chips, sender->FacebookImageUrl, sender->Level);
         },
         "9, Can, 9000000000, 9@128, 0"},
        {R"({"command":3006,"error_code":0,"user":{"uid":66}})", ""},
        {R"({"command":3006,"error_code":1,)" + can, ""},
        {R"({"command":3006,"error_code":0})", ""},
        {R"({"command":3008,"error_code":0,"result":2,)" + can, "reply result=2 user=9",
         [&] { return VALUES(friends->FriendsList()); }, "[]"},
        {R"({"command":3008,"error_code":0,"result":1,)" + can, "friends [9], reply result=1 user=9", status, "1"},
        {R"({"command":3005,"userId":9,"online":true,"isInTable":false,"isTrnTable":true})", "friends [9], status",
         status, "3"},
        {R"({"command":3005,"userId":9,"online":true,"isInTable":true,"isTrnTable":true})", "friends [9], status",
         status, "2"},
        {R"({"command":3005,"userId":8,"online":true})", ""},
        {R"({"command":3007,"error_code":0,"userId":"9"})", "removed 9, friends []"},
        {R"({"command":1102,"error_code":0,"fromUser":"100","toUser":"200","ban":1})", "blocked 100",
         [&] { return VALUES(friends->IsBlockedUser(other)); }, "true"},
        {R"({"command":1102,"error_code":0,"fromUser":200,"toUser":100,"ban":1})", "blocked 200",
         [&] { return VALUES(friends->IsUserBlockedMe(other)); }, "true"},
        {R"({"command":1102,"error_code":0,"fromUser":"100","toUser":"200","ban":0})", "blocked 100",
         [&] { return VALUES(friends->IsBlockedUser(other), friends->IsUserBlockedMe(other)); }, "false, true"},
        {R"({"command":1102,"error_code":-25,"fromUser":"100","toUser":"200","ban":1})", ""},
    });
    settings->IsFriendRequestActive = false;
    Follow({{R"({"command":3006,"error_code":0,)" + can, ""}});
    EXPECT_THAT(log->lines,
                testing::ElementsAre("Info: Friend Requested Notification Prevented because user is blocked!"));
}

TEST_F(PeopleAnswers, ProfilesAndBoards) {
    Receive(
        R"({"command":1100,"resultCode":0,"user":{"uid":9,"name":"Can","level":2,"chips":7,"gameCount":3,"winCount":1,"biggestWin":5,"biggestSafe":6,"safeCount":4,)"
        R"("create_date":1628067371000,"waitingAchievements":[{"code":1,"userCount":2}],"achievements":[{"code":3,"date":1628067371000}]}})");
    Receive(R"({"command":1100,"resultCode":0})");
    ASSERT_EQ(profiles->received.size(), 1u);
    const UserProfile& can = *profiles->received[0];
    EXPECT_EQ(VALUES(can.Name, can.BiggestPotWin, can.BrokenPotCount, can.JoinDate.Year(),
                     can.WaitingAchievements.at(0).UserCount, can.CompletedAchievements.at(0).Date.Year()),
              "Can, 6, 4, 2021, 2, 2021");

    const std::string boards =
        R"(,"until":9000000000000,"leaderboards":{"TRN":[{"uid":9,"name":"Can","score":4,"rank":1},{"uid":-3}],"CHIP":[{"uid":8}],"SAFE":[]}})";
    Follow({
        {R"({"command":1050,"error_code":0)" + boards, "board",
         [&] {
             return VALUES(thisWeek->Tournament[0].Score, thisWeek->Tournament[0].ProfileUrl,
                           thisWeek->Tournament[1].ProfileUrl, thisWeek->Chip[0].ProfileUrl, thisWeek->ExpireTime);
         },
         "4, 9@128, , 8@128, 9000000000000"},
        {R"({"command":1060,"error_code":0)" + boards, "last board",
         [&] { return VALUES(lastWeek->Tournament.size(), lastWeek->IsUpdateRequired()); }, "2, false"},
        {R"({"command":1050,"error_code":2)" + boards, ""},
        {R"({"command":1050,"error_code":0,"leaderboards":{"TRN":[],"CHIP":[]}})", ""},
    });
}

// A line break in a name would put a line of the player's own choice on everybody's screen.
TEST(StrangersNames, HaveOneLineWhereverTheyAreRead) {
    const auto nameOf = []<class T>(std::string T::* name) {
        T person;
        engine::ReadJson(R"({"name":"Can\nElif","userName":"Can\nElif"})", engine::JsonTypeOf<T>(), &person);
        return person.*name;
    };
    EXPECT_THAT(
        (std::vector{nameOf(&TableListResponse::Player::UserName), nameOf(&TournamentMatchedPlayer::UserName),
                     nameOf(&UserProfile::Name), nameOf(&LeaderboardItemModel::Name), nameOf(&LeaderboardPlayer::Name),
                     nameOf(&InviteeUserModel::Name), nameOf(&FriendsData::Name), nameOf(&TablePlayer::UserName)}),
        testing::Each("Can Elif"));
}

}    // namespace
