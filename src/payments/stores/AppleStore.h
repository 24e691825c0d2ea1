#pragma once
#include <memory>
#include <string>
#include <vector>

#include "payments/stores/AppleStoreAdapter.h"
#include "payments/stores/StoreCommon.h"

namespace Vantor::Payments::IAP::Impl {

// Apple's store, on phones and on the Mac. It alone can list its unfinished purchases.
class AppleStore : public StoreCommon {
public:
    enum class SKPaymentTransactionState { Purchasing, Purchased, Failed, Restored, Deferred };
    enum class SKError { Unknown, ClientInvalid, PaymentCancelled, PaymentInvalid, PaymentNotAllowed };
    enum class AppleStoreType { IOS, MAC };
    static constexpr const char* SKErrorDomain = "SKErrorDomain";
    using InflightPurchases = Core::Util::Result<std::vector<std::string>, std::string>;    // product ids

    AppleStore(StoreContext context, std::shared_ptr<IAppleStoreAdapter> storeAdapter, AppleStoreType storeType)
        : StoreCommon(std::move(context)), _storeAdapter(std::move(storeAdapter)), _storeType(storeType) {}
    ~AppleStore() override { AppleStore::Dispose(); }

    std::string StorePrefix() const override { return _storeType == AppleStoreType::MAC ? "mac_" : "ios_"; }
    engine::Task<PlainResult> Initialize() override;
    bool PostInitialize() override;
    void Dispose() override;
    engine::Task<FetchStoreProductsResult> FetchStoreProducts(std::vector<std::string> productIds) override;
    engine::Task<PlainResult> Purchase(const PurchaseRequest& request, const AdditionalPurchaseParams&) override;
    engine::Task<PlainResult> FinishPurchase(const TransactionData& transaction) override;
    void RestorePurchases() override { _storeAdapter->RefreshReceipt(true); }
    bool CanAccessInflightPurchases() const override { return true; }
    bool IsPurchaseInflight(const std::string& productId) override;
    void PruneNonInflightPassthroughData() override;
    engine::Task<QuarnDataResult> GetQuarnData() override;

    void OnGetProductsCallback(const PluginCallbackResult& result) override;
    void OnPurchaseCallback(const PluginCallbackResult& result) override;
    void OnRestorePurchaseCallback(const PluginCallbackResult& result) override;
    void OnFinishPurchaseCallback(const PluginCallbackResult& result) override;

    InflightPurchases GetInflightPurchases();
    void PrunePassthroughData(const std::vector<std::string>& inflightProductIds);

private:
    static TransactionData TransactionOf(const engine::ValueMap& answer, SKPaymentTransactionState state);

    const std::shared_ptr<IAppleStoreAdapter> _storeAdapter;
    const AppleStoreType _storeType;
    bool _isDisposed = false;
};

}    // namespace Vantor::Payments::IAP::Impl
