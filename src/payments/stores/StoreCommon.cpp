/*
 * Links calls to the platform's store with the answers that arrive later in callbacks. An adapter
 * opens a wait and then makes the plug-in call; when the answer comes, it is matched with a saved
 * request, the wait ends and the transaction is saved. Purchase waits are held by product id and
 * finish waits by key, and both are taken out of their container before their result is set,
 * because whoever is resumed may start the same operation again. Products have a single wait,
 * replaced by each new question.
 */
#include "payments/stores/StoreCommon.h"

#include <algorithm>
#include <array>
#include <ranges>

#include "core_runtime/platform/PluginCallbackBridge.h"
#include "engine/base/errors.h"
#include "engine/base/format.h"
#include "engine/base/text.h"
#include "payments/models/Reading.h"
#include "payments/support/RetryHelper.h"

namespace Vantor::Payments::IAP::Impl {

using Core::PlatformUtil::PluginCallbackBridge;

// Call it only inside a catch block; elsewhere std::current_exception() is null.
PlainResult FailedWithCurrentException() {
    return Failed(engine::Describe(std::current_exception()).message, std::current_exception());
}

// Removes the wait before anybody hears of its end, so a listener can begin the next.
static bool EndWait(std::map<std::string, engine::TaskSource<PlainResult>>& waits, const std::string& key,
                    const PlainResult& result) {
    // For an unknown key the extracted node is empty, so a repeated answer changes nothing and
    // gives false.
    const auto wait = waits.extract(key);
    return wait && wait.mapped().SetResult(result);
}

// The factory and the product fetch are built from _context, so it must stay declared before them.
// The product fetch only stores its reference to this object, which is still under construction
// here.
StoreCommon::StoreCommon(StoreContext context)
    : _context(std::move(context)), _transactionFactory(_context), _productFetch(*this, _context) {
    Core::ErrorHandling::Preconditions::NotNull(_context.PassthroughDataRepository, "passthroughDataRepository");
}

void StoreCommon::Dispose() {
    // Callbacks go first, so that no answer from the plug-in reaches a factory already disposed
    // of.
    UnregisterCallbacks();
    _transactionFactory.Dispose();
    _productFetch.Dispose();
    EndTasks();
}

const std::string& StoreCommon::GetCallbacksInString() {
    if (!_pluginBridgeCallbacks.empty()) return _pluginBridgeCallbacks;
    // The order is the contract with the plug-in, which tells the callbacks apart by position. The
    // handlers are virtual, so each call reaches the adapter's override.
    constexpr std::array handlers{&StoreBase::OnInitializationCallback, &StoreBase::OnGetProductsCallback,
                                  &StoreBase::OnPurchaseCallback,       &StoreBase::OnRestorePurchaseCallback,
                                  &StoreBase::OnFinishPurchaseCallback, &StoreBase::OnNativeLogCallback,
                                  &StoreBase::OnGetUserDataCallback};
    std::vector<std::string> ids;
    // A handler that gets no id leaves an empty place, so the later ones keep their position: "a",
    // none and "c" give "a||c".
    for (const auto handler : handlers)
        ids.push_back(PluginCallbackBridge::RegisterPluginCallback(std::bind_front(handler, this)).value_or(""));
    return _pluginBridgeCallbacks = engine::Join(ids, "|");
}

void StoreCommon::UnregisterCallbacks() {
    // The text is emptied as it is read, so a second call finds nothing to remove, and a later
    // GetCallbacksInString registers anew.
    for (const std::string& id : engine::Split(std::exchange(_pluginBridgeCallbacks, ""), "|", /*skipEmpty=*/true))
        PluginCallbackBridge::UnregisterCallback(id);
}

std::shared_ptr<engine::ValueMap> StoreCommon::GetMergedDataErrorDictionary(const PluginCallbackResult& result) {
    const auto merged = Read::Parse(result.Data().value_or(""));
    const auto error = Read::Parse(result.Error().value_or(""));
    // The data wins over the error: {"a":1} with {"a":2,"errorCode":5} gives
    // {"a":1,"errorCode":5}.
    if (merged && error)
        for (const auto& [key, value] : *error)
            if (!merged->Has(key)) merged->Set(key, value);
    return merged;
}

std::string StoreCommon::GetMergedDataErrorDictionaryAsString(const PluginCallbackResult& result) {
    return ToJson(GetMergedDataErrorDictionary(result));
}

std::string StoreCommon::GetNativeLogCodeMessage(int code, const std::string& nativeMessage) const {
    // Where the adapter has no text of its own for the code, code 7 with the native message
    // "Timeout" gives " ResponseCode=7 NativeMessage=Timeout".
    const std::string text = GetMessageForNativeLogCode(code) + engine::Format(" ResponseCode={0}", code);
    return nativeMessage.empty() ? text : text + " NativeMessage=" + nativeMessage;
}

std::string StoreCommon::NativeErrorOf(const engine::ValueMap& answer) const {
    return GetNativeLogCodeMessage(Read::Int(answer, "errorCode"), Read::Text(answer, "errorMessage"));
}

engine::Task<std::string> StoreCommon::AskForProducts(const PluginCall& ask) {
    // The new source and its task are set up before the call, as the plug-in may answer from
    // within it. From here on an answer ends only this latest question. An exception from the call
    // goes straight to the caller, since this is no coroutine.
    _productsAnswer = {};
    const auto answer = _productsAnswer.Task();
    ask();
    return InTime(answer, _context.Settings->StoreFetchProductsTimeout, *_context.Settings);
}

void StoreCommon::TakeProductsAnswer(std::string text) {
    const auto answer = _productsAnswer;    // a copy, as whoever waits may ask again
    answer.SetResult(std::move(text));
}

engine::Task<InAppPurchaseServiceResult> StoreCommon::InitializePurchase(const PurchaseRequest& request) {
    WebPurchaseOptions options;
    // Locale, currency and country are filled in only when the active store isn't a mobile one;
    // otherwise the options keep their defaults.
    if (const InAppPurchaserBase& purchaser = _context.Purchaser; !_context.Settings->IsActiveStoreMobile())
        options = {
            .Locale = purchaser.WebLocale(), .Currency = purchaser.WebCurrency(), .Country = purchaser.WebCountry()};
    return _context.PurchaseService->InitializePurchase(request, options);
}

engine::Task<PlainResult> StoreCommon::AwaitPurchase(const PurchaseRequest& request, const PluginCall& launch) {
    // A second purchase of the same product takes over the first one's wait, so one answer ends
    // both callers' tasks. After requests r1 and r2 for "gold" there is one entry, with r2 as its
    // request, and an answer recorded for r1 doesn't end it.
    const Wait wait = TakePurchaseWait(request.ProductId).value_or(Wait());
    // Entered before the launch, which may bring the answer before it returns.
    _purchaseWaits.push_back({request.ProductId, request.RequestId, wait});
    try {
        launch();
    } catch (const std::exception&) {
        // Taken out first, or the next purchase of this product would inherit a wait that has
        // already ended.
        TakePurchaseWait(request.ProductId);
        wait.SetResult(FailedWithCurrentException());
    }
    return wait.Task();
}

// The pointer leads into the vector, so it holds only until a wait is added or removed.
StoreCommon::PurchaseWait* StoreCommon::FindPurchaseWait(const std::string& productId) {
    const auto found = std::ranges::find(_purchaseWaits, productId, &PurchaseWait::ProductId);
    return found == _purchaseWaits.end() ? nullptr : &*found;
}

bool StoreCommon::IsAwaited(const std::string& productId, const Passthrough& record) {
    const PurchaseWait* open = FindPurchaseWait(productId);
    // Without a record the product alone decides. With one, its request must be the one now
    // waiting.
    return open && (!record || record->PurchaseRequestId == open->RequestId);
}

std::optional<StoreCommon::Wait> StoreCommon::TakePurchaseWait(const std::string& productId) {
    const PurchaseWait* found = FindPurchaseWait(productId);
    if (!found) return {};
    // Copied before the erase, which leaves the found pointer invalid.
    const Wait wait = found->Ended;
    std::erase_if(_purchaseWaits, [&](const PurchaseWait& each) { return each.ProductId == productId; });
    return wait;
}

void StoreCommon::GiveUpPurchase(const std::string& productId) {
    // The saved request isn't touched, so a late answer can still be matched with it and saved by
    // Deliver, which then returns false.
    if (const auto wait = TakePurchaseWait(productId)) wait->SetCancelled();
}

void StoreCommon::CountPurchaseCallback() const {
    _context.Telemetry.Send(
        Counts::Purchase,
        {.Phylum = "purchase_callback", .Class = "", .Family = "start", .Milestone = _context.Purchaser.SessionId()});
}

// The request of the latest wait, else the one saved last. The times in the records say nothing: the device's clock may
// have been set back.
Passthrough StoreCommon::LatestUnassociated(const std::optional<std::string>& productId) const {
    const auto candidates =
        _context.PassthroughDataRepository->SelectMany([&](const PassthroughData& record, const auto& transactionId) {
            // A record already tied to a transaction is spoken for and can't answer for another.
            return !transactionId && (!productId || record.ProductId == *productId);
        });
    // With waits r1 and r2, begun in that order, and candidates r1 and r3, r2 finds nothing and r1
    // is returned, although r3 comes last among the candidates.
    for (const PurchaseWait& wait : _purchaseWaits | std::views::reverse)
        if (const auto awaited = std::ranges::find(candidates, wait.RequestId, &PassthroughData::PurchaseRequestId);
            awaited != candidates.end())
            return *awaited;
    return candidates.empty() ? std::nullopt : Passthrough(candidates.back());
}

Passthrough StoreCommon::FindPassthroughData(const std::string& transactionId, const std::string& productId) {
    IPassthroughDataRepository& repository = *_context.PassthroughDataRepository;
    // Looked up first, so an answer delivered twice finds the same request both times.
    if (const auto known = repository.FindByTransactionId(transactionId)) return known;
    const auto latest = LatestUnassociated(productId);
    // Tying the record to the transaction takes it out of the candidates for the next one. An
    // answer without a transaction id leaves it free.
    if (latest && !transactionId.empty()) repository.Associate(latest->PurchaseRequestId, transactionId);
    return latest;
}

// A cancelled or failed purchase often names no product: it is the one asked for last.
StoreCommon::Match StoreCommon::MatchAnswer(const std::string& transactionId, const std::string& productId) {
    Passthrough record = FindPassthroughData(transactionId, productId);
    if (!productId.empty()) return {productId, record};
    // This wider search looks across all products, and it doesn't tie the transaction id to the
    // record it finds.
    if (!record) record = LatestUnassociated(std::nullopt);
    return {record ? record->ProductId : "", record};
}

bool StoreCommon::CheckAndCompletePurchaseTask(const TransactionData& transaction, const Passthrough& record) {
    using enum Transaction::TransactionState;
    const auto state = transaction.State;
    // Pending ends the wait as well, while states such as Warning and Unknown leave it open.
    const bool isFinal = state == Failed || state == Pending || state == Cancelled || state == Completed;
    if (!isFinal || !IsAwaited(transaction.ProductId, record)) return false;
    const auto wait = TakePurchaseWait(transaction.ProductId);
    // The result is empty even for a failed or cancelled purchase; the caller learns the outcome
    // from the saved transaction.
    return wait && wait->SetResult({});
}

// The wait ends first: a handler of the event may buy the same product again at once.
bool StoreCommon::Deliver(const TransactionData& transaction, const Passthrough& record) {
    const bool wasAwaited = CheckAndCompletePurchaseTask(transaction, record);
    _transactionFactory.Save(transaction, record);
    return wasAwaited;
}

// Call CreateOrGetFinishTaskForId for the key first: an exception from the call is passed on only
// through that wait.
void StoreCommon::AskToFinish(const std::string& key, const PluginCall& ask) {
    try {
        ask();
    } catch (const std::exception&) { EndWait(_currentFinishTaskDict, key, FailedWithCurrentException()); }
}

bool StoreCommon::CheckAndSetFinishTaskResult(const std::string& key, const PlainResult& result) {
    if (key.empty()) return false;
    // Whether anybody was waiting isn't reported; true means just that the answer carried a key.
    EndWait(_currentFinishTaskDict, key, result);
    return true;
}

engine::Task<> StoreCommon::RunReclaim(Reclaim reclaim) {
    RetrySchedule schedule = _context.Settings->TransactionSchedule();
    // Changes this copy of the schedule only; the delays stay those of the settings.
    schedule.MaxRetries = reclaim.MaxRetries;
    const RetryHelper<RestorePurchasesResult> retrier(
        [&] { return _context.PurchaseService->Reclaim(reclaim.Receipt, reclaim.ReceiptPairs); }, schedule,
        _context.Settings->ThreadDispatcher);
    const auto restored = retrier.RunTask();
    co_await Ended(restored);
    // An unannounced reclaim ends here whether it succeeded or not, and the purchaser isn't told.
    if (!reclaim.IsAnnounced) co_return;
    if (Succeeded(restored))
        _context.Purchaser.OnPurchaseRestoredEvent(/*restored=*/true, restored.Result().RestoredPurchases);
    else _context.Purchaser.OnPurchaseRestoredEvent(/*restored=*/false, std::nullopt);
}

engine::Task<QuarnDataResult> StoreCommon::GetQuarnData() {
    return Finished(
        QuarnDataResult(MakeFailure("Vantor Store is currently only supported by Google Play, Amazon, and Apple.")));
}

engine::Task<QuarnDataResult> StoreCommon::FindCurrency() {
    InAppPurchaserBase& purchaser = _context.Purchaser;
    const auto isPriced = [&] { return purchaser.PurchasableItemsStatus() == PurchasableItemsStatus::Successful; };
    // Items that already have their prices save the fetch. Its own result isn't read; the
    // purchaser's status is asked again and decides.
    if (!isPriced()) co_await Ended(purchaser.FetchProducts());
    if (!isPriced()) co_return QuarnDataResult(MakeFailure("FetchProducts unsuccessful. Unable to get currency."));
    if (purchaser.PurchasableItems().empty())
        co_return QuarnDataResult(MakeFailure("Catalog is empty. Unable to get currency."));
    co_return QuarnDataResult("", "", purchaser.PurchasableItems().front()->Currency);
}

engine::Task<QuarnDataResult> StoreCommon::AskCountryOfPurchase(std::string currency, std::string preferredCountry) {
    const auto answer = _context.PurchaseService->GetCountryOfPurchase(currency, preferredCountry);
    co_await Ended(answer);
    // A fault or a cancellation is turned into a failed result, so the caller has one kind of
    // failure to handle.
    co_return answer.IsCompleted() ? answer.Result() : QuarnDataResult(MakeFailure("Task faulted or cancelled."));
}

}    // namespace Vantor::Payments::IAP::Impl
