#pragma once
#include <functional>
#include <string>
#include <vector>

#include "lobby/models/InviteTablePlayer.h"
#include "social/models/IFriendsManager.h"

namespace Tessaro {

// Chooses players to invite to a table, by their chips and the cost of a game there. Their order stays.
struct IInviteTableFiltering {
    using Players = std::vector<InviteTablePlayer>;
    using Predicate = std::function<bool(const InviteTablePlayer&)>;

    virtual ~IInviteTableFiltering() = default;
    // Without those who are far too rich.
    virtual Players FilterForTableBet(const Players& players, std::int64_t gameCost) const = 0;
    // For the popup that invites players.
    virtual Players FilterEligiblePlayers(const Players& players, std::int64_t gameCost) const = 0;
    virtual Players FilterFriends(const IFriendsManager::Friends& friends) const = 0;    // those who are online
    // Returns user ids.
    virtual std::vector<std::string> FilterAutoInvitePlayers(const Players& players, const Predicate& predicate,
                                                             std::int64_t gameCost) const = 0;
};

class InviteTableFiltering : public IInviteTableFiltering {
public:
    Players FilterForTableBet(const Players& players, std::int64_t gameCost) const override;
    Players FilterEligiblePlayers(const Players& players, std::int64_t gameCost) const override;
    Players FilterFriends(const IFriendsManager::Friends& friends) const override;
    std::vector<std::string> FilterAutoInvitePlayers(const Players& players, const Predicate& predicate,
                                                     std::int64_t gameCost) const override;
};

}    // namespace Tessaro
