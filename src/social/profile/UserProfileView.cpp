#include "social/profile/UserProfileView.h"

#include <cmath>
#include <utility>

#include "engine/scene/fields.h"
#include "shell/ui/DefaultFace.h"
#include "shell/utils/Constants.h"

namespace Tessaro {

void UserProfileView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("tabView", tabView);
    fields.Link("userName", userName);
    fields.Link("chips", chips);
    fields.Link("level", level);
    fields.Link("joinDate", joinDate);
    fields.Link("picture", picture);
    fields.Links("profileSectionsRaw", profileSectionsRaw);
    fields.Links("contents", contents);
    fields.Link("addFriendButton", addFriendButton);
    fields.Link("sendGiftButton", sendGiftButton);
    fields.Link("reportButton", reportButton);
    fields.Link("blockButton", blockButton);
    fields.Value("addFriendIcon", addFriendIcon);
    fields.Value("removeFriendIcon", removeFriendIcon);
    fields.Link("buttonGrid", buttonGrid);
    fields.Operation("OnBackPressed", _listener, &IUserProfileListener::OnBackButtonPressed);
    fields.Operation("OnAddFriendPressed", this, &UserProfileView::OnAddFriendPressed);
    fields.Operation("OnBlockPressed", this, &UserProfileView::OnBlockPressed);
}

engine::Ref<ProfileSectionView> UserProfileView::SectionView(ProfileSection section) const {
    for (const auto& view : profileSectionsRaw)
        if (view->ProfileSection() == section) return view;
    return nullptr;
}

void UserProfileView::Show() {
    BaseView::Show();
    LayOutButtons();
}

void UserProfileView::LayOutButtons() {
    constexpr float columns = 3, rows = 2, marginPerWidth = 0.05f;
    const engine::Vec2 size = engine::Rectangle::Of(buttonGrid->GetNode()).Area().Size();
    const float margin = std::trunc(size.x * marginPerWidth);
    buttonGrid->SetMargins({margin, margin, margin, margin});
    buttonGrid->SetCell({(size.x - 2 * margin) / columns, (size.y - 2 * margin) / rows});
}

void UserProfileView::SetFilled(bool isFilled) {
    for (const auto& node : contents) node->SetActive(isFilled);
}

void UserProfileView::Fill(const ProfileViewData& data) {
    SetFilled(true);
    userName->SetText(data.UserName);
    chips->SetText(data.Chips);
    level->SetText(data.Level);
    joinDate->SetText(data.JoinDate);
    ShowPlayerPicture(*picture, data.Uid, data.PpUrl);

    const bool canBeFriends = data.IsFbUser && data.AmIFacebookUser && !data.IsMe && !data.IsNotProperPlayer;
    UpdateFriendButtonState(data.IsMyFriend, canBeFriends && !data.IsFbFriend);
    reportButton->SetTabActive(!data.IsMe);
    blockButton->SetInteractable(!data.IsMe);
    _isBlocked = data.IsBlockedUser;
    _userBlockedMe = data.IsUserBlockedMe;
    _inTableAndNotSpectator = data.AmIInTable && !data.IsSpectator;
    UpdateBlockState();

    const bool opensGifts = data.IsGift && data.AmIInTable && !_isBlocked && !_userBlockedMe;
    tabView->SelectTabWithIndex(opensGifts ? Constants::Profile::GiftTab : Constants::Profile::StatisticTab);
}

void UserProfileView::UpdateFriendButtonState(bool isFriend, bool isInteractable) {
    if (isFriend) addFriendButton->SetFace(removeFriendIcon, "profile_screen_remove_friend");
    else addFriendButton->SetFace(addFriendIcon, "profile_screen_add_friend");
    addFriendButton->SetInteractable(isInteractable);
}

void UserProfileView::UpdateBlockState() {
    sendGiftButton->SetTabActive(_inTableAndNotSpectator && !_isBlocked && !_userBlockedMe);
    sendGiftButton->SetSelected(false);
    blockButton->SetFace(/*sprite=*/nullptr, _isBlocked ? "profile_screen_unblock" : "profile_screen_block");
}

void UserProfileView::OnAddFriendPressed() {
    addFriendButton->SetInteractable(false);
    if (_listener) _listener->OnAddFriendPressed();
}

void UserProfileView::SetBlocked(bool isBlocked) { ChangeBlock(_isBlocked, isBlocked); }
void UserProfileView::SetBlocksMe(bool blocksMe) { ChangeBlock(_userBlockedMe, blocksMe); }

void UserProfileView::ChangeBlock(bool& block, bool isOn) {
    if (std::exchange(block, isOn) == isOn) return;
    if (SectionView(ProfileSection::Gifts)->IsActive())    // its tab is switched off
        tabView->SelectTabWithIndex(Constants::Profile::StatisticTab);
    UpdateBlockState();
}

void UserProfileView::OnBlockPressed() {
    SetBlocked(!_isBlocked);
    if (_listener) _listener->OnBlockUserPressed(_isBlocked);
}

}    // namespace Tessaro
