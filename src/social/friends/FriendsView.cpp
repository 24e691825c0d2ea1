#include "social/friends/FriendsView.h"

#include <algorithm>
#include <utility>

#include "engine/scene/fields.h"
#include "social/friends/FriendsCellEntry.h"
#include "social/friends/InvitedUserCellEntry.h"

namespace Tessaro {

// The list's parent is its dark panel, which gives way to the note.
static void ShowListOrNote(engine::ListView& list, std::size_t count, engine::Node& emptyNote) {
    list.SetItems(static_cast<int>(count));
    list.GetNode().Parent()->SetActive(count > 0);
    emptyNote.SetActive(count == 0);
}

void FriendsView::Describe(engine::Fields& fields) {
    using Listener = IFriendsListener;
    BaseView::Describe(fields);
    fields.Link("facebookUserContent", facebookUserContent);
    fields.Link("friendPermissionContent", friendPermissionContent);
    fields.Link("guestContent", guestContent);
    fields.Link("noFacebookContent", noFacebookContent);
    fields.Link("invitedUsersContent", invitedUsersContent);
    fields.Link("friendsList", friendsList);
    fields.Link("invitedList", invitedList);
    fields.Link("noFriendsNote", noFriendsNote);
    fields.Link("noInvitedNote", noInvitedNote);
    fields.Link("friendsTab", friendsTab);
    fields.Link("invitedTab", invitedTab);
    fields.Link("bottomArrow", bottomArrow);
    fields.Link("ground", ground);
    fields.Link("invitationText", invitationText);
    fields.Link("rewardsNote", rewardsNote);
    fields.Operation("OnPermissionPressed", _listener, &Listener::OnFriendPermissionRequestPressed);
    fields.Operation("OnFacebookLoginPressed", _listener, &Listener::OnFacebookLoginPressed);
    fields.Operation("OnInviteFriendPressed", _listener, &Listener::OnInviteFriendPressed);
    fields.Operation("OnInvitedUserTabPressed", _listener, &Listener::OnInvitedUserTabPressed);
    fields.Operation("OnFriendsTabPressed", _listener, &Listener::OnFriendsTabPressed);
    fields.Operation("OnBackPressed", _listener, &Listener::OnBackPressed);
}

void FriendsView::OnCreated() {
    friendsList->SetCalls(
        [this](engine::Node& row, int item) { row.Get<FriendsCellEntry>()->Fill(_friends[item], item, _listener); },
        [](engine::Node& row) { row.Get<FriendsCellEntry>()->Clear(); });
    invitedList->SetCalls([this](engine::Node& row, int item) {
        row.Get<InvitedUserCellEntry>()->Fill(_invitees[item], item, _listener);
    });
}

void FriendsView::SetContext(bool isInLobby) {
    constexpr float inLobby = 150, atHome = 52.5f;
    bottomArrow->SetAnchoredPosition({isInLobby ? inLobby : atHome, bottomArrow->AnchoredPosition().y});
}

void FriendsView::HideScreenBelow(bool isRoom) {
    constexpr int aboveHome = -3, aboveRoom = -1;    // canvas orders in front of that screen, behind its bar
    ground->SetOrder({engine::Layer::UI, isRoom ? aboveRoom : aboveHome});
}

void FriendsView::PromiseChipsForInvitations(bool promises) {
    invitationText->SetKey(promises ? "friends_invite_message" : "invite_popup_without_link");
    rewardsNote->SetActive(promises);
}

void FriendsView::ShowPane(const engine::Ref<engine::Node>& pane) {
    for (const auto& each :
         {facebookUserContent, friendPermissionContent, guestContent, noFacebookContent, invitedUsersContent})
        each->SetActive(each == pane);
    friendsTab->SetSelected(pane != invitedUsersContent);
    invitedTab->SetSelected(pane == invitedUsersContent);
}

void FriendsView::ShowInvitedUsersContent(std::vector<InviteeUserModel> invitees) {
    _invitees = std::move(invitees);
    ShowListOrNote(*invitedList, _invitees.size(), *noInvitedNote);
    ShowPane(invitedUsersContent);
}

void FriendsView::RetrieveDataAndUpdate(std::vector<FriendInfoModel> friends) { _newFriends.Set(std::move(friends)); }

void FriendsView::OnLateUpdate(float) {
    auto friends = _newFriends.Take();
    if (!friends) return;
    const auto before = std::exchange(_friends, std::move(*friends));
    const float top = friendsList->Offset();
    ShowListOrNote(*friendsList, _friends.size(), *noFriendsNote);
    // When somebody leaves the list, the rows below move up; but if its end was in view, all rows move down.
    constexpr auto uid = &FriendInfoModel::Uid;
    const auto gone = std::ranges::mismatch(before, _friends, {}, uid, uid).in1;
    if (gone == before.end() || std::ranges::find(_friends, gone->Uid, uid) != _friends.end()) return;
    const bool haveAllMoved = friendsList->Offset() != top;
    for (int place = haveAllMoved ? 0 : static_cast<int>(gone - before.begin()); place < std::ssize(_friends); ++place)
        if (engine::Node* row = friendsList->Row(place)) row->Get<FriendsCellEntry>()->GiveTimeToLook();
}

}    // namespace Tessaro
