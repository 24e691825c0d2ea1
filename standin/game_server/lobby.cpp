#include <algorithm>
#include <nlohmann/json.hpp>

#include "standin/game_server/house.h"

namespace standin {
namespace {

struct Room {
    const char* name;
    std::int64_t scale;    // of its bets, against the first room's
};
constexpr Room RoomsByStakes[GameServerOptions::MostRooms] = {{"Kadıköy", 1},   {"Beşiktaş", 5}, {"Moda", 20},
                                                              {"Ortaköy", 100}, {"Bebek", 400},  {"Kanlıca", 2000}};

}    // namespace

// For every bet an empty table, one where two wait, one for partners, and one that is full.
void House::OpenRooms() {
    for (int room = 1; room <= _options.rooms; ++room)
        for (const std::int64_t plainBet : {1000, 5000, 25000}) {
            const std::int64_t bet = plainBet * RoomsByStakes[room - 1].scale;
            OpenTable(room, bet);
            OpenTable(room, bet, /*isDouble=*/false, 2);
            OpenTable(room, bet, /*isDouble=*/true, 1);
            OpenTable(room, bet, /*isDouble=*/false, 4);
        }
    _lastOwnTable = _lastTable;
    _lastOwnComputer = _users.begin()->first;
}

Table& House::OpenTable(int room, std::int64_t bet, bool isDouble, int residents) {
    return _tables.emplace_back(*this, Table::Terms{++_lastTable, room, bet, isDouble}, residents);
}

Json House::Rooms() const {
    Json rooms = Json::array();
    for (int room = 1; room <= _options.rooms; ++room) {
        const auto [name, scale] = RoomsByStakes[room - 1];
        rooms.push_back({{"roomId", room},
                         {"name", name},
                         {"minchips", 250 * scale},
                         {"mincost", 250 * scale},
                         {"maxcost", 50'000 * scale},
                         {"users", CountIn(room)}});
    }
    return rooms;
}

void House::InRoom(User& user, int command, const Json& message) {
    Json answer = Message(command);
    switch (command) {
        case 1001: {
            const int room = message.value("room", 0);
            if (room < 1 || room > _options.rooms) return Send(user, Message(command, 1));
            user.room = room;
            Send(user, answer);
            return SendTables(user);
        }
        case 1002: user.room = 0; break;
        case 1005: return SendTables(user);
        case 1016: {
            Json rooms = Json::array();
            int total = 0;
            for (int room = 1; room <= _options.rooms; ++room) {
                rooms.push_back({{"roomId", room}, {"users", CountIn(room)}});
                total += CountIn(room);
            }
            answer.update({{"totalUsers", total}, {"roomUserCount", rooms}});
            break;
        }
        case 1022: return QuickPlay(user, message);
        case 2000: return CreateTable(user, message);
        case 2001: return JoinTable(user, message.value("tableId", std::int64_t()), message.value("position", -1));
        case 2002:
            if (user.table) return user.table->Leave(user);
            answer.update({{"autoKick", false}, {"noChips", false}, {"gameId", 0}});
            break;
    }
    Send(user, answer);
}

int House::CountIn(int room) const {
    return static_cast<int>(std::count_if(_users.begin(), _users.end(), [room](const auto& entry) {
        const User& user = entry.second;
        return user.table ? user.table->Of().room == room : user.client && user.room == room;
    }));
}

void House::SendTables(User& user) {
    // A table that a person has opened ends when nobody is left at it.
    _tables.remove_if([this](const Table& table) { return table.Of().id > _lastOwnTable && !table.HasPeople(); });
    Json answer = Message(1005), tables = Json::array();
    for (const Table& table : _tables)
        if (table.Of().room == user.room) tables.push_back(table.Summary());
    answer.update({{"userCount", CountIn(user.room)}, {"tableList", tables}});
    Send(user, answer);
}

void House::JoinTable(User& user, std::int64_t id, int position) {
    const auto table = std::ranges::find(_tables, id, [](const Table& table) { return table.Of().id; });
    if (table != _tables.end()) return Join(user, *table, position);
    Send(user, Message(2001, id > 0 && id <= _lastTable ? Table::Gone : Table::Closed));
}

void House::JoinFriend(User& user, const User& host) {
    if (user.IsBlockedWith(host)) return Send(user, Message(2001, Blocked));
    if (!host.table) return Send(user, Message(2001, Table::Closed));
    Join(user, *host.table, 0);
}

void House::Join(User& user, Table& table, int position) {
    const int refused = HasFault(Fault::RefuseJoin)    ? Table::Closed
                        : HasFault(Fault::NotEligible) ? Table::NotEligible
                        : HasFault(Fault::TableGone)   ? Table::Gone
                                                       : table.Join(user, position);
    if (refused) Send(user, Message(2001, refused));
}

// The bets are thousandths of the user's chips. Without them he gets what he can well afford.
void House::QuickPlay(User& user, const Json& message) {
    const auto share = [&](const char* name) { return user.account.chips / 1000 * message.value(name, 0); };
    std::int64_t from = share("minBet"), to = share("maxBet"), own = share("createBet");
    if (!to) to = std::max<std::int64_t>(user.account.chips / 100, 1000);
    const auto fits = [&](const Table& table) {
        return table.Of().bet >= from && table.Of().bet <= std::min(to, user.account.chips) && !table.Of().isDouble &&
               !table.IsPlaying() && table.FreeSeats();
    };
    Table* best = nullptr;    // where somebody waits, else the dearest
    for (Table& table : _tables)
        if (fits(table) &&
            (!best || std::pair(table.HasPeople(), table.Of().bet) > std::pair(best->HasPeople(), best->Of().bet)))
            best = &table;
    if (!best && own > 0 && own <= user.account.chips) best = &OpenTable(std::max(1, user.room), own);
    if (best) Join(user, *best, 0);
    else Send(user, Message(2000, 4));
}

void House::CreateTable(User& user, const Json& message) {
    constexpr int notEnoughChips = 4, notEligible = 6;
    const std::int64_t bet = message.value("bet", std::int64_t());
    const int refused = bet <= 0 || user.table ? notEligible : bet > user.account.chips ? notEnoughChips : 0;
    Send(user, Message(2000, refused));
    if (refused) return;
    Table& table = OpenTable(std::max(1, user.room), bet, message.value("isDouble", false));
    table.ExpectFriends();
    Join(user, table, 0);
}

}    // namespace standin
