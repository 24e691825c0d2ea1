/*
 * Declares the Amazon store: the overrides that start an operation, the callbacks that answer it,
 * and the state that links the two. The plug-in's answers arrive separately from the calls, so
 * each pending request is kept in a member until its callback settles it.
 */
#pragma once
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "core_runtime/tasks/TaskLock.h"
#include "payments/stores/android/AndroidStoreCommon.h"

namespace engine {
class NativeObject;
}

namespace Vantor::Payments::IAP::Impl {

using AmazonStoreProduct = StoreProduct;    // without currency and amount

// Drives the plug-in for the Amazon appstore. All instances share one plug-in object.
class AmazonStore : public AndroidStoreCommon {
public:
    // These add to the codes from 10000 to 10002 that the base class declares, and must not
    // overlap with them.
    static constexpr int ProductDataResponseFailed = 10007, PurchaseResponseFailed = 10008,
                         PurchaseUpdatesResponseFailed = 10009, UserDataResponseFailed = 10014;
    // The most ids that AskForBatches puts into one getItemSkus call.
    static constexpr std::size_t MaxSkuRequest = 100;

    explicit AmazonStore(StoreContext context);
    // The qualified name fixes which Dispose runs, as the destructor of a derived class has
    // already finished by now.
    ~AmazonStore() override { AmazonStore::Dispose(); }

    std::string StorePrefix() const override { return "amazon_"; }
    std::string GetMessageForNativeLogCode(int code) const override;
    engine::Task<PlainResult> Initialize() override;
    bool PostInitialize() override;
    void Dispose() override;
    engine::Task<FetchStoreProductsResult> FetchStoreProducts(std::vector<std::string> productIds) override;
    engine::Task<PlainResult> Purchase(const PurchaseRequest& request, const AdditionalPurchaseParams&) override;
    engine::Task<PlainResult> FinishPurchase(const TransactionData& transaction) override;
    engine::Task<QuarnDataResult> GetQuarnData() override;
    void OnResume() override;

    void OnInitializationCallback(const PluginCallbackResult& result) override;
    void OnGetProductsCallback(const PluginCallbackResult& result) override;
    void OnPurchaseCallback(const PluginCallbackResult& result) override;
    void OnFinishPurchaseCallback(const PluginCallbackResult& result) override;
    void OnGetUserDataCallback(const PluginCallbackResult& result) override;

private:
    // Either a failure or the two texts; read UserID and Marketplace only after IsSuccessful.
    struct UserDataResult : PlainResult {
        explicit UserDataResult(Failure error) : PlainResult(std::move(error)) {}
        UserDataResult(std::string userId, std::string marketplace)
            : UserID(std::move(userId)), Marketplace(std::move(marketplace)) {}

        std::string UserID, Marketplace;
    };

    struct ProductRequest {
        std::vector<std::string> ProductIds;
        std::vector<std::string> Answers = {};    // one for each batch
        engine::TaskSource<> Answered = {};

        // Rounds up: 100 ids give 199 / 100 = 1 batch, and 101 give 200 / 100 = 2.
        std::size_t TotalBatches() const { return (ProductIds.size() + MaxSkuRequest - 1) / MaxSkuRequest; }
    };

    engine::NativeObject& BillingService();    // throws when the device has no such plug-in
    engine::Task<> AskForBatches(const std::shared_ptr<ProductRequest>& request);
    TransactionData TransactionOf(const engine::ValueMap& answer, const std::string& productId) const;

    // Null until BillingService has connected, and again after Dispose.
    std::shared_ptr<engine::NativeObject> _billingService;
    bool _isDisposed = false, _sandboxMode = false;
    // Stays set after its fetch has ended; the callback tells by its Answered task whether it is
    // still open.
    std::shared_ptr<ProductRequest> _productRequest;
    // Holds a value exactly while a user data request is open.
    std::optional<engine::TaskSource<UserDataResult>> _getUserDataCompletionSource;
    // Receipt ids delivered by this object; the set isn't stored and starts empty with each new
    // one.
    std::set<std::string> _completedTransactions;
    Core::Tasks::TaskLock _fetchProductsLock;
};

}    // namespace Vantor::Payments::IAP::Impl
