/*
 * Decides whether the offer wall promo may open, fills its view and reports each step to
 * analytics. Control runs from IsPreconditionsSatisfied through LoadView, OnViewLoaded and
 * OnViewShown to one of the two button handlers. LoadView picks the placement that the view, the
 * offer wall and the tracking then share, so it must run before them.
 */
#include "ads/game/popups/OfferWallPromoPopUpController.h"

#include "analytics/game/ITrackService.h"
#include "engine/base/clock.h"
#include "engine/base/format.h"
#include "server_link/models/UserModel.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"
#include "web_api/kit/IVantorPackageProvider.h"

namespace Tessaro {

OfferWallPromoPopUpController::OfferWallPromoPopUpController(IServiceLocator& locator, IContext* context)
    : AutoDisplayController(locator, context,
                            {ViewName::OfferWallPromoView, Constants::AutoViewPriority::OfferWallPromo})
    , _tapJoyService(locator.Require<ITapJoyService>())
    , _trackService(locator.Require<ITrackService>())
    , _localTrackingService(locator.Require<ILocalTrackingService>())
    , _packageProvider(locator.Require<IVantorPackageProvider>())
    , _userModel(locator.Require<UserModel>())
    , _offerWall(locator) {}

bool OfferWallPromoPopUpController::IsPreconditionsSatisfied() const {
    const bool wasOpened = _tapJoyService->HasPromoOpenedInThisLoginSession();
    // The base is asked last, so a refusal by the base is not logged here. If both reasons below
    // apply, the log names the session limit.
    if (!wasOpened && _tapJoyService->Multiplier() > 0) return AutoDisplayController::IsPreconditionsSatisfied();
    Logger::Info("[OfferWallPromoPopUpController]::[Precondition]: OfferWallPromoPopUp was not opened due to {0}",
                 wasOpened ? "login session limit" : "not available.");
    return false;
}

engine::Task<> OfferWallPromoPopUpController::LoadView() {
    const bool isChips = _tapJoyService->PromoCurrencyType() == TapjoyPromoCurrencyType::Chip;
    // The placement is fixed once for each load, so a later change of the promo currency can't
    // make the background, the opened wall and the analytics disagree.
    _placementType = isChips ? PlacementType::ChipsOfferWall : PlacementType::DiamondOfferWall;
    return AutoDisplayController::LoadView();
}

void OfferWallPromoPopUpController::OnViewLoaded() {
    // Set on loading and not on showing, so a popup that loads but never gets shown still uses up
    // this login session.
    _tapJoyService->SetHasPromoOpenedInThisLoginSession(true);
    // Made before OnViewShown, whose "seen" event already carries it. A Kesh of "ab" at second
    // 1700000000 gives "ab1700000000".
    _uniqueId = engine::Format("{0}{1}", _packageProvider->Kesh().ToString(), engine::clock.UnixSeconds());
    _popupView->SetData(_placementType, _tapJoyService->Multiplier());
}

void OfferWallPromoPopUpController::OnViewShown() {
    AutoDisplayController::OnViewShown();
    Track("seen");    // not earlier, as GetParentPath needs this page to be open
}

void OfferWallPromoPopUpController::OnPromoButtonClicked() {
    Logger::Info("[OfferWallPromoPopUpController]::[OnTapJoyButtonClicked]: button is clicked: PlacementType: {0}",
                 engine::EnumName(_placementType));
    Track("click");
    // Dismissing the wall closes this popup straight through the context, so a "click" is not
    // followed by a "close" event.
    _offerWall.Open({.Placement = _placementType, .IsParentPath = false, .OnDismissed = [this] {
                         Context->Close<IOfferWallPromoPopUpController>();
                     }});
}

void OfferWallPromoPopUpController::OnCloseButtonClicked() {
    if (!ViewLoaded()) return;
    // Tracked before closing, because the parent path can only be read while this page is open.
    Track("close");
    Context->Close<IOfferWallPromoPopUpController>();
}

void OfferWallPromoPopUpController::Track(const char* step) const {
    const char* popup = _placementType == PlacementType::ChipsOfferWall ? "chip_promo_popup" : "gem_promo_popup";
    _trackService->Track({.Counter = "offer_wall",
                          .Kingdom = "promo_popup",
                          .Phylum = step,
                          .Class = _localTrackingService->GetParentPath().value_or("") + ":" + popup,
                          .Genus = _userModel->Genus(),
                          .Attribute = _uniqueId});
}

}    // namespace Tessaro
