/*
 * Declares the Google Play store as two halves that meet in shared state: calls that start work,
 * several of them returning a task, and plug-in callbacks that return nothing and bring the
 * answers in later. What must be remembered between the two, such as products awaiting approval,
 * delivered orders and consumed tokens, is in the private members. An answer about a purchase is
 * read as a PurchaseGoogleCallbackResponse, from which TransactionOf makes the TransactionData.
 */
#pragma once
#include <memory>
#include <set>
#include <string>

#include "payments/stores/android/AndroidStoreCommon.h"
#include "payments/stores/android/PurchaseGoogleCallbackResponse.h"

namespace engine {
// A declaration is enough here, as the header uses the class only by reference and in a
// shared_ptr.
class NativeObject;
}

namespace Vantor::Payments::IAP::Impl {

// Drives the plug-in for Google Play. The store holds a purchase until it is consumed, and delivers it again at every
// start: so a paid purchase survives the end of the process.
class GooglePlayStore : public AndroidStoreCommon {
public:
    static constexpr int ReclaimMaxRetries = 5;
    // These codes lie far outside the billing responses of PurchaseGoogleCallbackResponse, which
    // run from -2 to 8, so one number can't mean both.
    static constexpr int InvalidSignature = 10004, NullInAppBillingService = 10010, BillingServiceDisconnected = 10011,
                         BillingServiceReconnected = 10012, BillingServiceConnected = 10013;
    // Google Play's own names for the two product types, so the spelling must stay exactly as it
    // is.
    static constexpr const char *ItemTypeSubs = "subs", *ItemTypeInApp = "inapp";
    static constexpr const char *ReclaimKeyReceiptData = "receipt_data",
                                *ReclaimKeyReceiptSignature = "receipt_signature";
    // Google Play states prices in millionths of the currency unit: 4990000 is 4.99.
    static constexpr int MicroUnits = 1'000'000;

    explicit GooglePlayStore(StoreContext context);
    // Dispose is public and may have run already, so it must bear a second call. A virtual call
    // from a destructor would not reach a derived class anyway; the qualified name makes that
    // plain.
    ~GooglePlayStore() override { GooglePlayStore::Dispose(); }

    std::string StorePrefix() const override { return "google_play_"; }
    std::string GetMessageForNativeLogCode(int code) const override;
    engine::Task<PlainResult> Initialize() override;
    bool PostInitialize() override;
    void Dispose() override;
    engine::Task<FetchStoreProductsResult> FetchStoreProducts(std::vector<std::string> productIds) override;
    engine::Task<> WaitForEarlierOrders(std::string productId) override;
    // The request comes by reference: whatever is needed after the task has been returned must be
    // copied first.
    engine::Task<PlainResult> Purchase(const PurchaseRequest& request, const AdditionalPurchaseParams&) override;
    engine::Task<PlainResult> FinishPurchase(const TransactionData& transaction) override;
    void RestorePurchases() override;
    engine::Task<QuarnDataResult> GetQuarnData() override;
    void OnResume() override;

    void OnInitializationCallback(const PluginCallbackResult& result) override;
    void OnGetProductsCallback(const PluginCallbackResult& result) override;
    void OnPurchaseCallback(const PluginCallbackResult& result) override;
    void OnRestorePurchaseCallback(const PluginCallbackResult& result) override;
    void OnFinishPurchaseCallback(const PluginCallbackResult& result) override;
    void OnNativeLogCallback(const PluginCallbackResult& result) override;

private:
    using Response = PurchaseGoogleCallbackResponse;
    static constexpr double LongestSilence = 10;    // seconds without an answer, once the dialog is closed
    static constexpr double LongestListing = 1;     // seconds to list all unfinished purchases

    engine::NativeObject& BillingService();    // throws when the device has no such plug-in
    void AskForHeldPurchases();
    engine::Task<> DropSettledRequests();
    void DropEarlierRequests(const PurchaseRequest& request);
    static bool WasOutOfReach(const Response& response);
    void DropLaterRequest(const Match& refused);
    engine::Task<> GiveUpWhenSilent(std::string productId, engine::Task<PlainResult> purchase);
    bool IsDialogOpen() const;
    FetchStoreProductsResult ParseProducts(const std::string& text) const;
    // The product is passed separately because response.ProductId stays empty when the answer has
    // no readable purchase data.
    TransactionData TransactionOf(const Response& response, const std::string& productId,
                                  const PluginCallbackResult& result) const;
    std::string LogPurchaseMessage(const Response& response, const PluginCallbackResult& result) const;
    std::shared_ptr<PurchasableItem> ItemOf(const TransactionData& transaction) const;    // or null
    engine::Task<> Consume(std::string productId, std::string token, std::shared_ptr<PurchasableItem> item);

    std::shared_ptr<engine::NativeObject> _billingService;
    bool _isDisposed = false;
    int _resumes = 0;
    // Starts as a finished task, so waiting for it before any listing has begun doesn't block.
    engine::Task<> _heldPurchasesListed = engine::Task<>::Done();
    std::set<std::string> _productsPendingApproval;             // still awaited, but without a dialog
    // Held in memory only: a new process starts with both sets empty.
    std::set<std::string> _deliveredOrders, _consumedTokens;    // in this run
};

}    // namespace Vantor::Payments::IAP::Impl
