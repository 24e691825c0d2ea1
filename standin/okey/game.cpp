/*
 * Deals one game and then moves tiles between the pile, the hands and the discards. Each move
 * checks the state first and changes nothing when it is refused. The size of a hand carries the
 * phase of a turn: 15 tiles mean that the player has drawn and may discard or finish, 14 that he
 * must draw. The dealer gets 15, so his first move is a discard.
 */
#include "standin/okey/game.h"

#include <algorithm>
#include <numeric>

namespace standin {
namespace {

bool Take(Tiles& from, int tile) {
    const auto place = std::find(from.begin(), from.end(), tile);
    if (place == from.end()) return false;
    from.erase(place);
    return true;
}

// Any numbered tile that nobody wishes for.
int ChooseIndicator(Game::Random& random, const DealWishes& wishes) {
    if (wishes.indicator) return *wishes.indicator;
    for (;;) {
        // Below FakeOkey, so no fake okey comes up. Wished tiles are passed over because the
        // indicator leaves the pile before wishes are served.
        const int tile = static_cast<int>(random() % FakeOkey);
        const auto isWished = [tile](const Tiles& tiles) {
            return std::find(tiles.begin(), tiles.end(), tile) != tiles.end();
        };
        if (!isWished(wishes.hand) && !isWished(wishes.draws)) return tile;
    }
}

}    // namespace

// The judge needs the indicator and the turn needs the dealer, so the order in which the members
// are declared matters.
Game::Game(int dealer, Random& random, const DealWishes& wishes, int wishingSeat)
    : _dealer(wishes.dealer.value_or(dealer))
    , _indicator(ChooseIndicator(random, wishes))
    , _judge(_indicator)
    , _turn(_dealer) {
    _pile.resize(TileCount);
    std::iota(_pile.begin(), _pile.end(), 0);
    std::shuffle(_pile.begin(), _pile.end(), random);
    Take(_pile, _indicator);
    Tiles& wished = _players[wishingSeat].hand;
    // A wish for the indicator or for a tile already taken is skipped. At most 14 are granted, so
    // a dealer's 15th tile still comes from the pile.
    for (const int tile : wishes.hand)
        if (wished.size() < 14 && Take(_pile, tile)) wished.push_back(tile);
    // Set aside before the deal, or they could land in a hand.
    Tiles draws;
    for (const int tile : wishes.draws)
        if (Take(_pile, tile)) draws.push_back(tile);
    // 106 tiles less the indicator and 57 dealt ones leave 48, counting those set aside.
    for (int seat = 0; seat < 4; ++seat)
        for (Tiles& hand = _players[seat].hand; hand.size() < (seat == _dealer ? 15u : 14u); _pile.pop_back())
            hand.push_back(_pile.back());
    _lastDrawn = Hand(_dealer).back();
    // Reversed, since drawing takes from the back: wishes 7, 9 are stored as 9, 7 and the 7 is
    // drawn first.
    _pile.insert(_pile.end(), draws.rbegin(), draws.rend());
    // Cuts from the front to keep the next tiles. One tile has to stay, or the first discard would
    // end the deal.
    if (wishes.pile && *wishes.pile < PileCount()) _pile.erase(_pile.begin(), _pile.end() - std::max(1, *wishes.pile));
}

Refusal Game::Draw(int seat, bool fromPile) {
    if (_isOver || seat != _turn || HasDrawn()) return Refusal::WrongTurn;
    Tiles& from = fromPile ? _pile : _players[Before(seat)].discards;
    if (from.empty()) return Refusal::WrongTile;
    _lastDrawn = from.back();
    from.pop_back();
    _players[seat].hand.push_back(_lastDrawn);
    return Refusal::None;
}

Refusal Game::Discard(int seat, int tile) {
    if (_isOver || seat != _turn || !HasDrawn()) return Refusal::WrongTurn;
    Player& player = _players[seat];
    if (!Take(player.hand, tile)) return Refusal::WrongTile;
    player.discards.push_back(tile);
    player.hasDiscarded = true;
    _turn = After(seat);
    // Tested only after a discard, so whoever draws the last tile can still finish with it.
    _isOver = _pile.empty();
    return Refusal::None;
}

Refusal Game::Finish(int seat, const Board& board, int last) {
    if (_isOver || seat != _turn || !HasDrawn()) return Refusal::WrongTurn;
    // Sorted, both lists must be equal, so the board and the last tile use each tile of the hand
    // exactly once.
    Tiles shown{last}, hand = Hand(seat);
    for (const Tiles& set : board) shown.insert(shown.end(), set.begin(), set.end());
    std::sort(shown.begin(), shown.end());
    std::sort(hand.begin(), hand.end());
    if (shown != hand) return Refusal::WrongTile;
    if (!_judge.Wins(board, GoesDouble(seat))) return Refusal::NoWinningHand;
    _isOver = true;
    return Refusal::None;
}

// Not bound to the turn: each player may do it once, before his own first discard.
Refusal Game::ShowIndicator(int seat, int tile) {
    Player& player = _players[seat];
    if (_isOver || player.hasDiscarded || player.hasShown) return Refusal::WrongTurn;
    const bool isHeld = std::find(player.hand.begin(), player.hand.end(), tile) != player.hand.end();
    // Faces are compared, not tiles: with indicator 60 it is tile 8 that shows it.
    if (!isHeld || !_judge.ShowsIndicator(tile)) return Refusal::WrongTile;
    player.hasShown = true;
    return Refusal::None;
}

}    // namespace standin
