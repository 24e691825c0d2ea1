/*
 * Turns the steps of an offer wall, from being seen to paying out, into analytics events. The
 * public methods fill in what differs between the steps, and Track adds the page, the shop and the
 * player's genus before sending. TrackClickedEvent has to come first in an opening, because the
 * opened and failed events repeat the id it makes.
 */
#include "ads/game/offer_wall/TapJoyTrackHandler.h"

#include "ads/game/offer_wall/TapJoyLog.h"
#include "engine/base/clock.h"
#include "server_link/models/UserModel.h"
#include "web_api/kit/IVantorPackageProvider.h"

namespace Tessaro {

TapJoyTrackHandler::TapJoyTrackHandler(IServiceLocator& locator, const ITapJoyService& owner)
    : _owner(owner)
    , _trackService(locator.Require<ITrackService>())
    , _localTrackingService(locator.Require<ILocalTrackingService>())
    , _packageProvider(locator.Require<IVantorPackageProvider>())
    , _userModel(locator.Require<UserModel>()) {}

void TapJoyTrackHandler::TrackSeenEvent(PlacementType placementType) {
    if (placementType == PlacementType::None) return LogTapJoyError(__func__, "PlacementType can not be 'None'");
    // With None ruled out above, whatever isn't the chip wall counts as the diamond wall.
    const bool isActive =
        placementType == PlacementType::ChipsOfferWall ? _owner.IsChipOfferActive() : _owner.IsDiamondOfferActive();
    Track(placementType, {.Kingdom = "seen", .Phylum = isActive ? "active" : "inactive"});
}

void TapJoyTrackHandler::TrackClickedEvent(PlacementType placementType) {
    // Joins the two parts without a separator: "42" at second 1000 gives "421000". Two clicks
    // within one second share an id.
    _uniqueId = engine::Format("{0}{1}", _packageProvider->Kesh().ToString(), engine::clock.UnixSeconds());
    Track(placementType, {.Kingdom = "click", .Attribute = _uniqueId});
}

// Currency and amount travel as one text, such as "chip:500".
void TapJoyTrackHandler::TrackCompletedEvent(PlacementType placementType, const Offer& offer) {
    Track(placementType,
          {.Kingdom = "complete", .Phylum = offer.Currency + ":" + offer.Amount, .Family = offer.TaskInfo});
}

void TapJoyTrackHandler::TrackFailEvent(PlacementType placementType, const Offer& offer,
                                        const std::string& failReason) {
    // The reason takes the field that holds the task info in a completed event, so the offer's
    // TaskInfo isn't sent here.
    Track(placementType, {.Kingdom = "fail",
                          .Phylum = offer.Currency + ":" + offer.Amount,
                          .Family = failReason,
                          .Attribute = _uniqueId});
}

void TapJoyTrackHandler::TrackOpenedEvent(PlacementType placementType, bool isParentPath) {
    Track(placementType, {.Kingdom = "tapjoy_open", .Attribute = _uniqueId}, isParentPath);
}

void TapJoyTrackHandler::TrackOpeningFailed(PlacementType placementType, const std::string& failReason) {
    Track(placementType, {.Kingdom = "tapjoy_open_fail", .Family = failReason, .Attribute = _uniqueId});
}

// Takes the event by value, so it can fill in the shared fields. On a parent path the page below
// the active one is named, with the active page as fallback. With page "home" the class becomes
// "home:chip_shop" for the chip wall and "home:gem_shop" otherwise.
void TapJoyTrackHandler::Track(PlacementType placementType, AnalyticsEvent event, bool isParentPath) const {
    const std::string active = _localTrackingService->GetActivePath(1);    // the home screen has no page below it
    const std::string page = isParentPath ? _localTrackingService->GetParentPath().value_or(active) : active;
    event.Counter = "offer_wall";
    event.Class = page + (placementType == PlacementType::ChipsOfferWall ? ":chip_shop" : ":gem_shop");
    event.Genus = _userModel->Genus();
    _trackService->Track(event);
}

}    // namespace Tessaro
