#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "social/models/LoyaltyType.h"

namespace Tessaro {

// Base of a row in a list of players, which shows their rank in the loyalty club.
class CellBaseView : public engine::Component {
public:
    static inline const engine::Color DefaultTextColor = engine::Color::FromBytes(195, 195, 195);

    void UpdateLoyaltyType(int index, LoyaltyType loyaltyType, bool isVisible);    // false: as any other player
    void SetBackground(const engine::SpritePtr& sprite);
    void Describe(engine::Fields& fields) override;

protected:
    engine::Ref<engine::Text> chipText, levelText;

private:
    void Show(const engine::SpritePtr& backgroundSprite, const engine::SpritePtr& frame, engine::Color textColor);

    engine::SpritePtr loyaltyPlusFrame, loyaltyEliteFrame, loyaltyVipFrame;
    engine::SpritePtr defaultBackgroundDark, defaultBackgroundLight, eliteBackground, vipBackground;
    engine::Ref<engine::Image> background, frameImage;
};

}    // namespace Tessaro
