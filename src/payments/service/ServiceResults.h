#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/value.h"
#include "payments/records/PurchaseEventArgs.h"
#include "payments/records/SubscriptionInfo.h"
#include "payments/support/Outcomes.h"

namespace Vantor::Payments::IAP {

// The purchase server's answer as it came.
struct InAppPurchaseServiceResult : PlainResult {
    explicit InAppPurchaseServiceResult(Failure error) : PlainResult(std::move(error)) {}
    explicit InAppPurchaseServiceResult(engine::ValueMap response) : Response(std::move(response)) {}

    engine::ValueMap Response;    // empty on failure
};
using SubscriptionIntroductoryPricingEligibilityResult = InAppPurchaseServiceResult;

// All but InvalidTransaction are tried again.
enum class CreateTransactionError { NoUserAuth = 1, Pending = 202, InvalidTransaction = 428, NetworkFailure = 500 };
const engine::EnumNames& NamesOf(CreateTransactionError);

struct CreateTransactionResult : CodedResult<CreateTransactionError> {
    using CodedResult::CodedResult;
    explicit CreateTransactionResult(std::string transactionId) : TransactionId(std::move(transactionId)) {}

    std::string TransactionId;
    // Unless PurchaseRequestId is empty, events carry these three instead of what the device has saved of the request.
    std::string PurchaseRequestId;
    std::shared_ptr<IAP::PurchasableItem> PurchasableItem;
    engine::ValueMap Metadata;
};

using RestoredPurchase = PurchaseRestored;

struct RestorePurchasesResult : PlainResult {
    explicit RestorePurchasesResult(Failure error) : PlainResult(std::move(error)) {}
    explicit RestorePurchasesResult(std::vector<RestoredPurchase> purchases)
        : RestoredPurchases(std::move(purchases)) {}

    std::vector<RestoredPurchase> RestoredPurchases;
};

// The way into the web store.
struct QuarnDataResult : PlainResult {
    explicit QuarnDataResult(Failure error) : PlainResult(std::move(error)) {}
    QuarnDataResult(std::string quarnURI, std::string countryOfPurchase, std::string currency)
        : QuarnURI(std::move(quarnURI))
        , CountryOfPurchase(std::move(countryOfPurchase))
        , Currency(std::move(currency)) {}

    std::string QuarnURI;    // holds the session's token: not for logs
    std::string CountryOfPurchase, Currency;
};

struct MakeWebPurchaseResult {
    static constexpr int ReviewState = 201, RequiresAuthAction = 202;

    int StatusCode = 0;
    engine::ValueMap Response;
};
using WebPurchaseOutcome = Core::Util::Result<MakeWebPurchaseResult, std::string>;

struct UnconsumedTransaction {
    std::string TransactionId, TransactionDate;
    std::optional<std::string> ReceiptData;
    std::string RequestId;
    engine::DateTime RequestDate;
    std::string ProductId;
    engine::ValueMap Metadata;
};

enum class FetchUnconsumedError {
    RequestFailed = -2100,
    EmptyResponse = -2110,
    InvalidResponse = -2120,
    NoUserAuth = 1,
    UnsupportedStore = 403
};
const engine::EnumNames& NamesOf(FetchUnconsumedError);
using FetchUnconsumedResult = Core::Util::Result<std::vector<UnconsumedTransaction>, FetchUnconsumedError>;

enum class ConsumeResult { Successful = 200, Failed = 500, Unfulfilled = 403, BadRequest = 422 };

// By product id.
using UserSubscriptionsResult = Core::Util::Result<std::map<std::string, Impl::SubscriptionInfo>, std::string>;

}    // namespace Vantor::Payments::IAP
