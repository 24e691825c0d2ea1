#include "lobby/invitations/InviteToTableController.h"

#include "analytics/game/ITrackService.h"
#include "engine/base/format.h"
#include "lobby/models/RoomModel.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/utils/Constants.h"
#include "table/model/ActiveGameModel.h"

namespace Tessaro {

InviteToTableController::InviteToTableController(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , _players(locator.Require<InviteTablePlayers>())
    , _timingManager(locator.Require<ITimingManager>())
    , _trackService(locator.Require<ITrackService>())
    , _activeGameModel(locator.Require<ActiveGameModel>())
    , _userModel(locator.Require<UserModel>())
    , _currentRoom(locator.Require<CurrentRoomModel>())
    , _requestService(locator.Require<IRequestService>()) {}

engine::Task<> InviteToTableController::LoadView() {
    _onGamePlaying = _activeGameModel->OnGamePlaying.Subscribe([this] { OnClosePressed(); });    // also while it loads
    return LoadInto(_inviteView, ViewName::InviteToTablePopup, ViewLayer::Top, this);
}

void InviteToTableController::OnViewLoaded() {
    const auto interval = engine::TimeSpan::FromSeconds(Constants::TableInvitation::InvitableUsersInterval);
    _usersInterval = _timingManager->SetInterval(
        interval, [this] { _requestService->SendInviteGetUsers(); }, /*invokeInStart=*/true);
    WhileLoaded(_players->OnInvitationPlayersUpdated, [this](InviteTableType tab) {
        if (tab == _currentTab) FillView();
    });
}

void InviteToTableController::Hide() {
    BaseController::Hide();
    _usersInterval.Cancel();
}

void InviteToTableController::OnViewUnloadStarted() {
    _usersInterval.Cancel();
    _onGamePlaying.Cancel();
}

void InviteToTableController::OnTabChanged(InviteTableType tab) {
    _currentTab = tab;
    _players->OnChoosing.Raise();
    FillView();
}

void InviteToTableController::FillView() {
    auto players = _players->GetInvitationPlayers(_currentTab);
    for (InviteTablePlayer& player : players)    // marks also those who were invited since the list came
        player.IsInvited |= _players->IsInvitedPlayer(player.Uid, InviteType::Manuel);
    _inviteView->FillView(players);
}

void InviteToTableController::OnInvitePressed(std::int64_t uid) {
    if (_players->IsInvitedPlayer(uid, InviteType::All)) return;
    TrackInvitation(uid);
    _requestService->SendInvite(uid);
    _players->AddInvitedPlayers(uid, InviteType::Manuel);
    _players->OnChoosing.Raise();
}

void InviteToTableController::TrackInvitation(std::int64_t uid) const {
    const ActiveGameModel& game = *_activeGameModel;
    const std::string room = _currentRoom->Name.empty() ? game.Source() : _currentRoom->Name;
    _trackService->Track(
        {.Counter = "click",
         .Kingdom = game.Source(),
         .Phylum = _currentTab == InviteTableType::Friends ? "friend_invite" : "room_invite",
         .Family = std::to_string(uid),
         .Genus = _userModel->Genus(),
         .Attribute = engine::Format("{0}:{1}:{2}:{3}", room, game.GameCost, game.SafeChip, game.JackpotFee())});
}

}    // namespace Tessaro
