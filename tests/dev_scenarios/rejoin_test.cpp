/*
 * Plays one fixed game undisturbed and records for each move and tick which messages came, what
 * the client believed and what it showed. Then it plays the same game again, cuts the line after
 * chosen messages, and demands the same belief and screen once the player is back. Person joins a
 * client to its server, knows the moves, and takes care of the way back while time passes. Both
 * runs must have the same deal, moves and steps of time, or their moments no longer match. The
 * tests at the end deal with longer absences, lost seats and spectators.
 */
#include <fmt/format.h>
#include <fmt/ranges.h>

#include <set>

#include "app/contexts/GameContext.h"
#include "dev_scenarios/Gestures.h"
#include "dev_scenarios/TableState.h"
#include "engine/base/console.h"
#include "engine/frame.h"
#include "server_link/messaging/ServerCommands.h"
#include "server_link/models/UserModel.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/screens/BasicPopupView.h"
#include "shell/screens/ITransitionController.h"
#include "shell/utils/Util.h"
#include "table/model/ActiveGameModel.h"
#include "table/rules/PlayerRack.h"
#include "table/views/BasicPlayerRackView.h"
#include "tests/support/client/whole_client_fixture.h"
#include "tests/support/wait.h"

using namespace dev_scenarios;
using namespace Tessaro;

namespace {

constexpr double Tick = 0.5, LongTick = 2.5;    // seconds
// Twins are 52 apart, 49 and 101, and the okey is the tile that follows the indicator.
constexpr int Indicator = 49, Twin = 101, Okey = 50;
// Six pairs, each an id and the one 52 higher, then the indicator's twin and the okey. As the okey
// can stand for any tile, it makes the seventh pair.
const std::vector<int> Pairs{0, 52, 15, 67, 30, 82, 45, 97, 8, 60, 23, 75, Twin, Okey};

QuickGameOptions WithPairs() {
    QuickGameOptions options;
    options.world.game.deal = {.hand = Pairs, .indicator = Indicator, .dealer = 0};
    return options;
}

// Somebody with the whole client before them, and a server of their own.
class Person {
public:
    // The game and the server are taken from quick, which is therefore declared, and built, before
    // them.
    explicit Person(const QuickGameOptions& options = WithPairs())
        : quick(options), game(quick.Get<ActiveGameModel>()), server(*quick.OwnServer()) {
        _subscriptions.Add(quick.Client().MessageCame, [this](int id) {
            if (id != ServerCommands::Ping) heard.push_back(id);
        });
        // A switch to the game counts as being back only on a new line; one without it may still
        // belong to the time before the cut.
        _subscriptions.Add(
            quick.Get<ITransitionManager>()->OnTransitionCompleted,
            [this](ContextType, ContextType current) { _isBack = current == ContextType::Game && _hasNewLine; });
        // Connections made while the player isn't away, such as the first, don't count as a new
        // line.
        _onConnected =
            quick.Get<IRemoteLayer>()->RegisterForConnectionState({.Connected = [this] { _hasNewLine = _isAway; }});
        _subscriptions.Add(game->OnIllegalState, [] { ADD_FAILURE() << "the table lost track"; });
        // Any console line other than plain text or a warning fails the test that is running.
        _subscriptions.Add(engine::console.Written, [](const engine::ConsoleLine& line) {
            EXPECT_TRUE(line.kind == engine::ConsoleKind::Plain || line.kind == engine::ConsoleKind::Warning)
                << line.text;
        });
    }
    // Runs before the members go, so the client ends while quick and the subscriptions still
    // exist.
    ~Person() { tests::WholeClientTest::EndClient(); }

    // One frame. Shorter ones while the player is cut off, who presses the notice's button as soon as it is there.
    void Step(double seconds) {
        // Once the player is back, the loop ends and the rest passes in one step. If Step(2.5)
        // brings them back in its second quarter second, 2.0 are left for the line below.
        for (constexpr double fine = 0.25; _isAway && seconds > 0; seconds -= fine) {
            // With a new line the popup is left alone, since it may now carry news that a test
            // wants to read, such as a lost seat.
            if (engine::scenes.First<BasicPopupView>() && !_hasNewLine) Confirm();
            quick.Step(fine);
            if (_isBack) _isAway = _isBack = _hasNewLine = false;
        }
        if (seconds > 0) quick.Step(seconds);
    }
    void Pass(double seconds) {
        for (; seconds > 0; seconds -= LongTick) Step(std::min(seconds, LongTick));
    }
    // Gives up after 200 seconds of game time and tells whether the condition holds at the end.
    [[nodiscard]] bool PassUntil(const std::function<bool()>& isSo) {
        for (double waited = 0; !isSo() && waited < 200; waited += Tick) Step(Tick);
        return isSo();
    }
    // Until this is called nobody presses the notice's button, so a test can let time pass on the
    // server first.
    void WantBack() { _isAway = true; }
    bool IsAway() const { return _isAway; }
    bool IsUncovered() const {
        return quick.Get<ITransitionController>()->GetState() == ITransitionController::State::Closed;
    }

    // --- moves; a gesture takes no time

    void ShowIndicator() { DragToPile(Twin), EndGesture(); }
    void DrawFromPile() { Draw(Tile::PooledTileId); }
    // Stack 3 belongs to the player on the left, whose last discard is on offer. Without one this
    // move does nothing.
    void DrawFromStack() {
        const std::vector<int> offered = State().stacks[3];
        if (!offered.empty()) Draw(offered.back());
    }
    // Throws whatever isn't part of Pairs. That is meant to be one tile, the fifteenth of the deal
    // or the one just drawn.
    void Discard() {
        for (const int id : State().hand)
            if (std::ranges::count(Pairs, id) == 0) DragToOwnStack(*Table(), id);
        EndGesture();
    }
    // The button opens a popup, which needs a step of time to appear before it can be confirmed.
    void GoDouble() {
        Click("Buttons/GoDouble");
        quick.Step(Tick);
        Confirm();
    }
    // A move without a gesture: the turn runs out and the server plays for the player.
    void Wait() {}
    void Finish() {
        Click("Buttons/SortPairs");
        for (int frame = 0; frame < 3; ++frame) quick.Step(0.2);
        // Sorted into pairs, the rack leaves one tile on its own. Dropped on the pile, it ends the
        // game.
        for (const TileSetPtr& set : OwnRack()->TileListInRack().GetSets(Indicator))
            if (set->Count() == 1) DragToPile(set->Last()->Id);
        engine::StepFrame(0);
        quick.Step(0.4);    // a quicker gesture would count as a slip
        EndGesture();
    }
    void Click(std::string_view path) { engine::input.Click(path), EndGesture(); }

    // --- what they have before them

    std::shared_ptr<GameContext> Table() const { return quick.Client().Table(); }
    TableState State() const { return TableState::Of(*Table(), *game); }

    // The table's state but for the time, and the model's, from which a refused move rebuilds the table. A client that
    // rejoins after a game hears nothing of it.
    std::string Belief() const {
        if (!Table()) return "no table";
        TableState state = State();
        // Time is compared apart from the rest, with some tolerance, in PlayWithCuts.
        state.remaining = 0;
        if (!game->IsGameActive) return fmt::format("no game {} {} {}", state.stacks, state.mayDraw, state.mayDiscard);
        // The multiset puts the ids in order, so two models that hold the same tiles in another
        // order give the same text.
        return fmt::format("{}\nin the model {} {}\nmay show the indicator {}, goes double {}, chips {}",
                           state.ToJson(), std::multiset(game->TileIds.begin(), game->TileIds.end()),
                           game->StackTileIds, game->IsTrumpTurn, game->AmIGoingDouble, quick.Get<UserModel>()->Chips);
    }

    // Every tile, picture and text on the table. The order in the rack is the player's own, and isn't kept.
    std::multiset<std::string> Screen() const {
        std::multiset<std::string> shown;
        Look(*engine::scenes.Find("MainScene/GameLayout"), "", shown);
        return shown;
    }

    QuickGame quick;
    const std::shared_ptr<ActiveGameModel> game;
    standin::GameServer& server;
    std::vector<int> heard;    // commands, but for pings

private:
    // The frames take no time, however many a gesture needs. So a move doesn't shift the clock by
    // which the recorded and the repeated game are compared.
    void EndGesture() {
        while (!engine::input.IsIdle()) engine::StepFrame(0);
        quick.Step(0);
    }
    void Confirm() { Click("BasicPopupView/Popup/Buttons/Right"); }
    // Drops the tile at the last column of the second row.
    void Draw(int tileId) { DragToRack(*Table(), tileId, {RackList::Columns - 1, 1}), EndGesture(); }
    std::shared_ptr<PlayerRack> OwnRack() const {
        // Null if the rack at the bottom isn't a player's own; PlaceOf then falls back to
        // coordinates.
        return std::dynamic_pointer_cast<PlayerRack>(Table()->Items().Racks[GameContext::Bottom]);
    }

    // Skips a node that isn't active together with all below it. The result is a multiset because
    // equal entries count: a picture shown twice must be there twice after a rejoin too.
    void Look(const engine::Node& node, const std::string& path, std::multiset<std::string>& shown) const {
        if (!node.IsActive()) return;
        const auto* picture = node.Get<engine::SpriteRenderer>();
        const std::string face = picture && picture->GetSprite() ? picture->GetSprite()->Name() : "";
        if (const auto* view = node.Get<TileView>(); view && view->Tile()) {
            const int id = view->Tile()->Id;
            // The pile needn't show its top tile before it can be drawn.
            if (id != Tile::PooledTileId || State().mayDraw)
                shown.insert(fmt::format("tile {} as {} at {}", id, face, PlaceOf(*view)));
            // A tile is described as a whole, so its child nodes are left out.
            return;
        }
        const auto* text = node.Get<engine::Text>();
        if (picture || text) shown.insert(fmt::format("{} {}", path, text ? text->GetText() : face));
        for (const auto& child : node.Children()) Look(*child, path + "/" + child->Name(), shown);
    }
    std::string PlaceOf(const TileView& view) const {
        const auto rack = OwnRack();
        const engine::Vec3 place = view.LocalPosition();
        // A tile of the own rack that rests within 0.01 of its slot is "its cell", whichever that
        // is, as the order isn't kept. One that is still moving or was left askew gives its
        // coordinates and so shows up as a difference.
        if (const auto cell = rack ? rack->GetItemIndex(*view.Tile()) : std::nullopt)
            if (engine::Length(place - rack->GetRackView().As<BasicPlayerRackView>()->SlotPosition(*cell)) < 0.01f)
                return "its cell";
        return fmt::format("{:.2f} {:.2f}", place.x, place.y);
    }

    // A way back sets them in this order: away when the player wants back, a new line on
    // connecting, back when the game's context is there. Step then clears all three at once.
    bool _isAway = false, _hasNewLine = false, _isBack = false;
    engine::Subscriptions _subscriptions;
    IRemoteLayer::ConnectionStateSubscription _onConnected;
};

// --- a cut after each message
//
// The server goes on while a client is away. So that it plays the same game at the same times in every run, the player
// moves only when the line has been quiet for longer than a rejoin takes.

using Move = void (Person::*)();
// Counted from the last message or move, whichever came later.
constexpr double QuietBeforeMove = 15;
constexpr Move Moves[] = {
    &Person::ShowIndicator, &Person::Discard,    // as the dealer
    &Person::DrawFromPile,  &Person::Discard,  &Person::DrawFromStack,
    &Person::Discard,       &Person::GoDouble, &Person::Wait,    // until the server moves
    &Person::DrawFromPile,  &Person::Finish,
    &Person::ShowIndicator,    // of the next deal
};

// A move or a tick of the game that was never cut, and what came of it.
struct Moment {
    // Null for a tick. A moment is either a move, which takes no time of its own, or a tick with
    // its seconds.
    Move move = nullptr;
    double seconds = 0;                   // of a tick
    std::multiset<std::string> screen;    // before a move, when everything is at rest
    std::vector<int> messages;
    std::string belief;
    double remaining = 0;
};

// Plays all Moves in one uncut game and returns its moments in order. The list ends with the last
// move, whose messages are in the last moment.
std::vector<Moment> Record() {
    Person person;
    int othersFromStack = 0, automatic = 0;
    const auto onDraw = person.game->OnPickTile.Subscribe([&](bool isFromPile, int, auto, bool isAutoMove) {
        othersFromStack += !isFromPile && !person.game->IsMyTurn();
        automatic += isAutoMove;
    });
    std::vector<Moment> moments;
    double quiet = 0;
    for (const Move* next = std::begin(Moves); next != std::end(Moves);) {
        Moment& moment = moments.emplace_back();
        if (quiet < QuietBeforeMove) {
            // On the player's own turn nobody else acts, so longer steps will do. From rest that
            // makes five ticks of 0.5, then five of 2.5, and at 15 seconds the move follows.
            const bool isThinking = person.game->IsGameActive && person.game->IsMyTurn() && quiet >= LongTick;
            person.Step(moment.seconds = isThinking ? LongTick : Tick);
            quiet += moment.seconds;
        } else {
            // Taken before the move, after the quiet time, when animations are over.
            moment.screen = person.Screen();
            (person.*(moment.move = *next++))();
            quiet = 0;
        }
        // Empties the list as well, so that each message belongs to exactly one moment.
        moment.messages = std::exchange(person.heard, {});
        moment.belief = person.Belief();
        moment.remaining = person.Table() ? person.State().remaining : 0;
        // Any message starts the quiet time anew, also one that a move has just brought.
        if (!moment.messages.empty()) quiet = 0;
    }
    // The game is worth repeating only if it holds these cases: another player draws from a stack,
    // the server plays once for the player, the guest wins, and the indicator is shown in the next
    // deal.
    EXPECT_GT(othersFromStack, 0) << "the game needs another seed";
    EXPECT_EQ(automatic, 1);
    EXPECT_EQ(person.game->LastWinnerUid, standin::World::FirstGuest);
    EXPECT_THAT(moments.back().messages, testing::Contains(ServerCommands::Trump));
    return moments;
}

// AtOnce makes the client reconnect right after the cut; BySilence leaves it to find out from the
// missing messages.
enum class Notice { AtOnce, BySilence };

// Cuts after one message of every so many, so that the player has moved again before the next cut.
constexpr int Stride = 16;

// Repeats the recorded game on a new client and compares moment by moment. While the player is
// away, messages and belief may differ; from the return on, all must agree again.
void PlayWithCuts(const std::vector<Moment>& recorded, int firstCut, Notice notice) {
    Person person;
    int number = -1;    // of the messages, from the one that seats the player
    std::string cuts = "never cut";
    for (const Moment& moment : recorded) {
        std::size_t cutAfter = 0;    // so many messages of this moment
        // The last moment is never cut, because no later one could show whether the player came
        // back properly.
        for (std::size_t i = 0; i < moment.messages.size() && &moment != &recorded.back(); ++i) {
            const int command = moment.messages[i];
            if (number < 0 && command != ServerCommands::JoinTable) continue;
            // JoinTable gets number 0, and whatever came before it isn't counted. With firstCut 3
            // the cuts follow messages 3, 19, 35 and so on.
            if (++number % Stride != firstCut) continue;
            // Counted from one within this moment. If two messages of a moment match, the later
            // one counts.
            cutAfter = i + 1;
            cuts = fmt::format("last cut after message {}, a {}", number, command);
        }
        SCOPED_TRACE(fmt::format("{}; moment {}", cuts, &moment - recorded.data()));
        // The player must be back by the next cut or move. If this fails, the rejoin took longer
        // than the quiet time.
        if (cutAfter || moment.move) { ASSERT_FALSE(person.IsAway()); }
        // Set before the move or tick, since its messages are sent while that runs.
        if (cutAfter) person.server.CloseAfter(static_cast<int>(cutAfter));
        person.heard.clear();
        if (moment.move) {
            ASSERT_THAT(person.Screen(), testing::ContainerEq(moment.screen));
            (person.*moment.move)();
        } else {
            person.Step(moment.seconds);
        }
        if (cutAfter) {
            // Waits until the messages before the cut have arrived and the server has no line
            // left, so the reconnect can't meet the old one.
            ASSERT_TRUE(tests::WaitUntil([&] { return person.heard.size() >= cutAfter && !person.server.Lines(); }));
            // Just the messages up to the cut are compared; the moment's other messages went out
            // without this client.
            ASSERT_THAT(person.heard, testing::ElementsAreArray(moment.messages.data(), cutAfter));
            if (notice == Notice::AtOnce) person.quick.Get<IRemoteLayer>()->ForceReconnect();
            person.WantBack();
        }
        // While the player is away, belief and time may lag behind the record.
        if (person.IsAway()) continue;
        ASSERT_EQ(person.Belief(), moment.belief);
        // The server tells whole seconds, and a message is seen at the end of its frame.
        const double remaining = person.Table() ? person.State().remaining : 0;
        // The time may be up to 1.5 seconds behind the record, one for the rounding and half for
        // the tick. If 20 were recorded, anything between 18.5 and 20.01 passes.
        ASSERT_LT(remaining, moment.remaining + 0.01);
        ASSERT_GT(remaining, moment.remaining - 1 - Tick);
    }
}

struct Rejoin : tests::WholeClientTest {
    static constexpr int Slices = 8;    // each takes every eighth message
    static void CutSlice(int slice, Notice notice) {
        const std::vector<Moment> recorded = Record();
        // Slice 3 plays the game twice, with first cuts 3 and 11. All slices together cut once
        // after each message, except those of the last moment.
        for (int firstCut = slice; firstCut < Stride && !HasFailure(); firstCut += Slices)
            PlayWithCuts(recorded, firstCut, notice);
    }
};

struct RejoinAfterEachMessage : Rejoin, testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(Slices, RejoinAfterEachMessage, testing::Range(0, Rejoin::Slices));

// When a cut is noticed at once, the client comes back amid the others' moves, and more come while the table is built.
TEST_P(RejoinAfterEachMessage, ShowsTheTableOfWhoWasNeverCut) { CutSlice(GetParam(), Notice::AtOnce); }

// By then the others have all moved, whichever message was the last.
TEST_F(Rejoin, ShowsTheSameTableWhenOnlyTheSilenceTellsOfTheCut) { CutSlice(1, Notice::BySilence); }

// --- longer away, or without a seat

void ExpectNoTableAfterRejoin(Person& person, const std::string& message = tests::SceneTest::NotShown) {
    // Expects a working line but no seat, no tiles and, by default, no popup text. The person
    // still counts as away afterwards, until a game's context opens on the new line.
    person.WantBack();
    person.Pass(15);
    EXPECT_TRUE(person.quick.Client().IsConnected() && person.IsUncovered());
    EXPECT_FALSE(person.Table() || person.game->AmIInTable);
    EXPECT_FALSE(engine::scenes.First<TileView>());
    EXPECT_EQ(tests::SceneTest::TextOf("BasicPopupView/Popup/Message/Text"), message);
}

TEST_F(Rejoin, WorksRightAfterASecondClientTookTheAccount) {
    Person person;
    ASSERT_TRUE(person.PassUntil([&] { return person.game->IsGameActive; }));
    person.server.Do(standin::Fault::SecondClient);
    // The second function runs frames without time, so the notice can appear while no game time
    // passes.
    ASSERT_TRUE(tests::WaitUntil([] { return engine::scenes.First<BasicPopupView>() != nullptr; },
                                 [] { engine::StepFrame(0); }));
    person.WantBack();
    person.Pass(6);    // less than the silence that ends a line
    EXPECT_FALSE(person.IsAway());
    EXPECT_TRUE(person.Table() && person.quick.Client().IsConnected());
}

TEST_F(Rejoin, LetsFinishWhoseFirstDiscardTheServerMadeMeanwhile) {
    QuickGameOptions options;
    options.world.game.deal = {
        .hand = {0, 1, 2, 3, 17, 18, 19, 30, 31, 32, 12, 25, 38, 51}, .indicator = 60, .dealer = 0};
    Person person(options);
    ASSERT_TRUE(person.PassUntil([&] { return person.game->IsGameActive; }));
    person.server.Do(standin::Fault::Close);
    // Long enough for the player's turn to run out, so that the server discards in their place.
    person.Pass(45);
    person.WantBack();
    ASSERT_TRUE(person.PassUntil([&] { return !person.IsAway(); }));
    const std::size_t discarded = person.State().stacks[0].size();
    std::size_t discardedAtLast = 0;
    // The callback notes the size of the own stack as long as the game runs. If it ends equal to
    // discarded, the player won without another discard.
    person.quick.Play(1, [&] {
        if (person.game->IsGameActive) discardedAtLast = person.State().stacks[0].size();
    });
    EXPECT_EQ(person.game->LastWinnerUid, Guest);
    EXPECT_EQ(discardedAtLast, discarded);
}

TEST_F(Rejoin, FindsTheNextGameWhenTheOwnHasEndedMeanwhile) {
    QuickGameOptions options = WithPairs();
    // With three tiles in the pile the game is over soon, while the player is away.
    options.world.game.deal.pile = 3;
    Person person(options);
    ASSERT_TRUE(person.PassUntil([&] { return person.game->IsGameActive; }));
    const std::int64_t first = person.game->GameId;
    person.Pass(2);
    person.GoDouble();
    person.Discard();
    // The wish is for the next deal and has to be made before the cut game ends.
    person.server.WishDeal({.hand = Pairs, .indicator = Indicator, .dealer = 0});
    person.server.Do(standin::Fault::Close);
    person.Pass(35);
    person.WantBack();
    ASSERT_TRUE(person.PassUntil([&] { return !person.IsAway(); }));
    // The next id shows that exactly one new game has begun. What follows checks that nothing of
    // the old one is left: not the choice to go double, nor its stacks or its used-up indicator
    // move.
    EXPECT_EQ(person.game->GameId, first + 1);
    EXPECT_FALSE(person.game->AmIGoingDouble);
    EXPECT_EQ(person.State().pile, 48);
    EXPECT_THAT(person.State().stacks, testing::Each(testing::IsEmpty()));
    EXPECT_TRUE(person.State().mayDiscard && person.game->IsTrumpTurn);
}

TEST_F(Rejoin, LeadsToANewTableWhoWasSentAwayMeanwhile) {
    Person person;
    ASSERT_TRUE(person.PassUntil([&] { return person.game->IsGameActive; }));
    person.server.Do(standin::Fault::Close);
    person.Pass(130);    // three turns
    ExpectNoTableAfterRejoin(person, Util::Localized("seat_lost"));
    person.quick.PlayNow();
    ASSERT_TRUE(person.PassUntil([&] { return person.Table() && person.game->IsGameActive; }));
    // A superset, because the dealer holds a fifteenth tile besides the fourteen wished for.
    EXPECT_THAT(person.State().hand, testing::IsSupersetOf(Pairs));
}

TEST_F(Rejoin, OpensNoDeadTableForWhoIsSentAwayOnTheWayToIt) {
    Person person;
    ASSERT_TRUE(person.PassUntil([&] { return person.game->IsGameActive; }));
    person.server.Do(standin::Fault::Close);
    person.heard.clear();
    person.WantBack();
    while (std::ranges::count(person.heard, ServerCommands::JoinTable) == 0) person.Step(0.25);
    // The answer to the rejoin has been heard, but the model doesn't show it yet. The message
    // below has to fall into this gap.
    ASSERT_FALSE(person.game->AmIInTable) << "the answer should still be held back";
    person.server.Send(R"({"command":2002,"error_code":0,"autoKick":true})");
    person.quick.Step(0);
    ExpectNoTableAfterRejoin(person, Util::Localized("kicked_0"));
}

TEST_F(Rejoin, LetsWhoWatchedFollowARunningGameAgain) {
    QuickGameOptions options;
    options.wish = Wish::Watch;
    Person person(options);
    ASSERT_TRUE(person.PassUntil([&] { return person.game->IsGameActive; }));
    person.server.Do(standin::Fault::Close);
    ExpectNoTableAfterRejoin(person);    // no place is kept for spectators

    // Describes a running game to a spectator, who has position -1. The stacks are listed by
    // position, and it is the turn of 7, at position 2.
    person.server.Send(R"({"command":2001,"position":-1,"tableInfo":{"state":"GAME_STARTED","dealer":5},"players":[)"
                       R"({"uid":5,"position":0},{"uid":6,"position":1},{"uid":7,"position":2},)"
                       R"({"uid":8,"position":3}],)"
                       R"("game":{"turnInfo":{"remainingTime":20,"currentPlayerId":7},"gosterge":9,"stackCount":40,)"
                       R"("tileHistory":{"tiles":[[1,2],[3,4],[5]]}}})");
    // Player 7 takes tile 4 from the stack of position 1, so the pile keeps its 40. Then 7 throws
    // 6, and it is the turn of 8, at position 3.
    person.server.Send(R"({"command":4002,"uid":7,"stackCount":40,"tile":{"tileId":4}})");
    person.server.Send(R"({"command":4008,"nextUser":8,"tile":{"tileId":6}})");
    person.quick.Step(0);
    person.Pass(5);
    // Stack 1 has lost the 4 and stack 2 has gained the 6. A turn of 30 seconds less the 5 that
    // passed leaves 25.
    const TableState expected{
        .hand = {}, .stacks = {{{1, 2}, {3}, {5, 6}, {}}}, .pile = 40, .turn = 3, .remaining = 25};
    ASSERT_TRUE(person.Table());
    EXPECT_EQ(person.State().ToJson(), expected.ToJson());
    EXPECT_EQ(person.game->StackTileIds, expected.stacks);
}

}    // namespace
