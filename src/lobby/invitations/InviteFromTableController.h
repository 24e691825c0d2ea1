#pragma once
#include "lobby/invitations/IInviteFromTableView.h"
#include "shell/events/ITimingManager.h"
#include "shell/screens/BaseController.h"

namespace Tessaro {

class ActiveGameModel;
class CurrentRoomModel;
class UserModel;
struct IBasicPopupManager;
struct IFriendsManager;
struct IRequestService;
struct ITrackService;

// Shows the invitations that reach the player in the menu, one after the other. It opens by itself, and is never on the
// context's stack. HomeTables handles the server's answer to an accepted one.
class InviteFromTableController : public BaseController, public IInviteFromTableListener {
public:
    InviteFromTableController(IServiceLocator& locator, IContext* context);

    void OnAcceptPressed() override;
    void OnClosePressed() override { CloseInvitation(); }
    void Hide() override;    // drops the invitation on screen and those that wait

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override { ShowOldestInvitation(); }
    void OnViewShown() override;
    void OnViewUnloadStarted() override { _onInvitationReceived.Cancel(); }

private:
    void OnInvitationReceived();
    void ShowOldestInvitation();
    void CloseInvitation();
    void EndInvitation();
    void ShowWarning();
    std::string KindOfInvitation() const;
    void TrackAnswer(const std::string& phylum, const std::string& moreAttributes = "") const;

    const std::shared_ptr<InviteFromTableQueue> _queue;
    const std::shared_ptr<ILoadingController> _loadingController;
    const std::shared_ptr<ITimingManager> _timingManager;
    const std::shared_ptr<IBasicPopupManager> _basicPopupManager;
    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    const std::shared_ptr<ILocalTrackingService> _localTrackingService;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<IFriendsManager> _friendsManager;
    const std::shared_ptr<CurrentRoomModel> _currentRoom;
    const std::shared_ptr<IRequestService> _requestService;

    engine::Ref<IInviteFromTableView> _inviteView;
    InviteFromTableQueue::Invitation _invitation;    // the one on screen
    bool _isAccepted = false;
    LoadingHold _joinHold;
    engine::DelayedCall _warningTimer;
    engine::Subscription _onJoinTable, _onJoinTableError, _onInvitationReceived;
};

}    // namespace Tessaro
