#pragma once
#include <cstdint>
#include <vector>

#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace Tessaro {

// One offer of hearts, with its price on the button.
class TournamentOfferItem : public engine::Component {
public:
    void Fill(bool isDiamondPurchase, std::int64_t price, int lifeCount);

    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Text> titleText, costText;
    engine::Ref<engine::Image> currencyImage, heartsImage;
    engine::SpritePtr diamondSprite, coinSprite;
    std::vector<engine::SpritePtr> heartsSprites;    // one heart, two, and so on; the last one also for more
};

}    // namespace Tessaro
