/*
 * Sells through the Amazon appstore by sending named calls to an Android plug-in and settling
 * waiting tasks when its callbacks arrive. A fetch, a finish or a user data request first sets up
 * its wait and then makes the call, so that the answer has something to settle. Product fetches
 * run one at a time under a lock, because the answers of all batches are gathered in the single
 * current request. Purchase answers are matched to a stored record, turned into a transaction and
 * delivered, and receipts already delivered are remembered so that the lists requested at each
 * resume don't deliver them again.
 */
#include "payments/stores/android/AmazonStore.h"

#include <algorithm>
#include <span>

#include "core_runtime/platform/PluginCallbackBridge.h"
#include "engine/base/format.h"
#include "engine/device/bridge.h"
#include "payments/models/Reading.h"
#include "payments/stores/android/Regions.h"
#include "payments/support/RetryHelper.h"

namespace Vantor::Payments::IAP::Impl {

// A missing plug-in must not keep the store from being built, so a failure here is swallowed and
// _billingService stays null.
AmazonStore::AmazonStore(StoreContext context) : AndroidStoreCommon(std::move(context)) {
    try {
        BillingService();
    } catch (const std::exception&) {}    // Initialize tries again, and reports it
}

// Makes a new object only when another class is registered under the name.
static engine::NativeLink SharedAmazonPlugin(const std::string& className) {
    // Both are static, so they outlive any one store: a second store gets the same plug-in object
    // back.
    static engine::NativeLink type, plugin;
    if (const auto current = engine::NativeClass(className); current != type) {
        plugin = engine::NewNative(className, Core::PlatformUtil::PluginCallbackBridge::Name);
        // Set only after the object was made. If making it throws, the old type stays and the next
        // call tries again.
        type = current;
    }
    return plugin;
}

engine::NativeObject& AmazonStore::BillingService() {
    // Without this check, a call after Dispose would find the null pointer and connect to the
    // plug-in anew.
    if (_isDisposed) throw engine::BridgeError("the store is disposed");
    if (!_billingService) {
        const auto plugin = SharedAmazonPlugin(PluginClass(AndroidStore::Amazon));
        // The callbacks are registered before the member is set. If this call throws,
        // _billingService stays null, and the next use registers them again instead of working
        // with a plug-in that can't answer.
        plugin->Call("setCallback", GetCallbacksInString());
        _billingService = plugin;
    }
    return *_billingService;
}

void AmazonStore::Dispose() {
    // The flag comes first, so that nothing run by the base class's Dispose can bring the plug-in
    // back through BillingService.
    _isDisposed = true;
    StoreCommon::Dispose();
    // The exchange empties the member before the call, so a second Dispose, such as the one from
    // the destructor, sends no second unbindService. Tell keeps a failing call from throwing out
    // of the destructor.
    if (const auto plugin = std::exchange(_billingService, nullptr)) Tell([&] { plugin->Call("unbindService"); });
}

std::string AmazonStore::GetMessageForNativeLogCode(int code) const {
    switch (code) {
        case ProductDataResponseFailed: return "Amazon native product data response failed";
        case PurchaseResponseFailed: return "Amazon native purchase response failed";
        case PurchaseUpdatesResponseFailed: return "Amazon native purchase updates response failed";
        case UserDataResponseFailed: return "Amazon native user data response failed";
        // Codes that both stores share are looked up in the base class: 10007 is answered above,
        // while 10002 gets the base class's JSON text.
        default: return AndroidStoreCommon::GetMessageForNativeLogCode(code);
    }
}

engine::Task<PlainResult> AmazonStore::Initialize() {
    // BillingService runs inside the lambda, so a device without the plug-in gives a failed result
    // through StartInitialization and not an exception to the caller.
    return StartInitialization([this] { BillingService().Call("bindService"); }, "Amazon Initialize timeout occurred.");
}

void AmazonStore::OnInitializationCallback(const PluginCallbackResult& result) {
    const auto answer = GetMergedDataErrorDictionary(result);
    // An unreadable answer settles nothing here; the attempt then ends with its timeout message.
    if (!answer) return;
    if (!Read::Flag(*answer, "status")) return EndInitialization(Failed(NativeErrorOf(*answer)));
    // Stored before the attempt ends, because TransactionOf copies the flag into each completed
    // purchase.
    _sandboxMode = Read::Flag(*answer, "sandbox_mode");
    EndInitialization({});
}

bool AmazonStore::PostInitialize() {
    // Asks at once for purchases that were made earlier but whose answers didn't reach the game.
    OnResume();
    return true;
}

void AmazonStore::OnResume() {
    Tell([this] { BillingService().Call("getPurchases", ToJson(engine::ValueMap{{"reset", false}})); });
}

// Turns the answers of all batches into one result. A single batch that can't be read, has a false
// status or lists no products fails the whole fetch, even when the other batches were good.
static FetchStoreProductsResult ParseAmazonBatches(const std::vector<std::string>& answers) {
    constexpr auto invalid = FetchStoreProductsError::InvalidResponse;
    FetchStoreProductsResult result(std::vector<StoreProduct>{});
    for (const std::string& text : answers) {
        const auto answer = Read::Parse(text);
        if (!answer || !Read::Flag(*answer, "status"))
            return FetchStoreProductsResult(invalid, "product response: " + text);
        const auto listed = Read::ObjectsOrEmpty(*answer, "products");
        if (listed.empty()) return FetchStoreProductsResult(invalid, "products was missing from: " + text);
        for (const auto& object : listed) {
            const AmazonStoreProduct product{.ProductId = Read::OptionalText(object, "product_id"),
                                             .Name = Read::OptionalText(object, "title"),
                                             .Description = Read::OptionalText(object, "description"),
                                             .DisplayPrice = Read::OptionalText(object, "price")};
            // A product equal to one already taken goes to the invalid list, just like an
            // incomplete one. If the batches list A, B and A again, all complete, StoreProducts
            // holds A and B, and InvalidStoreProducts holds the second A.
            const bool isTaken = product.IsValid() && std::ranges::count(result.StoreProducts, product) == 0;
            (isTaken ? result.StoreProducts : result.InvalidStoreProducts).push_back(product);
        }
    }
    return result;
}

engine::Task<FetchStoreProductsResult> AmazonStore::FetchStoreProducts(std::vector<std::string> productIds) {
    if (productIds.empty()) co_return FetchStoreProductsResult(FetchStoreProductsError::EmptyResponse);
    // Shared, because the waiting lambda, _productRequest and this coroutine all hold the request,
    // and the lambda may still be queued for the lock after the timeout.
    const auto request = std::make_shared<ProductRequest>(ProductRequest{.ProductIds = std::move(productIds)});
    const auto answered = InTime(_fetchProductsLock.Lock([this, request] { return AskForBatches(request); }),
                                 _context.Settings->StoreFetchProductsTimeout, *_context.Settings);
    co_await Ended(answered);
    request->Answered.SetCancelled();    // a lost answer must not keep the lock
    // Throws here if the wait failed or timed out, so that a partial set of answers isn't parsed.
    answered.Result();
    co_return ParseAmazonBatches(request->Answers);
}

engine::Task<> AmazonStore::AskForBatches(const std::shared_ptr<ProductRequest>& request) {
    const auto answered = request->Answered.Task();
    if (answered.IsDone()) return answered;    // timed out while it waited for the lock
    // From here on OnGetProductsCallback adds answers to this request. It has to be set before the
    // first call, or an early answer would be lost.
    _productRequest = request;
    const std::span ids(request->ProductIds);
    // With 250 ids the loop starts at 0, 100 and 200 and sends 100, 100 and 50 of them. The number
    // of calls must equal TotalBatches, as the callback counts answers against it.
    for (std::size_t first = 0; first < ids.size(); first += MaxSkuRequest)
        BillingService().Call("getItemSkus",
                              ToJson(ToList(ids.subspan(first, std::min(MaxSkuRequest, ids.size() - first)))));
    return answered;
}

void AmazonStore::OnGetProductsCallback(const PluginCallbackResult& result) {
    const auto request = _productRequest;
    // An answer that comes after the request was completed or cancelled is dropped.
    if (!request || request->Answered.Task().IsDone()) return;
    // The raw text is kept even for a failed batch, so that the count still reaches the total and
    // ParseAmazonBatches can show the text in its error.
    request->Answers.push_back(GetMergedDataErrorDictionaryAsString(result));
    if (request->Answers.size() == request->TotalBatches()) request->Answered.SetResult();
}

engine::Task<PlainResult> AmazonStore::Purchase(const PurchaseRequest& request, const AdditionalPurchaseParams&) {
    const std::string order = ToJson(engine::ValueMap{{"product_id", request.ProductId}});
    return AwaitPurchase(request, [&] { BillingService().Call("purchase", order); });
}

void AmazonStore::OnPurchaseCallback(const PluginCallbackResult& result) {
    CountPurchaseCallback();
    const auto answer = GetMergedDataErrorDictionary(result);
    if (!answer) return;
    const std::string receiptId = Read::Text(*answer, "receipt_id");
    // An empty receipt id can't match, since the insert below skips it. Failed answers without a
    // receipt therefore still go on to be delivered.
    if (_completedTransactions.contains(receiptId)) return;
    const Match match = MatchAnswer(receiptId, Read::Text(*answer, "product_id"));
    const TransactionData transaction = TransactionOf(*answer, match.ProductId);
    // The receipt is remembered only after Deliver has returned true. One that wasn't taken can
    // thus come through again with the next getPurchases.
    if (Deliver(transaction, match.Record) && transaction.Purchase && !receiptId.empty())
        _completedTransactions.insert(receiptId);
}

TransactionData AmazonStore::TransactionOf(const engine::ValueMap& answer, const std::string& productId) const {
    if (Read::Flag(answer, "status"))
        return Factory::CreateComplete(
            productId, {.TransactionId = Read::Text(answer, "receipt_id"),
                        .ReceiptData = "",
                        .Date = Read::Text(answer, "purchase_date"),
                        .Amazon = Factory::PurchaseData::AmazonData{Read::Text(answer, "user_id"), _sandboxMode}});
    // Codes 0 and 10000 count as a cancelled purchase, while 10008, for example, gives a failed
    // one with the plug-in's error in its text.
    if (const int code = Read::Int(answer, "errorCode"); code == 0 || code == UnexpectedException)
        return Factory::CreateCancelled(productId);
    return Factory::CreateFailed(
        productId, Factory::ErrorType::PurchaseError,
        engine::Format("OnPurchaseCallback exception occurred: {0}. error={1}, category=purchase_exception",
                       NativeErrorOf(answer), PurchaseFailureString()));
}

engine::Task<PlainResult> AmazonStore::FinishPurchase(const TransactionData& transaction) {
    if (const auto check = Core::ErrorHandling::Preconditions::NotNull(transaction.Purchase, "Purchase"); !check)
        return Finished(CannotFinish(*check.ErrorMessage));
    const std::string& receiptId = transaction.Purchase->TransactionId;
    // The task is made before the plug-in is called, and its key is the receipt id, which
    // OnFinishPurchaseCallback reads back from the answer.
    const auto finished = CreateOrGetFinishTaskForId(receiptId);
    const std::string receipt =
        ToJson(engine::ValueMap{{"receipt_id", receiptId}, {"fulfillment_result", "FULFILLED"}});
    AskToFinish(receiptId, [&] { BillingService().Call("consume", receipt); });
    return finished;
}

void AmazonStore::OnFinishPurchaseCallback(const PluginCallbackResult& result) {
    const auto answer = GetMergedDataErrorDictionary(result);
    if (!answer) return;
    CheckAndSetFinishTaskResult(Read::Text(*answer, "receipt_id"),
                                Read::Flag(*answer, "status") ? PlainResult() : Failed(NativeErrorOf(*answer)));
}

engine::Task<QuarnDataResult> AmazonStore::GetQuarnData() {
    // There is room for one request at a time. A second caller gets this failure at once and
    // doesn't share the first one's answer.
    if (_getUserDataCompletionSource) co_return QuarnDataResult(MakeFailure("GetUserData currently in process."));
    const auto answer = _getUserDataCompletionSource.emplace().Task();
    if (!Tell([this] { BillingService().Call("getUserData"); })) {
        // No callback will come after a failed call, so the slot is freed here. Otherwise every
        // later request would be refused as still in process.
        _getUserDataCompletionSource.reset();
        co_return QuarnDataResult(MakeFailure("Task faulted or cancelled"));
    }
    const UserDataResult user = co_await answer;
    if (!user.IsSuccessful()) co_return QuarnDataResult(user.ErrorInfo());
    const QuarnDataResult priced = co_await FindCurrency();
    if (!priced.IsSuccessful()) co_return priced;
    co_return co_await AskCountryOfPurchase(priced.Currency, ThreeLetterRegion(user.Marketplace));
}

void AmazonStore::OnGetUserDataCallback(const PluginCallbackResult& result) {
    // Empties the slot before the result is set, so that code resumed by the result can start a
    // new request, and a second callback finds nothing to settle.
    const auto request = std::exchange(_getUserDataCompletionSource, std::nullopt);
    if (!request) return;
    const auto answer = GetMergedDataErrorDictionary(result);
    // A missing answer also has to settle the wait, because GetQuarnData sets no time limit on it.
    if (!answer) request->SetResult(UserDataResult(MakeFailure("UserDataResponse from device was null.")));
    else if (!Read::Flag(*answer, "status")) request->SetResult(UserDataResult(MakeFailure(NativeErrorOf(*answer))));
    else request->SetResult(UserDataResult(Read::Text(*answer, "userId"), Read::Text(*answer, "marketplace")));
}

}    // namespace Vantor::Payments::IAP::Impl
