#include "lobby/invitations/InviteFromTableController.h"

#include "analytics/game/ILocalTrackingService.h"
#include "analytics/game/ITrackService.h"
#include "engine/base/format.h"
#include "lobby/models/RoomModel.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/screens/Messages.h"
#include "shell/utils/Constants.h"
#include "shell/utils/Util.h"
#include "social/models/IFriendsManager.h"
#include "table/model/ActiveGameModel.h"

namespace Tessaro {

InviteFromTableController::InviteFromTableController(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , _queue(locator.Require<InviteFromTableQueue>())
    , _loadingController(locator.Require<ILoadingController>())
    , _timingManager(locator.Require<ITimingManager>())
    , _basicPopupManager(locator.Require<IBasicPopupManager>())
    , _trackService(locator.Require<ITrackService>())
    , _activeGameModel(locator.Require<ActiveGameModel>())
    , _localTrackingService(locator.Require<ILocalTrackingService>())
    , _userModel(locator.Require<UserModel>())
    , _friendsManager(locator.Require<IFriendsManager>())
    , _currentRoom(locator.Require<CurrentRoomModel>())
    , _requestService(locator.Require<IRequestService>())
    , _onInvitationReceived(_queue->OnInvitationReceived.Subscribe([this] { OnInvitationReceived(); })) {}

void InviteFromTableController::OnInvitationReceived() {
    if (_invitation || ViewLoading()) return;
    if (_inviteView) ShowOldestInvitation();
    else engine::ReportIfFails(Show(nullptr));
}

engine::Task<> InviteFromTableController::LoadView() {
    return LoadInto(_inviteView, ViewName::InviteFromTablePopup, ViewLayer::Middle, this);
}

void InviteFromTableController::OnViewShown() {
    _trackService->Track({.Counter = "view",
                          .Kingdom = _localTrackingService->GetActivePath(1),
                          .Phylum = "auto_invite",
                          .Genus = _userModel->Genus()});
}

void InviteFromTableController::ShowOldestInvitation() {
    do _invitation = _queue->TryGetCurrentInvitation();
    while (_invitation && _friendsManager->IsBlockedUser(std::to_string(_invitation->InviterUid)));
    if (!_invitation) return _inviteView->Hide();
    _inviteView->Show();
    _inviteView->FillView(*_invitation);
}

void InviteFromTableController::OnAcceptPressed() {
    if (!_invitation || _isAccepted) return;
    _isAccepted = true;
    // The home screen leads to the table, or says why there is none.
    _onJoinTable = _activeGameModel->OnJoinTable.Subscribe([this] { CloseInvitation(); });
    _onJoinTableError = _activeGameModel->OnJoinTableError.Subscribe([this](int) { CloseInvitation(); });
    _joinHold = _loadingController->Hold();
    const auto patience = engine::TimeSpan::FromSeconds(Constants::TableInvitation::InviteFromTableHideDuration);
    _warningTimer = _timingManager->SetDelayed(patience, [this] { ShowWarning(); });
    _activeGameModel->AcceptBet(_invitation->InviterUid, _invitation->GameCost, _invitation->IsPairs);
    _requestService->SendJoinFriendGame(std::to_string(_invitation->InviterUid));
    _activeGameModel->SetSource(KindOfInvitation());
    TrackAnswer("invite_accept", ":" + std::to_string(_invitation->GameCost / 2));
}

void InviteFromTableController::ShowWarning() {
    _joinHold = nullptr;
    const auto close = WhileHere([this, failed = _invitation] {
        if (_invitation == failed) CloseInvitation();
    });
    const auto popup = Messages::Notice(Util::Localized("invited_to_table_error"),
                                        Messages::ClosingButton(PopupButtonType::Close, close))
                           .WithUniqueId("invited_to_table_error")
                           .Build();
    _basicPopupManager->EndBasicPopup(popup->UniqueId);    // an older one would block this one
    _basicPopupManager->CreateBasicPopup(popup);
}

void InviteFromTableController::CloseInvitation() {
    if (!_invitation) return;
    TrackAnswer("invite_reject");
    EndInvitation();
    ShowOldestInvitation();
}

void InviteFromTableController::Hide() {
    EndInvitation();
    while (_queue->TryGetCurrentInvitation()) {}
    BaseController::Hide();
}

void InviteFromTableController::EndInvitation() {
    _onJoinTable.Cancel();
    _onJoinTableError.Cancel();
    _joinHold = nullptr;
    _warningTimer.Cancel();
    _invitation.reset();
    _isAccepted = false;
}

std::string InviteFromTableController::KindOfInvitation() const {
    return _friendsManager->IsMyFriend(_invitation->InviterUid) ? "friend_invite" : "room_invite";
}

void InviteFromTableController::TrackAnswer(const std::string& phylum, const std::string& moreAttributes) const {
    const auto table = engine::Format("{0}:{1}:{2}", _currentRoom->Name, _invitation->GameCost, _invitation->Jackpot);
    _trackService->Track({.Counter = "click",
                          .Kingdom = _localTrackingService->GetActivePath(1),
                          .Phylum = phylum,
                          .Class = KindOfInvitation(),
                          .Family = std::to_string(_invitation->InviterUid),
                          .Genus = _userModel->Genus(),
                          .Attribute = table + moreAttributes});
}

}    // namespace Tessaro
