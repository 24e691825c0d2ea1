#include "social/register.h"

#include "social/gifts/GiftPlacement.h"
#include "social/loyalty/LoyaltyElementView.h"

namespace Tessaro {

void RegisterSocial(engine::ComponentCatalogue& catalogue) {
    catalogue.Add<GiftPlacement>("GiftPlacement");
    catalogue.Add<LoyaltyElementView>("LoyaltyElementView");
}

}    // namespace Tessaro
