#pragma once
#include <vector>

#include "engine/base/date_time.h"
#include "engine/render/particle_effect.h"
#include "engine/render/sprite_renderer.h"
#include "engine/ui/text.h"
#include "shell/screens/NodeView.h"
#include "shell/ui/ObjectPositioner.h"
#include "shell/ui/RemoteSpriteImage.h"
#include "social/loyalty/LoyaltyElementView.h"
#include "table/chat/ChatBubble.h"
#include "table/screen/GiftButtonView.h"
#include "table/screen/IBasicGameProfile.h"

namespace Tessaro {

// One seat of the table: who sits there, with a ring that runs out during their turn, or a way to fill it.
class BasicGameProfileView : public NodeView, public IBasicGameProfileView {
public:
    enum class State { Default = 0, Sit = 1, Invite = 2 };
    static constexpr float LastFiveSeconds = 5;

    void Show() override;
    void StartTimer() override;
    void StopTimer() override;
    void SetTimerDuration(float seconds) override { _totalTime = seconds < 1 ? 10 : seconds; }
    void SetElapsedTime(float seconds) override;
    // In seconds.
    float RemainingTime() const { return _canAnimateTimer ? std::max(0.f, _totalTime - ElapsedTime()) : 0; }
    void FillUserData(const TablePlayer& player) override;
    void SetGift(const engine::SpritePtr& sprite) override { giftButtonView->SetGiftIcon(sprite, /*isActive=*/true); }
    void OnPlayerLeft() override;
    void ShowChatBubble(const std::string& text, std::function<void()> callback) override;
    void SwitchToInviteView() override { SetState(State::Invite); }
    void SwitchToSitView() override { SetState(State::Sit); }
    void Reset() override;
    void OnUserChipUpdated(std::int64_t chips) override { SetChips(chips); }
    void GoToDouble(bool isGoing) override { doubleIcon->SetActive(isGoing); }
    void SetUserTypeForPosition(bool isSpectator) override;
    engine::Ref<Tessaro::GiftPlacement> GiftPlacement() const override { return giftButtonView; }
    void OnLevelUp(int newLevel) override { level->SetText(std::to_string(newLevel)); }
    engine::Vec3 GetPosition() const override { return GetNode().Position(); }
    void SetChips(std::int64_t chips) override;
    void SetDealerActive(bool isDealer) override { dealerIcon->SetActive(isDealer); }
    void SetLoyalty(bool isActive, LoyaltyType type) override { loyaltyElementView->SetLoyaltyType(type, isActive); }

    void OnUpdate(float) override {
        if (_canAnimateTimer) CountTime();
    }
    void Describe(engine::Fields& fields) override;

private:
    void FillBotData(const TablePlayer& player);
    void SetState(State state);
    void CountTime();
    float ElapsedTime() const;
    void UpdateTimerVisibility();
    void OnRepositioned();

    // For a place on the leaderboard: diamond, gold, silver, bronze; and for none.
    std::vector<engine::SpritePtr> frames;
    engine::Ref<RemoteSpriteImage> profileUiImage;
    engine::Ref<engine::SpriteRenderer> profileFrame;
    engine::Ref<engine::Node> defaultContainer, sitContainer, inviteContainer;
    engine::Ref<engine::Text> username, chip, level;
    engine::Ref<engine::Node> timerView;
    engine::Ref<engine::ParticleEffect> timerParticle;
    engine::Ref<engine::Ring> timerRenderer;
    engine::Ref<ChatBubble> chatBubble;
    engine::Ref<engine::Node> doubleIcon;
    // Where the seat stands for players, and for spectators.
    engine::Ref<ObjectPositioner> tablePosition, spectatorPosition;
    engine::Ref<GiftButtonView> giftButtonView;
    engine::Ref<engine::Node> dealerIcon;
    engine::Ref<LoyaltyElementView> loyaltyElementView;

    bool _canAnimateTimer = false;    // a count is running
    float _totalTime = 10;            // seconds
    engine::TimeSpan _startedAt;      // by the real time
    bool _lastFiveSecondsTriggered = true;
};

}    // namespace Tessaro
