#pragma once
#include <functional>
#include <string>
#include <vector>

#include "lobby/models/InviteTablePlayer.h"
#include "social/models/IFriendsManager.h"

namespace Tessaro {

// Who suits a table, by chips against what a game costs there. All keep the order.
struct IInviteTableFiltering {
    using Players = std::vector<InviteTablePlayer>;
    using Predicate = std::function<bool(const InviteTablePlayer&)>;

    virtual ~IInviteTableFiltering() = default;
    virtual Players FilterForTableBet(const Players& players, std::int64_t gameCost) const = 0;    // not far too rich
    virtual Players FilterEligiblePlayers(const Players& players, std::int64_t gameCost) const = 0;    // for the popup
    virtual Players FilterFriends(const IFriendsManager::Friends& friends) const = 0;    // those who are online
    // Their ids.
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
