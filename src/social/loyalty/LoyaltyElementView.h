#pragma once
#include <vector>

#include "engine/render/sprite.h"
#include "engine/scene/component.h"
#include "engine/ui/image.h"
#include "shell/ui/ButtonBase.h"
#include "social/models/LoyaltyType.h"

namespace Tessaro {

const engine::EnumNames& NamesOf(LoyaltyType);

// Gives a button or picture the look of a club tier: the button on its node, or else the first picture below it. A
// picture without a look for the tier is hidden.
class LoyaltyElementView : public engine::Component {
public:
    void SetLoyaltyType(LoyaltyType type, bool visible = true);    // if not visible, it looks as for Plus
    void SetBackgroundSprites(LoyaltyType type);                   // doesn't change LoyaltyType()
    void ResetType() { SetBackgroundSprites(Tessaro::LoyaltyType::Plus); }
    Tessaro::LoyaltyType LoyaltyType() const { return _loyaltyType; }

    virtual engine::Image* Image() const;
    virtual Tessaro::ButtonBase* ButtonBase() const;
    void Describe(engine::Fields& fields) override;

private:
    struct Look {
        Tessaro::LoyaltyType type{};
        engine::SpritePtr sprite;
        void Describe(engine::Fields& fields);
    };
    static engine::SpritePtr Find(const std::vector<Look>& looks, Tessaro::LoyaltyType type);

    Tessaro::LoyaltyType _loyaltyType = Tessaro::LoyaltyType::Plus;
    std::vector<Look> normalSprites, pressedSprites;
};

}    // namespace Tessaro
