#include <fmt/format.h>

#include "engine/device/application.h"
#include "engine/input/input.h"
#include "engine/texts/texts.h"
#include "engine/ui/rectangle.h"
#include "lobby/invitations/IInviteTableService.h"
#include "lobby/models/InviteFromTableQueue.h"
#include "lobby/models/InviteTablePlayers.h"
#include "lobby/models/SettingsModel.h"
#include "server_link/messaging/IRemoteLayer.h"
#include "server_link/messaging/ServerCommands.h"
#include "server_link/requests/IRequestService.h"
#include "shell/screens/ILoadingController.h"
#include "social/models/IFriendsManager.h"
#include "table/model/ActiveGameModel.h"
#include "tests/support/client/whole_client_fixture.h"

using namespace Tessaro;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class InvitationTest : public tests::WholeClientTest {
protected:
    static constexpr std::int64_t Nobody = 999;         // sits at no table
    static constexpr std::int64_t FirstWaiter = -13;    // the first computer player who waits for company, for 1.000

    void InviteFor(std::int64_t cost, std::int64_t inviter = Nobody, bool isPairs = false) {
        Get<InviteFromTableQueue>()->Add(
            std::make_shared<InviteFromTableModel>(InviteFromTableModel{.TableId = cost,
                                                                        .InviterUid = inviter,
                                                                        .IsPairs = isPairs,
                                                                        .GameCost = cost,
                                                                        .Jackpot = 20'000,
                                                                        .WaitingPlayers = {}}));
    }
    void Accept(std::int64_t cost, std::int64_t inviter, bool isPairs = false) {
        InviteFor(cost, inviter, isPairs);
        WaitFor("InviteFromTablePopup");
        Wait(0.5);
        Press("Popup/Accept");
    }
    static std::string OfferedCost() { return TextOf("Terms/Cost/Value"); }

    void SitAlone() {
        auto world = standin::WorldOptions::Calm();
        world.game.computerPlayers = 0;
        StartAtHome(world);
        PlayNow();
    }
    void CreateTable() {
        Press("CreateTable");
        WaitFor("CreateTableView");
        Wait(0.5);
        Press("Popup/Create");
        WaitUntilAt(ContextType::Game);
    }
    void OpenInvitePopup() {
        engine::input.Click(*FindAll("Invite").at(0));
        WaitFor("InviteToTablePopup");
        Wait(0.5);
    }
};

TEST_F(InvitationTest, AcceptingLeadsToTheInvitersTable) {
    StartAtHome();
    ASSERT_TRUE(Server().InviteFromSomeTable(Guest));
    WaitFor("InviteFromTablePopup");
    EXPECT_TRUE(Find("Players/Player0") && !Find("Players/Player3"));
    const std::string cost = OfferedCost();
    Wait(0.3);
    Click("Popup/Accept"), Click("Popup/Close");    // ignored: meant for what lay there
    Wait(0.2);
    ASSERT_TRUE(Find("InviteFromTablePopup"));
    EXPECT_TRUE(Sent(ServerCommands::JoinFriendGame).empty());

    PressTwice("Popup/Accept");
    WaitUntilAt(ContextType::Game);
    Wait(6);
    EXPECT_EQ(Sent(ServerCommands::JoinFriendGame).size(), 1u);
    EXPECT_EQ(std::to_string(Get<ActiveGameModel>()->GameCost / 1000) + ".000", cost);
    EXPECT_EQ(Get<ActiveGameModel>()->SourceValue(), "room_invite");
    EXPECT_FALSE(Find("BasicPopupView"));
}

TEST_F(InvitationTest, ARefusalEndsTheWaitWithOneMessage) {
    const std::pair<standin::Fault, const char*> cases[]{
        {standin::Fault::TableGone, "join_table_error_99"},
        {standin::Fault::RefuseJoin, "invited_to_table_error"}};    // the inviter sits nowhere, others maybe there
    StartAtHome();
    for (const auto& [fault, reason] : cases) {
        ASSERT_TRUE(Server().InviteFromSomeTable(Guest));
        Server().Do(fault);
        WaitFor("InviteFromTablePopup");
        Wait(0.5);
        Press("Popup/Accept");
        EXPECT_FALSE(Find("InviteFromTablePopup") || Get<ILoadingController>()->IsActive());
        Wait(6);
        EXPECT_EQ(FindAll("BasicPopupView").size(), 1u);
        Answer(reason);
    }
}

// The inviter has gone to another table since. However the answer comes, nobody plays for more than he has accepted,
// or with a partner if he hasn't.
TEST_F(InvitationTest, LeadsToNoHigherBetAndNoOtherKindOfGameThanItNamed) {
    auto world = standin::WorldOptions::Calm();
    world.game.computerPlayers = 2;    // that table doesn't fill, however late the answer is
    StartAtHome(world);
    const auto expectHome = [this](const std::string& answer) {
        SCOPED_TRACE(answer);
        Answer("invited_to_table_error");
        Wait(1);
        EXPECT_TRUE(IsAt(ContextType::Menu));
        EXPECT_FALSE(Find("BasicPopupView") || Find("InviteFromTablePopup") || Get<ActiveGameModel>()->AmIInTable);
        EXPECT_EQ(CountInLog("CurrentContext: Game"), 0) << "the table was shown";
    };
    Accept(250, FirstWaiter);
    expectHome("at once");
    Accept(5000, FirstWaiter, /*isPairs=*/true);
    expectHome("for partners");

    Get<IRemoteLayer>()->Pause();
    Accept(250, FirstWaiter);
    Wait(5);
    expectHome("not yet");
    Get<IRemoteLayer>()->Resume();
    expectHome("late");

    Server().Do(standin::Fault::Silence);
    Accept(250, FirstWaiter);
    Server().Do(standin::Fault::None);
    Get<IRemoteLayer>()->Disconnect(false);
    Answer("disconnected");
    WaitUntilAt(ContextType::Menu);
    expectHome("on the next line");

    Accept(5000, FirstWaiter);
    WaitUntilAt(ContextType::Game);
    EXPECT_EQ(Get<ActiveGameModel>()->GameCost, 1000);
}

TEST_F(InvitationTest, OffersChipsOnlyIfTheyWouldNotHavePaidForTheBetThatItNamed) {
    auto world = standin::WorldOptions::Calm();
    world.game.computerPlayers = 2;
    StartAtLogin(world);
    World().ChangeAccount(Guest, [](standin::Account& guest) { guest.chips = 500; });
    GoHome();
    Accept(500, FirstWaiter);
    Answer("invited_to_table_error");
    Accept(501, FirstWaiter);
    Answer("chip_ticket_exchange_error");
}

// The message that says why there is no table lies before the next invitation, which fails as well.
TEST_F(InvitationTest, IsAnsweredOnceTheLastOnesMessageIsRead) {
    auto world = standin::WorldOptions::Calm();
    world.game.computerPlayers = 2;
    StartAtHome(world);
    Accept(250, FirstWaiter);
    InviteFor(300, Nobody);
    WaitFor("InviteFromTablePopup");
    Answer("invited_to_table_error");
    Get<IRemoteLayer>()->Pause();
    Press("Popup/Accept");
    Wait(5);
    Answer("invited_to_table_error");
    EXPECT_FALSE(Find("InviteFromTablePopup") || Find("BasicPopupView"));
}

// The home screen tells of the dearer table, while a third invitation waits.
TEST_F(InvitationTest, ThatLedToADearerTableSaysSoBeforeTheNextOneIsAnswered) {
    auto world = standin::WorldOptions::Calm();
    world.game.computerPlayers = 2;
    StartAtHome(world);
    Accept(250, FirstWaiter);
    InviteFor(300, FirstWaiter);
    InviteFor(5000);
    WaitFor("InviteFromTablePopup");
    Answer("invited_to_table_error");
    Press("Popup/Accept");
    Answer("invited_to_table_error");
    EXPECT_EQ(OfferedCost(), "5.000");
    EXPECT_FALSE(Find("BasicPopupView"));
}

// The server has never heard that he accepted.
TEST_F(InvitationTest, ThatWentWithTheLineKeepsNobodyFromATableOfHisChoice) {
    auto world = standin::WorldOptions::Calm();
    world.game.computerPlayers = 2;
    StartAtHome(world);
    InviteFor(250, FirstWaiter);
    WaitFor("InviteFromTablePopup");
    Wait(0.5);
    Get<IRemoteLayer>()->Disconnect(false);
    Click("Popup/Accept");
    Wait(6);    // until the request has failed
    Press("Popup/Buttons/Right", FindAll("BasicPopupView").back());
    Answer("disconnected");
    WaitUntil([this] { return CountInLog("CurrentContext: Menu") == 2; });
    WaitUntilAt(ContextType::Menu);
    ClosePopups();
    constexpr int waitersTable = 2;
    Get<IRequestService>()->SendJoinTable(2, waitersTable);
    WaitUntilAt(ContextType::Game);
    EXPECT_TRUE(Get<ActiveGameModel>()->GetPlayerFromUserId(std::to_string(FirstWaiter)));
    EXPECT_EQ(Get<ActiveGameModel>()->GameCost, 1000);
}

TEST_F(InvitationTest, ShowsOneAfterTheOtherUntilTheyAreRefusedFailOrGrowOld) {
    StartAtHome();
    Press("RightButtons/Settings");
    InviteFor(100);
    WaitFor("InviteFromTablePopup");
    PressKey(engine::Key::Escape);
    EXPECT_FALSE(Find("SettingsView")) << "they lay over the invitation";
    PressKey(engine::Key::Escape);
    EXPECT_FALSE(Find("BasicPopupView")) << "it asked whether to quit";
    for (const int cost : {200, 10'001, 400}) InviteFor(cost);
    EXPECT_EQ(OfferedCost(), "100");
    DoublePress("InviteFromTablePopup/Popup/Close");    // the next one comes under the same finger
    EXPECT_EQ(OfferedCost(), "10.001") << "only the newest two wait";
    EXPECT_THAT(Counted("invite_reject"), ElementsAre("click/lobby/invite_reject/room_invite/999"));
    EXPECT_EQ(CountInLog("A::100:20000,"), 1);

    Press("Popup/Accept");
    EXPECT_THAT(Counted("invite_accept"), ElementsAre("click/lobby/invite_accept/room_invite/999"));
    EXPECT_EQ(CountInLog("A::10001:20000:5000,"), 1);
    Wait(4);
    EXPECT_TRUE(Get<ILoadingController>()->IsActive());
    Wait(1);
    EXPECT_FALSE(Get<ILoadingController>()->IsActive());
    Answer("invited_to_table_error");
    EXPECT_EQ(OfferedCost(), "400");
    InviteFor(450, 998);
    Get<IFriendsManager>()->UpdateBlockStatus("998", true);
    Press("InviteFromTablePopup/Popup/Close");
    EXPECT_FALSE(Find("InviteFromTablePopup")) << "its sender is blocked by now";

    InviteFor(500);
    EXPECT_EQ(OfferedCost(), "500");
    engine::application.SetPaused(true);
    engine::clock.Advance(150);
    engine::application.SetPaused(false);
    EXPECT_FALSE(Find("InviteFromTablePopup"));
}

TEST_F(InvitationTest, InvitesFromTheTableOnceAPlayer) {
    SitAlone();
    OpenInvitePopup();
    const Node& first = *FindAll("InvitePlayerCell").at(0);
    Press("Invite", &first);
    Press("FriendsTab");
    EXPECT_TRUE(Find("Board/Empty"));
    Press("RoomTab");
    EXPECT_TRUE(Find("Tick", &first));
    // One on entering, two by the popup's timer.
    WaitUntil([this] { return Sent(ServerCommands::InviteGetUsers).size() == 3; });
    EXPECT_EQ(Sent(ServerCommands::InvitePlayer).size(), 1u);
    EXPECT_EQ(Counted("room_invite").size(), 1u);

    Wait(0.5);
    const auto players = Get<InviteTablePlayers>()->GetInvitationPlayers(InviteTableType::Room);
    const auto invitationOf = [](const InviteTablePlayer& player) {
        return fmt::format(R"({{"command":2005,"userId":{}}})", player.Uid);
    };
    Node& button = *Find("Invite", FindAll("InvitePlayerCell").at(1));
    engine::input.Press(engine::camera.ToScreen(engine::Rectangle::Of(button).WorldArea().Center()));
    Step(0);
    Get<InviteTablePlayers>()->SetInvitationPlayers(InviteTableType::Room, {players.rbegin(), players.rend()});
    Step(0);
    engine::input.Release();
    Wait(0.5);
    EXPECT_EQ(Sent(ServerCommands::InvitePlayer).back(), invitationOf(players.at(1)))
        << "the list changed under the finger";
    Get<InviteTablePlayers>()->SetInvitationPlayers(InviteTableType::Room, {players.begin() + 2, players.end()});
    Step(0);
    Press("Invite", FindAll("InvitePlayerCell").at(0));
    EXPECT_EQ(Sent(ServerCommands::InvitePlayer).back(), invitationOf(players.at(1)))
        << "the list changed just before the press";
    Get<InviteTablePlayers>()->SetInvitationPlayers(InviteTableType::Friends, {players.back()});
    Click("FriendsTab");
    Click("InvitePlayerCell/Invite");
    EXPECT_EQ(Sent(ServerCommands::InvitePlayer).back(), invitationOf(players.back()))
        << "who changes the list himself may be quick";

    Press("InviteToTablePopup/Popup/Close");
    OpenInvitePopup();
    Wait(11);
    EXPECT_EQ(Sent(ServerCommands::InviteGetUsers).size(), 3u);

    Get<ActiveGameModel>()->OnGamePlaying.Raise();
    EXPECT_FALSE(Find("InviteToTablePopup"));
}

TEST_F(InvitationTest, TheBackKeyClosesWhatLiesOverTheTableBeforeItLeaves) {
    SitAlone();
    OpenInvitePopup();
    PressKey(engine::Key::Escape);
    EXPECT_FALSE(Find("InviteToTablePopup"));
    Press("MenuButton");
    Wait(0.5);
    PressKey(engine::Key::Escape);
    Wait(0.5);
    EXPECT_FALSE(Find("SafeArea/Menu"));
    EXPECT_TRUE(Sent(ServerCommands::ReturnToRoom).empty());
    PressKey(engine::Key::Escape);
    WaitUntil([this] { return Sent(ServerCommands::ReturnToRoom).size() == 1; });
}

TEST_F(InvitationTest, OffersAndInvitesByChips) {
    SitAlone();
    const auto tell = [this](std::int64_t cost, const std::vector<std::int64_t>& chips) {
        std::vector<InviteTablePlayer> players;
        for (const std::int64_t amount : chips)
            players.push_back({.Uid = amount, .Name = "", .Chips = amount, .Image = ""});
        Get<ActiveGameModel>()->GameCost = cost;
        Get<IInviteTableService>()->SetInviteRoomPlayers(players);
        std::vector<std::int64_t> offered;
        for (const auto& player : Get<InviteTablePlayers>()->GetInvitationPlayers(InviteTableType::Room))
            offered.push_back(player.Chips);
        return offered;
    };
    EXPECT_THAT(tell(10'000, {10'000, 10'001, 9'999'999, 10'000'000}), ElementsAre(10'001, 9'999'999));
    EXPECT_EQ(tell(24'999, std::vector<std::int64_t>(25, 100'000)).size(), 20u);

    const std::vector<std::int64_t> around{75'000, 75'001, 100'000, 2'499'999, 2'500'000};
    Get<IFriendsManager>()->UpdateBlockStatus("100000", true);
    Wait(29), Get<ActiveGameModel>()->OnSitTable.Raise(0), Wait(2);
    tell(25'000, around);    // too early: who has just sat down may ask friends
    Get<SettingsModel>()->IsInvitationActive = false;
    Wait(31);
    tell(25'000, around);
    Get<SettingsModel>()->IsInvitationActive = true;
    const int seat = std::exchange(Get<ActiveGameModel>()->MyPosition, -1);
    tell(25'000, around);    // who only watches
    Get<ActiveGameModel>()->MyPosition = seat;
    tell(25'000, around);
    tell(25'000, around);
    Wait(FrameTime);
    EXPECT_THAT(Sent(ServerCommands::InvitePlayerMultiple),
                ElementsAre(HasSubstr(R"(["75001","2499999"])"), HasSubstr("[]")));
}

// She has pressed 'Masa kur', and left everything as it was proposed.
TEST_F(InvitationTest, FriendsComeBeforeStrangersToANewTable) {
    auto world = standin::WorldOptions::Calm();
    world.game.computerPlayers = 0;
    StartAtHome(world);
    CreateTable();
    const ActiveGameModel& game = *Get<ActiveGameModel>();
    ASSERT_EQ(game.GameCost, 50'000);
    Wait(20);
    OpenInvitePopup();
    Wait(9);
    EXPECT_EQ(game.GetPlayers().size(), 1u);
    Press("Invite", FindAll("InvitePlayerCell").at(0));
    Wait(29);
    Press("FriendsTab");
    Wait(29);
    EXPECT_THAT(Sent(ServerCommands::InvitePlayerMultiple), testing::IsEmpty()) << "she is still choosing";
    WaitUntil([this] { return Sent(ServerCommands::InvitePlayerMultiple).size() == 1; });
}

TEST_F(InvitationTest, StrangersComeAtOnceToWhoHasFoundAnEmptyTableByChance) {
    auto world = standin::WorldOptions::Calm();
    world.game.computerPlayers = 0;
    world.game.chips = 5'000'000;
    world.game.temper = standin::Temper::Refusing;
    StartAtHome(world);
    PlayNow();
    ASSERT_EQ(Get<ActiveGameModel>()->GetPlayers().size(), 1u);
    Wait(1);
    EXPECT_EQ(Sent(ServerCommands::InvitePlayerMultiple).size(), 1u);

    // By now he may have asked friends, who are on their way.
    Get<IRemoteLayer>()->Disconnect(false);
    Answer("disconnected");
    WaitUntil([this] { return CountInLog("CurrentContext: Game") == 2; });
    WaitUntilAt(ContextType::Game);
    Wait(20);
    EXPECT_EQ(Sent(ServerCommands::InvitePlayerMultiple).size(), 1u);
}

// What a stranger may ask.
struct Question {
    const char *name, *message, *close;
};
class StrangerTest : public InvitationTest, public testing::WithParamInterface<Question> {
protected:
    void Ask(int stranger) {
        Server().Send(
            fmt::format(fmt::runtime(GetParam().message), fmt::arg("uid", stranger), fmt::arg("table", ++_table)));
    }
    // With "no", until nothing is left. Returns how many answers that took since the last call.
    int AnswerAll() {
        for (Wait(0.5); Find(GetParam().close); Wait(0.5)) Press(GetParam().close);
        return static_cast<int>(Counted("reject").size());
    }

private:
    int _table = 1000;
};

TEST_P(StrangerTest, IsHeardEachTimeButCantTakeAllOfThePlayersTime) {
    constexpr int patient = 900, hasty = 901, lonely = 902, few = 8;
    StartAtHome();
    for (int round = 0; round < 12; ++round) {
        Ask(patient);
        EXPECT_EQ(AnswerAll(), 1);
        Wait(4);
    }

    for (int round = 0; round < 60; ++round) {
        Ask(hasty), Ask(hasty);
        Wait(0.5);
        if (Find(GetParam().close)) Press(GetParam().close);
    }
    EXPECT_LE(AnswerAll(), few);

    for (int round = 0; round < 60; ++round) Ask(lonely), Wait(5);    // while nobody is there
    EXPECT_LE(AnswerAll(), few);

    Ask(hasty);
    EXPECT_EQ(AnswerAll(), 1) << "he has paused";
}

INSTANTIATE_TEST_SUITE_P(
    Questions, StrangerTest,
    testing::Values(
        Question{"Friendship", R"({{"command":3006,"user":{{"uid":{uid},"name":"Ali","chips":"0"}}}})",
                 "FriendInComingPopup/Popup/Close"},
        Question{"Table",
                 R"({{"command":2005,"table":{{"tableId":{table}}},"invitingUser":{{"uid":{uid}}},"players":[]}})",
                 "InviteFromTablePopup/Popup/Close"}),
    [](const auto& row) { return row.param.name; });

}    // namespace
