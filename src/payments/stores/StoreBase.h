#pragma once
#include <string>
#include <vector>

#include "payments/stores/FetchStoreProductsResult.h"
#include "payments/transactions/TransactionFactoryBase.h"

namespace Vantor::Core::PlatformUtil {
class PluginCallbackResult;
}

namespace Vantor::Payments::IAP::Impl {

using Core::PlatformUtil::PluginCallbackResult;

// The purchaser's only way to the platform's store. Main thread only.
class StoreBase {
public:
    virtual ~StoreBase() = default;

    virtual TransactionFactoryBase& TransactionFactory() = 0;
    virtual engine::Task<PlainResult> Initialize() = 0;
    virtual bool PostInitialize() = 0;
    virtual void Dispose() = 0;
    virtual engine::Task<FetchProductsResult> FetchProducts() = 0;    // the catalogue with the store's prices
    virtual engine::Task<FetchStoreProductsResult> FetchStoreProducts(std::vector<std::string> productIds) = 0;
    virtual engine::Task<InAppPurchaseServiceResult> InitializePurchase(const PurchaseRequest& request) = 0;
    // Call it before the request is saved: an earlier order that comes later would be taken for the answer.
    virtual engine::Task<> WaitForEarlierOrders(std::string productId) = 0;
    // Ends when the store has answered. The outcome goes through the transaction factory.
    virtual engine::Task<PlainResult> Purchase(const PurchaseRequest& request,
                                               const AdditionalPurchaseParams& params) = 0;
    virtual engine::Task<PlainResult> FinishPurchase(const TransactionData& transaction) = 0;
    virtual void SubscriptionManualReclaim() = 0;
    virtual void RestorePurchases() = 0;
    virtual bool CanAccessInflightPurchases() const = 0;    // whether it can list its unfinished purchases
    virtual bool IsPurchaseInflight(const std::string& productId) = 0;
    virtual void PruneNonInflightPassthroughData() = 0;
    virtual engine::Task<QuarnDataResult> GetQuarnData() = 0;    // country and currency, for the web store
    virtual void OnResume() = 0;                                 // has the store deliver again what it holds

    // The plug-in's answers, in the order of their callback ids.
    virtual void OnInitializationCallback(const PluginCallbackResult& result) = 0;
    virtual void OnGetProductsCallback(const PluginCallbackResult& result) = 0;
    virtual void OnPurchaseCallback(const PluginCallbackResult& result) = 0;
    virtual void OnRestorePurchaseCallback(const PluginCallbackResult& result) = 0;
    virtual void OnFinishPurchaseCallback(const PluginCallbackResult& result) = 0;
    virtual void OnNativeLogCallback(const PluginCallbackResult& result) = 0;
    virtual void OnGetUserDataCallback(const PluginCallbackResult& result) = 0;
};

}    // namespace Vantor::Payments::IAP::Impl
