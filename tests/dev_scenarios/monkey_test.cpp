#include <random>

#include "tests/support/client/hands_fixture.h"
#include "tests/support/seeds.h"

namespace {

using standin::Fault;

// Plays at random, the same for the same seed. MONKEYS=500 in the environment runs 500 seeds.
class Monkey : public tests::HandsFixture, public testing::WithParamInterface<int> {
protected:
    int Below(int limit) { return static_cast<int>(_random() % static_cast<unsigned>(limit)); }
    template <class T> T OneOf(std::initializer_list<T> choices) {
        return choices.begin()[Below(static_cast<int>(choices.size()))];
    }

    Vec2 AnyCell() { return Cell({Below(14), Below(2)}); }
    Vec2 AnyTile() {
        const auto tiles = Rack().TileListInRack().ToList();
        if (tiles.empty()) return AnyCell();
        const auto okey = std::ranges::find_if(tiles, [](const auto& tile) { return tile->IsJoker; });
        const bool wantsOkey = okey != tiles.end() && Below(4) == 0;
        return CellOf((wantsOkey ? *okey : tiles[Below(static_cast<int>(tiles.size()))])->Id);
    }
    Vec2 AnySource() { return OneOf({AnyTile(), AnyTile(), AnyTile(), AnyCell(), Pile(), Stack(Place::Left)}); }
    Vec2 AnyTarget() {
        return OneOf({AnyCell(), AnyCell(), AnyTile(), Pile(), Stack(Place::Bottom), Stack(Place::Bottom),
                      Stack(static_cast<Place>(Below(4))), Cloth, OffScreen});
    }

    void Act() {
        const Vec2 source = AnySource(), target = AnyTarget();
        switch (Below(20)) {
            case 0:
            case 1: return Release(), Lift(source);
            case 2:
            case 3: return Drop(target);
            case 4:
            case 5: return Release(), Carry(source, target);
            case 6: return MoveTo(target);
            case 7: return Release(), Press(source), Wait(0.55);
            case 8:
            case 9: return Release(), Tap(source);
            case 10: return Release(), Tap(AnyCell());
            case 11: return Release(), DoubleTap(source);
            case 12: return Release(), Sort(OneOf({"SortRuns", "SortPairs"}));
            case 13: return LetSortCome();
            case 14: return Resize(OneOf({1024, 1366, 1700}), 768);
            case 15: return Do(OneOf({Fault::RefuseDraw, Fault::RefuseDiscard}));
            case 16: return HoldAnswers();
            case 17:
            case 18: return LetAnswersIn();
            default:
                if (std::exchange(_mayDawdle, false)) WaitUntilTurnHas(0.5);
        }
    }

    // Often briefly: a table that is built anew hides what went wrong before. The end of a game stops it.
    void Romp() {
        _mayDawdle = true;    // once: who lets three turns pass is sent away
        for (int acts = OneOf({4, 8, 16, 30}); acts > 0 && Model().IsGameActive; --acts)
            Act(), Wait(OneOf({0., 0., 0.05, 0.15, 0.4}));
    }

private:
    std::mt19937 _random{static_cast<unsigned>(GetParam())};
    bool _mayDawdle = false;
};

TEST_P(Monkey, CannotSpoilTheTable) {
    standin::GameServerOptions options;
    options.seed = static_cast<std::uint64_t>(GetParam());
    options.deal = {.hand = {9}, .indicator = 60, .pile = OneOf({8, 20, 48})};    // with an okey
    SitDown(options);
    for (int round = 0; round < 5 && !HasFailure(); ++round) {
        SCOPED_TRACE(testing::Message() << "round " << round);
        Romp();
        ComeToRest();
        ExpectTableOfServer();
        if (Truth()) { EXPECT_TRUE(TryToPlayTurn() || TryToPlayTurn() || TryToPlayTurn()); }    // two may be refused
        if (Below(2)) ComeToRest();    // or it goes on while the others play
        if (!Truth()) AwaitDeal();
    }
}

// These seeds push tiles aside on the rack, which few others do.
INSTANTIATE_TEST_SUITE_P(, Monkey, testing::ValuesIn(tests::Seeds({3, 6})));

}    // namespace
