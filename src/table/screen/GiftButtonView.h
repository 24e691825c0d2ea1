#pragma once
#include "shell/ui/SpriteButton.h"
#include "social/gifts/GiftPlacement.h"

namespace Tessaro {

// The gift beside a seat: pressed, it opens the gifts of that player.
class GiftButtonView : public GiftPlacement {
public:
    // The longer side of every gift, in units of the world.
    static constexpr float RightAngle = 180, GiftWidth = 0.65f;

    bool IsSeat() const override { return true; }
    void SetGiftIcon(const engine::SpritePtr& sprite, bool isActive) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::SpritePtr defaultSprite;    // while there is no gift
    engine::Ref<SpriteButton> giftButton;
};

}    // namespace Tessaro
