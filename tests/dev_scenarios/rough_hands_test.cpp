#include "engine/ui/rectangle.h"
#include "table/screen/TableScreens.h"
#include "tests/support/client/hands_fixture.h"

namespace {

using standin::Fault;
using Hands = tests::HandsFixture;
using enum Tessaro::GameContext::Place;

constexpr int OwnOkey = 9, InARun = 1, Single = 44, OtherSingle = 49;
constexpr Tessaro::Index2D Free{13, 1}, OtherFree{11, 1};
constexpr char Question[] = "BasicPopupView/Popup/Message/Text";
std::string Word(const char* name) { return Tessaro::Util::Localized(name); }

// It begins in the person's second turn, before the draw.
struct Mishap {
    const char* name;
    void (*happens)(Hands&);
    int pile = 48;
};
void PrintTo(const Mishap& mishap, std::ostream* stream) { *stream << mishap.name; }

void Draw(Hands& h) { h.Carry(h.Pile(), h.Cell(Free)), h.Wait(0.5); }
void Discard(Hands& h, int tile) { h.Carry(h.CellOf(tile), h.Stack(Bottom)); }
void AwaitEnd(Hands& h) {
    h.WaitUntil([&] { return !h.Truth(); }, "the game is over");
}

// For the server, too, it is still the player's turn, with so many tiles in his hand.
void ExpectTurnWith(Hands& h, std::size_t tiles) {
    EXPECT_TRUE(h.IsMyTurn());
    EXPECT_EQ(h.Truth()->Hand(h.Model().MyPosition).size(), tiles);
}

const Mishap Mishaps[] = {
    // The server says no.
    {"DrawRefused", [](Hands& h) { h.Do(Fault::RefuseDraw), Draw(h), ExpectTurnWith(h, 14); }},
    {"DrawFromTheLeftRefused",
     [](Hands& h) { h.Do(Fault::RefuseDraw), h.Carry(h.Stack(Left), h.Cell(Free)), ExpectTurnWith(h, 14); }},
    {"DiscardRefused",
     [](Hands& h) { Draw(h), h.Do(Fault::RefuseDiscard), Discard(h, Single), ExpectTurnWith(h, 15); }},
    {"DrawRefusedToWhoGoesDouble", [](Hands& h) { h.GoDouble(), h.Do(Fault::RefuseDraw), Draw(h); }},
    {"FinishRefused", [](Hands& h) { Draw(h), h.Carry(h.CellOf(Single), h.Pile()), ExpectTurnWith(h, 15); }},

    // The rules forbid it.
    {"MovesOutOfTurn",
     [](Hands& h) {
         Draw(h), Discard(h, Single);
         h.Carry(h.Pile(), h.Cell(Free)), h.Carry(h.Stack(Left), h.Cell(Free)), Discard(h, OtherSingle);
         h.DoubleTap(h.CellOf(InARun));
     }},
    {"DrawsAgain",
     [](Hands& h) { Draw(h), Draw(h), h.Carry(h.Stack(Left), h.Cell(OtherFree)), ExpectTurnWith(h, 15); }},
    {"DiscardsBeforeTheDraw",
     [](Hands& h) { Discard(h, Single), h.DoubleTap(h.CellOf(InARun)), ExpectTurnWith(h, 14); }},
    {"DropsWhereNothingGoes",
     [](Hands& h) {
         Draw(h);
         for (const auto place : {h.Stack(Right), h.Stack(Top), h.Stack(Left), Hands::Cloth, Hands::OffScreen})
             h.Carry(h.CellOf(Single), place), h.Wait(0.25);
         ExpectTurnWith(h, 15);
     }},

    // A nervous finger.
    {"DoubleTapOnThePile", [](Hands& h) { h.DoubleTap(h.Pile()), ExpectTurnWith(h, 15); }},
    {"TakesTheDrawnTileAtOnce",
     [](Hands& h) {
         h.Tap(h.Pile()), h.Wait(0.25), h.Tap(h.CellOf(h.Truth()->LastDrawn()));
         ExpectTurnWith(h, 15);
     }},
    {"DoubleTapOnTheOkey", [](Hands& h) { Draw(h), h.DoubleTap(h.CellOf(OwnOkey)), ExpectTurnWith(h, 15); }},
    {"DoubleTapOnTheLeft", [](Hands& h) { h.DoubleTap(h.Stack(Left)), ExpectTurnWith(h, 15); }},
    {"DoubleTapsOnTwoTiles",
     [](Hands& h) { Draw(h), h.DoubleTap(h.CellOf(Single)), h.DoubleTap(h.CellOf(OtherSingle)); }},
    {"OkeyIsMovedWhileItTurnsOver",
     [](Hands& h) {
         h.Carry(h.CellOf(OwnOkey), h.Cell(Free)), h.Wait(0.5);
         h.Press(h.Cell(Free)), h.Wait(0.55), h.Release(), h.Tap(h.Cell(OtherFree));
         EXPECT_EQ(h.CellOf(OwnOkey), h.Cell(OtherFree));
         h.Sort("SortPairs");
     }},

    // A tile is in the air, and...
    {"TurnEndsOverTheRack", [](Hands& h) { h.Lift(h.CellOf(Single)), h.LetTurnRunOut(), h.Drop(h.Stack(Bottom)); }},
    {"TurnEndsWithThePilesTile", [](Hands& h) { h.Lift(h.Pile()), h.LetTurnRunOut(), h.Drop(h.Cell(Free)); }},
    {"TurnEndsWithTheLeftTile", [](Hands& h) { h.Lift(h.Stack(Left)), h.LetTurnRunOut(), h.Drop(h.Cell(Free)); }},
    {"TurnEndsWithASet",
     [](Hands& h) {
         Draw(h), h.Press(h.CellOf(InARun)), h.Wait(0.6), h.MoveTo(Hands::Cloth);
         h.LetTurnRunOut(), h.Drop(h.Cell({9, 1}));
     }},
    {"GameEndsOverTheRack", [](Hands& h) { h.Lift(h.CellOf(Single)), AwaitEnd(h), h.Drop(h.Cell(Free)); }, 4},
    {"GameEndsWithThePilesTile", [](Hands& h) { h.Lift(h.Pile()), AwaitEnd(h), h.Drop(h.Stack(Bottom)); }, 4},
    {"GameEndsWithTheLeftTile", [](Hands& h) { h.Lift(h.Stack(Left)), AwaitEnd(h), h.Drop(h.Pile()); }, 4},
    {"WindowChanges",
     [](Hands& h) {
         h.Lift(h.Pile()), h.Resize(1024, 768), h.Drop(h.Cell(Free));
         h.Resize(2400, 1080, {.left = 200});    // while the dropped tile still flies
         h.Lift(h.CellOf(Single)), h.Resize(1600, 900), h.Drop(h.Stack(Bottom)), h.Resize(1024, 768);
         EXPECT_FALSE(h.IsMyTurn());
     }},
    {"AnotherWindowTakesTheFocus",
     [](Hands& h) {
         Draw(h), h.Lift(h.CellOf(Single)), h.MoveTo(h.Stack(Bottom));
         engine::input.Cancel(), h.Step(0), ExpectTurnWith(h, 15);
     }},
    {"SortComes",
     [](Hands& h) {
         h.Lift(h.CellOf(Single)), h.LetSortCome(), h.Wait(0.3), h.Drop(h.Cell(Free));
         EXPECT_EQ(h.CellOf(Single), h.Cell(Free));
         h.HoldAnswers(), h.Lift(h.Pile()), h.LetSortCome(), h.LetAnswersIn(), h.Drop(h.Cell(OtherFree));
     }},
    {"LineIsCutOverTheRack",
     [](Hands& h) { h.Lift(h.CellOf(Single)), h.LoseConnection(), h.Drop(h.Cell(Free)), h.Reconnect(); }},
    {"LineIsCutWithThePilesTile",
     [](Hands& h) {
         h.HoldAnswers(), h.Lift(h.Pile()), h.LoseConnection(), h.Drop(h.Cell(Free)), h.Reconnect();
         ExpectTurnWith(h, 15);
     }},
    {"LineIsCutBeforeTheDiscard",
     [](Hands& h) {
         Draw(h), h.Lift(h.CellOf(Single)), h.LoseConnection(), h.Drop(h.Stack(Bottom)), h.Reconnect();
         ExpectTurnWith(h, 15);
     }},

    // On a slow line the person moves before the answer is there.
    {"DrawsTooLate", [](Hands& h) { h.HoldAnswers(), h.LetTurnRunOut(), Draw(h); }},
    {"DiscardsTooLate", [](Hands& h) { Draw(h), h.HoldAnswers(), h.LetTurnRunOut(), Discard(h, Single); }},
    {"DiscardsBeforeTheDrawnTileIsKnown", [](Hands& h) { h.HoldAnswers(), Draw(h), Discard(h, Single); }},
};

struct TableOnScreen : Hands {
    static engine::Rect AreaOf(const char* path) { return Find(path)->Get<engine::Rectangle>()->WorldArea(); }
    static engine::Rect RackFrame() { return Find("Rack/Frame")->Get<engine::SpriteRenderer>()->Bounds(); }
};

TEST_F(TableOnScreen, MovesAsideForANotch) {
    SitDown({});
    Resize(2400, 1080, {.left = 140});
    Wait(0.1);
    const float middle = RackFrame().Center().x;
    // The middle of the safe area, to a tenth of the shift.
    EXPECT_NEAR(engine::camera.ToScreen({middle, 0}).x, 1270, 8);
    EXPECT_NEAR(AreaOf("Medallion").Center().x, middle, 0.1f);
    EXPECT_NEAR((AreaOf("Strip/Pot").Center().x + AreaOf("Strip/Bet").Center().x) / 2, middle, 0.1f);
    EXPECT_LT(AreaOf("CollectButton/Face").Right(), RackFrame().x);
    EXPECT_NEAR(AreaOf("CollectButton").Center().x, Button("GoDouble").x, 0.02f) << "below the other button";
}

TEST_F(TableOnScreen, TheChatHidesNeitherRackNorOwnStack) {
    SitDown({});
    Tap(AreaOf("ChatButton").Center());
    for (const auto& [width, height] : {std::pair(1280, 720), {1440, 1080}, {2400, 1080}}) {
        Resize(width, height);
        Wait(1);
        EXPECT_LT(AreaOf("ChatView/Back").x, RackFrame().Right()) << "it is open";
        EXPECT_GT(AreaOf("ChatView/Back").y, RackFrame().Top()) << width;
        EXPECT_GT(AreaOf("ChatView/Back").x, Stack(Place::Bottom).x + 0.4f) << width;
    }
}

// It slides over its button, with the tabs and the cross.
TEST_F(TableOnScreen, TheChatStaysOpenAfterADoublePress) {
    SitDown({});
    const engine::Rect button = AreaOf("ChatButton");
    for (const Vec2 place : {button.Center() - Vec2{0.2f, 0}, button.Center() + Vec2{0.2f, 0}})
        for (const double pause : {0.1, 0.2, 0.3}) {
            Tap(place), Wait(pause), Tap(place), Wait(0.5);
            EXPECT_TRUE(Find("ChatView/Messages")) << place.x << " after " << pause;
            CloseScreen<Tessaro::IChatController>();
            Wait(0.5);
        }
}

struct PileOnScreen : TableOnScreen {
    std::string WordAfterDropping(int tile) {
        Carry(CellOf(tile), Pile()), Wait(0.5);
        return TextOf("Toast/Text");
    }
};

TEST_F(PileOnScreen, SaysHowToWinWithACompleteHandThatComesBack) {
    const auto expectWin = [this](int tile) {
        WordAfterDropping(tile);
        EXPECT_FALSE(Truth());
        EXPECT_EQ(Model().LastWinnerUid, Guest);
    };
    standin::GameServerOptions options;
    options.deal = {.hand = {0, 1, 2, 3, 17, 18, 19, 30, 31, 32, 12, 25, 38, 51}, .indicator = 60, .dealer = 0};
    SitDown(options);
    int last = Truth()->LastDrawn();
    const Vec2 gap = CellOf(17) - (Cell({1, 0}) - Cell({0, 0})), end = CellOf(19);
    Carry(end, gap), Wait(0.5);
    EXPECT_EQ(WordAfterDropping(last), Word("alert_no_winning_hand")) << "two groups touch";
    Carry(gap, end), Wait(0.5);
    expectWin(last);

    constexpr int okey = 9, otherOkey = 61;
    Server().WishDeal(
        {.hand = {2, 54, 20, 72, 27, 79, 43, 95, 25, 77, 49, 101, okey, otherOkey}, .indicator = 60, .dealer = 0});
    AwaitDeal();
    Sort("SortPairs"), Wait(1);
    last = Truth()->LastDrawn();
    const Vec2 besideOkey = CellOf(last);    // as it has no twin
    Carry(besideOkey, Cell(Free)), Wait(0.5);
    Carry(CellOf(okey), besideOkey), Wait(0.5);
    EXPECT_EQ(WordAfterDropping(last), Word("alert_go_double_first"));
    GoDouble();
    expectWin(last);

    Server().WishDeal(options.deal);
    AwaitDeal();
    GoDouble();
    EXPECT_EQ(WordAfterDropping(Truth()->LastDrawn()), Word("alert_only_pairs_win"));
}

TEST_F(PileOnScreen, SaysWhenATileComesTooSoonOrTooLate) {
    standin::GameServerOptions options;
    options.deal.dealer = 0;
    SitDown(options);
    Discard(*this, Truth()->LastDrawn());
    const int tile = Truth()->Hand(0).front();
    EXPECT_EQ(WordAfterDropping(tile), Word("alert_not_your_turn"));
    ComeToRest();
    EXPECT_EQ(WordAfterDropping(tile), Word("alert_pick_tile"));

    Wait(3);
    Press(Pile()), Wait(0.5), Drop(Pile() + Vec2{0.1f, -0.2f}), Wait(0.5);
    EXPECT_TRUE(Truth()->HasDrawn());
    EXPECT_EQ(TextOf("Toast/Text"), NotShown) << "a slow finger only drew";

    HoldAnswers();
    LetTurnRunOut();
    Carry(CellOf(tile), Pile());
    LetAnswersIn();
    Wait(0.5);
    EXPECT_EQ(TextOf("Toast/Text"), Word("alert_not_your_turn"));

    ComeToRest();
    Wait(3);
    Carry(Stack(Place::Left), Pile()), Wait(0.5);
    EXPECT_EQ(TextOf("Toast/Text"), Word("alert_no_winning_hand")) << "the quickest way to win";
}

struct TournamentHands : Hands {};

TEST_F(TournamentHands, PlayTileByTileAsAtAnyTable) {
    using Client = tests::WholeClientTest;
    StartAtLogin();
    World().ChangeAccount(Guest, [](standin::Account& guest) { guest.run = standin::TournamentRun{.lives = 3}; });
    GoHome();
    Client::Press("TournamentCard/Join");
    WaitUntil([] { return Find("Stage/Play"); }, "the tournament opens");
    Wait(2);
    Client::Press("Stage/Play");
    AwaitDeal();
    for (int turn = 0; turn < 3; ++turn) {
        ComeToRest();
        ExpectTableOfServer();
        EXPECT_TRUE(TryToPlayTurn());
    }
    Client::Press("Buttons/GoDouble");
    EXPECT_EQ(TextOf(Question), Word("double")) << "there is no pot";
}

TEST_F(TableOnScreen, AnOpenQuestionEndsWithTheClient) {
    SitDown({});
    PressTwice("Buttons/GoDouble");
    ASSERT_EQ(FindAll("BasicPopupView").size(), 1u);
    EXPECT_EQ(TextOf(Question), Word("double_for_pot"));
    const std::weak_ptr popups = Get<Tessaro::IBasicPopupManager>();
    EndClient();
    EXPECT_TRUE(popups.expired());
}

struct RoughHands : Hands, testing::WithParamInterface<Mishap> {};

TEST_P(RoughHands, LeaveTheTableAsTheServerKnowsIt) {
    standin::GameServerOptions options;
    options.deal = {.hand = {0, InARun, 2, 3, 17, 18, 19, 30, 32, 12, 25, Single, OtherSingle, OwnOkey},
                    .indicator = 60,
                    .pile = GetParam().pile,
                    .dealer = 0};
    SitDown(options);
    ASSERT_TRUE(IsMyTurn());
    Discard(*this, Truth()->LastDrawn());
    ComeToRest();

    GetParam().happens(*this);
    ComeToRest();
    ExpectTableOfServer();

    if (!Truth()) AwaitDeal(), ComeToRest(), ExpectTableOfServer();
    EXPECT_TRUE(TryToPlayTurn());
}

INSTANTIATE_TEST_SUITE_P(, RoughHands, testing::ValuesIn(Mishaps), testing::PrintToStringParamName());

}    // namespace
