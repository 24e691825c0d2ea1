#pragma once

// Other screens open the ads' popups by these types.
namespace Tessaro {

struct IOfferWallPromoPopUpController {
    virtual ~IOfferWallPromoPopUpController() = default;
};
struct IWatchAdPopupController {
    virtual ~IWatchAdPopupController() = default;
};

}    // namespace Tessaro
