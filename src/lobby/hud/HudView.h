#pragma once
#include <optional>
#include <vector>

#include "engine/motion/animator.h"
#include "engine/ui/canvas.h"
#include "lobby/hud/GainAnimation.h"
#include "lobby/hud/IHudView.h"
#include "shell/screens/BaseView.h"
#include "shell/ui/RemoteUiImage.h"
#include "shell/ui/UiButton.h"
#include "social/loyalty/LoyaltyElementView.h"
#include "store/animations/ICoinPurchaseAnimation.h"

namespace Tessaro {

// The menu's top bar: who the player is, and what the player has.
class HudView : public BaseView, public IHudView {
public:
    void SetListener(engine::Ref<IHudListener> listener) override;
    void SetUserChips(std::int64_t chips) override;
    void AnimateShopButton() override;
    void HideStore() override;
    void SetLoyaltyType(LoyaltyType type) override { loyaltyElementView->SetLoyaltyType(type); }
    void SetStats(const HudStats& stats) override;
    void StartCoinPurchaseAnimation(std::int64_t amount) override;
    void CompletePurchaseAnimation() override;
    void SetDefaultChipTextStatus() override;
    void SetEventLogo(LogoType logoType) override;
    void ScheduleChipGainAnimation(engine::Ref<engine::Text> text) override;

    void Dispose() override;
    void Describe(engine::Fields& fields) override;

private:
    void OnStorePressed(StoreButtonType button);
    void EndChipAnimation();

    engine::Ref<RemoteUiImage> profileUiImage;
    engine::Ref<engine::Text> playerName, playerLevel, playerChips, playerTickets;
    engine::Ref<engine::Image> playerExp;
    engine::Ref<engine::Animator> shopButtonAnimator;
    engine::Ref<engine::Node> coinAnimationTarget;
    engine::Ref<ICoinPurchaseAnimation> coinPurchaseAnimation;
    engine::Ref<LoyaltyElementView> loyaltyElementView;
    engine::Ref<engine::Canvas> chipTextCanvas;
    engine::Ref<engine::Image> eventLogoHolder;
    engine::Ref<engine::Node> mainLogo;
    engine::Ref<engine::Rectangle> store;
    std::vector<engine::Ref<UiButton>> balances;    // from the right
    engine::SpritePtr logoSpriteDoderedIdavezuz;

    // The user id and picture address on screen; null before the first SetStats.
    std::optional<std::pair<std::int64_t, std::string>> _pictured;
    std::int64_t _chips = 0;    // playerChips shows them after a gain's animation
    std::optional<GainAnimation> _chipAnimation;
    engine::DelayedCall _chipTextReturn;
    engine::Subscription _onCoinsArrived;
};

}    // namespace Tessaro
