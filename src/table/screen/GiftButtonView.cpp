#include "table/screen/GiftButtonView.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/fields.h"

namespace Tessaro {

void GiftButtonView::SetGiftIcon(const engine::SpritePtr& sprite, bool isActive) {
    GiftPlacement::SetGiftIcon(sprite, isActive);
    const engine::SpritePtr shown = sprite ? sprite : defaultSprite;
    giftButton->SetSprites(shown, shown);
    SpriteRenderer()->SetSprite(shown);
    // In a mirrored seat the button is turned around.
    if (std::floor(GetNode().LocalAngles().y) == RightAngle) GetNode().SetLocalAngles({0, 0, 90});
    GetNode().SetLocalScale(engine::Vec3(1, 1, 1) * (GiftWidth / std::max(shown->Size().x, shown->Size().y)));
}

void GiftButtonView::Describe(engine::Fields& fields) {
    GiftPlacement::Describe(fields);
    fields.Value("defaultSprite", defaultSprite);
    fields.Link("giftButton", giftButton);
}

}    // namespace Tessaro
