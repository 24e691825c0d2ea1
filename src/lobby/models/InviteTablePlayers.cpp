#include "lobby/models/InviteTablePlayers.h"

#include <algorithm>
#include <utility>

namespace Tessaro {

void InviteTablePlayers::AddInvitedPlayers(std::int64_t uid, InviteType type) {
    _invited[static_cast<int>(InviteType::All)].push_back(uid);
    if (type == InviteType::Manuel) _invited[static_cast<int>(InviteType::Manuel)].push_back(uid);
}

bool InviteTablePlayers::IsInvitedPlayer(std::int64_t uid, InviteType type) const {
    const auto& invited = _invited[static_cast<int>(type)];
    return std::find(invited.begin(), invited.end(), uid) != invited.end();
}

void InviteTablePlayers::SetInvitationPlayers(InviteTableType tab, std::vector<InviteTablePlayer> players) {
    for (InviteTablePlayer& player : players)
        if (IsInvitedPlayer(player.Uid, InviteType::Manuel)) player.IsInvited = true;
    _players[static_cast<int>(tab)] = std::move(players);
    OnInvitationPlayersUpdated.Raise(tab);
}

}    // namespace Tessaro
