#include <cstdlib>
#include <nlohmann/json.hpp>

#include "standin/game_server/house.h"

namespace standin {
namespace {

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

void KeepSettings(Account& account, const Json& settings) {
    account.settings = settings.dump();
    account.language = settings.at("language");
    account.showsTier = settings.at("loyalty");
    account.showsCrown = settings.at("crownVisibility");
}

}    // namespace

void House::AmongPeople(User& user, int command, const Json& message) {
    Account& account = user.account;
    Json answer = Message(command);
    switch (command) {
        case 1021: return SendBalance(user);
        case 1042: return KeepSettings(account, SettingsWith(message));
        case 1043: answer.update(account.settings.empty() ? SettingsWith({}) : Json::parse(account.settings)); break;
        case 9000: account.terms = TermsToAccept::None; break;
        case 6969: return ClaimBonus(user);
        case 2011: return SendGift(user, message);
        case 1050:
        case 1060: answer = Leaders(command, user); break;
        case 2004: answer.update({{"resultCode", 0}, {"users", WhoCanBeInvited(user)}}); break;
        case 2006:
            for (const std::string& text : message.value("userIdsList", std::vector<std::string>()))
                if (User* const guest = Find(std::strtoll(text.c_str(), nullptr, 10))) Invite(user, *guest);
            return;
        default:
            if (User* const other = Find(ReadId(message))) WithOther(user, command, *other, message);
            return;
    }
    Send(user, answer);
}

void House::WithOther(User& user, int command, User& other, const Json& message) {
    if (command == 1100) return Send(user, Profile(other));
    if (&other == &user) return;
    switch (command) {
        case 1102: return Block(user, other, message.value("ban", 0) == 1);
        case 2005: return Invite(user, other);
        case 2012: return JoinFriend(user, other);
        case 3006: return AskFriend(user, other);
        case 3007: return EndFriendship(user, other);
        case 3008: return AnswerFriend(user, other, message.value("result", 0) == 1);
    }
}

// People before computer players.
Json House::WhoCanBeInvited(const User& user) const {
    constexpr std::size_t most = 20;
    Json people = Json::array();
    for (const bool wantsComputers : {false, true})
        for (const auto& [id, guest] : _users) {
            const bool isThere = wantsComputers ? guest.IsComputer() : guest.client != nullptr;
            if (isThere && !guest.table && &guest != &user && !user.IsBlockedWith(guest) && people.size() < most)
                people.push_back(UserRecord(guest));
        }
    return people;
}

bool House::ComputerAgrees() {
    constexpr int oneRefusalIn = 4;
    return temper == Temper::Moody ? _whims() % oneRefusalIn != 0 : temper == Temper::Agreeable;
}

// Nobody is told of a refusal.
void House::Invite(User& user, User& guest) {
    if (!user.table || guest.table) return;
    if (user.IsBlockedWith(guest)) return Send(user, {{"command", 2005}, {"resultCode", Blocked}});
    if (!guest.IsComputer()) return SendInvitation(user, guest);
    if (!ComputerAgrees()) return;
    guest.arrival = _clockwork.After(Between(1, 2), [&user, &guest] {
        if (user.table) user.table->Invite(guest);
    });
}

void House::SendInvitation(const User& host, const User& guest) const {
    Json message{{"command", 2005}, {"resultCode", 0}};
    message.update(host.table->Invitation());
    message["invitingUser"] = UserRecord(host);
    host.table->ExpectGuest();
    Send(guest, message);
}

void House::AskFriend(User& user, User& other) {
    constexpr double toThinkItOver = 2;
    if (user.IsBlockedWith(other)) return Send(user, Message(3006, Blocked));
    other.askedBy.insert(user.id);
    Json message = Message(3006);
    message["user"] = FriendRecord(user, other);
    Send(other, message);
    if (!other.IsComputer()) return;
    other.answering = _clockwork.After(toThinkItOver, [this, &other] {
        for (const std::int64_t asker : std::set(other.askedBy)) AnswerFriend(other, Admit(asker), ComputerAgrees());
    });
}

void House::AnswerFriend(User& user, User& asker, bool accepts) {
    if (!user.askedBy.erase(asker.id)) return;
    const auto tell = [&](const User& listener, const User& about) {
        Json message = Message(3008);
        message.update({{"user", FriendRecord(about, listener)}, {"result", accepts ? 1 : 0}});
        Send(listener, message);
    };
    tell(asker, user);
    if (!accepts) return;
    tell(user, asker);
    user.account.friends.insert(asker.id);
    asker.account.friends.insert(user.id);
    AwardAchievements(user);
    AwardAchievements(asker);
    _book.SaveSoon();
}

void House::EndFriendship(User& user, User& other) {
    for (const auto& [one, former] : {std::pair(&user, &other), std::pair(&other, &user)}) {
        one->account.friends.erase(former->id);
        Json message = Message(3007);
        message["userId"] = std::to_string(former->id);
        Send(*one, message);
    }
}

void House::Block(User& user, User& other, bool blocks) {
    if (blocks) {
        user.account.blocked.insert(other.id);
        user.askedBy.erase(other.id);
        other.askedBy.erase(user.id);
    } else user.account.blocked.erase(other.id);
    Json message = Message(1102);
    message.update(
        {{"fromUser", std::to_string(user.id)}, {"toUser", std::to_string(other.id)}, {"ban", blocks ? 1 : 0}});
    Send(other, message);
    Send(user, message);
}

void House::TellFriends(const User& user) {
    Json message = Message(3005);
    message["userId"] = user.id;
    message.update(Whereabouts(user));
    for (const std::int64_t id : user.account.friends)
        if (const User* const other = Find(id)) Send(*other, message);
}

}    // namespace standin
