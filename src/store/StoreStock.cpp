/*
 * Keeps three things known for the store: the catalogue, the partners' campaigns and the loyalty
 * club. Each has its own KnownState with a function that makes its request event. Purchases and
 * chip credits lead to FetchPoints, which asks for the club alone, and Clear makes all three
 * states forget.
 */
#include "store/StoreStock.h"

#include "server_link/models/UserModel.h"
#include "store/billing/IBillingService.h"
#include "store/models/PostPurchaseData.h"
#include "store/models/ProductsData.h"
#include "web_api/events/social/LoyaltyEvent.h"
#include "web_api/events/social/PartnerCheckEvent.h"
#include "web_api/events/store/FetchProductsEvent.h"

namespace Tessaro {

// The locator owns this service, so the requests may refer to it.
StoreStock::StoreStock(IServiceLocator& locator)
    : _billingService(locator.Require<IBillingService>())
    , _products(locator.Require<ProductsData>())
    , _catalogue(locator.Require<ITimingManager>(),
                 [&locator] { return std::make_shared<FetchProductsEvent>(locator); })
    , _partners(locator.Require<ITimingManager>(), [&locator] { return std::make_shared<PartnerCheckEvent>(locator); })
    , _club(locator.Require<ITimingManager>(), [&locator] { return std::make_shared<LoyaltyEvent>(locator); })
    , _userModel(locator.Require<UserModel>())
    , _onItemPurchased(_billingService->OnItemPurchased.Subscribe([this](const std::string&) { FetchPoints(); }))
    , _onCredit(locator.Require<PostPurchaseData>()->OnPostPurchase.Subscribe(
          [this](PostPurchaseData::PurchaseCurrency currency, std::int64_t) {
              // Credits in other currencies don't ask for points here; a purchase does so through
              // OnItemPurchased, whatever it bought.
              if (currency == PostPurchaseData::PurchaseCurrency::Chip) FetchPoints();
          })) {}

void StoreStock::Fetch() {
    engine::ReportIfFails(_catalogue.AskAnew());
    engine::ReportIfFails(_partners.AskAnew());
    engine::ReportIfFails(_club.AskAnew());
}

void StoreStock::FetchMissing() {
    // With a fresh catalogue and filled products only the billing service's prices can be lacking,
    // so the backend isn't asked for the catalogue again.
    const bool lacksOnlyPrices = _catalogue.IsFresh() && _products->Filled();
    if (lacksOnlyPrices) _billingService->InitializeInventory();
    else engine::ReportIfFails(_catalogue.Ask());
    _partners.AskIfMissing();
}

void StoreStock::FetchAnew() {
    engine::ReportIfFails(_catalogue.Ask());
    // Goes through the sign-in check, so a store that opens without a signed-in player doesn't ask
    // for the club.
    FetchPoints();
}

// After the sign-out there is nobody to ask for.
void StoreStock::FetchPoints() {
    if (_userModel->IsSignedIn()) engine::ReportIfFails(_club.AskAnew());
}

void StoreStock::Clear() {
    _catalogue.Forget();
    _partners.Forget();
    _club.Forget();
}

}    // namespace Tessaro
