#pragma once
#include <vector>

#include "engine/ui/layout_groups.h"
#include "shell/screens/BaseView.h"
#include "shell/ui/RemoteUiImage.h"
#include "shell/ui/TabView.h"
#include "social/profile/IUserProfileView.h"
#include "social/profile/ProfileActionButton.h"

namespace Tessaro {

// A player's card with what can be done about him, and beside it the section of the chosen tab.
class UserProfileView : public BaseView, public IUserProfileView {
public:
    engine::Subscription SetTabListener(TabListener listener) override {
        return tabView->OnSectionOpened.Subscribe(std::move(listener));
    }
    void UpdateFriendButtonState(bool isFriend, bool isInteractable) override;
    void SetBlocked(bool isBlocked) override;
    void SetBlocksMe(bool blocksMe) override;
    void Fill(const ProfileViewData& data) override;
    void ShowNobody() override { SetFilled(false); }

    void Show() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<ProfileSectionView> SectionView(ProfileSection section) const override;
    void SetFilled(bool isFilled);
    void LayOutButtons();
    void ChangeBlock(bool& block, bool isOn);
    void UpdateBlockState();
    void OnAddFriendPressed();
    void OnBlockPressed();

    engine::Ref<TabView> tabView;
    engine::Ref<engine::Text> userName, chips, level, joinDate;
    engine::Ref<RemoteUiImage> picture;
    std::vector<engine::Ref<ProfileSectionView>> profileSectionsRaw;
    std::vector<engine::Ref<engine::Node>> contents;    // all about the player
    engine::Ref<ProfileActionButton> addFriendButton, sendGiftButton, reportButton, blockButton;
    engine::SpritePtr addFriendIcon, removeFriendIcon;
    engine::Ref<engine::GridLayout> buttonGrid;
    bool _isBlocked = false, _userBlockedMe = false, _inTableAndNotSpectator = false;
};

}    // namespace Tessaro
