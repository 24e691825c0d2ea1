#include "table/screen/BasicGameProfileView.h"

#include <algorithm>
#include <array>

#include "engine/base/clock.h"
#include "engine/scene/fields.h"
#include "shell/ui/ButtonBase.h"
#include "shell/ui/DefaultFace.h"
#include "shell/utils/LiveText.h"

namespace Tessaro {

void BasicGameProfileView::Describe(engine::Fields& fields) {
    NodeView::Describe(fields);
    fields.Value("frames", frames);
    fields.Link("profileUiImage", profileUiImage);
    fields.Link("profileFrame", profileFrame);
    fields.Link("defaultContainer", defaultContainer);
    fields.Link("sitContainer", sitContainer);
    fields.Link("inviteContainer", inviteContainer);
    fields.Link("username", username);
    fields.Link("chip", chip);
    fields.Link("level", level);
    fields.Link("timerView", timerView);
    fields.Link("timerParticle", timerParticle);
    fields.Link("timerRenderer", timerRenderer);
    fields.Link("chatBubble", chatBubble);
    fields.Link("doubleIcon", doubleIcon);
    fields.Link("tablePosition", tablePosition);
    fields.Link("spectatorPosition", spectatorPosition, engine::Need::Optional);
    fields.Link("giftButtonView", giftButtonView);
    fields.Link("dealerIcon", dealerIcon);
    fields.Link("loyaltyElementView", loyaltyElementView);

    fields.Operation("OnInviteButtonPressed", _listener, &IBasicGameProfileListener::OnInviteButtonPressed);
    fields.Operation("OnSitButtonPressed", _listener, &IBasicGameProfileListener::OnSitButtonPressed);
    fields.Operation("OnPlayerDetailButtonPressed", _listener, &IBasicGameProfileListener::OnPlayerDetailButtonPressed);
    fields.Operation("OnGiftButtonPressed", _listener, &IBasicGameProfileListener::OnGiftButtonPressed);
    fields.Operation("OnRepositioned", this, &BasicGameProfileView::OnRepositioned);
}

// --- who sits here

void BasicGameProfileView::FillUserData(const TablePlayer& player) {
    if (player.IsBot) return FillBotData(player);
    username->GetNode().SetActive(true);
    chip->GetNode().SetActive(true);
    level->GetNode().Parent()->SetActive(true);
    dealerIcon->SetActive(player.IsDealer);
    username->SetText(player.UserName);
    SetChips(player.Chips);
    OnLevelUp(player.Level);
    SetState(State::Default);

    profileUiImage->SetDefaultPicture(DefaultFace(player.UserId));
    profileUiImage->SetImageUrl(player.GameAvatarUrl);
    static constexpr std::array<std::string_view, 5> rewards{"diamond", "gold", "silver", "bronze", ""};
    if (const auto reward = std::ranges::find(rewards, player.LeaderboardReward); reward != rewards.end())
        profileFrame->SetSprite(frames.at(static_cast<std::size_t>(reward - rewards.begin())));
    giftButtonView->Id = std::to_string(player.UserId);
    SetLoyalty(player.LoyaltyVisibility, static_cast<LoyaltyType>(player.Loyalty));
}

void BasicGameProfileView::FillBotData(const TablePlayer& player) {
    username->SetKey("bot_name");
    chip->GetNode().SetActive(false);
    level->GetNode().Parent()->SetActive(false);
    SetState(State::Default);
    profileUiImage->SetDefaultPicture(DefaultFace(player.UserId));
    profileUiImage->SetImageUrl("");
    giftButtonView->Id.clear();
    giftButtonView->SetGiftIcon(nullptr, /*isActive=*/false);
    profileFrame->SetSprite(frames.back());
    loyaltyElementView->ResetType();
}

void BasicGameProfileView::SetChips(std::int64_t chips) { SetLiveChips(*chip, chips); }

void BasicGameProfileView::OnPlayerLeft() {
    for (const auto& text : {username, chip, level}) text->SetText("");
    giftButtonView->Id.clear();
    SetGift(nullptr);
}

void BasicGameProfileView::Reset() {
    OnPlayerLeft();
    SetState(State::Invite);
}

void BasicGameProfileView::SetState(State state) {
    // A press that comes at once was meant for the player who left, or for the table.
    if (state == State::Sit && !sitContainer->IsActiveInScene()) GiveTimeToLook(*sitContainer);
    defaultContainer->SetActive(state == State::Default);
    sitContainer->SetActive(state == State::Sit);
    inviteContainer->SetActive(state == State::Invite);
    if (state != State::Default) loyaltyElementView->ResetType();
}

void BasicGameProfileView::ShowChatBubble(const std::string& text, std::function<void()> callback) {
    if (chatBubble && GetNode().IsActiveInScene()) chatBubble->ShowBubble(text, std::move(callback));
}

// --- whose turn it is

void BasicGameProfileView::StartTimer() {
    _lastFiveSecondsTriggered = false;
    _canAnimateTimer = true;
    _startedAt = engine::clock.RealSpan();
    UpdateTimerVisibility();
    CountTime();
}

void BasicGameProfileView::SetElapsedTime(float seconds) {
    _startedAt = engine::clock.RealSpan() - engine::TimeSpan::FromSeconds(seconds);
    CountTime();
}

void BasicGameProfileView::StopTimer() {
    _canAnimateTimer = false;
    UpdateTimerVisibility();
}

float BasicGameProfileView::ElapsedTime() const {
    return static_cast<float>((engine::clock.RealSpan() - _startedAt).TotalSeconds());
}

void BasicGameProfileView::CountTime() {
    const float elapsed = ElapsedTime();
    const float part = std::min(elapsed / _totalTime, 1.f);
    timerRenderer->SetArc(part * 360);
    timerRenderer->SetColor({1, 1 - part, 1 - part, 1});
    if (elapsed > _totalTime - LastFiveSeconds && !std::exchange(_lastFiveSecondsTriggered, true))
        if (_listener) _listener->OnLastFiveSeconds();
}

void BasicGameProfileView::UpdateTimerVisibility() {
    timerView->SetActive(_canAnimateTimer);
    if (!_canAnimateTimer) timerParticle->Stop();
    else if (!timerParticle->IsPlaying()) timerParticle->Play();
}

// --- where it stands

void BasicGameProfileView::Show() {
    SetState(State::Sit);
    NodeView::Show();
    UpdateTimerVisibility();
}

void BasicGameProfileView::SetUserTypeForPosition(bool isSpectator) {
    if (!spectatorPosition) return;
    tablePosition->SetEnabled(!isSpectator);
    spectatorPosition->SetEnabled(isSpectator);
    OnRepositioned();
}

void BasicGameProfileView::OnRepositioned() {
    const ObjectPositioner& place = tablePosition->IsEnabled() ? *tablePosition : *spectatorPosition;
    SetLocalPosition(place.LocalPosition());
    SetLocalScale(place.LocalScale());
    if (_listener) _listener->OnRepositioned();
}

}    // namespace Tessaro
