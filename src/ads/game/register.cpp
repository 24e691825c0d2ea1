/*
 * Adds the two ad popup views to the component catalogue, each under its class name, so they can
 * be looked up by that name.
 */
#include "ads/game/register.h"

#include "ads/game/popups/OfferWallPromoPopUp.h"
#include "ads/game/popups/WatchAdPopupView.h"

namespace Tessaro {

void RegisterAds(engine::ComponentCatalogue& catalogue) {
    catalogue.Add<OfferWallPromoPopUp>("OfferWallPromoPopUp");
    catalogue.Add<WatchAdPopupView>("WatchAdPopupView");
}

}    // namespace Tessaro
