#include "lobby/invitations/InviteTableService.h"

#include "lobby/models/InviteTablePlayers.h"
#include "lobby/models/SettingsModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/utils/Constants.h"
#include "table/model/ActiveGameModel.h"

namespace Tessaro {

InviteTableService::InviteTableService(IServiceLocator& locator)
    : _friendsManager(locator.Require<IFriendsManager>())
    , _players(locator.Require<InviteTablePlayers>())
    , _settings(locator.Require<SettingsModel>())
    , _activeGameModel(locator.Require<ActiveGameModel>())
    , _requestService(locator.Require<IRequestService>())
    , _onFriendStatusUpdate(_friendsManager->OnFriendStatusUpdate.Subscribe([this] { UpdateFriends(); })) {
    UpdateFriends();
    _requestService->SendInviteGetUsers();
}

void InviteTableService::UpdateFriends() {
    _players->SetInvitationPlayers(InviteTableType::Friends, _filtering.FilterFriends(_friendsManager->FriendsList()));
}

void InviteTableService::SetInviteRoomPlayers(const std::vector<InviteTablePlayer>& players) {
    const std::int64_t gameCost = _activeGameModel->GameCost;
    const auto candidates = _filtering.FilterForTableBet(players, gameCost);
    InviteAutomatically(candidates, gameCost);
    _players->SetInvitationPlayers(InviteTableType::Room, _filtering.FilterEligiblePlayers(candidates, gameCost));
}

void InviteTableService::InviteAutomatically(const std::vector<InviteTablePlayer>& candidates, std::int64_t gameCost) {
    if (!_settings->IsInvitationActive || gameCost < Constants::TableInvitation::AutoInviteChipLimit) return;
    const auto isNew = [this](const InviteTablePlayer& player) {
        return !_players->IsInvitedPlayer(player.Uid, InviteType::All);
    };
    const auto ids = _filtering.FilterAutoInvitePlayers(candidates, isNew, gameCost);
    _requestService->SendInvitePlayerMultiple(ids);
    for (const std::string& id : ids) _players->AddInvitedPlayers(std::stoll(id), InviteType::All);
}

}    // namespace Tessaro
