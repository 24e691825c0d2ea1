#pragma once
#include "lobby/invitations/IInviteToTableController.h"
#include "lobby/invitations/IInviteToTableView.h"
#include "shell/events/ITimingManager.h"
#include "shell/screens/BaseController.h"

namespace Tessaro {

class ActiveGameModel;
class CurrentRoomModel;
class UserModel;
struct IRequestService;
struct ITrackService;

// The popup in which the player asks others to his table. Until it is first closed, it asks the server who is there.
class InviteToTableController : public BaseController,
                                public IInviteToTableController,
                                public IInviteToTableListener,
                                public IBackButtonClickable {
public:
    InviteToTableController(IServiceLocator& locator, IContext* context);

    void Hide() override;
    void OnTabChanged(InviteTableType tab) override;
    void OnInvitePressed(std::int64_t uid) override;
    void OnClosePressed() override { Context->Close<IInviteToTableController>(); }
    void OnAndroidBack() override { OnClosePressed(); }

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    void OnViewShown() override { _inviteView->Initialize(); }
    void OnViewUnloadStarted() override;

private:
    void FillView();
    void TrackInvitation(std::int64_t uid) const;

    const std::shared_ptr<InviteTablePlayers> _players;
    const std::shared_ptr<ITimingManager> _timingManager;
    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<CurrentRoomModel> _currentRoom;
    const std::shared_ptr<IRequestService> _requestService;
    engine::Ref<IInviteToTableView> _inviteView;
    InviteTableType _currentTab = InviteTableType::Room;
    engine::DelayedCall _usersInterval;
    engine::Subscription _onGamePlaying;
};

}    // namespace Tessaro
