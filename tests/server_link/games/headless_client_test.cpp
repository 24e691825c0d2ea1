// The client without its screens, against the game server: real sockets, stepped time.
#include <gmock/gmock.h>

#include "app/contexts/GameContext.h"
#include "app/contexts/MenuContext.h"
#include "app/startup/CommonContextInitializer.h"
#include "app/startup/Views.h"
#include "lobby/models/RoomModel.h"
#include "server_link/messaging/RemoteLayer.h"
#include "server_link/messaging/ServerCommands.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/GameRequest.h"
#include "server_link/requests/IRequestService.h"
#include "server_link/responses/PingResponse.h"
#include "shell/contexts/IMainStarter.h"
#include "shell/logging/Logger.h"
#include "standin/game_server/game_server.h"
#include "standin/okey/strategy.h"
#include "store/models/TimeBonusModel.h"
#include "store/time_bonus/TimeBonusManager.h"
#include "table/model/ActiveGameModel.h"
#include "tests/support/fakes/tournament_clock.h"
#include "tests/support/scene_fixture.h"
#include "tests/support/wait.h"
#include "web_api/models/SessionModel.h"

using namespace Tessaro;

namespace {

// Phone plug-ins need a node to answer to.
struct HeadlessStarter : engine::Component, IMainStarter {
    engine::Component& Behaviour() override { return *this; }
};

class HeadlessClient : public tests::SceneTest {
protected:
    HeadlessClient() { RegisterViews(); }
    ~HeadlessClient() override {
        Logger::SetLogger(nullptr);
        engine::scenes.Clear();
    }

    template <class T> T& Get() const { return *_master.Get<T>(ContextInitializerType::Master); }

    void SignIn() {
        Get<IRemoteLayer>().Connect({"", {"127.0.0.1"}, {_server.Port()}});
        ASSERT_TRUE(StandStillUntil([&] { return _isConnected; }));
        bool isSignedIn = false;
        const auto onAuthenticated = _user.OnAuthenticated.Subscribe([&] { isSignedIn = true; });
        _user.UserId = "1";
        _requests.SendAuthenticate("device", 1, "tr", "secret", 1, 1);
        Until([&] { return isSignedIn; });
    }

    // Sockets do their work while no time passes.
    static bool StandStillUntil(const std::function<bool()>& isDone) {
        return tests::WaitUntil(isDone, [] { engine::StepFrame(0); });
    }

    // Lets time pass, and plays on, until that is so.
    void Until(const std::function<bool()>& isDone, double seconds = 600) {
        Listen();    // what was just sent reaches the server at this moment, not perhaps a step later
        for (double passed = 0; !isDone(); passed += 0.25) {
            if (passed >= seconds) throw std::runtime_error("it takes too long");
            if (_game.IsGameActive && _game.IsMyTurn()) Move();
            engine::StepFrame(0.25);
            Listen();
        }
    }

    // What the server has said is here when its answer to a last ping is.
    void Listen() {
        const int pings = _pings;
        if (_isConnected) Get<IRemoteLayer>().Send(GameRequest(ServerCommands::Ping));
        if (!StandStillUntil([&] { return !_isConnected || _pings > pings; }))
            throw std::runtime_error("the server is silent");
    }

    void Move() {
        const standin::Judge judge(_game.Trump);
        const auto& hand = _game.TileIds;
        ASSERT_EQ(hand.size(), _game.AmIDraw ? 15u : 14u);
        if (!_game.AmIDraw) {
            const auto& offered = _game.StackTileIds[(_game.MyPosition + 3) % 4];
            const bool takes = !offered.empty() && standin::WantsTile(hand, offered.back(), judge);
            _requests.SendPick(takes ? 1 : 0, _game.GameId);
        } else if (const auto finish = standin::FindFinish(hand, judge)) {
            _requests.SendGameEnd(finish->last, finish->board, _game.GameId);
        } else {
            _requests.SendThrowTile(standin::ChooseDiscards(hand, judge).front(), /*isAutoMove=*/false, _game.GameId);
        }
        Listen();
    }

    // In the middle of a turn, when nothing moves on the table.
    void LoseTheLineAndComeBack() {
        int turns = 0;
        const auto onTurn =
            _game.OnTurnChanged.Subscribe([&](const std::string& user) { turns += user == _user.UserId; });
        Until([&] { return turns == 3; });
        const auto hand = _game.TileIds;
        const auto stacks = _game.StackTileIds;
        const auto gameId = _game.GameId;
        const int indicator = _game.Trump, pile = _game.PileCount;
        _server.Do(standin::Fault::Close);
        while (_isConnected) engine::StepFrame(0.25);
        _game.Reset();
        SignIn();
        EXPECT_TRUE(_game.IsReconnectAndGameActive());
        EXPECT_TRUE(_game.IsMyTurn());
        EXPECT_EQ(_game.GameId, gameId);
        EXPECT_EQ(_game.Trump, indicator);
        EXPECT_EQ(_game.PileCount, pile);
        EXPECT_EQ(_game.StackTileIds, stacks);
        EXPECT_THAT(_game.TileIds, testing::UnorderedElementsAreArray(hand));
        EXPECT_EQ(_game.GetPlayers().size(), 4u);
    }

    std::shared_ptr<IServiceLocator> StartServices() {
        const engine::Ref<HeadlessStarter> starter = engine::Node::Make("Starter")->Add<HeadlessStarter>();
        _master.Add<IMainStarter>(ContextInitializerType::Master, starter.Lock());
        _master.Add<ITournamentTimeManager>(ContextInitializerType::Master, std::make_shared<fakes::TournamentClock>());
        return _initializer.Initialize(_master);
    }

    standin::GameServer _server;
    MasterServiceLocator _master;
    CommonContextInitializer _initializer;
    const std::shared_ptr<IServiceLocator> _locator = StartServices();
    const bool _hasTimeBonus = _locator->Add<TimeBonusModel>(TimeBonusManager::MakeModel());    // as the start does
    ActiveGameModel& _game = Get<ActiveGameModel>();
    UserModel& _user = Get<UserModel>();
    IRequestService& _requests = Get<IRequestService>();
    bool _isConnected = false;
    int _pings = 0;
    const IRemoteLayer::ConnectionStateSubscription _onState =
        Get<IRemoteLayer>().RegisterForConnectionState({.Connected = [this] { _isConnected = true; },
                                                        .Disconnected = [this] { _isConnected = false; },
                                                        .ConnectionFailed = [] { FAIL(); }});
    const engine::Subscription _onPing =
        Get<IRemoteLayer>().RegisterForResponse<PingResponse>([this](const auto&) { ++_pings; });
};

TEST_F(HeadlessClient, PlaysThreeGamesThroughALostConnection) {
    auto menu = MenuContextInitializer().Initialize(_master);
    SignIn();
    auto& room = Get<CurrentRoomModel>();
    room.PendingRoom = Get<RoomModelList>().GetRooms(MenuItemType::ClassicRooms).front();
    _requests.SendJoinRoom(room.PendingRoom->Id);
    Until([&] { return !room.Tables.empty(); });
    const auto table = std::ranges::find_if(room.Tables, [](const auto& table) {
        return std::ranges::none_of(table->Users, [](const auto& user) { return user.has_value(); });
    });
    ASSERT_NE(table, room.Tables.end());
    _requests.SendJoinTable(2, (*table)->Id);
    Until([&] { return _game.AmIInTable; });
    menu->Dispose();
    const auto place = GameContextInitializer().Initialize(_master);

    using enum standin::Fault;
    for (int number = 0; const auto fault : {None, ByteByByte, JoinedFrames}) {
        _server.Do(fault);
        Until([&] { return _game.IsGameActive; });
        if (++number == 2) LoseTheLineAndComeBack();
        // Each refuses one move, and the next try succeeds.
        for (const auto refusal : {RefuseDraw, RefuseDiscard, RefuseFinish}) _server.Do(refusal);
        Until([&] { return !_game.IsGameActive; });
        EXPECT_EQ(Get<SessionModel>().GameCountInSession, number);
        const std::int64_t chips = _user.Chips;
        EXPECT_EQ(_game.GetMyTablePlayer()->Chips, chips);
        _requests.SendUserRefreshChips();
        Listen();
        EXPECT_EQ(_user.Chips, chips);
    }
    EXPECT_NE(_user.Chips, 1'000'000);
    _requests.SendReturnToRoom();
    Listen();
    EXPECT_FALSE(_game.AmIInTable);
}

TEST_F(HeadlessClient, HearsThatThePlayerSignedInElsewhere) {
    SignIn();
    bool isTold = false;
    const auto onSecondClient = _user.OnSecondClient.Subscribe([&] { isTold = true; });
    _server.Do(standin::Fault::SecondClient);
    EXPECT_TRUE(StandStillUntil([&] { return isTold; }));
    while (_isConnected) engine::StepFrame(0.25);
    SignIn();
}

}    // namespace
