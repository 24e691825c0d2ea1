#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/base/event.h"
#include "payments/records/DiagnosticInfo.h"
#include "payments/records/FetchProductsResult.h"
#include "payments/records/TransactionHistory.h"
#include "payments/service/ServiceResults.h"
#include "payments/storage/PassthroughData.h"
#include "payments/transactions/TransactionData.h"

namespace Vantor::Payments::IAP {

// All that the game needs for buying. Main thread only, except for subscribing. A handler may call any operation,
// Dispose too, but must not destroy the purchaser.
class InAppPurchaserBase {
public:
    template <class Args> using Event = engine::SharedEvent<const Args&>;
    using ItemMap = std::map<std::string, std::shared_ptr<PurchasableItem>>;

    // Completed purchases wait for a subscriber, so the purchaser must hear of each new one.
    class CompletionEvent : public Event<PurchaseCompleteEventArgs> {
    public:
        [[nodiscard]] engine::Subscription Subscribe(Handler handler) {
            auto subscription = BasicEvent::Subscribe(std::move(handler));
            Subscribed.Raise();
            return subscription;
        }
        engine::SharedEvent<> Subscribed;
    };

    virtual ~InAppPurchaserBase() = default;

    Event<PurchaseWarningEventArgs> PurchaseWarningOccurred;
    // Paid and validated. Raised again with every later completion, until FinishTransaction has succeeded for it.
    CompletionEvent PurchaseCompleted;
    Event<PurchaseFailedEventArgs> PurchaseFailed;
    Event<PurchaseCanceledEventArgs> PurchaseCancelled;
    Event<PurchasePendingEventArgs> PurchasePending;
    Event<PurchaseRestoredEventArgs> PurchaseRestored;
    Event<PurchasePendingApprovalEventArgs> PurchasePendingApprovalOccurred;
    Event<CatalogEventArgs> CatalogUpdated;

    virtual const PurchasableItemList& PurchasableItems() const = 0;
    const ItemMap& PurchasableItemsById() const { return PurchasableItemsByProductCode(); }
    virtual IAP::PurchasableItemsStatus PurchasableItemsStatus() const = 0;
    virtual const ItemMap& PurchasableItemsByProductCode() const = 0;
    virtual const ItemMap& PurchasableItemsByProductId() const = 0;
    std::shared_ptr<PurchasableItem> FindByProductId(const std::string& productId) const;    // or null
    virtual const std::optional<engine::ValueMap>& SubscriptionIntroductoryPricingEligibility() const = 0;
    virtual const std::string& SessionId() const = 0;
    engine::DateTime CatalogTimestamp() const { return _catalogTimestamp; }
    const std::string& WebCurrency() const { return _webCurrency; }
    const std::string& WebLocale() const { return _webLocale; }
    const std::string& WebCountry() const { return _webCountry; }

    // Afterwards no event is raised, and running tasks never end. The store keeps paid purchases for the next run.
    virtual void Dispose() = 0;
    // The store delivers unfinished purchases again, which are then validated with new tries.
    virtual void OnResume() = 0;
    virtual engine::Task<PlainResult> Initialize() = 0;    // ends when the store is ready, or has failed for good
    virtual engine::Task<FetchProductsResult> FetchProducts() = 0;
    // The outcome comes as an event. The task fails only when there will be no event: the purchaser isn't initialised
    // or is disposed, the request is incomplete or no longer wanted, or the store couldn't be called. It is cancelled
    // when the store doesn't answer in time; the event then comes late or never.
    virtual engine::Task<PlainResult> Purchase(std::shared_ptr<PurchaseRequest> request) = 0;
    virtual engine::Task<FetchTransactionHistoryResult> FetchTransactionHistory(TransactionHistoryRequest request) = 0;
    // Consumes a completed purchase at the store. After a failure it may be called again.
    virtual engine::Task<PlainResult> FinishTransaction(std::string transactionId) = 0;
    virtual engine::Task<FetchProductsResult> UpdateWebCurrency(const std::string& currency) = 0;
    virtual engine::Task<FetchProductsResult> UpdateWebLocale(const std::string& locale) = 0;
    virtual engine::Task<FetchProductsResult> UpdateWebCountry(const std::string& country) = 0;
    virtual DiagnosticInfo GetDiagnosticInfo() const = 0;
    virtual void GetSubscriptionIntroductoryPricingEligibility() = 0;
    virtual engine::Task<UserSubscriptionsResult> GetUserSubscriptionsInformation(bool active) = 0;
    virtual void SubscriptionManualReclaim() = 0;
    virtual engine::Task<QuarnDataResult> GetQuarnData(std::string deepLinkURI, bool includePlayerId,
                                                       bool includeLocale) = 0;
    virtual void RestorePurchases() = 0;
    // The requests of purchases that the store has delivered, and the server neither accepted nor refused; null where
    // unknown.
    virtual std::vector<Impl::Passthrough> PurchasesInValidation() const = 0;

    // How the stores and the transaction pipeline report back.
    virtual void OnPurchaseWarningEvent(const Impl::TransactionData& transaction, const Impl::Passthrough& passthrough,
                                        const std::string& message) = 0;
    virtual void OnPurchaseCompletedEvent(const Impl::TransactionData& transaction,
                                          const Impl::Passthrough& passthrough) = 0;
    virtual void OnPurchaseCancelledEvent(const Impl::TransactionData& transaction,
                                          const Impl::Passthrough& passthrough) = 0;
    virtual void OnPurchaseFailedEvent(const Impl::TransactionData& transaction,
                                       const Impl::Passthrough& passthrough) = 0;
    virtual void OnPurchasePendingApprovalEvent(const Impl::TransactionData& transaction,
                                                const Impl::Passthrough& passthrough) = 0;
    virtual void OnPurchasePendingEvent(const Impl::TransactionData& transaction, const Impl::Passthrough& passthrough,
                                        bool willComplete) = 0;
    virtual void OnPurchaseRestoredEvent(bool restored,
                                         std::optional<std::vector<IAP::PurchaseRestored>> purchases) = 0;
    virtual void OnStoreConnected() = 0;                                      // for the first time or again
    virtual bool HasCompleted(const std::string& transactionId) const = 0;    // accepted; the store may still hold it

protected:
    void RaiseCatalogUpdated(const CatalogEventArgs& args) const;

    engine::DateTime _catalogTimestamp;
    std::string _webCurrency, _webLocale, _webCountry;
};

}    // namespace Vantor::Payments::IAP
