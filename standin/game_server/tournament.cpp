/*
 * Runs the recurring tournament: alarms switch it on and off in turn, and players pay to enter,
 * search for opponents, win or lose games, buy lives and claim the prize. InTournament routes
 * client commands to the methods that do this, while CountTournamentGame takes the results of
 * games. What a player has reached lives in account.run, which JoinTournament fills and SendRun or
 * EndTournament empties. The handlers check that run before they act, so its presence, its lives
 * and isWon decide what is allowed next.
 */
#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

#include "standin/game_server/house.h"

namespace standin {
namespace {

// Sent to the client as error_code. They are all negative because 0 means that the request was
// accepted.
enum Refused {
    Inactive = -1,
    InvalidPayment = -2,
    NotEnoughChips = -3,
    NotEnoughDiamonds = -4,
    NotEnoughLevel = -5,
    NoLives = -6,
    Invalid = -7,
    NoOpponents = -9,
    TooManyRuns = -10
};

struct Stakes {
    std::int64_t fee, prize, life;
};
// In both currencies a life costs half the fee: 5,000 of 10,000 chips, or 5 of 10 diamonds.
constexpr Stakes Silver{10'000, 250'000, 5'000}, Gold{10, 100, 5};
constexpr int Lives = 3, Wins = 5, LowestLevel = 3, MostLivesOffered = 2;

const Stakes& StakesIn(Currency currency) { return currency == Currency::Chips ? Silver : Gold; }
Refused TooPoorIn(Currency currency) { return currency == Currency::Chips ? NotEnoughChips : NotEnoughDiamonds; }

}    // namespace

Json House::TournamentInfo() const {
    const double left = _isTournamentOn ? _tournamentEnds - _book.Time().Now() : 0;
    return {{"trnRoomId", TournamentRoom},
            {"allowChipEnt", true},
            {"allowDiamondEnt", true},
            {"entFeeChips", Silver.fee},
            {"entFeeDiamonds", Gold.fee},
            {"initLifeCount", Lives},
            {"reqWinCount", Wins},
            {"segment", 1},
            {"bigPrizeForChipEnt", Silver.prize},
            {"bigPrizeForDiamondEnt", Gold.prize},
            {"active", _isTournamentOn},
            {"minLevelToJoin", LowestLevel},
            {"remTimeInSec", std::llround(left)}};
}

// The kind of notice comes from _isTournamentOn, so callers must set the flag first.
void House::AnnounceTournament() const {
    constexpr int started = 1, ended = 2;
    Json notice = Message(5010);
    notice.update({{"notifTypeId", _isTournamentOn ? started : ended}, {"trnRoomInfo", TournamentInfo()}});
    for (const auto& [client, user] : _clients) Send(*user, notice);
}

// The end time must be set before the announcement, which tells clients the seconds left. Clearing
// runs gives everyone the full number of entries again.
void House::StartTournament() {
    _isTournamentOn = true;
    _tournamentEnds = _book.Time().Now() + _options.tournament.seconds;
    _tournament = _book.Time().After(_options.tournament.seconds, [this] { EndTournament(); });
    for (auto& [id, user] : _users) user.runs = 0;
    AnnounceTournament();
}

// A prize that is won can still be claimed, and a game that runs still counts. Other runs are over, and their players
// hear of it when they next sign in.
void House::EndTournament() {
    _isTournamentOn = false;
    _tournament = _book.Time().After(_options.tournament.pause, [this] { StartTournament(); });
    AnnounceTournament();
    for (auto& [id, account] : _book.Accounts()) {
        if (!account.run || account.run->isWon) continue;
        User& user = Admit(id);
        if (user.search) Send(user, Message(5001, Inactive));
        user.search.Stop();
        // A run whose game is still going stays in the account, marked late, and
        // CountTournamentGame settles it. Otherwise it moves to expiredRun, by which StartSearch
        // later knows that the player had a run.
        user.isRunLate = user.table && user.table->Of().IsTournament();
        if (!user.isRunLate) account.expiredRun = std::exchange(account.run, {});
    }
    _book.SaveSoon();
}

void House::InTournament(User& user, int command, const Json& message) {
    switch (command) {
        case 5000: {
            const int refused = JoinTournament(user, message);
            Json answer = Message(command, refused);
            answer["trnRoomId"] = TournamentRoom;
            // An accepted join leaves account.run filled, whether the run is new or goes on, so it
            // can be read here without a check.
            if (!refused)
                answer.update(
                    {{"userTrnState", TournamentState(*user.account.run)}, {"miniPrizesCountdown", Json::object()}});
            Send(user, answer);
            return SendBalance(user);
        }
        case 5001: return Send(user, Message(command, StartSearch(user)));
        // The answer depends on whether a search is under way, so it is made before the search is
        // stopped.
        case 5002: Send(user, Message(command, user.search ? 0 : Invalid)); return user.search.Stop();
        case 5004: return AnswerOffer(user, message);
        case 5007: return ClaimPrize(user);
    }
}

int House::JoinTournament(User& user, const Json& message) {
    Account& account = user.account;
    const int payment = message.value("paymentTypeId", 0);
    // Whatever isn't the number for chips becomes diamonds for now. The comparison with
    // PaymentType(currency) further down then refuses numbers that are neither, such as 0 or 3.
    const Currency currency = payment == PaymentType(Currency::Chips) ? Currency::Chips : Currency::Diamonds;
    if (message.value("trnRoomId", 0) != TournamentRoom) return Invalid;
    // Checked before _isTournamentOn, so that a player can return to a won or late run during the
    // pause. He must name the currency he entered with.
    if (account.run) return payment == PaymentType(account.run->currency) ? 0 : Invalid;    // he goes on, at no cost
    if (!_isTournamentOn) return Inactive;
    if (payment != PaymentType(currency)) return InvalidPayment;
    if (account.level < LowestLevel) return NotEnoughLevel;
    if (user.runs >= _options.tournament.mostRuns) return TooManyRuns;
    // A purse that holds exactly the fee is enough: 10,000 chips get in, 9,999 don't.
    if (account.Purse(currency) < StakesIn(currency).fee) return TooPoorIn(currency);
    _book.Post(account, currency, -StakesIn(currency).fee, "tournament-fee");
    account.run = {.currency = currency, .lives = Lives, .number = ++user.runs};
    account.expiredRun.reset();
    ++account.statistics.tournamentsJoined;
    return 0;
}

int House::StartSearch(User& user) {
    const auto& run = user.account.run;
    // One whose run expired hears Inactive even when the next tournament is on, until
    // JoinTournament clears expiredRun.
    if (!_isTournamentOn || (!run && user.account.expiredRun)) return Inactive;
    if (!run || user.table) return Invalid;
    if (!run->lives || run->isWon) return NoLives;
    // The callback keeps a reference to the user, so his User must stay at the same address while
    // the alarm is set.
    user.search = _clockwork.After(Between(2, 5), [this, &user] { FindOpponents(user); });
    return 0;
}

void House::FindOpponents(User& user) {
    user.search.Stop();
    if (user.table) return;
    if (HasFault(Fault::NoOpponents)) return Send(user, Message(5001, NoOpponents));
    std::vector<User*> players{&user};
    Json message = Message(5008), records = Json::array({ShortRecord(user)});
    // Tries the ids -1, -2, -3 and so on, and passes over those who sit at a table. If -2 is busy,
    // the opponents are -1, -3 and -4.
    for (std::int64_t id = -1; players.size() < 4; --id) {
        User& opponent = Admit(id);
        if (opponent.table) continue;
        players.push_back(&opponent);
        records.push_back(ShortRecord(opponent));
    }
    message["matchedPlayers"] = records;
    Send(user, message);
    OpenTable(TournamentRoom, 0).Match(players);
}

// Needs a run. The state is built before the run is dropped, so the client still gets its final
// lives and wins.
void House::SendRun(User& user, bool isOver) {
    auto& run = user.account.run;
    Json state = Message(5005);
    state.update({{"userTrnState", TournamentState(*run, isOver)}, {"isTrnWinner", run->isWon}});
    Send(user, state);
    if (isOver) run.reset();
    _book.SaveSoon();
}

// After a game, or when he left it.
void House::CountTournamentGame(User& user, Outcome outcome) {
    auto& run = user.account.run;
    if (!run) return;
    // The fifth win makes the run won. An outcome that is neither a win nor a loss changes
    // nothing.
    if (outcome == Outcome::Win) run->isWon = ++run->wins == Wins;
    else if (outcome == Outcome::Loss) --run->lives;
    // The exchange clears the mark, so that it can't end a later run. A late run that has just
    // been won stays for ClaimPrize; with fewer wins it ends here, and no lives are offered.
    const bool isOver = std::exchange(user.isRunLate, false) && !run->isWon;
    if (!isOver) SendOffers(user);
    SendRun(user, isOver);
}

// To one who has no life left.
void House::SendOffers(const User& user) const {
    const auto& run = user.account.run;
    if (!run || run->lives) return;
    Json message = Message(5003);
    // In chips the offers are "1" for 5,000 and "2" for 10,000.
    for (int lives = 1; lives <= MostLivesOffered; ++lives)
        message["offers"][std::to_string(lives)] = {{"price", lives * StakesIn(run->currency).life},
                                                    {"paymentTypeId", PaymentType(run->currency)}};
    Send(user, message);
}

void House::AnswerOffer(User& user, const Json& message) {
    auto& run = user.account.run;
    if (!run || run->lives) return Send(user, Message(5004, Invalid));
    // Buying no lives is the same as declining. A request for 7 is cut to 2, which costs 10
    // diamonds in a run paid in diamonds.
    const int lives = message.value("rejectedByUser", false)
                          ? 0
                          : std::clamp(message.value("lifeCountToBuy", 0), 0, MostLivesOffered);
    const std::int64_t price = lives * StakesIn(run->currency).life;
    // The run is left as it was, with no lives, so he can still answer with a smaller number.
    if (user.account.Purse(run->currency) < price) return Send(user, Message(5004, TooPoorIn(run->currency)));
    if (price) _book.Post(user.account, run->currency, -price, "tournament-lives");
    run->lives = lives;
    Json answer = Message(5004);
    answer["remLifeCount"] = lives;
    Send(user, answer);
    // Without a life the run is over, and SendRun drops it.
    SendRun(user, !lives);
    SendBalance(user);
}

void House::ClaimPrize(User& user) {
    Account& account = user.account;
    // A second claim finds no run, because the first one dropped it through SendRun, so the prize
    // is paid once.
    if (!account.run || !account.run->isWon) return;
    const Currency currency = account.run->currency;
    _book.Post(account, currency, StakesIn(currency).prize, "tournament-prize");
    ++(currency == Currency::Chips ? account.statistics.silverCrowns : account.statistics.goldCrowns);
    ++account.ThisWeek().tournaments;
    SendBalance(user);
    SendRun(user, /*isOver=*/true);
    AwardAchievements(user);
}

}    // namespace standin
