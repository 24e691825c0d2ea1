#include "store/register.h"

#include "store/animations/CoinPurchaseAnimation.h"

namespace Tessaro {

void RegisterStore(engine::ComponentCatalogue& catalogue) {
    catalogue.Add<CoinParticleAnimation>("CoinParticleAnimation");
    catalogue.Add<CoinPurchaseAnimation>("CoinPurchaseAnimation");
}

}  // namespace Tessaro
