#include <fmt/format.h>

#include "engine/device/application.h"
#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "engine/ui/rectangle.h"
#include "lobby/models/RoomModel.h"
#include "lobby/rooms/views/TableViewEntry.h"
#include "server_link/messaging/ServerCommands.h"
#include "server_link/models/UserModel.h"
#include "store/models/StoreData.h"
#include "table/model/ActiveGameModel.h"
#include "tests/support/client/whole_client_fixture.h"

using namespace Tessaro;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class LobbyTest : public tests::WholeClientTest {
protected:
    void EnterLobby(std::int64_t chips = 100'000) {
        auto world = standin::WorldOptions::Calm();
        world.game.chips = chips;
        StartAtHome(world);
        EnterRoom();
    }

    void EnterRoom() {
        Press("ClassicCard/Join");
        WaitFor("LobbyView");
        WaitUntilAt(ContextType::Menu);
    }

    CurrentRoomModel& Room() const { return *Get<CurrentRoomModel>(); }

    static const Node& FrontCard() {
        const auto size = [](const Node* card) { return card->LocalScale().x; };
        return *std::ranges::max(FindAll("Tables/Table"), {}, size);
    }
    static const Node& RightCard() {
        return *std::ranges::max(FindAll("Tables/Table"), {}, [](const Node* card) { return card->Position().x; });
    }
    static const TableModel& TableOn(const Node& card) { return *card.Get<TableViewEntry>()->GetTableModel(); }
    static const TableModel& FrontTable() { return TableOn(FrontCard()); }

    static engine::Vec2 MiddleOf(const char* path) {
        return engine::camera.ToScreen(engine::Rectangle::Of(TheOnly(path)).WorldArea().Center());
    }

    // The finger slows down before it lets go, so that the carousel isn't flung.
    void Pull(float y, float way) {
        engine::input.Press({640, y});
        for (const float part : {0.f, 0.2f, 0.5f, 0.99f, 1.f}) {
            engine::input.MoveTo({640 + way * part, y});
            Wait(FrameTime);
        }
    }
    void LetGo() {
        engine::input.Release();
        Wait(1);
    }
    void TurnToNextTable() {
        Pull(TablesY, OneTable);
        LetGo();
    }

    // The room's tables as the server may list them next.
    void SendTables(std::int64_t full, std::int64_t gone) {
        std::string tables;
        for (const auto& table : Room().Tables) {
            if (table->Id == gone) continue;
            const std::string seat = table->Id == full ? R"({"uid":7})" : "null";
            tables +=
                (tables.empty() ? "" : ",") + fmt::format(R"({{"tableId":{0},"bet":{1},"players":[{2},{2},{2},{2}]}})",
                                                          table->Id, table->GameCost, seat);
        }
        Server().Send(R"({"command":1005,"error_code":0,"userCount":7,"tableList":[)" + tables + "]}");
        Step(0);
    }
    static constexpr float TablesY = 300, RoomsY = 565, OneTable = -370, OneRoom = -340;
};

TEST_F(LobbyTest, BrowsesTheTablesSitsDownAndComesBack) {
    EnterLobby();
    ASSERT_EQ(Room().Tables.size(), 12u);
    EXPECT_EQ(FrontTable().Id, Room().Tables[0]->Id);
    EXPECT_EQ(TextOf("Cost/Amount", &FrontCard()), "25.000") << "the dearest of those where two wait";

    for (std::size_t place = 1; place <= 4; ++place) {
        Pull(TablesY, OneTable);
        Wait(2);    // a new list arrives under the finger
        LetGo();
        ASSERT_EQ(FrontTable().Id, Room().Tables[place]->Id) << place;
    }
    EXPECT_EQ(FindAll("Tables/Table").size(), 3u);

    const TableModel table = FrontTable();
    ASSERT_FALSE(table.Users[3]);
    PressTwice("Seat3/LobbySeat/Sit", &FrontCard());
    WaitUntilAt(ContextType::Game);
    EXPECT_THAT(Sent(ServerCommands::JoinTable),
                ElementsAre(AllOf(HasSubstr("\"position\":3"), HasSubstr("\"tableId\":" + std::to_string(table.Id)))));
    EXPECT_EQ(Get<ActiveGameModel>()->SourceValue(), "kadıköy");

    Server().Send(R"({"command":2002,"error_code":0,"autoKick":true,"noChips":false,"gameId":0})");
    WaitUntilAt(ContextType::Menu);
    EXPECT_TRUE(Find("LobbyView"));
    EXPECT_EQ(FindAll("BasicPopupView").size(), 1u);
    EXPECT_THAT(TextOf("Message/Text"), HasSubstr("Üç kez"));
    const std::string source = fmt::format("kadıköy:{}:{}:0", table.GameCost, table.Bet);
    EXPECT_EQ(Counted(source).size(), 1u) << "the end of the game";
}

TEST_F(LobbyTest, TheTableInTheMiddleStaysHoweverTheListIsSorted) {
    EnterLobby();
    const std::int64_t table = Room().Tables[1]->Id;
    engine::input.Drag({640, TablesY}, {440, TablesY}, 2);
    while (!engine::input.IsIdle()) Step(0.01);
    ASSERT_NE(FrontTable().Id, table) << "it is on its way";
    SendTables(table, 0);
    EXPECT_EQ(Room().Tables.back()->Id, table) << "nobody can sit down there";
    Wait(1);
    EXPECT_EQ(FrontTable().Id, table);

    SendTables(0, table);
    const std::int64_t next = FrontTable().Id;
    EXPECT_NE(next, table);
    Press("Seat3/LobbySeat/Sit", &FrontCard());
    ASSERT_THAT(Sent(ServerCommands::JoinTable), testing::IsEmpty()) << "it was meant for the one that has gone";
    const Node& seat = TheOnly("Seat3/LobbySeat/Sit", &FrontCard());
    engine::input.Press(engine::camera.ToScreen(seat.World().Point({}).XY()));
    Step(0);
    SendTables(0, next);
    engine::input.Release();
    WaitUntil([this] { return !Sent(ServerCommands::JoinTable).empty(); });
    EXPECT_THAT(Sent(ServerCommands::JoinTable), ElementsAre(HasSubstr("\"tableId\":" + std::to_string(next))));
}

TEST_F(LobbyTest, AFreeSeatTakesNoPressThatWasMeantForItsPlayer) {
    EnterLobby();
    SendTables(FrontTable().Id, 0);
    SendTables(0, 0);
    Press("Seat3/LobbySeat/Sit", &FrontCard());
    ASSERT_THAT(Sent(ServerCommands::JoinTable), testing::IsEmpty());

    Pull(TablesY, OneTable);
    engine::input.Release();
    Wait(0.2);
    const std::int64_t turnedTo = TableOn(RightCard()).Id;
    Press("Seat3/LobbySeat/Sit", &RightCard());
    EXPECT_THAT(Sent(ServerCommands::JoinTable), ElementsAre(HasSubstr("\"tableId\":" + std::to_string(turnedTo))))
        << "who turns the tables knows what comes";
}

TEST_F(LobbyTest, APressBesideTheTop25OnlyClosesIt) {
    EnterLobby();
    Press("Leaderboard", Find("LobbyView"));
    WaitFor("Leaderboard/SafeArea/Panel");
    PressTwice("Seat3/LobbySeat/Sit", &RightCard());
    EXPECT_FALSE(Find("Leaderboard/SafeArea/Panel"));
    EXPECT_THAT(Sent(ServerCommands::JoinTable), testing::IsEmpty());
}

TEST_F(LobbyTest, SwitchesRoomsAndLeaves) {
    EnterLobby();
    TurnToNextTable();
    Pull(RoomsY, OneRoom / 5);
    LetGo();
    EXPECT_EQ(Sent(ServerCommands::JoinRoom).size(), 1u) << "neither opening nor turning back asks for a room";

    const std::string firstRoom = Room().Name;
    const auto& rooms = Get<RoomModelList>()->GetRooms();
    RoomModel& next = **std::ranges::find(rooms, "Beşiktaş", &RoomModel::Name);
    const int id = std::exchange(next.Id, 777);    // the server knows no such room
    Pull(RoomsY, OneRoom);
    LetGo();
    Answer("room_refused");
    EXPECT_EQ(Room().Name, firstRoom);

    next.Id = id;
    Pull(RoomsY, OneRoom);
    LetGo();
    EXPECT_EQ(Room().Name, "Beşiktaş");
    EXPECT_EQ(FrontTable().GameCost, 25'000) << "the player can't afford 125.000";
    TurnToNextTable();

    PressKey(engine::Key::Escape);
    WaitUntil([] { return !Find("LobbyView"); });
    WaitUntilAt(ContextType::Menu);
    EXPECT_EQ(Room().Id, -1);
    const std::size_t polls = Sent(ServerCommands::TableList).size();
    Wait(5);
    EXPECT_EQ(Sent(ServerCommands::TableList).size(), polls);

    EnterRoom();
    EXPECT_EQ(FindAll("Rooms/Room").size(), 6u);
    EXPECT_EQ(FrontTable().Id, Room().Tables[0]->Id);
}

TEST_F(LobbyTest, APressOnANeighbouringRoomsPlateBringsItToTheFront) {
    EnterLobby();
    DoublePress("Rooms/Right");
    Wait(1);
    EXPECT_EQ(Room().Name, "Beşiktaş");
    Press("Rooms/Left");
    Wait(1);
    EXPECT_EQ(Room().Name, "Kadıköy");
    const engine::Vec2 plate = MiddleOf("Rooms/Right");
    engine::input.Drag(plate, plate + engine::Vec2{OneRoom, 0}, 20);
    Wait(2);
    EXPECT_EQ(Room().Name, "Beşiktaş") << "it was dragged there";
}

TEST_F(LobbyTest, TurnsBackToItsRoomBeforeTheOtherAnswers) {
    EnterLobby();
    Server().Do(standin::Fault::Silence);
    Pull(RoomsY, OneRoom);
    LetGo();
    Server().Do(standin::Fault::None);
    SendTables(0, 0);    // still of this room
    Pull(RoomsY, -OneRoom);
    LetGo();
    Server().Send(R"({"command":1001,"error_code":0})");
    Wait(1);
    EXPECT_EQ(Room().Name, "Kadıköy") << "the room on the plate";
}

TEST_F(LobbyTest, ThePlateMayStillTurnAsHeGoes) {
    EnterLobby(1'000'000);
    Pull(RoomsY, OneRoom);
    engine::input.Release();
    Press("PlayNow", Find("LobbyView"));    // while the plate still turns
    WaitUntilAt(ContextType::Game);
    Server().Send(R"({"command":2002,"error_code":0})");
    WaitUntilAt(ContextType::Menu);
    EXPECT_EQ(Room().Name, "Beşiktaş");
    EXPECT_EQ(TextOf("Cost/Amount", &FrontCard()), "125.000");

    Pull(RoomsY, OneRoom);
    engine::input.Release();
    PressKey(engine::Key::Escape);
    Wait(2);
    EXPECT_FALSE(Find("LobbyView"));
    EXPECT_EQ(Room().Id, -1) << "the plate turned on as he left";
}

TEST_F(LobbyTest, LeadsHomeAlsoIfTheServerRefusesOrDoesNotAnswer) {
    EnterLobby();
    const auto leave = [this] {
        Server().Do(standin::Fault::Silence);
        PressKey(engine::Key::Escape);
        Server().Do(standin::Fault::None);
    };
    leave();
    Server().Send(R"({"command":1002,"error_code":1})");
    Wait(2);
    EXPECT_FALSE(Find("LobbyView"));

    EnterRoom();
    leave();
    WaitUntil([] { return !Find("LobbyView"); });
    WaitUntilAt(ContextType::Menu);
    EnterRoom();
    Server().Send(R"({"command":1002,"error_code":0})");
    Wait(2);
    EXPECT_TRUE(Find("LobbyView")) << "the late answer was for the last room";
    EXPECT_EQ(Room().Name, "Kadıköy");
}

TEST_F(LobbyTest, OpensAProfileAndTheScreensOfItsBar) {
    EnterLobby();
    DoublePress("Seat0/LobbySeat/Player", &FrontCard());
    WaitFor("ProfileView");
    Wait(0.5);
    EXPECT_EQ(Sent(ServerCommands::UserProfile).size(), 1u);
    PressKey(engine::Key::Escape);
    EXPECT_FALSE(Find("ProfileView"));

    const Node* lobby = Find("LobbyView");
    Press("Friends", lobby);
    EXPECT_TRUE(Find("FriendsView"));
    Press("Filter", lobby);
    EXPECT_FALSE(Find("FriendsView"));
    PressKey(engine::Key::Escape);
    Press("Settings", lobby);
    EXPECT_TRUE(Find("SettingsView"));
    EXPECT_THAT(Counted("friend_list"), ElementsAre("click/room/friend_list"));
}

TEST_F(LobbyTest, ANewTableWaitsForItsRoom) {
    StartAtHome();
    Server().Do(standin::Fault::Silence);
    Press("CreateTable");
    Server().Do(standin::Fault::None);
    Server().Send(R"({"command":1005,"error_code":0,"userCount":1,"tableList":[]})");    // of no room that was joined
    Wait(0.5);
    EXPECT_FALSE(Find("CreateTableView"));
    Press("CreateTable");
    WaitFor("CreateTableView");
    EXPECT_NE(Room().Id, -1);
}

TEST_F(LobbyTest, AsksForNoTablesWhileNobodySeesThem) {
    EnterLobby();
    engine::application.SetPaused(true);
    const std::size_t before = Sent(ServerCommands::TableList).size();
    Wait(10);
    EXPECT_EQ(Sent(ServerCommands::TableList).size(), before);
    engine::application.SetPaused(false);
    Wait(2);
    EXPECT_EQ(Sent(ServerCommands::TableList).size(), before + 1);
}

TEST_F(LobbyTest, FiltersTheTables) {
    EnterLobby(3'000'000);
    const auto choose = [this](int range) {
        Press("LobbyView/SafeArea/BottomBar/LeftButtons/Filter");
        Press("Bets");
        engine::input.Click(*FindAll("Rows/Row").at(range));
        Wait(0.5);
    };
    choose(3);
    Press("Choice/Left");
    EXPECT_EQ(TextOf("TypeName"), "Eşli");
    DoublePress("Apply");
    EXPECT_FALSE(Find("TableFilterView"));
    ASSERT_EQ(Room().Tables.size(), 1u);
    EXPECT_TRUE(FrontTable().IsPairs && FrontTable().GameCost == 25'000);
    EXPECT_THAT(Counted("filter_tables"), ElementsAre("click/room/filter_tables/10000:50000:esli"));

    const std::pair<int, const char*> notices[] = {{1, "table_filter_not_eligible"},
                                                   {6, "table_filter_there_is_no_proper_table"}};
    for (const auto& [range, reason] : notices) {
        choose(range);
        EXPECT_EQ(TextOf("TypeName"), "Eşli");
        PressKey(engine::Key::Escape);    // the choice holds all the same, from the next list on
        Wait(2);
        EXPECT_EQ(TextOf("Notice/Words"), Util::Localized(reason));
        EXPECT_FALSE(Find("Tables/Table"));
        Press("PlayNow", Find("LobbyView"));
        Answer(reason);
    }
    EXPECT_THAT(Sent(ServerCommands::JoinTable), testing::IsEmpty());

    choose(3);
    Press("Apply");
    Press("PlayNow", Find("LobbyView"));
    WaitUntilAt(ContextType::Game);
    EXPECT_TRUE(Get<ActiveGameModel>()->IsPair);
    EXPECT_EQ(Get<ActiveGameModel>()->GameCost, 25'000);
    EXPECT_THAT(Sent(ServerCommands::QuickPlay), testing::IsEmpty());
    PressKey(engine::Key::Escape);
    WaitUntilAt(ContextType::Menu);
    Wait(1);
    EXPECT_EQ(Room().Tables.size(), 1u) << "the filter outlasts the table";

    PressKey(engine::Key::Escape);
    WaitUntil([] { return !Find("LobbyView"); });
    WaitUntilAt(ContextType::Menu);
    EnterRoom();
    Press("LobbyView/SafeArea/BottomBar/LeftButtons/Filter");
    EXPECT_EQ(TextOf("TypeName"), "Tümü") << "a room entered anew starts without a filter";
    Press("Choice/Left");
    Press("Apply");
    Press("PlayNow", Find("LobbyView"));
    WaitUntilAt(ContextType::Game);
    EXPECT_TRUE(Get<ActiveGameModel>()->IsPair);
    EXPECT_EQ(Get<ActiveGameModel>()->GameCost, 5000) << "the lowest that is shown";
}

TEST_F(LobbyTest, CreatesATableWithTheBetThatWasTyped) {
    EnterLobby();
    Press("CreateTable", Find("LobbyView"));
    EXPECT_EQ(TextOf("BetRange"), "250 - 50.000 arası");
    EXPECT_EQ(TextOf("MinBet"), Util::Localized("lobby_min_bet_to_open", 250)) << "the bet isn't all that he may pay";
    EXPECT_EQ(TextOf("Bet/Window/Words"), "50.000");
    Press("BetSlider");
    EXPECT_EQ(TextOf("Bet/Window/Words"), "25.125");

    const engine::Vec2 bet = MiddleOf("Bet");
    engine::input.Drag(bet, bet + engine::Vec2{12, 3}, 3);    // the hand trembles
    Wait(0.5);
    engine::input.Type("1237");
    Press("Choice/Right");
    PressTwice("Popup/Create");
    WaitUntilAt(ContextType::Game);
    EXPECT_THAT(Sent(ServerCommands::CreateTable),
                ElementsAre(AllOf(HasSubstr("\"bet\":1237"), HasSubstr("\"isDouble\":true"))));
    EXPECT_EQ(Get<ActiveGameModel>()->SourceValue(), "create_table_room");
}

TEST_F(LobbyTest, OutlastsOddListsAndRefusals) {
    EnterLobby();
    std::string tables = R"({"tableId":1001,"bet":1000,"safe":0,"players":[null,null,null,null,null,null]})";
    for (int id = 1002; id <= 1500; ++id)
        tables += R"(,{"tableId":)" + std::to_string(id) + R"(,"bet":500,"safe":0,"players":[null,null,null]})";
    const auto sendList = [this](const std::string& list) {
        Server().Send(R"({"command":1005,"error_code":0,"userCount":7,"tableList":[)" + list + "]}");
        Step(0);
    };
    sendList(tables);
    EXPECT_EQ(Room().Tables.size(), 500u);
    EXPECT_EQ(FindAll("LobbySeat").size(), 4u + 3 + 3);
    Pull(TablesY, OneTable);
    sendList("");
    EXPECT_TRUE(Find("NoTables"));
    LetGo();
    WaitFor("Tables");
    EXPECT_EQ(FrontTable().Id, Room().Tables[0]->Id);

    Wait(0.5);    // the player looks at them
    Server().Do(standin::Fault::RefuseJoin);
    Press("Seat3/LobbySeat/Sit", &FrontCard());
    Answer("join_table_error_1");
    EXPECT_TRUE(IsAt(ContextType::Menu));

    PressTwice("PlayNow", Find("LobbyView"));
    WaitUntilAt(ContextType::Game);
    EXPECT_EQ(Sent(ServerCommands::QuickPlay).size(), 1u);
    EXPECT_EQ(Get<ActiveGameModel>()->SourceValue(), "play_now_room");
}

TEST_F(LobbyTest, ALineLostInMidRequestLeavesNoOverlay) {
    EnterLobby();
    Press("CreateTable", Find("LobbyView"));
    Server().Do(standin::Fault::Silence);
    Press("Popup/Create");
    Server().Do(standin::Fault::Close);
    Server().Do(standin::Fault::None);
    Answer("disconnected");
    WaitUntil([] { return !Find("LobbyView"); });
    WaitUntil([this] { return IsAt(ContextType::Menu) || IsAt(ContextType::Game); });
    EXPECT_FALSE(Find("CreateTableView"));
    EXPECT_EQ(Sent(ServerCommands::CreateTable).size(), 1u);
    EXPECT_THAT(TakeErrors(), testing::Each(HasSubstr("[TcpSocketHandler]")));
}

TEST_F(LobbyTest, OffersTheStoreToWhoCannotPay) {
    EnterLobby(377);    // a table of 250 takes 378
    Press("CreateTable", Find("LobbyView"));
    EXPECT_FALSE(Find("CreateTableView"));
    EXPECT_EQ(TextOf("BasicPopupView/Popup/Title"), Util::Localized("lobby_not_enough_chips"));
    Press("BasicPopupView/Popup/Buttons/Left");

    ASSERT_EQ(FrontTable().GameCost, 1000);
    const std::string reason = "kadıköy:1000:" + std::to_string(FrontTable().Bet);
    Press("Seat0/LobbySeat/Sit", &FrontCard());
    EXPECT_THAT(Sent(ServerCommands::JoinTable), testing::IsEmpty());
    EXPECT_EQ(Counted("not_enough_chip").size(), 1u);
    Press("BasicPopupView/Popup/Buttons/Right");
    EXPECT_EQ(Get<StoreData>()->NotEnoughReason, reason);
    Press("StoreView/Bar/Back");
    EXPECT_TRUE(Find("BasicPopupView")) << "he still lacks them";

    Press("BasicPopupView/Popup/Buttons/Right");
    Press("SmallPacks/Pack1");
    WaitFor("Sheet/Buy");
    Wait(0.5);
    Press("Sheet/Buy");
    WaitFor("CoinPurchase");
    EXPECT_FALSE(Find("BasicPopupView"));
}

}    // namespace
