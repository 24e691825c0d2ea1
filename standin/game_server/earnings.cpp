/*
 * Moves chips in and out of users' accounts for bonuses, levels, achievements and gifts, and tells
 * the clients. The amounts go through Pay, which posts them to the book and then informs either
 * the user's whole table or, away from a table, the user alone. The time bonus runs through
 * numbered stages, where stage 0 means that there is none.
 */
#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/base/clock.h"
#include "standin/game_server/catalogues.h"
#include "standin/game_server/house.h"

namespace standin {
namespace {

// Seconds of play that each stage takes. Stage n uses index n - 1 here and in BonusChips, so both
// arrays need the same length.
constexpr double BonusStages[] = {300, 600, 1200, 2700, 5400, 7200};
constexpr int BonusChips[] = {100, 250, 500, 1000, 2500, 5000};
constexpr double BonusGrace = 10;    // a client counts whole seconds, and may gain one with every game

}    // namespace

// A negative amount is a charge. Pay doesn't check that the user can afford it, so callers must.
void House::Pay(User& user, std::int64_t chips, Reason reason) {
    if (!chips) return;
    _book.Post(user.account, Currency::Chips, chips, NameInLedger(reason));
    if (!user.table) return SendBalance(user);
    Json message = Message(1988);
    message.update({{"eventType", reason}, {"chip", chips}, {"userId", user.id}, {"level", user.account.level}});
    user.table->Tell(message);
}

void House::SendBalance(User& user) const {
    // A balance still waiting to be pushed is dropped, since this message carries the current one.
    user.push.Stop();
    Json message = Message(1020);
    message["user"] = UserRecord(user);
    Send(user, message);
}

// A moment after the backend's answer, so that a client always hears the two in that order.
void House::PushBalance(User& user) {
    constexpr double moment = 0.1;
    if (user.client) user.push = _book.Time().After(moment, [this, &user] { SendBalance(user); });
}

void House::RaiseLevel(User& user) {
    constexpr std::int64_t chipsPerLevel = 1000;
    // The level goes up before the sum is made, so going from 4 to 5 pays 5000 chips.
    Pay(user, chipsPerLevel * ++user.account.level, Reason::NewLevel);
}

void House::AwardAchievements(User& user) {
    if (user.IsComputer()) return;
    Json won = Json::array();
    for (const Achievement& achievement : AllAchievements()) {
        if (achievement.ProgressOf(user.account) < achievement.limit) continue;
        // The emplace fails for an achievement already won, so its reward is paid only once.
        if (!user.account.achievements.emplace(achievement.id, engine::clock.UnixMilliseconds()).second) continue;
        won.push_back({{"code", achievement.id}, {"chip", achievement.reward}});
        Pay(user, achievement.reward, Reason::Achievement);
    }
    if (!won.empty() && user.table) Send(user, {{"command", 1991}, {"resultCode", 0}, {"achievements", won}});
}

double House::BonusLeft(const User& user) const {
    const Account& account = user.account;
    if (!account.bonusStage) return 0;
    // bonusPlayed holds the seconds counted earlier, and playingSince marks where the running
    // stretch began. In stage 2 of 600 seconds, with 400 played before and 50 in this stretch, 150
    // are left.
    const double now = user.playingSince ? _clockwork.Now() - *user.playingSince : 0;
    return std::max(0., BonusStages[account.bonusStage - 1] - account.bonusPlayed - now);
}

Json House::TimeBonus(const User& user) const {
    const double left = BonusLeft(user);
    return {{"bonusType", user.account.bonusStage},
            {"remainingTimeToCollect", static_cast<std::int64_t>(left * 1000)},
            {"isReadyToCollect", user.account.bonusStage > 0 && left <= 0}};
}

void House::ClaimBonus(User& user) {
    Account& account = user.account;
    const bool isReady = account.bonusStage > 0 && BonusLeft(user) <= BonusGrace;
    // The array is read only when ready, as stage 0 would give index -1.
    const int chips = isReady ? BonusChips[account.bonusStage - 1] : 0;
    Json answer = Message(6969);
    answer.update({{"result", isReady ? 1 : 0}, {"addedChips", chips}});
    if (isReady) {
        Pay(user, chips, Reason::TimeBonus);
        // With six stages this counts modulo 7, so stage 6 is followed by 0, no bonus.
        account.bonusStage = (account.bonusStage + 1) % (std::ssize(BonusStages) + 1);
        account.bonusPlayed = 0;
        // Otherwise the time already spent on this stage would count for the next one as well.
        if (user.playingSince) user.playingSince = _clockwork.Now();
    }
    Send(user, answer);
}

// The sender pays for each receiver, and must keep what the next game costs him.
void House::SendGift(User& user, const Json& message) {
    constexpr int notEnoughChips = 1, invalid = 2;
    const Gift* const gift = FindGift(message.value("giftId", 0));
    std::vector<User*> receivers;
    // The set drops ids named twice, and people at other tables are skipped silently. For a user
    // without a table, others without one match too, which is why the next check asks for the
    // table.
    for (const std::int64_t id : message.value("receivers", std::set<std::int64_t>()))
        if (User* const receiver = Find(id); receiver && receiver->table == user.table) receivers.push_back(receiver);
    if (!gift || !user.table || receivers.empty()) return Send(user, Message(2011, invalid));
    if (std::ranges::any_of(receivers, [&](const User* receiver) { return user.IsBlockedWith(*receiver); }))
        return Send(user, Message(2011, Blocked));
    const std::int64_t price = gift->price * std::ssize(receivers);
    // With 1000 chips and 900 owed as stake, a gift of 50 for three receivers is refused, as 150
    // is more than the 100 left.
    if (HasFault(Fault::RefuseGift) || user.account.chips - user.table->StakeOwedBy(user) < price)
        return Send(user, Message(2011, notEnoughChips));

    Json news = Message(2011);
    news.update({{"giftId", gift->id}, {"senderId", std::to_string(user.id)}});
    for (User* const receiver : receivers) {
        news["receivers"].push_back(std::to_string(receiver->id));
        if (!gift->isEmotion) receiver->gift = gift->id;
        if (gift->isLasting) receiver->account.lastingGift = gift->id;
    }
    Pay(user, -price, Reason::Gift);
    user.table->Tell(news);
    // Must come before AwardAchievements, which reads this count.
    user.account.statistics.giftsSent += static_cast<int>(receivers.size());
    AwardAchievements(user);
}

}    // namespace standin
