#pragma once
#include <string>

#include "payments/service/InAppPurchaseServiceBase.h"
#include "sdk_services/common/ServiceClientResult.h"

namespace Vantor::Payments::IAP::Impl {

// What the replies of the maker's purchase server mean. Each takes a call that has ended. Where a comment says so, a
// fault of the call or a reply that can't be read is thrown.
namespace PurchaseReplies {

using Call = engine::Task<Orvik::Services::Common::JsonResult>;
using TextCall = engine::Task<Orvik::Services::Common::TextResult>;

InAppPurchaseServiceResult Forwarded(const Call& call);          // throws
FetchCatalogProductsResult CatalogProducts(const Call& call);    // throws
CreateTransactionResult CreatedTransaction(const Call& call);
FetchUnconsumedResult Unconsumed(const Call& call, const std::string& storeName);    // throws
ConsumeResult Consumed(const TextCall& call);
PlainResult SubscriptionReclaimed(const TextCall& call);
RestorePurchasesResult Reclaimed(const Call& call);
InAppPurchaseServiceResult IntroductoryPricing(const Call& call);
UserSubscriptionsResult UserSubscriptions(const Call& call);    // throws
WebPurchaseOutcome WebPurchased(const Call& call);
InAppPurchaseServiceBase::SavedCards ActiveCards(const Call& call);
QuarnDataResult CountryOfPurchase(const Call& call, const std::string& requestedCurrency);

}    // namespace PurchaseReplies

}    // namespace Vantor::Payments::IAP::Impl
