#pragma once
#include "engine/motion/tween.h"
#include "lobby/home/IMainView.h"
#include "lobby/home/views/RoomsScrollView.h"
#include "shell/screens/BackgroundView.h"
#include "shell/ui/BadgeView.h"
#include "shell/ui/ScreenHandler.h"
#include "shell/ui/SortingOverridableView.h"
#include "social/loyalty/LoyaltyElementView.h"

namespace Tessaro {

// The home screen below the top bar: the cards, the bottom bar, and the buttons for offers and videos at the sides.
class MainView : public ScreenListener<BaseView, ISafeAreaListener>, public IMainView {
public:
    void Show() override;
    void SetBackgroundView(bool isDefault) override;
    void SetMenuItems(const MenuItems& items) override { roomsScrollView->SetItems(items); }
    void UpdateMenuItem(const MenuItem& item) override { roomsScrollView->UpdateMenuItem(item); }
    void UpdateFriendBadge(int count) override { friendBadgeView->UpdateBadge(count); }
    void UpdateLeaderboardButtonBadge(int count) override { leaderboardBadgeView->UpdateBadge(count); }
    void UpdateTosPpBadge(bool active) override { tosPpBadgeView->UpdateBadge(active); }
    void UpdateInvitedUsersBadge(int count) override { invitedUsersBadge->UpdateBadge(count != 0); }
    void SetCampaignRemainingTime(std::int64_t seconds) override;
    void SetLoyaltyType(LoyaltyType type) override { loyaltyButton->SetLoyaltyType(type); }
    void HideCampaignArea() override { SetCampaignStatus(false); }
    void SetCampaignButtonActive(bool active) override;
    void SetRewardedButtonState(RewardedButtonState state) override;
    void SetSettingsButtonGlow(bool active) override;
    void SetInviteButtonActive(bool active) override { inviteButton->SetActive(active); }

    void OnCreated() override;
    void OnSafeAreaChanged(const engine::Rect& safeArea) override;
    void Describe(engine::Fields& fields) override;

private:
    static constexpr float ReferenceAspectRatio = 1.7777778f;

    void DescribeButtons(engine::Fields& fields);
    void OnLeaderboardPressed();
    void SetCampaignStatus(bool active);
    void SetCampaignCountdown(const std::string& text);
    void AdjustLayout();
    engine::Routine ShowRewardedButton(RewardedButtonState state);
    void ShowReward();

    engine::Ref<engine::Text> campaignCountdown;    // its parent node is its background, as for rewardedAdCooldownText
    engine::Ref<engine::Node> campaignArea;
    engine::Ref<UiButton> rewardedAdButton;
    engine::Ref<engine::Node> inviteButton;
    engine::Ref<engine::Text> rewardedAdRewardText, rewardedAdCooldownText;
    engine::Ref<engine::Image> rewardedAdIcon;
    float waitingIconOpacity = 1;
    engine::Ref<RoomsScrollView> roomsScrollView;
    engine::Ref<BadgeView> friendBadgeView, leaderboardBadgeView, tosPpBadgeView, invitedUsersBadge;
    engine::Ref<LoyaltyElementView> loyaltyButton;
    engine::Ref<engine::Node> bottomBarButtonsPanel, playNowButton, testInterstitialButton;
    engine::Ref<SortingOverridableView> settingsButtonGlow;
    engine::Ref<BackgroundView> backgroundView;

    float _aspectRatio = ReferenceAspectRatio;    // of the safe area
    std::int64_t _reward = 0;
    engine::RoutineId _rewardedButtonRoutine;
    engine::OwnedTween _layoutTween;
    engine::Subscription _onLanguage;
};

}    // namespace Tessaro
