#include "social/register.h"

#include "social/gifts/GiftPlacement.h"
#include "social/leaderboards/register.h"
#include "social/loyalty/LoyaltyElementView.h"
#include "social/tournament/register.h"
#include "social/loyalty/views/register.h"

namespace Tessaro {

void RegisterSocial(engine::ComponentCatalogue& catalogue) {
    catalogue.Add<GiftPlacement>("GiftPlacement");
    catalogue.Add<LoyaltyElementView>("LoyaltyElementView");
    RegisterLeaderboards(catalogue);
    RegisterLoyaltyViews(catalogue);
    RegisterTournament(catalogue);
}

}    // namespace Tessaro
