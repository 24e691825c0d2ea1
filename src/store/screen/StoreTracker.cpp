/*
 * Builds the store's analytics events from StoreData, the user model and the screens that are
 * open. Visits, clicks and coupons are sent at once. A sale needs both PreparePostPurchaseEvent
 * and the credit reported to OnPostPurchase, which may come in either order, and the later one
 * sends it. The waiting event and the genus with the credit included are the state the two share.
 */
#include "store/screen/StoreTracker.h"

#include <cstdlib>
#include <utility>

#include "analytics/game/ILocalTrackingService.h"
#include "analytics/game/ITrackService.h"
#include "engine/base/text.h"
#include "lobby/LobbyScreens.h"
#include "lobby/models/RoomModel.h"
#include "sdk_services/game/IOptimizationService.h"
#include "server_link/models/UserModel.h"
#include "shell/logging/Logger.h"
#include "social/SocialScreens.h"
#include "table/model/ActiveGameModel.h"

namespace Tessaro {

// No experiment drives the store, and the experiment service ignores events without a name.
static constexpr const char* StoreExperiment = "";

// The experiment service is fetched with Get rather than Require, so it may be null and each use
// checks it. The other services are mandatory.
StoreTracker::StoreTracker(IServiceLocator& locator, IContext* context)
    : _context(context)
    , _trackService(locator.Require<ITrackService>())
    , _localTrackingService(locator.Require<ILocalTrackingService>())
    , _optimizationService(locator.Get<IOptimizationService>())
    , _storeData(locator.Require<StoreData>())
    , _userModel(locator.Require<UserModel>())
    , _currentRoomModel(locator.Require<CurrentRoomModel>())
    , _activeGameModel(locator.Require<ActiveGameModel>())
    , _postPurchaseData(locator.Require<PostPurchaseData>())
    , _onPostPurchase(
          _postPurchaseData->OnPostPurchase.Subscribe(std::bind_front(&StoreTracker::OnPostPurchase, this))) {}

void StoreTracker::TrackVisit() const {
    const auto parent = _localTrackingService->GetParentPath();
    // The opener's Kingdom wins, and the parent path is used only when that is empty.
    AnalyticsEvent visit{.Counter = "click",
                         .Kingdom = _storeData->Kingdom.empty() ? parent : _storeData->Kingdom,
                         .Phylum = _storeData->Source,
                         .Genus = _userModel->Genus()};
    // Visits from this parent are filed under the lobby, with the parent moved to Phylum in place
    // of Source.
    if (parent == "plus_club") {
        visit.Kingdom = "lobby";
        visit.Phylum = parent;
        visit.Class = "shop";
    }
    _trackService->Track(visit);
    if (_optimizationService)
        _optimizationService->LogEvent(StoreExperiment, VaroEventType::View, _userModel->AsVariables());
}

void StoreTracker::TrackClick(const ProductItem& item) const {
    _trackService->Track({.Counter = "click",
                          .Kingdom = _localTrackingService->GetParentPath(),
                          .Phylum = _storeData->Source,
                          .Class = item.ProductId,
                          .Genus = _userModel->Genus()});
}

void StoreTracker::TrackCoupon(const std::string& partnerName) const {
    _trackService->Track(
        {.Counter = engine::ToLower(partnerName), .Kingdom = "coupon_code", .Genus = _userModel->Genus()});
}

// Must run while the store and the screens behind it are still open, since the kingdom and phylum
// are worked out from them now, not when the event is sent.
void StoreTracker::PreparePostPurchaseEvent(const ProductItem& item, AnalyticsEvent sold) {
    const std::string kingdom = PurchaseKingdom();
    sold.Phylum = PurchasePhylum(kingdom);
    sold.Kingdom = kingdom;
    sold.Class = _storeData->Source;
    _postPurchaseEvent = std::move(sold);
    Logger::Warn("THIS WILL BE SENT: {0}", _postPurchaseEvent.ToString());
    // The game server's credit may overtake the backend's answer.
    if (_postPurchaseData->PurchaseType() == PostPurchaseData::PurchaseCurrency::None) SendPostPurchaseEvent();

    if (!_optimizationService) return;
    // This is a copy, so the sold product is added for this one event only. The result is logged
    // even if the sale event still waits for its credit.
    auto variables = _userModel->AsVariables();
    variables.emplace_back("sold_product", item.Amount());
    _optimizationService->LogEvent(StoreExperiment, VaroEventType::Result, variables);
}

// Reduces the parent path to three values. Only an exact "lobby" counts as the lobby, any path
// ending in "table" is a table, and the rest, including a missing path, is "room".
std::string StoreTracker::PurchaseKingdom() const {
    const std::string parent = _localTrackingService->GetParentPath().value_or("");
    if (parent == "lobby") return "lobby";
    return parent.ends_with("table") ? "table" : "room";
}

// The first match wins, so the order matters: several screens may be open at once, and a lack of
// chips outranks even the table as the reason for a purchase.
AnalyticsEvent::OptionalText StoreTracker::PurchasePhylum(const std::string& kingdom) const {
    if (_storeData->Source == "not_enough") return _storeData->NotEnoughReason;
    if (kingdom == "table") return _activeGameModel->Source();
    if (_context->IsOpen<ILoyaltyMainController>()) return _localTrackingService->GetParentPath();
    if (_context->IsOpen<ILobbyController>()) return engine::ToLower(_currentRoomModel->Name);
    if (_context->IsOpen<ITournamentLobbyController>()) return _localTrackingService->GetParentPath();
    return "";
}

void StoreTracker::OnPostPurchase(PostPurchaseData::PurchaseCurrency currency, std::int64_t amount) {
    using enum PostPurchaseData::PurchaseCurrency;
    // Other currencies neither change the stored genus nor release a waiting sale.
    if (currency != Chip && currency != Diamond) return;
    // The user model gets the chips only when their animation has ended.
    _genusWithCredit = currency == Chip ? _userModel->GenusByAddingChip(std::abs(amount)) : _userModel->Genus();
    // With no sale waiting, the credit came first or belongs to something else. The genus stays
    // stored for PreparePostPurchaseEvent to use.
    if (!_postPurchaseEvent.IsEmpty()) SendPostPurchaseEvent();
}

void StoreTracker::SendPostPurchaseEvent() {
    _postPurchaseEvent.Genus = _genusWithCredit;
    // Takes the event out as it is sent, so a later credit finds nothing waiting and the sale is
    // not reported twice.
    _trackService->Track(std::exchange(_postPurchaseEvent, AnalyticsEvent::Empty()));
}

}    // namespace Tessaro
