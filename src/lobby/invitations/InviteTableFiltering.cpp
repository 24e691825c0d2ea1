#include "lobby/invitations/InviteTableFiltering.h"

#include <algorithm>
#include <limits>

#include "shell/utils/Constants.h"

namespace Tessaro {
namespace {

namespace Limits = Constants::TableInvitation;

// Clamped, as the cost comes from the server: the product can't overflow.
std::int64_t Times(std::int64_t gameCost, int factor) {
    return std::clamp<std::int64_t>(gameCost, 0, std::numeric_limits<std::int64_t>::max() / factor) * factor;
}

}    // namespace

InviteTableFiltering::Players InviteTableFiltering::FilterForTableBet(const Players& players,
                                                                      std::int64_t gameCost) const {
    Players kept;
    for (const InviteTablePlayer& player : players)
        if (player.Chips < Times(gameCost, Limits::InvitableUserCoefficient)) kept.push_back(player);
    return kept;
}

InviteTableFiltering::Players InviteTableFiltering::FilterEligiblePlayers(const Players& players,
                                                                          std::int64_t gameCost) const {
    Players kept;
    for (const InviteTablePlayer& player : players) {
        if (kept.size() == Limits::MaxInvitableUsers) break;
        if (gameCost < player.Chips && player.Chips < Times(gameCost, Limits::InviteHigherCoefficient))
            kept.push_back(player);
    }
    return kept;
}

InviteTableFiltering::Players InviteTableFiltering::FilterFriends(const IFriendsManager::Friends& friends) const {
    Players online;
    for (const auto& model : friends)
        if (model->FriendStatus == FriendStatus::Online)
            online.push_back(InviteTablePlayerBuild::ConvertToInvitablePlayer(*model));
    return online;
}

std::vector<std::string> InviteTableFiltering::FilterAutoInvitePlayers(const Players& players,
                                                                       const Predicate& predicate,
                                                                       std::int64_t gameCost) const {
    std::vector<std::string> ids;
    for (const InviteTablePlayer& player : players)
        if (predicate(player) && Times(gameCost, Limits::InviteAutoLowerCoefficient) < player.Chips &&
            player.Chips < Times(gameCost, Limits::InviteAutoHigherCoefficient))
            ids.push_back(std::to_string(player.Uid));
    return ids;
}

}    // namespace Tessaro
