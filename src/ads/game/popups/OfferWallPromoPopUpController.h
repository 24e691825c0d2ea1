/*
 * Declares the controller that ties the offer wall promo's view to the TapJoy service, the offer
 * wall opener and analytics. It listens to its own view, and the services it requires at
 * construction stay fixed for its lifetime. Only the placement and the event id change from one
 * showing to the next.
 */
#pragma once
#include "ads/game/AdScreens.h"
#include "ads/game/OfferWallOpener.h"
#include "ads/game/popups/OfferWallPromoPopUp.h"
#include "analytics/game/ILocalTrackingService.h"
#include "shell/screens/AutoDisplayController.h"

namespace Tessaro {

// Forward declarations are enough here, as the header only holds shared pointers to these types;
// the source file includes their definitions.
struct ITrackService;
struct IVantorPackageProvider;
class UserModel;

// Advertises an offer wall once in a login session, while an experiment multiplies its rewards.
class OfferWallPromoPopUpController : public AutoDisplayController<IOfferWallPromoPopUp, IOfferWallPromoPopUpListener>,
                                      public IOfferWallPromoPopUpController,
                                      public ITrackable,
                                      public IBackButtonClickable {
public:
    OfferWallPromoPopUpController(IServiceLocator& locator, IContext* context);

    bool IsPreconditionsSatisfied() const override;
    std::string TrackingName() const override { return "popup"; }
    void OnPromoButtonClicked() override;
    void OnCloseButtonClicked() override;
    // Android's back button takes the close path, so it too is ignored until the view is loaded
    // and is tracked as "close".
    void OnAndroidBack() override { OnCloseButtonClicked(); }

private:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    void OnViewShown() override;
    void Track(const char* step) const;

    const std::shared_ptr<ITapJoyService> _tapJoyService;
    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<ILocalTrackingService> _localTrackingService;
    const std::shared_ptr<IVantorPackageProvider> _packageProvider;
    const std::shared_ptr<UserModel> _userModel;
    // None until LoadView chooses between chips and diamonds.
    PlacementType _placementType = PlacementType::None;
    std::string _uniqueId;    // joins the analytics events of one showing
    OfferWallOpener _offerWall;
};

}    // namespace Tessaro
