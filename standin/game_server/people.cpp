#include <algorithm>
#include <cstdlib>
#include <nlohmann/json.hpp>

#include "engine/base/clock.h"
#include "standin/game_server/house.h"

namespace standin {
namespace {

constexpr double BonusStages[] = {300, 600, 1200, 2700, 5400, 7200};
constexpr int BonusChips[] = {100, 250, 500, 1000, 2500, 5000};
constexpr double BonusGrace = 10;    // a client counts whole seconds, and may gain one with every game

std::int64_t ReadId(const Json& message) {    // as a text or a number
    const auto id = message.find("userId");
    if (id == message.end()) return 0;
    return id->is_string() ? std::strtoll(id->get<std::string>().c_str(), nullptr, 10) : id->get<std::int64_t>();
}

Json SettingsWith(const Json& changes) {
    Json settings{{"friendRequest", true},
                  {"tableInvitation", true},
                  {"sound", true},
                  {"vibrate", true},
                  {"chat", true},
                  {"loyalty", true},
                  {"language", "tr"},
                  {"quickPlayRoomPref", 0},
                  {"quickPlayTableTypePref", 0},
                  {"crownVisibility", true}};
    for (const auto& setting : settings.items()) {
        const auto changed = changes.find(setting.key());
        if (changed != changes.end() && std::string(changed->type_name()) == setting.value().type_name())
            setting.value() = *changed;
    }
    return settings;
}

}    // namespace

void House::AmongPeople(User& user, int command, const Json& message) {
    const std::int64_t id = ReadId(message);
    User* const other = Find(id);
    Json answer = Message(command);
    switch (command) {
        case 1021:
            answer = Message(1020);
            answer["user"] = UserRecord(user);
            break;
        case 1042: user.settings = SettingsWith(message).dump(); return;
        case 1043: answer.update(user.settings.empty() ? SettingsWith({}) : Json::parse(user.settings)); break;
        case 9000: break;
        case 6969: return ClaimBonus(user);
        case 1050:
        case 1060: answer = Leaders(command); break;
        case 1100:
            if (!other) return;
            answer = Profile(*other);
            break;
        case 1102:
            answer.update({{"fromUser", std::to_string(user.id)},
                           {"toUser", std::to_string(id)},
                           {"ban", message.value("ban", 0)}});
            if (other) Send(*other, answer);
            break;
        case 2004: {
            Json people = Json::array();
            for (const auto& [id, guest] : _users)
                if (!guest.table && &guest != &user && (guest.client || guest.IsComputer()) && people.size() < 20)
                    people.push_back(UserRecord(guest));
            answer.update({{"resultCode", 0}, {"users", people}});
            break;
        }
        case 2005: return Invite(user, other);
        case 2006:
            for (const std::string& text : message.value("userIdsList", std::vector<std::string>()))
                Invite(user, Find(std::strtoll(text.c_str(), nullptr, 10)));
            return;
        case 3006: return AskFriend(user, other);
        case 3007:
            if (!other) return;
            user.friends.erase(id);
            other->friends.erase(user.id);
            answer["userId"] = std::to_string(user.id);
            Send(*other, answer);
            answer["userId"] = std::to_string(id);
            break;
        case 3008:
            if (other) AnswerFriend(user, *other, message.value("result", 0) == 1);
            return;
        default: return;
    }
    Send(user, answer);
}

// A computer player always comes, when there is a seat.
void House::Invite(User& user, User* guest) {
    if (!guest || !user.table) return;
    if (guest->IsComputer()) {
        _answers[guest->id] = _clockwork.After(Between(1, 2), [&user, guest] {
            if (user.table) user.table->Invite(*guest);
        });
        return;
    }
    Json message{{"command", 2005}, {"resultCode", 0}};
    message.update(user.table->Invitation());
    message["invitingUser"] = UserRecord(user);
    if (!guest->table) Send(*guest, message);
}

// A computer player likes everybody.
void House::AskFriend(User& user, User* other) {
    if (!other) return;
    Json message = Message(3006);
    message["user"] = FriendRecord(user);
    Send(*other, message);
    if (other->IsComputer())
        _answers[other->id] = _clockwork.After(2, [this, &user, other] { AnswerFriend(*other, user, true); });
}

void House::AnswerFriend(User& user, User& asker, bool accepts) {
    if (accepts) user.friends.insert(asker.id), asker.friends.insert(user.id);
    Json message = Message(3008);
    message.update({{"user", FriendRecord(user)}, {"result", accepts ? 1 : 0}});
    Send(asker, message);
}

void House::TellFriends(const User& user) {
    Json message = Message(3005);
    message["userId"] = user.id;
    message.update(Whereabouts(user));
    for (const std::int64_t id : user.friends) Send(_users[id], message);
}

double House::BonusLeft(const User& user) const {
    if (!user.bonusStage) return 0;
    const double now = user.playingSince ? _clockwork.Now() - *user.playingSince : 0;
    return std::max(0., BonusStages[user.bonusStage - 1] - user.bonusPlayed - now);
}

Json House::TimeBonus(const User& user) const {
    const double left = BonusLeft(user);
    return {{"bonusType", user.bonusStage},
            {"remainingTimeToCollect", static_cast<std::int64_t>(left * 1000)},
            {"isReadyToCollect", user.bonusStage > 0 && left <= 0}};
}

void House::ClaimBonus(User& user) {
    const bool isReady = user.bonusStage > 0 && BonusLeft(user) <= BonusGrace;
    const int chips = isReady ? BonusChips[user.bonusStage - 1] : 0;
    Json answer = Message(6969);
    answer.update({{"result", isReady ? 1 : 0}, {"addedChips", chips}});
    if (isReady) {
        if (user.table) user.table->PayBonus(user, chips);
        else user.chips += chips;
        user.bonusStage = (user.bonusStage + 1) % 7;
        user.bonusPlayed = 0;
        if (user.playingSince) user.playingSince = _clockwork.Now();
    }
    Send(user, answer);
}

Json House::Profile(const User& user) const {
    Json answer = Message(1100);
    answer.update({{"resultCode", 0},
                   {"user",
                    {{"uid", user.id},
                     {"name", user.name},
                     {"level", user.level},
                     {"chips", user.chips},
                     {"gameCount", user.games},
                     {"winCount", user.wins},
                     {"biggestWin", user.biggestWin},
                     {"biggestSafe", user.biggestPot},
                     {"safeCount", user.pots},
                     {"create_date", 1'628'067'371'000},
                     {"waitingAchievements", Json::array()},
                     {"achievements", Json::array()}}}});
    return answer;
}

Json House::Leaders(int command) const {
    const auto board = [this](auto score) {
        std::vector<const User*> best;
        for (const auto& [id, user] : _users) best.push_back(&user);
        std::stable_sort(best.begin(), best.end(), [&](const User* a, const User* b) { return score(*a) > score(*b); });
        Json rows = Json::array();
        for (std::size_t i = 0; i < std::min<std::size_t>(best.size(), 100); ++i)
            rows.push_back(
                {{"uid", best[i]->id}, {"name", best[i]->name}, {"score", score(*best[i])}, {"rank", i + 1}});
        return rows;
    };
    constexpr std::int64_t day = 86'400'000;
    Json answer = Message(command);
    answer.update({{"until", engine::clock.UnixMilliseconds() + (command == 1050 ? 3 : 7) * day},
                   {"leaderboards",
                    {{"TRN", board([](const User& user) { return user.wins / 10; })},
                     {"CHIP", board([](const User& user) { return user.chips; })},
                     {"SAFE", board([](const User& user) { return user.biggestPot; })}}}});
    return answer;
}

}    // namespace standin
