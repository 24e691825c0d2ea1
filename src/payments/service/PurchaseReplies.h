#pragma once
#include <string>

#include "payments/service/InAppPurchaseServiceBase.h"
#include "sdk_services/common/ServiceClientResult.h"

namespace Vantor::Payments::IAP::Impl {

// Reads the replies of Vantor's purchase server. Each function takes a call that has ended. Those marked "throws" do so
// if the call has faulted or its reply can't be read.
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
