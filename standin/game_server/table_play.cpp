/*
 * Takes a table from one game to the next: Wait plans the start, Start deals, BeginTurn gives each
 * player his turn, and End pays and plans TidyUp, which calls Wait again. Draws and discards of
 * people, of computer players and for those who time out all go through DrawFor and DiscardFor,
 * where the game judges them and everybody is told. The alarm _next holds the step that comes by
 * itself, be it the start, a new computer player, a move or a time-out. A tournament begins with
 * Match and ends in EndTournamentGame instead.
 */
#include <algorithm>
#include <nlohmann/json.hpp>

#include "standin/game_server/house.h"
#include "standin/game_server/table.h"
#include "standin/okey/strategy.h"

namespace standin {
namespace {

// Seconds. The grace is added to the alarm but not to _turnEnds, so a late move still counts for a
// moment after the clients' clock has reached 0.
constexpr double FirstTurn = 33, LaterTurns = 30, Grace = 2;
constexpr double EndPopup = 5;    // seconds that clients show the result, before they count down to the next game
constexpr int TimeOutsToKick = 3;
constexpr int FullPotInBets = 2;
constexpr std::size_t PairsOfAHand = 7;

}    // namespace

void Table::Wait() {
    const Clockwork& time = _house.Time();
    // TidyUp will call this again, so nothing is planned before it has cleared the seats.
    if (_tidying) return;
    _next.Stop();
    if (!HasPeople()) return GoQuiet();
    if (!FreeSeats()) {
        // The later of two times counts. If the table is full since 100, the option is 10 seconds
        // and _startsFrom is 112, the game starts at 112 and not at 110.
        const double start = std::max(_startsFrom, _fullSince + _house.Options().gameStartTime);
        _next = time.After(start - time.Now(), [this] { Start(); });
        return;
    }
    const auto computers = std::count_if(_seats.begin(), _seats.end(),
                                         [](const Seat& seat) { return seat.user && seat.user->IsComputer(); });
    // The limit on computer players doesn't hold while somebody watches: then they come until the
    // table is full.
    if (computers >= _house.Options().computerPlayers && _watchers.empty()) return;
    // One at a time, since Invite calls Wait again. If _fillsFrom is 130, the next one comes after
    // 18 seconds at 112, but after 1 second at 140.
    _next = time.After(std::max(1., _fillsFrom - time.Now()), [this] { Invite(_house.CallComputerPlayer()); });
}

// Needs four players, who are seated in their order. The game is shown to them only after the
// first pause, by Welcome, and starts after the second.
void Table::Match(const std::vector<User*>& players) {
    constexpr double toShowThem = 7, toSitDown = 3;
    for (int seat = 0; seat < 4; ++seat) Take(*players[seat], seat);
    _house.TellFriends(*players.front());
    _next = _house.Time().After(toShowThem, [this] {
        for (const Seat& seat : _seats) Welcome(*seat.user);
        _next = _house.Time().After(toSitDown, [this] { Start(); });
    });
}

// After a win people leave by themselves; without a winner they are sent back, and may try again.
void Table::EndTournamentGame(int winner) {
    _next.Stop();
    for (int seat = 0; seat < 4; ++seat) {
        User* const user = _seats[seat].user;
        if (!user || user->IsComputer()) continue;
        if (winner >= 0) _house.CountTournamentGame(*user, seat == winner ? Outcome::Win : Outcome::Loss);
        else if (user->isRunLate) _house.CountTournamentGame(*user, Outcome::Draw);
        if (winner < 0) return Leave(*user);
    }
    GoQuiet();
}

void Table::TidyUp() {
    // Leave and the end of this method call Wait, which does nothing as long as this alarm is set.
    _tidying.Stop();
    // People are only noted here and leave after the loop, because Leave can empty other seats too
    // and plan the next step.
    std::vector<User*> poor;
    for (int seat = 0; seat < 4; ++seat) {
        User* const user = _seats[seat].user;
        if (!user) continue;
        if (!user->IsComputer() && user->account.chips < _terms.bet) poor.push_back(user);
        // With a bet of 1000, a computer player goes at 1999 chips and stays at 2000. A person may
        // stay with a single bet.
        if (user->IsComputer() && (_seats[seat].isSubstitute || user->account.chips < 2 * _terms.bet)) Vacate(seat);
    }
    for (User* const user : poor) Leave(*user, /*autoKick=*/false, /*noChips=*/true);
    if (!HasPeople()) return GoQuiet();
    // Who watches gets the chance to sit down.
    if (!_watchers.empty() && !FreeSeats()) {
        const int computer = FindSeat([](const Seat& seat) { return seat.user->IsComputer(); });
        if (computer >= 0) Vacate(computer);
    }
    // This is when the clients stop showing the result. After a game that ended at 100 it is 105,
    // so who watches has until then to sit down before a computer player comes.
    if (!_watchers.empty()) _fillsFrom = _startsFrom - _house.Options().gameStartTime;
    Wait();
}

// All four seats must be taken: the search below and At don't check for an empty one.
void Table::Start() {
    const int person = FindSeat([](const Seat& seat) { return !seat.user->IsComputer(); });
    // The first dealer is drawn by lot, and after that the turn to deal goes round.
    _dealer = _dealer < 0 ? static_cast<int>(_house.Random()() % 4) : Game::After(_dealer);
    // The wishes of the house for the deal go to the first person. Among computer players alone,
    // the default ones are used.
    _game.emplace(_dealer, _house.Random(), person >= 0 ? _house.deal : DealWishes(), std::max(person, 0));
    // Read back from the game, so that the share, the message and the next deal go by the dealer
    // it really has.
    _dealer = _game->Dealer();
    _gameId = _house.NewGameId();
    // The dealer adds up to half a bet, but only from what his stake leaves him. With a bet of
    // 1000 he pays 500 if he has 5000 chips, 300 if he has 1300 and nothing if he has 1000.
    const std::int64_t share = std::clamp<std::int64_t>(At(_dealer).account.chips - _terms.bet, 0, _terms.bet / 2);
    if (_house.IsPotFull()) _pot = std::max(_pot, FullPotInBets * _terms.bet);
    _pot += share;
    Json start = Message(4000);
    start.update({{"stackCount", _game->PileCount()},
                  {"dealer", At(_dealer).id},
                  {"gosterge", _game->Indicator()},
                  {"safeChips", _pot},
                  {"safeUsers", {{"dealers", {At(_dealer).id}}, {"safeChip", share}}},
                  {"gameId", _gameId}});
    // Watchers get the message before any tiles are in it.
    for (const User* watcher : _watchers) _house.Send(*watcher, start);
    for (int seat = 0; seat < 4; ++seat) {
        _seats[seat].timeOuts = 0;
        if (!_terms.IsTournament()) At(seat).playingSince = _house.Time().Now();
        // Replaced for each seat, so that nobody receives another player's hand.
        start["deck"] = {{"tiles", _game->Hand(seat)}};
        _house.Send(At(seat), start);
    }
    for (int seat = 0; seat < 4; ++seat) _house.Pay(At(seat), -_terms.bet, Reason::Stake);
    _house.Pay(At(_dealer), -share, Reason::DealersShare);
    BeginTurn();
    DecideSoon();
}

void Table::DecideSoon() {
    constexpr double toSeeTheDeal = 2;    // no computer player has moved by then
    if (_game && FindSeat([](const Seat& seat) { return seat.user->nextOutcome.has_value(); }) >= 0)
        _deciding = _house.Time().After(toSeeTheDeal, [this] { Decide(); });
}

// The winner's sets are his tiles in any order. His last tile is the indicator, which wins no pot.
void Table::Decide() {
    const int seat = FindSeat([](const Seat& seat) { return seat.user && seat.user->nextOutcome; });
    if (!_game || seat < 0) return;
    // Taking the outcome away makes it count for this game only.
    const Outcome outcome = *std::exchange(At(seat).nextOutcome, {});
    if (outcome == Outcome::Draw) return End(-1, {}, -1);
    // For a loss the next player wins. He is never the partner, who sits two seats on.
    const int winner = outcome == Outcome::Win ? seat : Game::After(seat);
    // Sets of 4, 4, 3 and 3 make 14 tiles, so the hand must have at least that many.
    const auto tiles = _game->Hand(winner).begin();
    End(winner, {{tiles, tiles + 4}, {tiles + 4, tiles + 8}, {tiles + 8, tiles + 11}, {tiles + 11, tiles + 14}},
        _game->Indicator());
}

void Table::BeginTurn() {
    const Clockwork& time = _house.Time();
    // A turn that begins with the tile already drawn is the dealer's first one.
    const double limit = _game->HasDrawn() ? FirstTurn : LaterTurns;
    _turnEnds = time.Now() + limit;
    if (At(_game->Turn()).IsComputer()) Think();
    else _next = time.After(limit + Grace, [this] { TimeOut(); });
}

// Plays for a person who didn't. An okey is never thrown away for him.
void Table::TimeOut() {
    const int seat = _game->Turn();
    // Kept because the discard passes the turn on and may end the game, after which the game can't
    // be asked any more.
    User& user = At(seat);
    // Counted before the moves, but the kick waits until they are made, so the others see a
    // complete turn.
    const bool isKicked = ++_seats[seat].timeOuts >= TimeOutsToKick;
    if (!_game->HasDrawn()) DrawFor(seat, /*fromPile=*/true, /*isAuto=*/true);
    int tile = _game->LastDrawn();
    // The tile just drawn goes back out. Only if it is an okey is another one chosen from the
    // hand.
    if (_game->Rules().IsOkey(tile))
        tile = ChooseDiscards(_game->Hand(seat), _game->Rules(), _game->GoesDouble(seat)).front();
    DiscardFor(seat, tile, /*isAuto=*/true);
    // The discard may have ended a tournament game, and he has then left already.
    if (isKicked && user.table == this) Leave(user, /*autoKick=*/true);
}

void Table::Think() {
    if (_game->HasDrawn()) {    // the dealer, who waits until everybody has seen his tiles
        _next = _house.Time().After(_house.Between(2.5, 3.5), [this] { ThinkAboutDiscard(); });
        return;
    }
    _next = _house.Time().After(_house.Between(0.2, 0.8), [this] {
        const int seat = _game->Turn();
        const Tiles& offered = _game->Discards(Game::Before(seat));
        // Takes the last discard of the player before him if it is of use, and otherwise draws
        // from the pile. Who isn't attentive doesn't even look at it.
        const bool takes = !offered.empty() && IsAttentive() &&
                           WantsTile(_game->Hand(seat), offered.back(), _game->Rules(), _game->GoesDouble(seat));
        DrawFor(seat, !takes);
        _next = _house.Time().After(_house.Between(0.8, 1.2), [this] { ThinkAboutDiscard(); });
    });
}

// Absent-minded players miss about every second chance, drawn anew at each question.
bool Table::IsAttentive() const { return !_house.Options().areAbsentMinded || _house.Random()() % 2; }

void Table::ThinkAboutDiscard() {
    const int seat = _game->Turn();
    const Judge& rules = _game->Rules();
    const Tiles& hand = _game->Hand(seat);
    // Showing the indicator and going double are considered only before his first discard.
    if (!_game->HasDiscarded(seat)) {
        const auto indicator =
            std::find_if(hand.begin(), hand.end(), [&](int tile) { return rules.ShowsIndicator(tile); });
        if (indicator != hand.end()) Show(seat, *indicator);
        if (WantsToGoDouble(hand, rules)) GoDouble(At(seat));
    }
    // Asked after the block above, which may just have changed it.
    const bool goesDouble = _game->GoesDouble(seat);
    if (const auto finish = FindFinish(hand, rules, goesDouble)) {
        _game->Finish(seat, finish->board, finish->last);
        return End(seat, finish->board, finish->last);
    }
    const Tiles useless = ChooseDiscards(hand, rules, goesDouble);
    // Who is attentive throws the first of the choices, and who isn't throws any of them.
    DiscardFor(seat, IsAttentive() ? useless.front() : useless[_house.Random()() % useless.size()]);
}

Refusal Table::DrawFor(int seat, bool fromPile, bool isAuto) {
    if (const Refusal refusal = _game->Draw(seat, fromPile); refusal != Refusal::None) return refusal;
    Json message = Message(4002);
    message.update(
        {{"uid", At(seat).id}, {"stackCount", _game->PileCount()}, {"autoPlay", isAuto}, {"gameId", _gameId}});
    const Json tile{{"command", 0}, {"tileId", _game->LastDrawn()}};
    if (!fromPile) message["tile"] = tile;
    // A tile from the pile is a secret, so the others are told without it. One taken from the
    // discards was open and is in both messages.
    Tell(message, &At(seat));
    message["tile"] = tile;
    _house.Send(At(seat), message);
    return Refusal::None;
}

Refusal Table::DiscardFor(int seat, int tile, bool isAuto) {
    if (const Refusal refusal = _game->Discard(seat, tile); refusal != Refusal::None) return refusal;
    // Only a discard of his own ends the row of time-outs; a draw alone doesn't.
    if (!isAuto) _seats[seat].timeOuts = 0;
    Json message = Message(4008);
    message.update({{"tile", {{"command", 0}, {"tileId", tile}}},
                    {"isAutoMove", isAuto},
                    {"nextUser", At(_game->Turn()).id},
                    {"gameId", _gameId}});
    Tell(message);
    // End resets _game, so callers must not use the game after this returns.
    if (_game->IsOver()) End(-1, {}, -1);
    else BeginTurn();
    return Refusal::None;
}

// Tells the user why a move was refused, with the refusal as the result code. True means that the
// caller must stop there.
bool Table::Refuses(User& user, int command, Refusal refusal) const {
    if (refusal == Refusal::None) return false;
    _house.Send(user, Message(command, static_cast<int>(refusal)));
    return true;
}

// A move for another game than the running one comes too late and gets no answer.
int Table::SeatOfMove(const User& user, const Json& message) const {
    return _game && message.value("gameId", std::int64_t()) == _gameId ? SeatOf(user) : -1;
}

void Table::Draw(User& user, const Json& message) {
    const int seat = SeatOfMove(user, message);
    if (seat < 0) return;
    // 0 or nothing means the pile, anything else the last discard of the player before.
    const bool fromPile = message.value("from", 0) == 0;
    // With this fault set, the draw is refused before the game hears of it, so the turn stays as
    // it was.
    Refuses(user, 4002, _house.HasFault(Fault::RefuseDraw) ? Refusal::WrongTurn : DrawFor(seat, fromPile));
}

void Table::Discard(User& user, const Json& message) {
    const int seat = SeatOfMove(user, message), tile = message.value("tile", -1);
    if (seat < 0) return;
    Refuses(user, 4008, _house.HasFault(Fault::RefuseDiscard) ? Refusal::WrongTurn : DiscardFor(seat, tile));
}

void Table::Finish(User& user, const Json& message) {
    // Without a tile in the message this is -1, and the game decides what to make of it.
    const int seat = SeatOfMove(user, message), last = message.value("lastThrown", -1);
    if (seat < 0) return;
    const Board board = message.value("board", Board());
    if (_house.HasFault(Fault::RefuseFinish)) Refuses(user, 2007, Refusal::NoWinningHand);
    else if (!Refuses(user, 2007, _game->Finish(seat, board, last))) End(seat, board, last);
}

void Table::ShowIndicator(User& user, int tile) {
    const int seat = SeatOf(user);
    if (_game && seat >= 0) Show(seat, tile);
}

void Table::Show(int seat, int tile) {
    User& user = At(seat);
    if (Refuses(user, 2014, _game->ShowIndicator(seat, tile))) return;
    // The player gets the answer to his command, and the others get a message of their own.
    Json own = Message(2014), others = Message(1989);
    own["userId"] = others["userId"] = user.id;
    _house.Send(user, own);
    Tell(others, &user);
}

void Table::GoDouble(User& user) {
    const int seat = SeatOf(user);
    // Asking again changes nothing and isn't told to anybody.
    if (!_game || seat < 0 || _game->GoesDouble(seat)) return;
    _game->GoDouble(seat);
    Json message = Message(2013);
    message["userId"] = user.id;
    Tell(message);
}

// Shares all stakes, and the pot if he wins it, between the winner and his partner, if any. Returns the stakes.
std::int64_t Table::PayWinner(int winner, bool withPot) {
    const std::int64_t stakes = 4 * _terms.bet;
    std::vector<int> winners{winner};
    // The partner sits opposite: for seat 3 this gives (3 + 2) % 4 = 1.
    if (_terms.isDouble) winners.push_back((winner + 2) % 4);
    const auto count = static_cast<std::int64_t>(winners.size());
    for (const int seat : winners) {
        User& user = At(seat);
        // With a bet of 1000, one winner gets 4000 and two get 2000 each. His own stake is part of
        // it, also in the statistics.
        _house.Pay(user, stakes / count, seat == winner ? Reason::Win : Reason::SecondWin);
        Statistics& done = user.account.statistics;
        done.biggestWin = std::max(done.biggestWin, stakes / count);
        user.account.ThisWeek().chips += stakes / count;
        // An empty pot isn't counted as one that was won.
        if (!withPot || !_pot) continue;
        _house.Pay(user, _pot / count, Reason::PotWon);
        ++done.pots;
        done.biggestPot = std::max(done.biggestPot, _pot / count);
        ++user.account.ThisWeek().pots;
    }
    return stakes;
}

void Table::Reward(User& user, bool won) {
    constexpr int wholeLevel = 100, forWin = 20, forGame = 5;
    Account& account = user.account;
    ++account.statistics.games;
    account.statistics.wins += won;
    account.experience += won ? forWin : forGame;
    // The rest is kept: 95 and 20 for a win make 115, so the level rises and 15 remain. At most 20
    // come at a time, so one level is enough.
    if (account.experience >= wholeLevel) {
        account.experience -= wholeLevel;
        _house.RaiseLevel(user);
    }
    // Comes last, so that the new counts and the level are already in the account.
    _house.AwardAchievements(user);
}

// Every change of chips is told first: clients take over the balances in the end message as they are.
void Table::End(int winner, const Board& board, int last) {
    const bool winsPot = winner >= 0 && (_game->Rules().IsOkey(last) || _game->GoesDouble(winner));
    // Kept for the message, since a pot that was won is cleared before that is built.
    const std::int64_t pot = _pot;
    // Without a winner everybody gets his own stake back. The dealer's share remains in the pot.
    std::int64_t amount = _terms.bet;
    if (winner >= 0) amount = PayWinner(winner, winsPot);
    else
        for (const Seat& seat : _seats) _house.Pay(*seat.user, _terms.bet, Reason::TilesRanOut);
    if (winner >= 0) {
        At(winner).account.statistics.okeyFinishes += _game->Rules().IsOkey(last);
        // Seven sets can only be pairs, as a hand has 14 tiles.
        At(winner).account.statistics.pairFinishes += board.size() == PairsOfAHand;
    }
    const int partner = winner >= 0 && _terms.isDouble ? (winner + 2) % 4 : -1;
    Json players = Json::array();
    for (int seat = 0; seat < 4; ++seat) {
        At(seat).StopPlaying(_house.Time().Now());
        Reward(At(seat), seat == winner || seat == partner);
        // Taken after Reward, so that the record shows what this game has changed.
        players.push_back({{"experience", Player(At(seat))}});
    }
    // A pot that nobody won stays for the next game, and Start adds to it.
    if (winsPot) _pot = 0;
    Json message = Message(4010), sets;
    for (const Tiles& set : board) sets.push_back(_game->Rules().InOrder(set));
    message.update({{"winnerDeck", sets},
                    {"lastThrown", last},
                    {"winnerUid", winner >= 0 ? At(winner).id : 0},
                    {"secondWinner", partner >= 0 ? At(partner).id : 0},
                    {"winAmount", amount},
                    {"safeAmount", pot},
                    {"winSafe", winsPot},
                    {"newDealer", At(Game::After(_dealer)).id},
                    {"players", players},
                    {"gameId", _gameId}});
    Tell(message);
    // Only now, because the records and sets above still ask the game. What follows must find it
    // gone: Leave would count a loss, and Wait is called only without a game.
    _game.reset();
    // An outcome that was still to be decided must not strike the next game.
    _deciding.Stop();
    if (_terms.IsTournament()) return EndTournamentGame(winner);
    // With an option of 10 seconds, a game that ended at 100 is followed by one at 115 at the
    // earliest.
    _startsFrom = _house.Time().Now() + _house.Options().gameStartTime + EndPopup;
    _next.Stop();
    // Until this fires, Wait plans nothing, whoever comes or goes.
    _tidying = _house.Time().After(1, [this] { TidyUp(); });
}

}    // namespace standin
