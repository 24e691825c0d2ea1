#pragma once
#include <cstdint>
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

// Invitations that wait behind the one on screen, at most two: a third one replaces the oldest. Thread-safe; handlers
// may call it.
class InviteFromTableQueue {
public:
    using Invitation = std::shared_ptr<InviteFromTableModel>;
    engine::Event<> OnInvitationReceived;

    void Add(const Invitation& model);
    Invitation TryGetCurrentInvitation();    // takes the oldest one; null without one
    bool IsInvitedFromTableBefore(std::int64_t tableId) const;

private:
    mutable std::recursive_mutex _lock;
    std::queue<Invitation> _queue;
    std::vector<std::int64_t> _tableIds;
};

}    // namespace Tessaro
