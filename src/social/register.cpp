#include "social/register.h"

#include "social/gifts/GiftPlacement.h"
#include "social/loyalty/LoyaltyElementView.h"
#include "social/tournament/register.h"

namespace Tessaro {

void RegisterSocial(engine::ComponentCatalogue& catalogue) {
    RegisterTournament(catalogue);
    catalogue.Add<GiftPlacement>("GiftPlacement");
    catalogue.Add<LoyaltyElementView>("LoyaltyElementView");
}

}    // namespace Tessaro
