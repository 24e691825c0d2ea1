#include <algorithm>
#include <cstdlib>
#include <nlohmann/json.hpp>

#include "standin/game_server/house.h"

namespace standin {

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
        case 2001:
            return Join(user, FindTable(message.value("tableId", std::int64_t())), message.value("position", -1));
        case 2012: {
            const User* const host = Find(std::strtoll(message.value("userId", "").c_str(), nullptr, 10));
            return Join(user, host ? host->table : nullptr, 0);
        }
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
    // Those that people made end with them.
    _tables.remove_if([this](const Table& table) { return table.Of().id > _lastOwnTable && !table.HasPeople(); });
    Json answer = Message(1005), tables = Json::array();
    for (const Table& table : _tables)
        if (table.Of().room == user.room) tables.push_back(table.Summary());
    answer.update({{"userCount", CountIn(user.room)}, {"tableList", tables}});
    Send(user, answer);
}

void House::Join(User& user, Table* table, int position) {
    const int refused = HasFault(Fault::RefuseJoin) || !table ? Table::Closed : table->Join(user, position);
    if (refused) Send(user, Message(2001, refused));
}

// The bets are thousandths of the user's chips. Without them he gets what he can well afford.
void House::QuickPlay(User& user, const Json& message) {
    const auto share = [&](const char* name) { return user.chips / 1000 * message.value(name, 0); };
    std::int64_t from = share("minBet"), to = share("maxBet"), own = share("createBet");
    if (!to) to = std::max<std::int64_t>(user.chips / 100, 1000);
    const auto fits = [&](const Table& table) {
        return table.Of().bet >= from && table.Of().bet <= std::min(to, user.chips) && !table.Of().isDouble &&
               !table.IsPlaying() && table.FreeSeats();
    };
    Table* best = nullptr;    // where somebody waits, else the dearest
    for (Table& table : _tables)
        if (fits(table) &&
            (!best || std::pair(table.HasPeople(), table.Of().bet) > std::pair(best->HasPeople(), best->Of().bet)))
            best = &table;
    if (!best && own > 0 && own <= user.chips) best = &OpenTable(std::max(1, user.room), own, false, 0);
    if (best) Join(user, best, 0);
    else Send(user, Message(2000, 4));
}

void House::CreateTable(User& user, const Json& message) {
    constexpr int notEnoughChips = 4, notEligible = 6;
    const std::int64_t bet = message.value("bet", std::int64_t());
    const int refused = bet <= 0 || user.table ? notEligible : bet > user.chips ? notEnoughChips : 0;
    Send(user, Message(2000, refused));
    if (!refused) Join(user, &OpenTable(std::max(1, user.room), bet, message.value("isDouble", false), 0), 0);
}

}    // namespace standin
