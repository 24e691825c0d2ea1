#pragma once
#include <cstdint>
#include <optional>

#include "lobby/home/MenuItem.h"
#include "shell/screens/IListenedView.h"
#include "social/models/LoyaltyType.h"

namespace Tessaro {

struct IMainListener {
    virtual ~IMainListener() = default;
    virtual void OnPlayNowButtonPressed() = 0;
    virtual void OnFaqButtonPressed() = 0;
    virtual void OnSettingsButtonPressed() = 0;
    virtual void OnFriendsButtonPressed() = 0;
    virtual void OnLeaderboardButtonPressed() = 0;
    virtual void OnRegularRoomsSelected() = 0;
    virtual void OnCreateTableSelected() = 0;
    virtual void OnTournamentRoomsSelected() = 0;
    virtual void OnCrossPromoPallaroRoomsSelected() = 0;
    virtual void OnCampaignButtonPressed() = 0;
    virtual void OnLoyaltyButtonPressed() = 0;
    virtual void OnRewardedButtonPressed() = 0;
    virtual void OnInviteFriendButtonPressed() = 0;
    virtual void OnAdCooldownCompleted() = 0;
    virtual void OnIdle() = 0;
    virtual void OnTestInterstitialSelected() = 0;
};

struct RewardedButtonState {
    int Remaining = 0;                            // videos
    std::optional<std::int64_t> Cooldown = {};    // seconds until the next video; 0 while that is requested
    std::int64_t Reward = 0;                      // chips

    bool IsAvailable() const { return Remaining >= 1 && Reward > 0; }
    bool IsVisible() const { return IsAvailable() || Cooldown; }
};

struct IMainView : IListenedView<IMainListener> {
    virtual void SetBackgroundView(bool isDefault) = 0;
    virtual void SetMenuItems(const MenuItems& items) = 0;
    virtual void UpdateMenuItem(const MenuItem& item) = 0;
    virtual void UpdateFriendBadge(int count) = 0;
    virtual void UpdateLeaderboardButtonBadge(int count) = 0;
    virtual void UpdateTosPpBadge(bool active) = 0;
    virtual void UpdateInvitedUsersBadge(int count) = 0;
    virtual void SetCampaignRemainingTime(std::int64_t seconds) = 0;
    virtual void SetLoyaltyType(LoyaltyType type) = 0;
    virtual void HideCampaignArea() = 0;
    virtual void SetCampaignButtonActive(bool active) = 0;
    virtual void SetRewardedButtonState(RewardedButtonState state) = 0;    // at the end of the frame
    virtual void SetSettingsButtonGlow(bool active) = 0;
    virtual void SetInviteButtonActive(bool active) = 0;
};

}    // namespace Tessaro
