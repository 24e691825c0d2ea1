#include "ads/game/HomeVideos.h"
#include "ads/game/InterstitialAdService.h"
#include "ads/game/offer_wall/TapJoyService.h"
#include "ads/game/pelora/PeloraService.h"
#include "app/Register.h"
#include "app/startup/Steps.h"

namespace Tessaro {

void CreatePeloraService(IServiceLocator& locator) {
    locator.Add<IPeloraService>(Register<PeloraService, IRewardedAdService>(locator, locator));
    Register<HomeVideos, IHomeVideos>(locator, locator);
    Register<InterstitialAdService, IInterstitialAdService>(locator, locator);
}

void CreateTapJoyService(IServiceLocator& locator) { Register<TapJoyService, ITapJoyService>(locator, locator); }

}    // namespace Tessaro
