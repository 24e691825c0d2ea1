#pragma once
#include <array>
#include <cstdint>
#include <vector>

#include "engine/base/event.h"
#include "lobby/models/InviteTablePlayer.h"

namespace Tessaro {

enum class InviteTableType { Room = 0, Friends = 1 };    // the tabs of the popup
enum class InviteType { Manuel = 0, All = 1 };           // by a press, or in any way

// Who can be asked to this table, and who was.
class InviteTablePlayers {
public:
    engine::Event<InviteTableType> OnInvitationPlayersUpdated;
    engine::Event<> OnChoosing;    // the player looks for somebody to ask, or asks him

    void AddInvitedPlayers(std::int64_t uid, InviteType type);
    bool IsInvitedPlayer(std::int64_t uid, InviteType type) const;
    const std::vector<InviteTablePlayer>& GetInvitationPlayers(InviteTableType tab) const {
        return _players[static_cast<int>(tab)];
    }
    // Marks the players who were invited by a press.
    void SetInvitationPlayers(InviteTableType tab, std::vector<InviteTablePlayer> players);

private:
    std::array<std::vector<InviteTablePlayer>, 2> _players;
    std::array<std::vector<std::int64_t>, 2> _invited;
};

}    // namespace Tessaro
