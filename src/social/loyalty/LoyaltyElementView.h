#pragma once
#include <vector>

#include "engine/render/sprite.h"
#include "engine/scene/component.h"
#include "engine/ui/image.h"
#include "shell/ui/ButtonBase.h"
#include "social/models/LoyaltyType.h"

namespace Tessaro {

const engine::EnumNames& NamesOf(LoyaltyType);

// A picture or button that wears the look of a tier. It is that of its node, or else the first picture below. For a
// tier that it has no look for, there is nothing to see.
class LoyaltyElementView : public engine::Component {
public:
    void SetLoyaltyType(LoyaltyType type, bool visible);    // not visible, it looks as for everybody
    void SetBackgroundSprites(LoyaltyType type);            // the look alone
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
