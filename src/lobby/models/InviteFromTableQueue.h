#pragma once
#include <cstdint>
#include <deque>
#include <memory>
#include <mutex>
#include <vector>

#include "engine/base/event.h"
#include "lobby/models/InviteTablePlayer.h"
#include "social/models/Refusals.h"

namespace Tessaro {

// Somebody asks the player to a table.
struct InviteFromTableModel {
    std::int64_t TableId = 0, InviterUid = 0;
    bool IsPairs = false;
    std::int64_t GameCost = 0;
    std::int64_t Jackpot = 0;    // the table's pot
    std::vector<InviteTablePlayer> WaitingPlayers;
};

// Invitations that wait behind the one on screen, at most two: a third one replaces its sender's oldest, or else the
// oldest. Thread-safe; handlers may call it.
class InviteFromTableQueue {
public:
    using Invitation = std::shared_ptr<InviteFromTableModel>;
    engine::Event<> OnInvitationReceived;

    void Add(const Invitation& model);
    Invitation TryGetCurrentInvitation();    // takes the oldest one; null without one
    bool IsInvitedFromTableBefore(std::int64_t tableId) const;
    void Refuse(std::int64_t inviterUid);
    bool IsRefused(std::int64_t inviterUid) const;    // else the inviter could ask again from each new table

private:
    mutable std::recursive_mutex _lock;
    std::deque<Invitation> _queue;
    std::vector<std::int64_t> _tableIds;
    Refusals _refusals;
};

}    // namespace Tessaro
