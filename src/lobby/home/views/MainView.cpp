#include "lobby/home/views/MainView.h"

#include <algorithm>
#include <cmath>

#include "engine/base/clock.h"
#include "engine/base/format.h"
#include "engine/scene/fields.h"
#include "shell/utils/Constants.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void MainView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("campaignCountdown", campaignCountdown);
    fields.Link("campaignArea", campaignArea);
    fields.Link("rewardedAdButton", rewardedAdButton);
    fields.Link("inviteButton", inviteButton);
    fields.Link("rewardedAdRewardText", rewardedAdRewardText);
    fields.Link("rewardedAdCooldownText", rewardedAdCooldownText);
    fields.Link("rewardedAdIcon", rewardedAdIcon);
    fields.Value("waitingIconOpacity", waitingIconOpacity);
    fields.Link("roomsScrollView", roomsScrollView);
    fields.Link("friendBadgeView", friendBadgeView);
    fields.Link("leaderboardBadgeView", leaderboardBadgeView);
    fields.Link("tosPpBadgeView", tosPpBadgeView);
    fields.Link("loyaltyButton", loyaltyButton);
    fields.Link("bottomBarButtonsPanel", bottomBarButtonsPanel);
    fields.Link("playNowButton", playNowButton);
    fields.Link("settingsButtonGlow", settingsButtonGlow);
    fields.Link("backgroundView", backgroundView);
    fields.Link("invitedUsersBadge", invitedUsersBadge);
    fields.Link("testInterstitialButton", testInterstitialButton);
    DescribeButtons(fields);
}

void MainView::DescribeButtons(engine::Fields& fields) {
    using Listener = IMainListener;
    fields.Operation("OnPlayNow", _listener, &Listener::OnPlayNowButtonPressed);
    fields.Operation("OnFeedback", _listener, &Listener::OnFaqButtonPressed);
    fields.Operation("OnSettings", _listener, &Listener::OnSettingsButtonPressed);
    fields.Operation("OnFriends", _listener, &Listener::OnFriendsButtonPressed);
    fields.Operation("OnLeaderboard", this, &MainView::OnLeaderboardPressed);
    fields.Operation("OnCreateTable", _listener, &Listener::OnCreateTableSelected);
    fields.Operation("OnLoyalty", _listener, &Listener::OnLoyaltyButtonPressed);
    fields.Operation("OnInvite", _listener, &Listener::OnInviteFriendButtonPressed);
    fields.Operation("OnClassicRooms", _listener, &Listener::OnRegularRoomsSelected);
    fields.Operation("OnTournament", _listener, &Listener::OnTournamentRoomsSelected);
    fields.Operation("OnCrossPromo", _listener, &Listener::OnCrossPromoPallaroRoomsSelected);
    fields.Operation("OnRewardedAd", _listener, &Listener::OnRewardedButtonPressed);
    fields.Operation("OnTestInterstitial", _listener, &Listener::OnTestInterstitialSelected);
    fields.Operation("OnCampaign", _listener, &Listener::OnCampaignButtonPressed);
    fields.Operation("OnIdle", _listener, &Listener::OnIdle);
}

void MainView::OnCreated() {
    testInterstitialButton->SetActive(false);
    _onLanguage = engine::texts.LanguageChanged.Subscribe([this] { ShowReward(); });
}

void MainView::Show() {
    GetNode().MoveFirst();
    BaseView::Show();
    AdjustLayout();
}

void MainView::OnLeaderboardPressed() {
    if (_listener) _listener->OnLeaderboardButtonPressed();
    UpdateLeaderboardButtonBadge(0);
}

void MainView::SetBackgroundView(bool isDefault) {
    if (!isDefault) backgroundView->ShowOptionalView();
}

void MainView::SetSettingsButtonGlow(bool active) {
    if (!settingsButtonGlow) return;    // null after ResetSorting: it glows only once
    if (active) settingsButtonGlow->SetSortingLayer(Constants::MiddleLayerName, 1);
    else settingsButtonGlow->ResetSorting();
}

void MainView::SetCampaignRemainingTime(std::int64_t seconds) {
    SetCampaignStatus(seconds >= 1);
    if (seconds >= 1)
        SetCampaignCountdown(engine::Format("{0:D2}:{1:D2}:{2:D2}", seconds / 3600, seconds / 60 % 60, seconds % 60));
}

void MainView::SetCampaignButtonActive(bool active) {
    SetCampaignStatus(active);
    SetCampaignCountdown("");
}

void MainView::SetCampaignCountdown(const std::string& text) {
    campaignCountdown->SetText(text);
    campaignCountdown->GetNode().Parent()->SetActive(!text.empty());
}

void MainView::SetCampaignStatus(bool active) {
    if (campaignArea->IsActive() == active) return;
    campaignArea->SetActive(active);
    AdjustLayout();
}

void MainView::OnSafeAreaChanged(const engine::Rect& safeArea) {
    if (safeArea.height <= 0) return;    // not known yet
    _aspectRatio = safeArea.width / safeArea.height;
    AdjustLayout();
}

// The bottom bar keeps about the same height on every screen. The play button shrinks on wide screens, the cards on
// wide and narrow ones.
void MainView::AdjustLayout() {
    constexpr float seconds = 0.5f, barShare = 0.15f;
    const float narrowness = (ReferenceAspectRatio - _aspectRatio) * 0.65f;
    const float buttonScale = 1 + std::min(narrowness, 0.f) * 0.25f, cardScale = 1 - 0.4f * std::abs(narrowness);
    _layoutTween = engine::Sequence()
                       .Append(engine::MoveAnchorMax(*bottomBarButtonsPanel, {1, (1 - narrowness) * barShare}, seconds))
                       .Join(engine::ScaleTo(*playNowButton, {buttonScale, buttonScale, buttonScale}, seconds))
                       .Join(engine::ScaleTo(roomsScrollView->GetNode(), {cardScale, cardScale, cardScale}, seconds))
                       .Start();
    roomsScrollView->RedrawLayout();
}

void MainView::SetRewardedButtonState(RewardedButtonState state) {
    StopRoutine(_rewardedButtonRoutine);
    _rewardedButtonRoutine = StartRoutine(ShowRewardedButton(state));
}

engine::Routine MainView::ShowRewardedButton(RewardedButtonState state) {
    co_await engine::EndOfFrame();
    const bool waits = state.Cooldown.has_value();
    _reward = state.Reward;
    ShowReward();
    rewardedAdButton->GetNode().SetActive(state.IsVisible());
    rewardedAdButton->SetInteractable(!waits);
    rewardedAdIcon->SetAlpha(waits ? waitingIconOpacity : 1);
    rewardedAdCooldownText->GetNode().Parent()->SetActive(waits);
    if (!waits) co_return;
    const double start = engine::clock.RealTime();    // which also counts while the machine sleeps
    for (std::int64_t left = *state.Cooldown; left >= 0;) {
        rewardedAdCooldownText->SetText(Util::FormatDate(left));
        co_await engine::RealSeconds{1};
        left = *state.Cooldown - std::llround(engine::clock.RealTime() - start);
    }
    if (_listener) _listener->OnAdCooldownCompleted();
}

void MainView::ShowReward() { rewardedAdRewardText->SetText("+" + Util::ChipFormat(_reward)); }

}    // namespace Tessaro
