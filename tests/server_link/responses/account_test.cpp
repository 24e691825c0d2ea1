// Signing in, and what the server says of the account and of tournaments afterwards.
#include "engine/device/open_address.h"
#include "lobby/models/RoomModel.h"
#include "lobby/models/SettingsModel.h"
#include "shell/prefs/BinaryPrefs.h"
#include "shell/screens/BasicPopupModel.h"
#include "social/models/FriendsManager.h"
#include "social/models/KovelaErrorModel.h"
#include "social/models/TournamentInfoModel.h"
#include "social/models/TournamentLobbyModel.h"
#include "social/models/TournamentMatchMakeModel.h"
#include "social/models/TournamentOffersModel.h"
#include "store/models/PostPurchaseData.h"
#include "tests/server_link/responses/world.h"
#include "tests/support/fakes/analytics.h"
#include "tests/support/fakes/context.h"
#include "tests/support/fakes/overlays.h"
#include "tests/support/fakes/remote_layer.h"
#include "tests/support/fakes/tournament_clock.h"
#include "web_api/models/TosPpModel.h"
#include "web_api/models/UserBannedData.h"

using namespace Tessaro;

namespace {

const std::string signedIn =
    R"({"command":1000,"error_code":0,"user":{"uid":5,"name":"Ayşe","status":13,"statusVisibility":1,)"
    R"("userStats":{"trnJC":4,"trnWC":3,"trnWCChip":2,"trnWCDiamond":1},"crownVisibility":true,"level":8,"chips":5000000000,"diamonds":7,)"
    R"("levelGroup":"Shark","exp":98,"last_seen":1633420184000,"create_date":1628067371000,"game_count":3,"lb_reward":"gold"},)"
    R"("rooms":[{"roomId":1,"name":"A","minchips":5,"mincost":250,"maxcost":900,"users":10},{"roomId":2,"name":"B","users":25}],)"
    R"("legal":{"type":"mandatory","tosLink":"t","ppLink":"p","helpLink":"h","tosUpdated":true,"ppUpdated":false},)"
    R"("friends":[{"uid":7,"name":"Can","chips":"9000000000","isInTable":true,"isTrnTable":true,"level":2,"status":17},{"uid":-8,"chips":"many"}],)"
    R"("trnRoomInfo":{"trnRoomId":1048,"allowChipEnt":true,"entFeeChips":500,"reqWinCount":6,"segment":2,"active":true,"remTimeInSec":60},)"
    R"("userTrnState":{"trnRoomId":1048,"remLifeCount":1,"paymentTypeId":2},"userExpiredTrnState":{"trnRoomId":1047}})";

struct AccountAnswers : tests::World {
    AccountAnswers() {
        user->UserId = "5";
        Hear("auth", user->OnAuthResult);
        Hear("authenticated", user->OnAuthenticated);
        Hear("info", user->OnUserInfoChanged);
        Hear("chips", user->OnChipChanged, "amount, reason");
        Hear("diamonds", user->OnDiamondChanged, "amount, reason");
        Hear("second client", user->OnSecondClient);
        Hear("tournament", user->OnActiveTournamentStateSet);
        Hear("friends", friends->OnFriendListUpdated);
        Hear("rooms", rooms->OnRoomsUpdated);
        Hear("purchase", purchase->OnPostPurchase, "currency, amount");
        Hear("ban", ban->OnBanDataReceived);
        Hear("legal", legal->OnLegalResponse);
        Hear("sound", settings->OnSoundChanged);
        Hear("vibration", settings->IsVibrationActive.OnChanged);
        Hear("loyalty", settings->OnLoyaltySettingsChanged);
        Hear("lobby", lobby->OnEnterLobby);
        Hear("join error", errors->OnTournamentJoinError);
        Hear("match error", errors->OnTournamentMatchMakeError);
        Hear("cancelled", match->OnCancelled);
        Hear("opponents", match->OnOpponentsFound);
        Hear("offers cleared", offers->OnOffersCleared);
        Hear("started", clock->OnTournamentTickStarted);
        Hear("finished", clock->OnTournamentTickFinished);
    }
    std::string Tracked() {
        std::string all;
        for (const auto& event : std::exchange(tracks->events, {})) all += event.ToString() + "\n";
        return all;
    }

    const std::shared_ptr<UserModel> user = Add<UserModel>();
    const std::shared_ptr<RoomModelList> rooms = Add<RoomModelList>();
    const std::shared_ptr<TosPpModel> legal = Add<TosPpModel>();
    const std::shared_ptr<UserBannedData> ban = Add<UserBannedData>();
    const std::shared_ptr<SettingsModel> settings = Add<SettingsModel>();
    const std::shared_ptr<PostPurchaseData> purchase = Add<PostPurchaseData>();
    const std::shared_ptr<TournamentInfoModel> tournament = Add<TournamentInfoModel>();
    const std::shared_ptr<TournamentLobbyModel> lobby = Add<TournamentLobbyModel>();
    const std::shared_ptr<TournamentMatchMakeModel> match = Add<TournamentMatchMakeModel>();
    const std::shared_ptr<TournamentOffersModel> offers = Add<TournamentOffersModel>();
    const std::shared_ptr<KovelaErrorModel> errors = Add<KovelaErrorModel>();
    const std::shared_ptr<FriendsManager> friends = Add<IFriendsManager, FriendsManager>(
        std::make_shared<BinaryPrefs>("", std::make_shared<EmptyFileSystemSyncer>()));
    const std::shared_ptr<tests::Pictures> pictures = Add<IFacebookService, tests::Pictures>();
    const std::shared_ptr<fakes::Tracks> tracks = Add<ITrackService, fakes::Tracks>();
    const std::shared_ptr<fakes::TournamentClock> clock = Add<ITournamentTimeManager, fakes::TournamentClock>();
    const std::shared_ptr<fakes::RemoteLayer> connection = Add<IRemoteLayer, fakes::RemoteLayer>();
    const std::shared_ptr<fakes::Transitions> transitions = Add<ITransitionManager, fakes::Transitions>();
    const std::shared_ptr<fakes::Popups> popups = Add<IBasicPopupManager, fakes::Popups>();
};

TEST_F(AccountAnswers, SigningInFillsAllModelsOrNone) {
    const auto state = [&] {
        const auto& active = user->ActiveTournamentState();
        const TournamentType type = active ? active->Type() : TournamentType::Silver;
        const auto goldWins = user->TournamentStats ? user->TournamentStats->WinGoldCount : 0;
        return VALUES(user->Username, user->Chips, user->LevelName, user->AvatarUrl128Px, rooms->TotalCcu,
                      legal->Status, legal->TosLink, friends->FriendsList(), tournament->Segment, type, goldWins);
    };
    const std::string nothing = ", 0, , , 0, 0, , [], 0, 0, 0";
    Follow({
        {R"({"command":1000,"error_code":3,"user":{"name":"Ayşe"},"rooms":[{"users":1}]})", "auth 3", state, nothing},
        {signedIn.substr(0, signedIn.size() - 40), "auth none", state, nothing},
        {R"({"command":1000,"error_code":0,"rooms":[{"users":1}]})", "auth none", state, nothing},
        {signedIn, "friends [7 -8], tournament, auth 0, authenticated", state,
         "Ayşe, 5000000000, Shark, 5@128, 35, 1, t, [7 -8], 2, 1, 1"},
    });
    const FriendModel &can = *friends->FriendsList()[0], &other = *friends->FriendsList()[1];
    EXPECT_EQ(
        VALUES(can.Chips, can.FriendStatus, can.FacebookImageUrl, can.LoyaltyType, other.Chips, other.FriendStatus),
        "9000000000, 2, 7@128, 17, 0, 0");
    EXPECT_EQ(VALUES(user->ExpiredTournamentState->RoomId, user->CreateDate.Year(),
                     rooms->GetRooms(MenuItemType::ClassicRooms).at(0)->MinCost),
              "1047, 2021, 250");

    // Whatever the client believed, the run is what this answer tells. All else that it leaves out stays.
    const std::string again = R"({"command":1000,"error_code":0,"user":{"name":"B"})";
    for (const char* run : {R"(,"userTrnState":{"trnProgressCompleted":true}})", "}"}) {
        Follow(
            {{signedIn, "friends [7 -8], tournament, auth 0, authenticated"}, {again + run, "auth 0, authenticated"}});
        EXPECT_EQ(user->ActiveTournamentState(), nullptr);
        EXPECT_EQ(rooms->TotalCcu, 35);
    }
    Receive(again + R"(,"userTrnState":{"trnProgressCompleted":true,"needToClaimTrnWin":true}})");
    ASSERT_TRUE(user->ActiveTournamentState()) << "its prize is lost";
    EXPECT_FALSE(user->ActiveTournamentState()->IsCompleted);
}

TEST_F(AccountAnswers, AnalyticsHearOfLoginsButNotOfReconnects) {
    const std::string answer =
        R"({"command":1000,"error_code":0,"user":{"chips":3,"level":2,"create_date":9000000000000000}})";
    user->UserId = "-4";
    Receive(answer);
    EXPECT_THAT(Tracked(),
                testing::MatchesRegex("Counter:click, K:account_login, P:, C:guest, F:intro, G:3:0:2:.*:0, A:, V:0\n"));
    user->UserId = "5";
    user->Source = "settings";
    Receive(answer);
    EXPECT_THAT(Tracked(),
                testing::MatchesRegex("Counter:click, K:account_login, P:, C:facebook, F:settings, G:.*, A:, V:0\n"
                                      "Counter:account_change, K:guest:-4, P:facebook:5, C:, F:, G:.*, A:, V:0\n"));
    user->UserId = "6";
    user->Source = "reconnect";
    Receive(answer);
    EXPECT_EQ(Tracked() + user->PreviousLoginType, "facebook:6");
}

TEST_F(AccountAnswers, NoticesChangeTheAccount) {
    user->Chips = 4000;
    user->Diamonds = 150;
    user->TournamentStats = std::make_shared<TournamentStatsModel>();
    const std::string info =
        R"({"command":1020,"error_code":0,"user":{"name":"Ayşe","chips":5000,"diamonds":150,"level":9,"userStats":{"trnWC":2}}})";
    const auto balance = [&] {
        return VALUES(user->Chips, user->Diamonds, user->Level, user->TournamentStats->WinTotalCount);
    };
    const auto buy = [&](PostPurchaseData::PurchaseCurrency what) { purchase->SetPurchaseType(what); };

    buy(PostPurchaseData::PurchaseCurrency::Chip);
    Follow({{info, "purchase currency=1 amount=1000, info", balance, "4000, 150, 9, 2"}});
    buy(PostPurchaseData::PurchaseCurrency::Diamond);
    Follow({{info, "purchase currency=2 amount=0, info", balance, "4000, 150, 9, 2"}});
    buy(PostPurchaseData::PurchaseCurrency::None);
    Follow({{info, "chips amount=0 reason=-999999999, info", balance, "5000, 150, 9, 2"}});
    buy(PostPurchaseData::PurchaseCurrency::Chip);
    Follow({{info, "info", [&] { return VALUES(purchase->PurchaseType()); }, "0"}});    // nothing was credited
    // Chips that were spent meanwhile are no credit, and are gone at once.
    for (const auto& [awaited, credit] :
         {std::pair(PostPurchaseData::PurchaseCurrency::Chip, ""),
          {PostPurchaseData::PurchaseCurrency::Wheel, ""},
          {PostPurchaseData::PurchaseCurrency::Diamond, "purchase currency=2 amount=0, "}}) {
        user->Chips = 9000;
        buy(awaited);
        Follow({{info, std::string(credit) + "chips amount=0 reason=-999999999, info", balance, "5000, 150, 9, 2"}});
    }
    Follow({
        {R"({"command":1020,"error_code":0})", ""},
        {R"({"command":1996,"error_code":2,"currentDiamondAmount":120,"userId":5,"eventType":1})",
         "diamonds amount=-30 reason=1", balance, "5000, 120, 9, 2"},
        {R"({"command":1996,"error_code":0,"currentDiamondAmount":1,"userId":6,"eventType":1})", ""},
        {R"({"command":1996,"errorcode":2,"currentDiamondAmount":1,"userId":5,"eventType":1})", "", balance,
         "5000, 120, 9, 2"},
        {R"({"command":1990,"error_code":0})", "second client"},
        {R"({"command":9000,"error_code":0})", "legal true"},
        {R"({"command":9000,"error_code":4})", "legal false"},
        {R"({"command":9000,"error_code":)", "legal false"},
        {R"({"command":1043,"error_code":2,"sound":true})", "", [&] { return settings->GetConfig(); },
         SettingsModel().GetConfig()},
        {R"({"command":1043,"error_code":0,"friendRequest":true,"tableInvitation":false,"sound":true,"vibrate":true,"chat":true,"loyalty":true,)"
         R"("crownVisibility":true,"language":"en","quickPlayRoomPref":3,"quickPlayTableTypePref":2})",
         "sound, vibration true, loyalty",
         [&] {
             return VALUES(settings->IsSoundActive(), settings->IsVibrationActive.Value(), settings->IsChatActive,
                           settings->IsInvitationActive, settings->IsFriendRequestActive, settings->QuickPlayRoomPref,
                           settings->QuickPlayTableTypePref, settings->LanguageCode());
         },
         "true, true, true, false, true, 3, 2, tr"},
    });
}

TEST_F(AccountAnswers, BansAndLastWords) {
    const auto isBanned = [&] { return VALUES(ban->IsMinTemporaryOrPermanentBan); };
    const std::string params = R"("params":{"reason":"none","suspend_till":"tomorrow"}})";
    Receive(R"({"command":1984,"resultCode":0,"status":80,"messageKey":"temporary_ban",)" + params);
    EXPECT_THAT(Heard(), testing::MatchesRegex("ban 1 .*tomorrow.*"));
    EXPECT_EQ(isBanned(), "false");
    Receive(R"({"command":1983,"resultCode":0,"messageKey":"permanent_ban",)" + params);
    EXPECT_THAT(Heard(), testing::StartsWith("ban 2 "));
    Follow({
        {R"({"command":1984,"resultCode":0,"status":81,"messageKey":"temporary_ban"})",
         "ban 1 Hesabın şimdilik kapalı. Kurallara uymayan bir davranış oldu.", isBanned, "true"},
        {R"({"command":1983,"resultCode":0,"messageKey":"maintenance","params":{"time":"5"}})", ""},
    });

    const auto message = [](const char* isForced, const char* link) {
        return R"({"command":1985,"error_code":1,"message":{"text":"{0} Bye","buttons":[{"text":"More","link":")" +
               std::string(link) + R"("}],"forceDisconnect":)" + isForced + "}}";
    };
    Receive(message("false", ""));
    EXPECT_TRUE(!popups->last && connection->calls.empty());
    std::vector<std::string> opened;
    const auto onOpened =
        engine::addressOpened.Subscribe([&](const std::string& address) { opened.push_back(address); });
    for (const char* link : {"https://okey.example/new", "file:///etc/passwd", "--help", ""}) {
        EXPECT_FALSE(Receive(message("true", link))->IsSuccess);
        popups->last->RightButton->ButtonAction();
    }
    EXPECT_EQ(popups->last->Message + popups->last->RightButton->ButtonText, "{0} ByeMore");
    EXPECT_THAT(opened, testing::ElementsAre("https://okey.example/new"));
    EXPECT_EQ(connection->calls.front(), "Disconnect, logged out");
}

TEST_F(AccountAnswers, ATournamentFromTheEntryToItsEnd) {
    Hear("run ended", user->OnTournamentRunEnded);
    const auto state = [&] {
        return user->ActiveTournamentState() ? VALUES(user->ActiveTournamentState()->CurrentWinCount) : "none";
    };
    const std::string joined =
        R"({"command":5000,"command_name":"JOIN_TRN_ROOM","error_code":0,"trnRoomId":1048,"userTrnState":{"trnRoomId":1048,"remLifeCount":1,)"
        R"("currentWinCount":0,"paymentTypeId":1,"segment":4,"currentJoinCount":2},"miniPrizesCountdown":{"2":0,"4":0}})";
    lobby->IsJoinedClicked = true;
    Follow({
        {R"({"command":5010,"error_code":0,"notifTypeId":1,"trnRoomInfo":{"trnRoomId":1048,"reqWinCount":6,"segment":9}})",
         "started", [&] { return VALUES(tournament->RoomId, tournament->RequiredWinCount, tournament->Segment); },
         "1048, 6, 0"},
        {R"({"command":5000,"error_code":-3})", "join error -3", [&] { return VALUES(lobby->IsJoinedClicked); },
         "false"},
        {joined, "tournament, lobby", [&] { return Tracked(); }, ""},
    });
    lobby->IsJoinedClicked = true;
    Follow({{joined, "tournament"}});
    EXPECT_THAT(Tracked(),
                testing::MatchesRegex("Counter:tournament, K:silver, P:join_click, C:, F:, G:.*, A:1048:4, V:0\n"
                                      "Counter:tournament, K:silver, P:join_success, C:, F:, G:.*, A:1048:2:4, V:0\n"));
    Follow({
        {R"({"command":5001,"command_name":"JOIN_TRN_MATCHMAKING","error_code":0})", ""},
        {R"({"command":5001,"error_code":-9})", "match error -9, cancelled"},
        {R"({"command":5002,"error_code":1})", ""},
        {R"({"command":5002,"error_code":0})", "cancelled"},
        {R"({"command":5003,"error_code":0,"offers":{"2":{"price":900,"paymentTypeId":2},"1":{"price":500,"paymentTypeId":1}}})",
         "", [&] { return offers->GetOffers()[0].ToString() + offers->GetOffers()[1].ToString(); },
         "TournamentOfferModel; PaymentType: Diamond, LifeCount: 2, Price: 900TournamentOfferModel; PaymentType: Chip, "
         "LifeCount: 1, Price: 500"},
        {R"({"command":5003,"error_code":0})", "", [&] { return VALUES(offers->GetOffers().size()); }, "2"},
        {R"({"command":5004,"error_code":0,"remLifeCount":0})", "offers cleared", [&] { return Tracked(); }, ""},
        {R"({"command":5004,"error_code":0,"remLifeCount":2})", "offers cleared"},
    });
    EXPECT_THAT(Tracked(), testing::MatchesRegex(
                               "Counter:tournament, K:silver, P:retry, C:1, F:accept:2, G:.*, A:1048:2:4, V:0\n"));
    Follow({
        {R"({"command":5005,"error_code":0,"userTrnState":{"currentWinCount":5,"trnProgressCompleted":true}})",
         "tournament", state, "5"},
        {R"({"command":5005,"error_code":0,"isTrnWinner":true})", "", state, "5"},
        {R"({"command":5005,"error_code":0,"userTrnState":{"currentWinCount":7,"needToClaimTrnWin":true}})",
         "tournament"},
        {R"({"command":5010,"error_code":0,"notifTypeId":2,"trnRoomInfo":{}})", "offers cleared, finished",
         [&] { return VALUES(user->ActiveTournamentState()->IsExpired); }, "false"},
        {R"({"command":5005,"error_code":0,"userTrnState":{"currentWinCount":7,"trnProgressCompleted":true}})",
         "run ended", [&] { return VALUES(user->ExpiredTournamentState != nullptr); }, "false"},
        {joined, "tournament"},
        {R"({"command":5005,"error_code":0,"userTrnState":{"remLifeCount":1,"currentWinCount":3,)"
         R"("trnProgressCompleted":true}})",
         "run ended", [&] { return VALUES(user->ExpiredTournamentState->CurrentWinCount); }, "3"},
        {R"({"command":5010,"error_code":0,"notifTypeId":2,"trnRoomInfo":{}})", "offers cleared, finished"},
    });

    TournamentMatchMakeModel::Players found;
    const auto onFound = match->OnOpponentsFound.Subscribe([&](const auto& players) { found = players; });
    Receive(
        R"({"command":5008,"command_name":"TRN_GAME_MATCHED_USERS","error_code":0,"matchedPlayers":[{"uid":7,"name":"Can","level":3,)"
        R"("userStats":{"trnWCDiamond":2,"trnWCChip":0}},{"uid":5,"name":"Ayşe"},{"uid":-8,"name":"Ece"}]})");
    ASSERT_EQ(found.size(), 2u);
    EXPECT_EQ(VALUES(found[0].Name, found[0].PicUrl, found[0].Level, found[0].HasGoldCrown, found[0].HasSilverCrown,
                     found[1].Name),
              "Can, 7@128, 3, true, false, Ece");
}

}    // namespace
