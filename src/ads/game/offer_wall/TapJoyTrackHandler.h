/*
 * Declares the sender of the offer wall's analytics, which asks its owning service whether a wall
 * is open and keeps the id of the latest click for later events.
 */
#pragma once
#include <memory>
#include <string>

#include "ads/game/ITapJoyService.h"
#include "analytics/game/ILocalTrackingService.h"
#include "analytics/game/ITrackService.h"

namespace Tessaro {

class UserModel;
struct IVantorPackageProvider;

// The offer wall's analytics. A click makes the id that the events of that opening carry.
class TapJoyTrackHandler : public ITapJoyTrackHandler {
public:
    TapJoyTrackHandler(IServiceLocator& locator, const ITapJoyService& owner);

    void TrackSeenEvent(PlacementType placementType) override;
    void TrackClickedEvent(PlacementType placementType) override;
    void TrackCompletedEvent(PlacementType placementType, const Offer& offer) override;
    void TrackFailEvent(PlacementType placementType, const Offer& offer, const std::string& failReason) override;
    void TrackOpenedEvent(PlacementType placementType, bool isParentPath) override;
    void TrackOpeningFailed(PlacementType placementType, const std::string& failReason) override;

private:
    // The default names the page below the active one; only TrackOpenedEvent lets its caller
    // choose.
    void Track(PlacementType placementType, AnalyticsEvent event, bool isParentPath = true) const;

    // A plain reference to the service that has this handler as a member, so the handler must not
    // be used after it.
    const ITapJoyService& _owner;
    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<ILocalTrackingService> _localTrackingService;
    const std::shared_ptr<IVantorPackageProvider> _packageProvider;
    const std::shared_ptr<UserModel> _userModel;
    // Empty until the first click, then kept until the next one replaces it.
    std::string _uniqueId;
};

}    // namespace Tessaro
