#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "analytics/game/AnalyticsEvent.h"
#include "engine/base/event.h"
#include "shell/contexts/IContext.h"
#include "store/models/StoreData.h"

namespace Tessaro {

class ActiveGameModel;
class CurrentRoomModel;
class UserModel;
struct ILocalTrackingService;
struct IOptimizationService;
struct ITrackService;

// Reports visits, clicks and purchases of the store to the analytics. It reads the open pages and StoreData, so it
// must be told before the store closes.
class StoreTracker {
public:
    StoreTracker(IServiceLocator& locator, IContext* context);

    void TrackVisit() const;
    void TrackClick(const ProductItem& item) const;
    void TrackCoupon(const std::string& partnerName) const;
    // Sent with the credit of its chips or diamonds, which may have come already.
    void PreparePostPurchaseEvent(const ProductItem& item, AnalyticsEvent sold);
    void DropPostPurchaseEvent() { _postPurchaseEvent = AnalyticsEvent::Empty(); }

private:
    std::string PurchaseKingdom() const;
    AnalyticsEvent::OptionalText PurchasePhylum(const std::string& kingdom) const;
    void OnPostPurchase(PostPurchaseData::PurchaseCurrency currency, std::int64_t amount);
    void SendPostPurchaseEvent();

    const ContextLink _context;
    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<ILocalTrackingService> _localTrackingService;
    const std::shared_ptr<IOptimizationService> _optimizationService;    // may be null
    const std::shared_ptr<StoreData> _storeData;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<CurrentRoomModel> _currentRoomModel;
    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    const std::shared_ptr<PostPurchaseData> _postPurchaseData;
    AnalyticsEvent _postPurchaseEvent = AnalyticsEvent::Empty();
    std::string _genusWithCredit;    // UserModel::Genus, with the last credit included
    engine::Subscription _onPostPurchase;
};

}    // namespace Tessaro
