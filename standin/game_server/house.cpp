#include "standin/game_server/house.h"

#include <nlohmann/json.hpp>
#include <utility>

#include "engine/base/clock.h"

namespace standin {
namespace {

// In the order of their ids, from -1 down.
constexpr const char* ComputerPlayers[] = {
    "Ayşe K.",  "Mehmet Y.", "Zeynep A.",  "Emre T.",   "Elif D.",   "Mustafa Ö.", "Fatma Ç.",  "Can B.",
    "Derya S.", "Hakan U.",  "Gülşen M.",  "Burak E.",  "Selin G.",  "Kemal A.",   "Nazlı T.",  "Oğuz K.",
    "Sevgi Y.", "Tolga N.",  "Pınar H.",   "Serkan D.", "Meltem Ş.", "İsmail R.",  "Aslı V.",   "Cem Z.",
    "Hülya P.", "Onur İ.",   "Yasemin L.", "Barış C.",  "Şule F.",   "Kaan Ö.",    "Nermin B.", "Volkan S.",
    "Esra N.",  "Ufuk D.",   "Berna G.",   "Levent A.", "Dilek T.",  "Murat K.",   "Ceren Y.",  "Yusuf M.",
};

// Computer players beyond the list get a first name from it with the initial of another.
std::string ComputerName(std::size_t number) {
    constexpr std::size_t count = std::size(ComputerPlayers);
    const std::string first = ComputerPlayers[number % count],
                      last = ComputerPlayers[(number + number / count) % count];
    return first.substr(0, first.find(' ')) + last.substr(last.find(' '));
}

Json BanNotice(Ban ban) {
    constexpr std::pair<int, const char*> levels[] = {
        {0, ""}, {50, "chat_disabled"}, {90, "temporary_ban"}, {100, "permanent_ban"}};
    const auto [level, key] = levels[static_cast<int>(ban)];
    return {{"command", 1984},
            {"resultCode", 0},
            {"status", level},
            {"messageKey", key},
            {"params", {{"reason", "other"}, {"suspend_till", "31.12.2099"}}}};
}

Json LegalRecord(TermsToAccept terms) {
    constexpr const char* names[] = {"None", "Optional", "Mandatory"};
    return {{"type", names[static_cast<int>(terms)]},      {"tosLink", "https://www.example.com/terms"},
            {"ppLink", "https://www.example.com/privacy"}, {"helpLink", "https://help.example.com"},
            {"tosUpdated", terms != TermsToAccept::None},  {"ppUpdated", terms != TermsToAccept::None}};
}

}    // namespace

House::House(const GameServerOptions& options, Book& book, bool needsLogin)
    : deal(options.deal)
    , temper(options.temper)
    , _options(options)
    , _book(book)
    , _needsLogin(needsLogin)
    , _clockwork(book.Time().Faster(options.timeFactor))
    , _random(options.seed)
    , _whims(~options.seed) {
    for (std::int64_t id = -1; id >= -std::ssize(ComputerPlayers); --id) Admit(id);
    OpenRooms();
    StartTournament();
    if (options.isLively) Bustle();
}

User* House::Find(std::int64_t id) { return _book.Find(id) ? &Admit(id) : nullptr; }

User& House::Admit(std::int64_t id) {
    if (const auto known = _users.find(id); known != _users.end()) return known->second;
    Account& account = _book.Open(id);
    if (account.IsComputer()) FillComputerAccount(account);
    return _users.try_emplace(id, account).first->second;
}

// Draws its random numbers also for an old account, so that a seed gives the same deals with every book.
void House::FillComputerAccount(Account& account) {
    constexpr int tiers[] = {Club::Plus, Club::Plus, Club::Plus, Club::Elite, Club::Vip};
    constexpr std::int64_t week = 7 * 86'400'000;
    const int level = static_cast<int>(Between(3, 45)), experience = static_cast<int>(Between(0, 100));
    const int tier = tiers[_random() % std::size(tiers)];
    if (!account.name.empty()) return;
    account.name = ComputerName(-1 - account.id);
    account.level = level;
    account.experience = experience;
    account.club.tier = tier;
    account.createdAt -= level * week;
    account.chips = level * (4000 + 37 * experience);
    account.statistics = {.games = level * 40,
                          .wins = level * 11,
                          .pots = level,
                          .okeyFinishes = level / 2,
                          .pairFinishes = level / 3,
                          .giftsSent = level * 3,
                          .tournamentsJoined = level / 2,
                          .silverCrowns = level / 25,
                          .goldCrowns = level / 40,
                          .biggestWin = level * 4000,
                          .biggestPot = level * 2500};
}

User& House::CallComputerPlayer(bool isResident) {
    std::int64_t id = isResident ? -13 : -1;    // the first 12 are for people's tables
    while (Admit(id).table) --id;
    return Admit(id);
}

void House::Send(const User& user, const Json& message) const {
    if (user.client) user.client->Send(message.dump());
}

void House::Receive(Client& client, const Json& message) {
    const int command = message.value("command", 0);
    if (command == 3010) return client.Send(Message(command).dump());
    if (command == 1000) return Authenticate(client, message);
    const auto known = _clients.find(&client);
    if (known == _clients.end()) return;
    User& user = *known->second;
    switch (command) {
        case 4002:
        case 4008:
        case 2007:
        case 2014:
        case 2013:
        case 1011:
        case 2010: return AtTable(user, command, message);
        case 1001:
        case 1002:
        case 1005:
        case 1016:
        case 1022:
        case 2000:
        case 2001:
        case 2002: return InRoom(user, command, message);
        case 5000:
        case 5001:
        case 5002:
        case 5004:
        case 5007: return InTournament(user, command, message);
        default: _book.SaveSoon(); return AmongPeople(user, command, message);
    }
}

bool House::Knows(std::int64_t id, const Json& signIn) {
    const std::string secret = signIn.value("secret", "");
    if (!id || Account::IsComputerId(id)) return false;
    if (_options.secret.empty() ? !_needsLogin : secret == _options.secret) return true;
    const Login* const login = _book.LoginOf(id);
    return login && login->hash == secret && login->deviceId == signIn.value("deviceId", "") &&
           _book.Find(id)->standing == Standing::Good;
}

void House::Authenticate(Client& client, const Json& message) {
    const std::int64_t id = message.value("uid", std::int64_t());
    if (!Knows(id, message) || HasFault(Fault::RefuseSignIn)) return client.Send(Message(1000, 1).dump());
    User& user = Admit(id);
    if (user.account.ban > Ban::Chat) return client.Send(BanNotice(user.account.ban).dump());
    if (user.client != &client) Lose(client);    // whoever else was signed in on this line
    if (user.client && user.client != &client) {
        Client& older = *user.client;
        Send(user, Message(1990));
        _clients.erase(&older);
        older.Close();
    }
    user.account.language = message.value("locale", user.account.language);
    user.client = &client;
    _clients[&client] = &user;
    Greet(user);
    TellFriends(user);
    _book.SaveSoon();
}

// The offers of new lives go first: the answer makes the client look for them.
void House::Greet(User& user) {
    Account& account = user.account;
    Json friends = Json::array(), answer = Message(1000);
    for (const std::int64_t id : account.friends) friends.push_back(FriendRecord(Admit(id), user));
    answer.update({{"user", UserRecord(user)},
                   {"rooms", Rooms()},
                   {"legal", LegalRecord(account.terms)},
                   {"friends", friends},
                   {"trnRoomInfo", TournamentInfo()}});
    if (account.run) answer["userTrnState"] = TournamentState(*account.run);
    if (const auto expired = std::exchange(account.expiredRun, {}))
        answer["userExpiredTrnState"] = TournamentState(*expired);
    SendOffers(user);
    Send(user, answer);
    Send(user, Configuration());
    if (user.table) user.table->Welcome(user);
}

Json House::Configuration() const {
    Json configuration = Message(1045);
    configuration.update(
        {{"game_start_time", _options.gameStartTime},
         {"no_empty_safe", {{"start", _fullPotFrom}, {"end", _fullPotUntil}, {"isActive", IsPotFull()}}}});
    return configuration;
}

void House::SetFullPot(double seconds) {
    _fullPotFrom = engine::clock.UnixMilliseconds();
    _fullPotUntil = _fullPotFrom + static_cast<std::int64_t>(seconds * 1000);
    for (const auto& [client, user] : _clients) Send(*user, Configuration());
}

bool House::IsPotFull() const { return engine::clock.UnixMilliseconds() < _fullPotUntil; }

// In the menu a banned client hangs up by itself; at a table it must be cut.
void House::SetBan(User& user, Ban ban) {
    user.account.ban = ban;
    _book.SaveSoon();
    if (ban == Ban::None || !user.client) return;
    Send(user, BanNotice(ban));
    if (ban == Ban::Chat) return;
    if (user.table) user.client->Close();
    Lose(*user.client);
}

void House::Lose(Client& client) {
    const auto known = _clients.find(&client);
    if (known == _clients.end()) return;
    User& user = *known->second;
    _clients.erase(known);
    user.client = nullptr;
    user.search.Stop();
    user.account.lastSeenAt = engine::clock.UnixMilliseconds();
    _book.SaveSoon();
    if (user.table) user.table->LoseSight(user);
    TellFriends(user);
}

void House::SignOutEverybody() {
    for (const auto& [client, user] : _clients) {
        client->Send(Message(1990).dump());
        client->Close();
    }
}

void House::AtTable(User& user, int command, const Json& message) {
    Table* const table = user.table;
    if (!table) return;
    switch (command) {
        case 4002: return table->Draw(user, message);
        case 4008: return table->Discard(user, message);
        case 2007: return table->Finish(user, message);
        case 2014: return table->ShowIndicator(user, message.value("tileId", -1));
        case 2013: return table->GoDouble(user);
        case 2010:
            if (const int refused = table->Sit(user, message.value("position", -1))) Send(user, Message(2010, refused));
            return;
        case 1011: {
            if (user.account.ban == Ban::Chat) return Send(user, BanNotice(Ban::Chat));
            Json line = Message(1011);
            line.update({{"message", message.value("message", "")}, {"fromUser", table->Player(user)}});
            return table->Tell(line);
        }
    }
}

}    // namespace standin
