/*
 * Declares the server side of purchasing as one class whose methods return tasks. The public
 * methods check, build and interpret, while a few private senders do the actual requests. They
 * share a client, settings, a body builder and request options, all set at construction and never
 * reassigned, so calls keep no state in this class between them.
 */
#pragma once
#include <memory>
#include <string>

#include "payments/service/PurchaseBodies.h"
#include "sdk_services/common/ServiceClientBase.h"

namespace Vantor::Payments::IAP::Impl {

// Version 3 of Vantor's purchase API, over the kit's service client.
class InAppPurchaseService : public InAppPurchaseServiceBase, public engine::TaskOwner {
public:
    using ServiceClientBase = Orvik::Services::Common::ServiceClientBase;

    // A null `deviceInfo` means DeviceInfo::Instance().
    InAppPurchaseService(std::shared_ptr<ServiceClientBase> serviceClient,
                         std::shared_ptr<const InAppPurchaseSettings> settings,
                         const std::shared_ptr<Core::Platform::DeviceInfoBase>& deviceInfo = {});

    Answer InitializePurchase(const PurchaseRequest& request, const WebPurchaseOptions& options) override;
    // Waits until the client is ready, so it can be called early during startup.
    Answer FetchProducts(const std::vector<std::string>& productIds, const OptionalText& currency,
                         const OptionalText& locale) override;
    engine::Task<FetchCatalogProductsResult> FetchCatalogProducts(
        const std::vector<StoreProduct>& storeProducts) override;
    // A missing session or purchase comes back as an error code in the result, not as an
    // exception.
    engine::Task<CreateTransactionResult> CreateTransaction(const TransactionData& transactionData,
                                                            const Passthrough& passthroughData) override;
    Answer FailedTransaction(const TransactionData& transactionData, const Passthrough& passthroughData) override;
    // Pages below 1 become 1, and a negative or too large perPage becomes 100.
    Answer FetchTransactionHistory(int page, int perPage) override;
    engine::Task<FetchUnconsumedResult> FetchUnconsumed(const std::string& token) override;
    engine::Task<ConsumeResult> Consume(const std::string& transactionId, bool includeStoreInRequest) override;
    // For the iOS receipt, which must not be empty. The overload below is for Google Play
    // receipts.
    engine::Task<PlainResult> SubscriptionReclaim(const std::string& appReceipt) override;
    engine::Task<PlainResult> SubscriptionReclaim(const Receipts& receiptsData) override;
    // At least one of the two arguments must be present.
    engine::Task<RestorePurchasesResult> Reclaim(const OptionalText& receipts,
                                                 const std::optional<Receipts>& receiptsData) override;
    Answer GetSubscriptionIntroductoryPricingStatus() override;
    engine::Task<UserSubscriptionsResult> GetUserSubscriptionsInformation(bool active) override;
    Answer ScreenUser(const std::string& storeName, std::optional<double> usdAmount) override;
    engine::Task<WebPurchaseOutcome> MakeWebPurchase(const WebPurchase& purchase) override;
    Answer GetConfig() override;
    engine::Task<SavedCards> DeleteSavedCard(const std::vector<std::string>& cardsToDelete) override;
    engine::Task<QuarnDataResult> GetCountryOfPurchase(const std::string& currency,
                                                       const std::string& preferredCountry) override;

private:
    // The resource must start with a slash, here and in the other senders, because the service
    // name is put right before it.
    engine::Task<Orvik::Services::Common::JsonResult> Get(const std::string& resource) const;
    engine::Task<Orvik::Services::Common::JsonResult> Post(const std::string& resource,
                                                           const engine::ValueMap& body) const;
    engine::Task<Orvik::Services::Common::TextResult> PostForText(const std::string& resource,
                                                                  const engine::ValueMap& body) const;
    // Takes copies, unlike Post, because they must last through the wait for the client.
    Answer PostWhenReady(std::string resource, engine::ValueMap body);

    // The order of these four members matters. Members are initialised as declared, and the last
    // two are built from the first two.
    const std::shared_ptr<ServiceClientBase> _serviceClient;
    const std::shared_ptr<const InAppPurchaseSettings> _settings;
    const PurchaseBodies _bodies;
    const Orvik::Services::Common::RequestOptions _options;
};

}    // namespace Vantor::Payments::IAP::Impl
