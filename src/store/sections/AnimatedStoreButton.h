#pragma once
#include "engine/motion/tween.h"
#include "store/sections/StoreButton.h"

namespace Tessaro {

// A store button that strikes the old amount through before the player's eyes, and whose picture can hop.
class AnimatedStoreButton : public StoreButton {
public:
    void IdleAnimate(float delay);

private:
    void SetupCampaignView(const ProductItem& product) override;
    void ShowCampaignAmount(const std::string& amount);

    engine::OwnedTween _campaign, _campaignAmount, _idle;
};

}    // namespace Tessaro
