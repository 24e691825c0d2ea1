#pragma once
#include <vector>

#include "engine/ui/canvas.h"
#include "engine/ui/list_view.h"
#include "engine/ui/text.h"
#include "shell/screens/BaseView.h"
#include "shell/ui/NewRows.h"
#include "shell/ui/UiTabButton.h"
#include "social/friends/IFriendsView.h"

namespace Tessaro {

// The panel between the menu's bars with the player's friends, and those whom he invited.
class FriendsView : public BaseView, public IFriendsView {
public:
    void SetContext(bool isInLobby) override;
    void HideScreenBelow(bool isRoom) override;
    void PromiseChipsForInvitations(bool promises) override;
    void ShowFacebookUserContent() override { ShowPane(facebookUserContent); }
    void ShowGuestContent() override { ShowPane(guestContent); }
    void ShowNoFacebookContent() override { ShowPane(noFacebookContent); }
    void ShowFriendPermission() override { ShowPane(friendPermissionContent); }
    void ShowInvitedUsersContent(std::vector<InviteeUserModel> invitees) override;
    void RetrieveDataAndUpdate(std::vector<FriendInfoModel> friends) override;

    void OnCreated() override;
    void OnLateUpdate(float seconds) override;
    void Describe(engine::Fields& fields) override;

private:
    void ShowPane(const engine::Ref<engine::Node>& pane);

    engine::Ref<engine::Node> facebookUserContent, friendPermissionContent, guestContent, noFacebookContent,
        invitedUsersContent;
    engine::Ref<engine::ListView> friendsList, invitedList;
    engine::Ref<engine::Node> noFriendsNote, noInvitedNote;
    engine::Ref<UiTabButton> friendsTab, invitedTab;
    engine::Ref<engine::Rectangle> bottomArrow;
    engine::Ref<engine::Canvas> ground;
    engine::Ref<engine::Text> invitationText;
    engine::Ref<engine::Node> rewardsNote;    // in noInvitedNote: that invitations earn chips
    std::vector<FriendInfoModel> _friends;
    NewRows<std::vector<FriendInfoModel>> _newFriends;
    std::vector<InviteeUserModel> _invitees;
};

}    // namespace Tessaro
