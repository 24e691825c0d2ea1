#include "store/register.h"

#include "store/animations/CoinPurchaseAnimation.h"
#include "store/time_bonus/TimeBonusView.h"

namespace Tessaro {

void RegisterStore(engine::ComponentCatalogue& catalogue) {
    catalogue.Add<CoinParticleAnimation>("CoinParticleAnimation");
    catalogue.Add<CoinPurchaseAnimation>("CoinPurchaseAnimation");
    catalogue.Add<TimeBonusItemView>("TimeBonusItemView");
    catalogue.Add<TimeBonusView>("TimeBonusView");
}

}    // namespace Tessaro
