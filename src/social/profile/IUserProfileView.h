#pragma once
#include <functional>
#include <string>

#include "engine/base/ref.h"
#include "shell/screens/IListenedView.h"
#include "social/models/ProfileViewData.h"
#include "social/profile/ProfileSectionView.h"

namespace Tessaro {

struct IUserProfileListener {
    virtual ~IUserProfileListener() = default;
    virtual void OnBackButtonPressed() = 0;
    virtual void OnAddFriendPressed() = 0;    // or to remove one
    virtual void OnBlockUserPressed(bool isBlocked) = 0;
};

struct IUserProfileView : IListenedView<IUserProfileListener> {
    using TabListener = std::function<void(const std::string& tabViewName, const std::string& tabName)>;

    [[nodiscard]] virtual engine::Subscription SetTabListener(TabListener listener) = 0;    // for the player's presses
    virtual void UpdateFriendButtonState(bool isFriend, bool isInteractable) = 0;
    virtual void SetBlocked(bool isBlocked) = 0;    // by the signed-in player
    virtual void SetBlocksMe(bool blocksMe) = 0;
    virtual void Fill(const ProfileViewData& data) = 0;
    virtual void ShowNobody() = 0;    // until the next Fill only the way back is there

    template <class T> engine::Ref<T> GetProfileSectionView(ProfileSection section) const {
        return SectionView(section).As<T>();
    }

protected:
    virtual engine::Ref<ProfileSectionView> SectionView(ProfileSection section) const = 0;
};

}    // namespace Tessaro
