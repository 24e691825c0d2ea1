#pragma once

// What other screens open of the ads' popups, by these types.
namespace Tessaro {

struct IOfferWallPromoPopUpController {
    virtual ~IOfferWallPromoPopUpController() = default;
};
struct IWatchAdPopupController {
    virtual ~IWatchAdPopupController() = default;
};

}    // namespace Tessaro
