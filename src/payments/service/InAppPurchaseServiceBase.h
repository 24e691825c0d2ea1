#pragma once
#include <optional>
#include <string>
#include <vector>

#include "payments/catalog/CatalogServiceBase.h"
#include "payments/records/AdditionalPurchaseParams.h"
#include "payments/service/ServiceResults.h"
#include "payments/storage/PassthroughData.h"
#include "payments/transactions/TransactionData.h"

namespace Vantor::Payments::IAP {

// What only web stores tell the server before a purchase.
struct WebPurchaseOptions {
    std::string Locale = {}, Currency = {}, Country = {};
    std::optional<std::vector<std::string>> Vendors = {};
    std::optional<std::string> Language = {}, Token = {};
};

struct WebPurchase {
    std::string Id = {};    // of the card, the payment source or the nonce
    std::string Email = {}, RequestId = {}, ProductId = {};
    bool IsUsingSavedCard = false, ShouldSaveCard = false;
    std::string Vendor = {};
    std::optional<engine::ValueMap> Metadata = {};
    std::optional<std::string> IntentId = {};
};

// The purchase server, as the purchaser sees it. The game may implement its own. References are valid only during the
// call.
class InAppPurchaseServiceBase {
public:
    using Answer = engine::Task<InAppPurchaseServiceResult>;
    using OptionalText = std::optional<std::string>;
    using Receipts = std::vector<engine::ValueMap>;
    using SavedCards = std::optional<std::vector<Impl::WebStoreCardInfo>>;

    static constexpr const char* UTC_DATE_FORMAT = "yyyy-MM-dd'T'HH:mm:ss'Z'";
    static std::string FormatDateTime(engine::DateTime time) { return time.ToUtc().ToText(UTC_DATE_FORMAT); }

    virtual ~InAppPurchaseServiceBase() = default;

    // Its answer has the fraud check's verdict: {"screen_result": {"success": true}} lets the buyer pass.
    virtual Answer InitializePurchase(const PurchaseRequest& request, const WebPurchaseOptions& options) = 0;
    virtual Answer FetchProducts(const std::vector<std::string>& productIds, const OptionalText& currency,
                                 const OptionalText& locale) = 0;
    virtual engine::Task<FetchCatalogProductsResult> FetchCatalogProducts(
        const std::vector<Impl::StoreProduct>& storeProducts) = 0;
    // Validates a purchase. Called again until the purchase is finished, even in the next run.
    virtual engine::Task<CreateTransactionResult> CreateTransaction(const Impl::TransactionData& transactionData,
                                                                    const Impl::Passthrough& passthroughData) = 0;
    virtual Answer FailedTransaction(const Impl::TransactionData& transactionData,
                                     const Impl::Passthrough& passthroughData) = 0;
    virtual Answer FetchTransactionHistory(int page, int perPage) = 0;
    virtual engine::Task<FetchUnconsumedResult> FetchUnconsumed(const std::string& token) = 0;
    virtual engine::Task<ConsumeResult> Consume(const std::string& transactionId, bool includeStoreInRequest) = 0;
    virtual engine::Task<PlainResult> SubscriptionReclaim(const std::string& appReceipt) = 0;
    virtual engine::Task<PlainResult> SubscriptionReclaim(const Receipts& receiptsData) = 0;
    virtual engine::Task<RestorePurchasesResult> Reclaim(const OptionalText& receipts,
                                                         const std::optional<Receipts>& receiptsData) = 0;
    virtual Answer GetSubscriptionIntroductoryPricingStatus() = 0;
    virtual engine::Task<UserSubscriptionsResult> GetUserSubscriptionsInformation(bool active) = 0;
    // An empty answer lets the user pass.
    virtual Answer ScreenUser(const std::string& storeName, std::optional<double> usdAmount) = 0;
    virtual engine::Task<WebPurchaseOutcome> MakeWebPurchase(const WebPurchase& purchase) = 0;
    virtual Answer GetConfig() = 0;
    virtual engine::Task<SavedCards> DeleteSavedCard(
        const std::vector<std::string>& cardsToDelete) = 0;    // the cards left
    virtual engine::Task<QuarnDataResult> GetCountryOfPurchase(const std::string& currency,
                                                               const std::string& preferredCountry) = 0;
};

}    // namespace Vantor::Payments::IAP
