#include <nlohmann/json.hpp>

#include "standin/game_server/house.h"

// What computer players do by themselves, away from people's tables.
namespace standin {

void House::Bustle() {
    constexpr double beat = 5;    // seconds
    constexpr int oneTableIn = 6, oneApproachIn = 40;
    _bustle = _book.Time().After(beat, [this] { Bustle(); });
    if (_clients.empty()) return;
    for (Table& table : _tables)
        if (table.Of().id <= _lastOwnTable && _whims() % oneTableIn == 0) table.ChangeResidents(_whims() % 2 ? 1 : -1);
    for (auto& [id, user] : _users)
        if (user.client && !user.table && !user.account.run && _whims() % oneApproachIn == 0) Approach(user);
}

void House::Approach(User& person) {
    constexpr int oneFriendRequestIn = 3, firstComputers = 12;    // those that people meet at their tables
    if (_whims() % oneFriendRequestIn) {
        InviteFromSomeTable(person);
        return;
    }
    User& computer = Admit(-1 - static_cast<std::int64_t>(_whims() % firstComputers));
    if (!person.account.friends.contains(computer.id) && !person.askedBy.contains(computer.id))
        AskFriend(computer, person);
}

// To a table where a computer player waits, and whose bet the guest can afford a few times over.
bool House::InviteFromSomeTable(User& guest) {
    constexpr int gamesToAfford = 5;
    std::vector<const User*> hosts;
    for (const auto& [id, host] : _users) {
        const Table* const table = host.table;
        if (host.IsComputer() && table && !table->HasPeople() && table->FreeSeats() && !guest.IsBlockedWith(host) &&
            table->Of().bet * gamesToAfford <= guest.account.chips)
            hosts.push_back(&host);
    }
    if (hosts.empty()) return false;
    SendInvitation(*hosts[_whims() % hosts.size()], guest);
    return true;
}

}    // namespace standin
