#include "standin/game_server/house.h"

#include <algorithm>
#include <cstdlib>
#include <nlohmann/json.hpp>
#include <utility>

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

}    // namespace

House::House(const GameServerOptions& options, Clockwork& clockwork)
    : deal(options.deal), _options(options), _clockwork(clockwork), _random(options.seed) {
    for (std::size_t i = 0; i < std::size(ComputerPlayers); ++i) SignIn(-1 - static_cast<std::int64_t>(i));
    OpenRooms();
}

// For every bet an empty table, one where two wait, one for partners, and one that is full.
void House::OpenRooms() {
    std::int64_t scale = 1;
    for (int room = 1; room <= _options.rooms; ++room, scale *= 20)
        for (const std::int64_t bet : {1000, 5000, 25000}) {
            OpenTable(room, bet * scale, false, 0);
            OpenTable(room, bet * scale, false, 2);
            OpenTable(room, bet * scale, true, 1);
            OpenTable(room, bet * scale, false, 4);
        }
    _lastOwnTable = _lastTable;
}

Table& House::OpenTable(int room, std::int64_t bet, bool isDouble, int residents) {
    return _tables.emplace_back(*this, Table::Terms{++_lastTable, room, bet, isDouble}, residents);
}

User& House::SignIn(std::int64_t id) {
    const auto [place, isNew] = _users.try_emplace(id);
    User& user = place->second;
    if (!isNew) return user;
    user.id = id;
    if (user.IsComputer()) {
        constexpr int loyalties[] = {0, 0, 0, 13, 17};
        user.name = ComputerPlayers[(-1 - id) % std::size(ComputerPlayers)];
        user.level = static_cast<int>(Between(3, 45));
        user.experience = static_cast<int>(Between(0, 100));
        user.loyalty = loyalties[_random() % std::size(loyalties)];
        user.games = user.level * 40;
        user.wins = user.level * 11;
    } else {
        user.bonusStage = _options.bonusStage;
        user.bonusPlayed = _options.bonusPlayed;
        user.name = _options.name + (id == 1 ? "" : " " + std::to_string(std::abs(id)));
        user.level = _options.level;
        user.chips = _options.chips;
    }
    return user;
}

User& House::CallComputerPlayer(bool isResident) {
    std::int64_t id = isResident ? -13 : -1;    // so people meet the first of them
    while (SignIn(id).table) --id;
    return SignIn(id);
}

Table* House::FindTable(std::int64_t id) {
    const auto table =
        std::find_if(_tables.begin(), _tables.end(), [id](const Table& table) { return table.Of().id == id; });
    return table == _tables.end() ? nullptr : &*table;
}

User* House::Find(std::int64_t id) {
    const auto user = _users.find(id);
    return user == _users.end() ? nullptr : &user->second;
}

std::optional<Game> House::GameOf(std::int64_t userId) {
    const User* const user = Find(userId);
    return user && user->table ? user->table->RunningGame() : std::nullopt;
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
        case 2011:
        case 2010: return AtTable(user, command, message);
        case 1001:
        case 1002:
        case 1005:
        case 1016:
        case 1022:
        case 2000:
        case 2001:
        case 2002:
        case 2012: return InRoom(user, command, message);
        case 5000:
        case 5001:
        case 5002:
        case 5004:
        case 5007: return InTournament(user, command, message);
        default: return AmongPeople(user, command, message);
    }
}

void House::Authenticate(Client& client, const Json& message) {
    const std::int64_t id = message.value("uid", std::int64_t());
    const bool isKnown = _options.secret.empty() || message.value("secret", "") == _options.secret;
    if (!isKnown || !id || User::IsComputerId(id)) return client.Send(Message(1000, 1).dump());
    User& user = SignIn(id);
    if (user.client != &client) Lose(client);    // whoever else was signed in on this line
    if (user.client && user.client != &client) {
        Client& older = *user.client;
        Send(user, Message(1990));
        _clients.erase(&older);
        older.Close();
    }
    user.client = &client;
    _clients[&client] = &user;

    Json rooms = Json::array(), friends = Json::array();
    std::int64_t scale = 1;
    for (int room = 1; room <= _options.rooms; ++room, scale *= 20)
        rooms.push_back({{"roomId", room},
                         {"name", "Salon " + std::to_string(room)},
                         {"minchips", 250 * scale},
                         {"mincost", 250 * scale},
                         {"maxcost", 50'000 * scale},
                         {"users", CountIn(room)}});
    for (const std::int64_t id : user.friends) friends.push_back(FriendRecord(_users[id]));
    Json answer = Message(1000), configuration = Message(1045);
    answer.update({{"user", UserRecord(user)},
                   {"rooms", rooms},
                   {"legal",
                    {{"type", "None"},
                     {"tosLink", "https://www.example.com/terms"},
                     {"ppLink", "https://www.example.com/privacy"},
                     {"helpLink", "https://help.example.com"},
                     {"tosUpdated", false},
                     {"ppUpdated", false}}},
                   {"friends", friends},
                   {"trnRoomInfo", TournamentInfo()}});
    if (user.run) answer["userTrnState"] = TournamentState(user);
    configuration.update({{"game_start_time", _options.gameStartTime},
                          {"no_empty_safe", {{"start", 0}, {"end", 0}, {"isActive", false}}}});
    Send(user, answer);
    Send(user, configuration);
    if (user.table) user.table->Welcome(user);
    TellFriends(user);
}

void House::Lose(Client& client) {
    const auto known = _clients.find(&client);
    if (known == _clients.end()) return;
    User& user = *known->second;
    _clients.erase(known);
    user.client = nullptr;
    if (user.run && std::exchange(user.run->isSearching, false)) _answers.erase(user.id);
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
            Json line = Message(1011);
            line.update({{"message", message.value("message", "")}, {"fromUser", table->Player(user)}});
            return table->Tell(line);
        }
        case 2011: {
            Json gift = Message(2011), receivers = Json::array();
            const int id = message.value("giftId", 0);
            for (const std::int64_t receiver : message.value("receivers", std::vector<std::int64_t>())) {
                receivers.push_back(std::to_string(receiver));
                if (User* const to = Find(receiver); to && to->table == table) to->gift = id;
            }
            gift.update({{"giftId", id}, {"senderId", std::to_string(user.id)}, {"receivers", receivers}});
            return table->Tell(gift);
        }
    }
}

}    // namespace standin
