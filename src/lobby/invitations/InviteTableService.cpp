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
    , _requestService(locator.Require<IRequestService>()) {
    _subscriptions.Add(_friendsManager->OnFriendStatusUpdate, [this] { UpdateFriends(); });
    _subscriptions.Add(_players->OnChoosing, [this] { WaitForFriends(); });
    _subscriptions.Add(_activeGameModel->OnSitTable, [this](int) { WaitForFriends(); });
    UpdateFriends();
    WaitForFriends();
    // Who finds an empty table by "Hemen Oyna" has called nobody.
    _expectsFriends =
        _activeGameModel->GetPlayers().size() > 1 || !_activeGameModel->SourceValue().starts_with("play_now");
    _requestService->SendInviteGetUsers();
}

void InviteTableService::Dispose() {
    _subscriptions.Clear();
    _timeForFriends.Cancel();
}

// Begins anew with each choice, on either tab: friends who are guests stand only among the players of the room.
void InviteTableService::WaitForFriends() {
    _expectsFriends = true;
    _timeForFriends = {Constants::TableInvitation::TimeForFriends, [this] {
                           if (IsForStrangers()) _requestService->SendInviteGetUsers();
                       }};
}

bool InviteTableService::IsForStrangers() const {
    const ActiveGameModel& game = *_activeGameModel;
    return _settings->IsInvitationActive && game.GameCost >= Constants::TableInvitation::AutoInviteChipLimit &&
           !game.AmISpectator() && !game.IsFullTable();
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
    if ((_expectsFriends && _timeForFriends.IsActive()) || !IsForStrangers()) return;
    const auto isNew = [this](const InviteTablePlayer& player) {
        return !_players->IsInvitedPlayer(player.Uid, InviteType::All) &&
               !_friendsManager->IsBlockedUser(std::to_string(player.Uid));
    };
    const auto ids = _filtering.FilterAutoInvitePlayers(candidates, isNew, gameCost);
    _requestService->SendInvitePlayerMultiple(ids);
    for (const std::string& id : ids) _players->AddInvitedPlayers(std::stoll(id), InviteType::All);
}

}    // namespace Tessaro
