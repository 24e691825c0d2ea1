#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <mutex>
#include <queue>
#include <vector>

#include "engine/base/event.h"
#include "lobby/models/InviteTablePlayer.h"

namespace Tessaro {

// Somebody asks the player to a table.
struct InviteFromTableModel {
    std::int64_t TableId = 0, InviterUid = 0;
    bool IsPairs = false;
    std::int64_t GameCost = 0;
    std::int64_t Jackpot = 0;    // the table's pot
    std::vector<InviteTablePlayer> WaitingPlayers;
};

// Invitations that wait for the one on screen, at most two; older ones are lost. Any thread; handlers may call back.
class InviteFromTableQueue {
public:
    using Invitation = std::shared_ptr<InviteFromTableModel>;
    engine::Event<> OnInvitationReceived;

    void Add(const Invitation& model);
    Invitation TryGetCurrentInvitation();    // takes the oldest one, or none
    bool IsInvitedFromTableBefore(std::int64_t tableId) const;
    void Refuse(std::int64_t inviterUid);             // a new table each time would keep the player from all else
    bool IsRefused(std::int64_t inviterUid) const;    // within the last minute

private:
    mutable std::recursive_mutex _lock;
    std::queue<Invitation> _queue;
    std::vector<std::int64_t> _tableIds;
    std::map<std::int64_t, double> _refusedAt;    // by the inviter
};

}    // namespace Tessaro
