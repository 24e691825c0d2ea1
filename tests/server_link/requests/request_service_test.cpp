#include "server_link/messaging/RemoteLayer.h"
#include "server_link/requests/GameRequest.h"
#include "server_link/requests/GameServerRequestService.h"
#include "shell/events/TweenTimingManager.h"
#include "shell/locator/ServiceLocator.h"
#include "tests/support/fakes/experiments.h"
#include "tests/support/fakes/log_lines.h"
#include "tests/support/fakes/socket_service.h"

using namespace Tessaro;

namespace {

class RequestService : public testing::Test {
protected:
    RequestService() {
        locator.Add<IRemoteLayer>(remoteLayer);
        locator.Add<IOptimizationService>(experiments);
        remoteLayer->OnServiceConnected();
        log->lines.clear();
    }
    ~RequestService() override { Logger::SetLogger(nullptr); }

    const std::shared_ptr<fakes::LogLines> log = fakes::LogLines::Listen();
    Meridane::ServiceLocating::DictionaryServiceLocator<int> services;
    Meridane::ServiceLocating::ContextBoundServiceLocator<int> locator{0, services};
    const std::shared_ptr<fakes::SocketService> line = std::make_shared<fakes::SocketService>();
    const std::shared_ptr<RemoteLayer> remoteLayer =
        std::make_shared<RemoteLayer>(line, std::make_shared<TweenTimingManager>(), /*networkUILocker=*/nullptr);
    const std::shared_ptr<fakes::Experiments> experiments = std::make_shared<fakes::Experiments>();
};

TEST_F(RequestService, SendsEachCallAsItsText) {
    using Service = IRequestService;
    const struct {
        void (*call)(Service&);
        const char* expected;
    } cases[] = {
        {[](Service& s) { s.SendAuthenticate("dev-1", 1, "tr", "s\"1", -5'000'000'000, 42); },
         R"({"command":1000,"deviceId":"dev-1","deviceType":1,"locale":"tr","secret":"s\"1","uid":-5000000000,"vers":42})"},
        {[](Service& s) { s.SendLegal("help", true, false); },
         R"({"command":9000,"updateTOS":false,"updatePP":true,"from":"help"})"},
        {[](Service& s) { s.SendJoinTable(2, 91); }, R"({"command":2001,"position":2,"tableId":91})"},
        {[](Service& s) { s.SendAddFriend("7"); }, R"({"command":3006,"userId":"7"})"},
        {[](Service& s) { s.SendBlockUser("7", 1); }, R"({"command":1102,"userId":"7","ban":1})"},
        {[](Service& s) { s.SendChatMessage("İyi günler"); }, R"({"command":1011,"message":"İyi günler"})"},
        {[](Service& s) { s.SendCreateTable(5'000'000'000, true); },
         R"({"command":2000,"bet":5000000000,"isDouble":true})"},
        {[](Service& s) { s.SendFetchUserProfile("7"); }, R"({"command":1100,"userId":"7"})"},
        {[](Service& s) { s.SendFriendReply("7", 0); }, R"({"command":3008,"userId":"7","result":0})"},
        {[](Service& s) { s.SendGameEnd(5, {{1, 2, 3}, {104}}, 9); },
         R"({"command":2007,"lastThrown":5,"board":[[1,2,3],[104]],"gameId":9})"},
        {[](Service& s) { s.SendGetRoom(); }, R"({"command":1016})"},
        {[](Service& s) { s.SendGetSettings(); }, R"({"command":1043})"},
        {[](Service& s) { s.SendGift({5'000'000'000, -2}, 3); },
         R"({"command":2011,"receivers":[5000000000,-2],"giftId":3})"},
        {[](Service& s) { s.SendGoToDouble(); }, R"({"command":2013})"},
        {[](Service& s) { s.SendInviteGetUsers(); }, R"({"command":2004})"},
        {[](Service& s) { s.SendInvitePlayerMultiple({"1", "2"}); }, R"({"command":2006,"userIdsList":["1","2"]})"},
        {[](Service& s) { s.SendInvite(7); }, R"({"command":2005,"userId":7})"},
        {[](Service& s) { s.SendJoinFriendGame("7"); }, R"({"command":2012,"userId":"7"})"},
        {[](Service& s) { s.SendJoinRoom(5); }, R"({"command":1001,"room":5,"group":0})"},
        {[](Service& s) { s.SendLeaveRoom(); }, R"({"command":1002})"},
        {[](Service& s) { s.SendPick(1, 9); }, R"({"command":4002,"from":1,"gameId":9})"},
        {[](Service& s) { s.SendQuickPlay(1, 2, 3); }, R"({"command":1022,"minBet":1,"maxBet":2,"createBet":3})"},
        {[](Service& s) { s.SendRemoveFriend("7"); }, R"({"command":3007,"userId":"7"})"},
        {[](Service& s) { s.SendReturnToRoom(); }, R"({"command":2002,"group":0})"},
        {[](Service& s) {
             s.SendSetSettings({.IsFriendRequest = true,
                                .IsSound = true,
                                .IsChat = true,
                                .Language = "tr",
                                .QuickPlayRoom = 1,
                                .QuickPlayTableType = 2,
                                .IsCrownVisibility = true});
         },
         R"({"command":1042,"friendRequest":true,"tableInvitation":false,"sound":true,"vibrate":false,"chat":true,)"
         R"("loyalty":false,"language":"tr","quickPlayRoomPref":1,"quickPlayTableTypePref":2,"crownVisibility":true})"},
        {[](Service& s) { s.SendSitTable(91, 2); }, R"({"command":2010,"tableId":91,"position":2})"},
        {[](Service& s) { s.SendTableListRequest(); }, R"({"command":1005,"group":0})"},
        {[](Service& s) { s.SendThrowTile(5, false, 1); }, R"({"command":4008,"tile":5,"autoMove":false,"gameId":1})"},
        {[](Service& s) { s.SendTimeBonusClaim(); }, R"({"command":6969})"},
        {[](Service& s) { s.SendTournamentMatchMakeCancel(); }, R"({"command":5002})"},
        {[](Service& s) { s.SendTournamentClaimPrize(); }, R"({"command":5007})"},
        {[](Service& s) { s.SendTournamentJoin(8, 2); }, R"({"command":5000,"trnRoomId":8,"paymentTypeId":2})"},
        {[](Service& s) { s.SendTournamentMatchMake(); }, R"({"command":5001})"},
        {[](Service& s) { s.SendTournamentOfferUserReaction(0, true, 8); },
         R"({"command":5004,"lifeCountToBuy":0,"rejectedByUser":true,"trnRoomId":8})"},
        {[](Service& s) { s.SendTrump(33); }, R"({"command":2014,"tileId":33})"},
        {[](Service& s) { s.SendUserRefreshChips(); }, R"({"command":1021})"},
        {[](Service& s) { s.SendPreviousWeekLeaderboard({"TRN", "CHIP"}); },
         R"({"command":1060,"type":["TRN","CHIP"]})"},
        {[](Service& s) { s.SendWeeklyLeaderboard({"SAFE"}); }, R"({"command":1050,"type":["SAFE"]})"},
        {[](Service& s) { s.SendServerConfig(); }, R"({"command":1045})"},
    };
    GameServerRequestService service(locator);
    for (const auto& [call, expected] : cases) {
        line->Sent.clear();
        call(service);
        EXPECT_THAT(line->Sent, testing::ElementsAre(expected));
    }
    EXPECT_THAT(log->lines, testing::IsEmpty());    // all have the parameters that are due
}

TEST_F(RequestService, AsksForTheGroupUntilThereIsOne) {
    const struct {
        const char* group;
        const char* expected;
        int asked;
    } cases[] = {
        {"3", R"({"command":1005,"group":3})", 1},
        {"abc", R"({"command":1005,"group":0})", 2},
        {"-1", R"({"command":1005,"group":0})", 2},
    };
    for (const auto& [group, expected, asked] : cases) {
        GameServerRequestService service(locator);
        experiments->variables["table_fill_experiment"] = {{"group_id", group}};
        experiments->asked = 0;
        line->Sent.clear();
        service.SendTableListRequest();
        service.SendTableListRequest();
        EXPECT_THAT(line->Sent, testing::ElementsAre(expected, expected));
        EXPECT_EQ(experiments->asked, asked) << group;
    }
}

TEST_F(RequestService, TellsOfWrongParametersAndSendsThem) {
    const auto sent = [](int command, const std::vector<std::string>& names) {
        GameRequest::Builder builder(command);
        for (const std::string& name : names) builder.AddParameter(name, 1);
        return builder.Build().ToString();
    };
    EXPECT_EQ(sent(4008, {"autoMove", "tile", "gameId"}), R"({"command":4008,"autoMove":1,"tile":1,"gameId":1})");
    EXPECT_EQ(sent(1016, {"extra"}), R"({"command":1016,"extra":1})");
    EXPECT_THAT(log->lines, testing::ElementsAre("Info: Game Request 4008 missing or wrong parameters!",
                                                 "Info: Game Request 1016 missing or wrong parameters!"));
    log->lines.clear();
    EXPECT_EQ(sent(-4008, {"tile"}), R"({"command":4008,"tile":1})");
    EXPECT_EQ(sent(6969, {"any"}), R"({"command":6969,"any":1})");
    EXPECT_EQ(sent(4008, {"tile", "autoMove", "tile", "gameId"}),
              R"({"command":4008,"tile":1,"autoMove":1,"gameId":1})");
    EXPECT_THAT(log->lines, testing::IsEmpty());
    EXPECT_EQ(GameRequest::Builder(1011).AddParameter("message", nullptr).Build().ToString(),
              R"({"command":1011,"message":null})");
}

}    // namespace
