#pragma once
#include <vector>

#include "shell/screens/IListenedView.h"
#include "social/models/FriendModel.h"
#include "store/models/InvitedUsersList.h"

namespace Tessaro {

struct IFriendsListener {
    virtual ~IFriendsListener() = default;
    virtual void OnJoinPressed(FriendInfoModel friendInfo) = 0;
    virtual void OnDetailPressed(FriendInfoModel friendInfo) = 0;
    virtual void OnRemovePressed(FriendInfoModel friendInfo) = 0;
    virtual void OnFriendPermissionRequestPressed() = 0;
    virtual void OnFacebookLoginPressed() = 0;
    virtual void OnInviteFriendPressed() = 0;
    virtual void OnInvitedUserTabPressed() = 0;
    virtual void OnFriendsTabPressed() = 0;
    virtual void OnClaimPressed(InviteeUserModel invitee) = 0;
    virtual void OnBackPressed() = 0;
};

// The friends screen. It has five panes, of which one is shown.
struct IFriendsView : IListenedView<IFriendsListener> {
    virtual void SetContext(bool isInLobby) = 0;      // the arrow points at the button that opened it
    virtual void HideScreenBelow(bool isRoom) = 0;    // all but its bar. isRoom: a room, else the home screen
    virtual void PromiseChipsForInvitations(bool promises) = 0;
    virtual void ShowFacebookUserContent() = 0;
    virtual void ShowGuestContent() = 0;
    virtual void ShowNoFacebookContent() = 0;    // to a guest whose device has no Facebook
    virtual void ShowFriendPermission() = 0;
    virtual void ShowInvitedUsersContent(std::vector<InviteeUserModel> invitees) = 0;
    virtual void RetrieveDataAndUpdate(std::vector<FriendInfoModel> friends) = 0;
};

}    // namespace Tessaro
