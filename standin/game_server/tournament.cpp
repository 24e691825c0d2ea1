#include <algorithm>
#include <nlohmann/json.hpp>

#include "standin/game_server/house.h"

namespace standin {
namespace {

enum Payment { Chips = 1, Diamonds = 2 };
enum Refused {
    InvalidPayment = -2,
    NotEnoughChips = -3,
    NotEnoughDiamonds = -4,
    NotEnoughLevel = -5,
    NoLives = -6,
    Invalid = -7
};

constexpr int Lives = 3, Wins = 5, LowestLevel = 3;
constexpr std::int64_t Fees[] = {0, 10'000, 10}, Prizes[] = {0, 250'000, 100}, LifePrices[] = {0, 5'000, 5};

std::int64_t& Purse(User& user, int payment) { return payment == Chips ? user.chips : user.diamonds; }

}    // namespace

Json House::TournamentInfo() const {
    return {{"trnRoomId", TournamentRoom},
            {"allowChipEnt", true},
            {"allowDiamondEnt", true},
            {"entFeeChips", Fees[Chips]},
            {"entFeeDiamonds", Fees[Diamonds]},
            {"initLifeCount", Lives},
            {"reqWinCount", Wins},
            {"segment", 1},
            {"bigPrizeForChipEnt", Prizes[Chips]},
            {"bigPrizeForDiamondEnt", Prizes[Diamonds]},
            {"active", true},
            {"minLevelToJoin", LowestLevel},
            {"remTimeInSec", 7200}};
}

void House::SendBalance(const User& user) const {
    Json message = Message(1020);
    message["user"] = UserRecord(user);
    Send(user, message);
}

void House::InTournament(User& user, int command, const Json& message) {
    switch (command) {
        case 5000: {
            const int refused = JoinTournament(user, message);
            Json answer = Message(command, refused);
            answer["trnRoomId"] = TournamentRoom;
            if (!refused)
                answer.update({{"userTrnState", TournamentState(user)}, {"miniPrizesCountdown", Json::object()}});
            Send(user, answer);
            return SendBalance(user);
        }
        case 5001: {
            const bool canPlay = user.run && user.run->lives > 0 && !user.run->isWon && !user.table;
            Send(user, Message(command, canPlay ? 0 : user.run ? NoLives : Invalid));
            if (!canPlay) return;
            user.run->isSearching = true;
            _answers[user.id] = _clockwork.After(Between(2, 5), [this, &user] { FindOpponents(user); });
            return;
        }
        case 5002: {
            const bool isSearching = user.run && user.run->isSearching;
            if (isSearching) _answers.erase(user.id), user.run->isSearching = false;
            return Send(user, Message(command, isSearching ? 0 : Invalid));
        }
        case 5004: return AnswerOffer(user, message);
        case 5007: return ClaimPrize(user);
    }
}

int House::JoinTournament(User& user, const Json& message) {
    const int payment = message.value("paymentTypeId", 0);
    if (user.run || message.value("trnRoomId", 0) != TournamentRoom) return Invalid;
    if (payment != Chips && payment != Diamonds) return InvalidPayment;
    if (user.level < LowestLevel) return NotEnoughLevel;
    std::int64_t& purse = Purse(user, payment);
    if (purse < Fees[payment]) return payment == Chips ? NotEnoughChips : NotEnoughDiamonds;
    purse -= Fees[payment];
    user.run = {.payment = payment, .lives = Lives};
    ++user.runs;
    return 0;
}

void House::FindOpponents(User& user) {
    user.run->isSearching = false;
    if (user.table) return;
    std::vector<User*> players{&user};
    Json message = Message(5008), records{ShortRecord(user)};
    for (std::int64_t id = -1; players.size() < 4; --id) {
        User& opponent = SignIn(id);
        if (opponent.table) continue;
        players.push_back(&opponent);
        records.push_back(ShortRecord(opponent));
    }
    message["matchedPlayers"] = records;
    Send(user, message);
    OpenTable(TournamentRoom, 0, false, 0).Match(players);
}

// After a game, or when he left it.
void House::CountTournamentGame(User& user, bool won) {
    if (!user.run) return;
    User::Run& run = *user.run;
    if (won) run.isWon = ++run.wins == Wins;
    else --run.lives;
    Json state = Message(5005), offers = Message(5003);
    state.update({{"userTrnState", TournamentState(user)}, {"isTrnWinner", run.isWon}});
    const auto offer = [&](int lives) -> Json {
        return {{"price", lives * LifePrices[run.payment]}, {"paymentTypeId", run.payment}};
    };
    offers["offers"] = {{"1", offer(1)}, {"2", offer(2)}};
    if (!run.lives) Send(user, offers);
    Send(user, state);
}

void House::AnswerOffer(User& user, const Json& message) {
    if (!user.run || user.run->lives) return Send(user, Message(5004, Invalid));
    const int lives = message.value("rejectedByUser", false) ? 0 : std::clamp(message.value("lifeCountToBuy", 0), 0, 2);
    std::int64_t& purse = Purse(user, user.run->payment);
    const std::int64_t price = lives * LifePrices[user.run->payment];
    if (purse < price) return Send(user, Message(5004, NotEnoughChips));
    purse -= price;
    user.run->lives = lives;
    Json answer = Message(5004), state = Message(5005);
    answer["remLifeCount"] = lives;
    state.update({{"userTrnState", TournamentState(user, !lives)}, {"isTrnWinner", false}});
    if (!lives) user.run.reset();
    Send(user, answer);
    Send(user, state);
    SendBalance(user);
}

void House::ClaimPrize(User& user) {
    if (!user.run || !user.run->isWon) return;
    Purse(user, user.run->payment) += Prizes[user.run->payment];
    Json state = Message(5005);
    state.update({{"userTrnState", TournamentState(user, true)}, {"isTrnWinner", true}});
    user.run.reset();
    SendBalance(user);
    Send(user, state);
}

}    // namespace standin
