#pragma once
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "payments/stores/ProductFetch.h"
#include "payments/stores/StoreBase.h"

namespace Vantor::Payments::IAP::Impl {

// What all store adapters share: the plug-in's callbacks, the operations that wait for them, and matching its answers
// with the saved requests. A derived class calls Dispose in its destructor.
class StoreCommon : public StoreBase, public engine::TaskOwner {
public:
    TransactionFactoryBase& TransactionFactory() override { return _transactionFactory; }
    void Dispose() override;
    engine::Task<FetchProductsResult> FetchProducts() override { return _productFetch.Run(); }
    engine::Task<InAppPurchaseServiceResult> InitializePurchase(const PurchaseRequest& request) override;
    engine::Task<> WaitForEarlierOrders(std::string) override { return engine::Task<>::Done(); }
    void SubscriptionManualReclaim() override { RestorePurchases(); }
    void RestorePurchases() override {}
    bool CanAccessInflightPurchases() const override { return false; }
    bool IsPurchaseInflight(const std::string&) override { return false; }
    void PruneNonInflightPassthroughData() override {}
    engine::Task<QuarnDataResult> GetQuarnData() override;
    void OnResume() override {}

    void OnInitializationCallback(const PluginCallbackResult&) override {}
    void OnGetProductsCallback(const PluginCallbackResult&) override {}
    void OnPurchaseCallback(const PluginCallbackResult&) override {}
    void OnRestorePurchaseCallback(const PluginCallbackResult&) override {}
    void OnFinishPurchaseCallback(const PluginCallbackResult&) override {}
    void OnNativeLogCallback(const PluginCallbackResult&) override {}
    void OnGetUserDataCallback(const PluginCallbackResult&) override {}

    virtual std::string StorePrefix() const = 0;
    virtual std::string GetMessageForNativeLogCode(int) const { return ""; }

    // The answer's "data" with the gaps filled from its "error"; null when the data is no JSON object in a text.
    static std::shared_ptr<engine::ValueMap> GetMergedDataErrorDictionary(const PluginCallbackResult& result);
    static std::string GetMergedDataErrorDictionaryAsString(const PluginCallbackResult& result);

protected:
    using Wait = engine::TaskSource<PlainResult>;
    using PluginCall = std::function<void()>;    // may throw
    using Factory = TransactionFactoryBase;

    // The product and the saved request that a purchase answer is about.
    struct Match {
        std::string ProductId;
        Passthrough Record;
    };

    explicit StoreCommon(StoreContext context);

    const std::string& GetCallbacksInString();    // registers them at the first call
    void UnregisterCallbacks();
    std::string GetNativeLogCodeMessage(int code, const std::string& nativeMessage) const;
    std::string NativeErrorOf(const engine::ValueMap& answer) const;    // by its "errorCode" and "errorMessage"
    std::string PurchaseFailureString() const { return StorePrefix() + "purchase_failure"; }
    std::string GetProductsFailureString() const { return StorePrefix() + "get_products_failure"; }
    std::string GetInflightPurchasesFailureString() const { return StorePrefix() + "get_inflight_purchases_failure"; }

    // Products, from a plug-in that sends them in one answer. Cancelled when that doesn't come in time.
    engine::Task<std::string> AskForProducts(const PluginCall& ask);
    void TakeProductsAnswer(std::string text);

    // Purchases: one wait for each product.
    struct PurchaseWait {
        std::string ProductId, RequestId;
        Wait Ended;
    };
    engine::Task<PlainResult> AwaitPurchase(const PurchaseRequest& request, const PluginCall& launch);
    PurchaseWait* FindPurchaseWait(const std::string& productId);    // null when there is none
    // Whether an answer to the request in `record` ends the wait for the product. One to an earlier request doesn't.
    bool IsAwaited(const std::string& productId, const Passthrough& record);
    void GiveUpPurchase(const std::string& productId);    // it is cancelled, but a late answer still counts
    void CountPurchaseCallback() const;
    Passthrough FindPassthroughData(const std::string& transactionId, const std::string& productId);
    Match MatchAnswer(const std::string& transactionId, const std::string& productId);
    bool Deliver(const TransactionData& transaction, const Passthrough& record);    // whether it ended a wait

    // Finishing purchases: one wait for each key that the plug-in echoes.
    engine::Task<PlainResult> CreateOrGetFinishTaskForId(const std::string& key) {
        return _currentFinishTaskDict[key].Task();
    }
    void AskToFinish(const std::string& key, const PluginCall& ask);
    bool CheckAndSetFinishTaskResult(const std::string& key, const PlainResult& result);

    // Has the purchase server restore what the receipts prove, and tells the purchaser if asked to.
    struct Reclaim {
        std::optional<std::string> Receipt = {};
        std::optional<InAppPurchaseServiceBase::Receipts> ReceiptPairs = {};
        int MaxRetries;
        bool IsAnnounced = true;
    };
    engine::Task<> RunReclaim(Reclaim reclaim);

    engine::Task<QuarnDataResult> FindCurrency();    // of the first item, after a fetch if need be
    engine::Task<QuarnDataResult> AskCountryOfPurchase(std::string currency, std::string preferredCountry);

    const StoreContext _context;

private:
    Passthrough LatestUnassociated(const std::optional<std::string>& productId) const;
    std::optional<Wait> TakePurchaseWait(const std::string& productId);
    bool CheckAndCompletePurchaseTask(const TransactionData& transaction, const Passthrough& record);

    TransactionFactoryBase _transactionFactory;
    ProductFetch _productFetch;
    std::string _pluginBridgeCallbacks;
    engine::TaskSource<std::string> _productsAnswer;
    std::vector<PurchaseWait> _purchaseWaits;    // in the order they began
    std::map<std::string, Wait> _currentFinishTaskDict;
};

// A failure with the message of the exception being handled.
PlainResult FailedWithCurrentException();

}    // namespace Vantor::Payments::IAP::Impl
