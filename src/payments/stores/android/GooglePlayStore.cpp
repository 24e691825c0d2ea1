/*
 * Sells through Google Play's billing plug-in and keeps its answers in step with stored request
 * records. A purchase opens a wait and calls the plug-in; the answer is linked to a record by
 * order id or product, turned into a transaction and delivered, and FinishPurchase later consumes
 * it by its token. A record without an order id is a request whose order isn't known yet, and much
 * of the code decides which such record an answer belongs to. Held purchases are asked for again
 * after start and at each resume, so that lost answers are made up for. Sets of delivered orders
 * and consumed tokens keep repeated answers from doing harm.
 */
#include "payments/stores/android/GooglePlayStore.h"

#include "core_runtime/platform/PluginCallbackBridge.h"
#include "core_runtime/results/MultiPreconditions.h"
#include "core_runtime/tasks/TaskUtil.h"
#include "engine/base/bytes.h"
#include "engine/base/format.h"
#include "engine/device/application.h"
#include "engine/device/bridge.h"
#include "payments/models/ProductConstants.h"
#include "payments/models/Reading.h"
#include "payments/support/RetryHelper.h"

namespace Vantor::Payments::IAP::Impl {

// A missing item counts as an in-app product. Consume relies on this, since it asks for the type
// before it checks the item.
static const char* ItemTypeOf(const std::shared_ptr<PurchasableItem>& item) {
    return item && item->Subscription ? GooglePlayStore::ItemTypeSubs : GooglePlayStore::ItemTypeInApp;
}

GooglePlayStore::GooglePlayStore(StoreContext context) : AndroidStoreCommon(std::move(context)) {
    try {
        BillingService();
    } catch (const std::exception&) {}    // Initialize tries again, and reports it
}

engine::NativeObject& GooglePlayStore::BillingService() {
    // Keeps a late call from making a new plug-in after Dispose.
    if (_isDisposed) throw engine::BridgeError("the store is disposed");
    // The callbacks are passed on creation, so there is no moment at which the plug-in exists but
    // can't answer. If creation throws, the member stays null and the next use tries again.
    if (!_billingService)
        _billingService =
            engine::NewNative(PluginClass(AndroidStore::GooglePlay), Core::PlatformUtil::PluginCallbackBridge::Name,
                              _context.Settings->GooglePublicKey, GetCallbacksInString());
    return *_billingService;
}

void GooglePlayStore::Dispose() {
    // Set before the base class cleans up, so that nothing it runs can create the plug-in again.
    _isDisposed = true;
    StoreCommon::Dispose();
    if (const auto plugin = std::exchange(_billingService, nullptr)) Tell([&] { plugin->Call("destroy"); });
}

std::string GooglePlayStore::GetMessageForNativeLogCode(int code) const {
    switch (code) {
        case Response::BillingResponseResultFeatureNotSupported: return "Billing is not supported for this device";
        case Response::BillingResponseResultBillingUnavailable: return "Billing unavailable";
        case Response::BillingResponseResultDeveloperError: return "Developer error";
        case Response::BillingResponseResultItemAlreadyOwned: return "Item already owned";
        case InvalidSignature:
            return "Receipt signature validation failed. Please make sure the GooglePlayKey is valid";
        case NullInAppBillingService: return "InAppBillingService is null";
        case BillingServiceDisconnected: return "Google Billing service disconnected";
        case BillingServiceReconnected: return "Google Billing service reconnected";
        case BillingServiceConnected: return "Google Billing service connected";
        // Codes from 10000 to 10002 are answered by the base class, and so is the text for an
        // unknown code.
        default: return AndroidStoreCommon::GetMessageForNativeLogCode(code);
    }
}

void GooglePlayStore::OnNativeLogCallback(const PluginCallbackResult& result) {
    const auto line = GetMergedDataErrorDictionary(result);
    const auto count = [&](const char* state) {
        _context.Telemetry.Send(
            Counts::NativePlugin,
            {.Phylum = "state_change", .Class = state, .Milestone = _context.Purchaser.SessionId()});
    };
    switch (line ? Read::Int(*line, "logCode") : 0) {
        case Response::BillingResponseResultUnknown:
        // A lost connection is only counted. The two cases below break instead of returning, so
        // that the Purchaser also hears that the store is back.
        case BillingServiceDisconnected: return count("disconnected");
        case BillingServiceReconnected: count("Reconnected"); break;
        case BillingServiceConnected: count("Connected"); break;
        default: return;
    }
    _context.Purchaser.OnStoreConnected();
}

engine::Task<PlainResult> GooglePlayStore::Initialize() {
    // Callers that come while an attempt is open share its task, and the plug-in isn't asked to
    // connect twice.
    if (const auto pending = PendingInitialization()) return *pending;
    return StartInitialization([this] { BillingService().Call("startServiceConnection"); },
                               "GooglePlay Initialize timeout occurred.");
}

void GooglePlayStore::OnInitializationCallback(const PluginCallbackResult& result) {
    const auto answer = GetMergedDataErrorDictionary(result);
    // The status of a connection can also arrive when nobody waits for it, for example after the
    // time limit; it is then ignored.
    if (!answer || !PendingInitialization()) return;
    if (Read::Flag(*answer, "status")) return EndInitialization({});
    const int code = Read::Int(*answer, "errorCode");
    if (code != Response::BillingResponseResultFeatureNotSupported)
        return EndInitialization(Failed(NativeErrorOf(*answer)));
    // Here the device's own message is added to the text for the code, because the general text
    // doesn't say what is unsupported.
    EndInitialization(Failed(engine::Format("{0}, SubMessage : {1}", GetNativeLogCodeMessage(code, ""),
                                            Read::Text(*answer, "errorMessage"))));
}

bool GooglePlayStore::PostInitialize() {
    _context.Purchaser.GetSubscriptionIntroductoryPricingEligibility();
    AskForHeldPurchases();
    // Runs on in the background, as it first waits for the whole initialization limit; the return
    // value doesn't depend on it.
    engine::ReportIfFails(DropSettledRequests());
    return true;
}

void GooglePlayStore::AskForHeldPurchases() {
    Tell([this] { BillingService().Call("getPurchases"); });
    // Each request starts a new waiting period, even if the call failed, and replaces the task of
    // the one before.
    _heldPurchasesListed = Core::Tasks::TaskUtil::Delay(engine::TimeSpan::FromSeconds(LongestListing),
                                                        _context.Settings->ThreadDispatcher);
}

// Waits up to LongestListing, as the plug-in doesn't say when it has listed all purchases.
engine::Task<> GooglePlayStore::WaitForEarlierOrders(std::string productId) {
    // Looks for a request for this product that has no order id and that nobody in this run is
    // waiting for. A held purchase in the coming list may belong to it.
    const auto lacksOrder = [&](const PassthroughData& record, const auto& orderId) {
        return !orderId && record.ProductId == productId && !IsAwaited(productId, record);
    };
    // Both conditions are tested again after each wait. A resume may have put a newer task in
    // _heldPurchasesListed meanwhile, and then the loop waits for that one too.
    while (!_heldPurchasesListed.IsDone() && _context.PassthroughDataRepository->Select(lacksOrder))
        co_await Ended(_heldPurchasesListed);
}

// A run that ends between consuming a purchase and hearing of it leaves a record, and so does a pending payment that
// is never made. The plug-in doesn't say where its list of held purchases ends, so only expired records go.
engine::Task<> GooglePlayStore::DropSettledRequests() {
    // Gives the answers to getPurchases time to enter their order ids in _deliveredOrders before
    // any record is judged.
    co_await Core::Tasks::TaskUtil::Delay(_context.Settings->StoreInitTimeout, _context.Settings->ThreadDispatcher);
    IPassthroughDataRepository& repository = *_context.PassthroughDataRepository;
    repository.Remove(repository.SelectMany([this](const PassthroughData& record, const auto& orderId) {
        // A record goes only if it has an order id, the order wasn't delivered in this run and the
        // record has expired. Requests without an order id stay, as a held purchase may still
        // claim them.
        return orderId && !_deliveredOrders.contains(*orderId) && record.HasExpired();
    }));
}

engine::Task<FetchStoreProductsResult> GooglePlayStore::FetchStoreProducts(std::vector<std::string> productIds) {
    if (productIds.empty()) co_return FetchStoreProductsResult(FetchStoreProductsError::EmptyResponse);
    const auto answer =
        AskForProducts([&] { BillingService().Call("getProductDetailsAsync", ToJson(ToList(productIds))); });
    co_return ParseProducts(co_await answer);
}

void GooglePlayStore::OnGetProductsCallback(const PluginCallbackResult& result) {
    const auto answer = GetMergedDataErrorDictionary(result);
    // An answer that can't be read is passed on as plain text, so the waiting fetch ends. That
    // text isn't JSON, and ParseProducts turns it into CouldNotReachStore.
    TakeProductsAnswer(
        answer ? ToJson(answer)
               : engine::Format("Invalid callback response, data={0} error={1}", result.Data(), result.Error()));
}

FetchStoreProductsResult GooglePlayStore::ParseProducts(const std::string& text) const {
    using enum FetchStoreProductsError;
    // Puts the shown text in {0} and the failure string in {1}; each format below has to keep this
    // order.
    const auto failure = [this](FetchStoreProductsError error, const char* format, const std::string& shown) {
        return FetchStoreProductsResult(error, engine::Format(format, shown, GetProductsFailureString()));
    };
    const auto answer = Read::Parse(text);
    if (!answer)
        return failure(CouldNotReachStore,
                       "FetchProducts: bad response={0} code={1} category=fetch_products_bad_response", text);
    if (!Read::Flag(*answer, "status"))
        return failure(InvalidResponse,
                       "FetchProducts: response has status false, response_string={0} code={1} "
                       "category=fetch_products_response_status_false",
                       text);
    const auto listed = Read::Objects(*answer, "products");
    // Only a missing list is an error. A list that is there but empty gives a successful result
    // without products.
    if (!listed)
        return failure(
            InvalidResponse,
            "FetchProducts: missing list of products, response_string={0} code={1} category=products_list_missing",
            Read::Text(*answer, "products"));

    constexpr StoreProductKeySchema keys{"productId",          "title", "description", "price", "price_currency_code",
                                         "price_amount_micros"};
    std::vector<StoreProduct> products;
    for (const auto& object : *listed) {
        StoreProduct& product = products.emplace_back(StoreProduct::FromDictionary(object, keys));
        // The store counts in millionths of the currency unit, so 4990000 becomes 4.99.
        product.PriceAmount = product.PriceAmount / MicroUnits;
    }
    return FetchStoreProductsResult(products);
}

engine::Task<PlainResult> GooglePlayStore::Purchase(const PurchaseRequest& request, const AdditionalPurchaseParams&) {
    // The erase both reads and clears the mark. A product whose payment is pending has no open
    // dialog, so a new purchase must not join the old wait and opens a dialog of its own.
    const bool wasPendingApproval = _productsPendingApproval.erase(request.ProductId) > 0;
    // The dialog for this product is still open. If request r2 comes while r1 waits, r1's record
    // is dropped, the wait takes the id r2, and both callers hold the same task, which ends with
    // the dialog's one answer.
    if (PurchaseWait* open = FindPurchaseWait(request.ProductId); open && !wasPendingApproval) {
        DropEarlierRequests(request);
        open->RequestId = request.RequestId;
        return open->Ended.Task();
    }
    const std::string order =
        ToJson(engine::ValueMap{{"product_id", request.ProductId}, {"request_id", request.RequestId}});
    const auto purchase = AwaitPurchase(
        request, [&] { BillingService().Call("purchase", order, ItemTypeOf(request.PurchasableItem), ""); });
    // Not awaited: it watches this purchase in the background and ends it if no answer comes.
    engine::ReportIfFails(GiveUpWhenSilent(request.ProductId, purchase));
    return purchase;
}

// The store's dialog covers the whole phone, and answers when it closes. So once the game has been in front for a
// while, no answer is on its way.
engine::Task<> GooglePlayStore::GiveUpWhenSilent(std::string productId, engine::Task<PlainResult> purchase) {
    int resumes = 0;
    do {
        // Noted before the delay and compared after it. If _resumes goes from 3 to 4 in between,
        // the game was away for a time and a full new period begins; if it stays 3, the game is in
        // front and no dialog is open, the loop ends.
        resumes = _resumes;
        co_await Core::Tasks::TaskUtil::Delay(engine::TimeSpan::FromSeconds(LongestSilence),
                                              _context.Settings->ThreadDispatcher);
    } while (resumes != _resumes || engine::application.IsPaused() || IsDialogOpen());
    const PurchaseWait* open = FindPurchaseWait(productId);
    // In the meantime the purchase may have ended and another for the same product begun, so the
    // task has to be the same one. A pending payment is left alone, since its approval may take
    // far longer than this wait.
    if (open && open->Ended.Task() == purchase && !_productsPendingApproval.contains(productId))
        GiveUpPurchase(productId);
}

// Only a plug-in that shows its dialog inside the game's own window has to say so.
bool GooglePlayStore::IsDialogOpen() const {
    constexpr const char* question = "isDialogOpen";
    // Uses the member and not BillingService, which would create a plug-in or throw after Dispose.
    // Offers is asked first, so that a plug-in without this method isn't called.
    return _billingService && _billingService->Offers(question) && _billingService->Call<bool>(question);
}

// The answer to a paid purchase may have been lost.
void GooglePlayStore::OnResume() {
    // Makes GiveUpWhenSilent start its period again, which leaves time for the answer to the
    // request below.
    ++_resumes;
    AskForHeldPurchases();
}

// The open dialog gives one answer, which goes to the latest request.
void GooglePlayStore::DropEarlierRequests(const PurchaseRequest& request) {
    IPassthroughDataRepository& repository = *_context.PassthroughDataRepository;
    repository.Remove(repository.SelectMany([&](const PassthroughData& record, const auto& orderId) {
        // Records that already have an order id stay, as they belong to placed orders and not to
        // the open dialog.
        return !orderId && record.ProductId == request.ProductId && record.PurchaseRequestId != request.RequestId;
    }));
}

// A pending payment may get its order id only when it is paid. Until then its record, which names the buyer, is linked
// to the digest of the token.
static void RelinkToOrderId(IPassthroughDataRepository& repository, const PurchaseGoogleCallbackResponse& response) {
    const std::string digest = engine::Sha1(response.PurchaseToken);
    // The order id is still the digest, so the payment has no id of its own yet and the link stays
    // as it is.
    if (response.OrderId == digest) return;
    if (const auto record = repository.FindByTransactionId(digest))
        repository.Associate(record->PurchaseRequestId, response.OrderId);
}

void GooglePlayStore::OnPurchaseCallback(const PluginCallbackResult& result) {
    // Counted before any check, so repeated and unreadable answers count too.
    CountPurchaseCallback();
    const auto answer = GetMergedDataErrorDictionary(result);
    if (!answer) return;
    const Response response = Response::Parse(*answer);
    // A late copy of a consumed purchase would be taken for the answer to the product's next request.
    if (_consumedTokens.contains(response.PurchaseToken)) return;
    // Ends the wait without delivering anything. There is no order to match, so the request is
    // found by its product alone.
    if (response.DoNotCreateTransaction) return GiveUpPurchase(MatchAnswer("", response.ProductId).ProductId);

    // Keeps DropSettledRequests from removing the record of this order.
    _deliveredOrders.insert(response.OrderId);
    // Has to come before MatchAnswer, which looks for the final order id; a record still linked to
    // the digest would be missed.
    RelinkToOrderId(*_context.PassthroughDataRepository, response);
    const Match match = MatchAnswer(response.OrderId, response.ProductId);
    // The mark stops GiveUpWhenSilent from ending this purchase and lets the next Purchase open a
    // new dialog. It is set only if this run waits for the purchase.
    if (response.IsPurchaseStatePending() && IsAwaited(match.ProductId, match.Record))
        _productsPendingApproval.insert(match.ProductId);
    if (response.IsPurchaseAlreadyOwned() || WasOutOfReach(response)) DropLaterRequest(match);
    // The store holds an order whose answer was missed. Listing the held purchases brings it back,
    // and as the later request is dropped by now, it can go to the earlier record.
    if (response.IsPurchaseAlreadyOwned()) AskForHeldPurchases();
    Deliver(TransactionOf(response, match.ProductId, result), match.Record);
}

// The dialog never opened, so the request has placed no order.
bool GooglePlayStore::WasOutOfReach(const Response& response) {
    return response.ErrorCode == NullInAppBillingService || response.ErrorCode == BillingServiceDisconnected;
}

// The order that the store holds, or may hold, was placed by an earlier request, maybe another player's.
void GooglePlayStore::DropLaterRequest(const Match& refused) {
    IPassthroughDataRepository& repository = *_context.PassthroughDataRepository;
    const auto isEarlier = [&](const PassthroughData& record, const auto& orderId) {
        return !orderId && record.ProductId == refused.ProductId && record != refused.Record;
    };
    // Suppose r1 has no order yet and r2 is refused as already owned: r2's record goes, and the
    // held order is matched to r1. If r2 is the only such record it stays, because the order can
    // then only be its own.
    if (refused.Record && repository.Select(isEarlier)) repository.Remove(refused.Record->PurchaseRequestId);
}

TransactionData GooglePlayStore::TransactionOf(const Response& response, const std::string& productId,
                                               const PluginCallbackResult& result) const {
    using enum Factory::ErrorType;
    Factory::PurchaseData purchase{.TransactionId = response.OrderId,
                                   .ReceiptData = response.PurchaseData,
                                   .Date = response.ISO8601_PurchaseTime()};
    // Tested before success, and without the GooglePlay part. FinishPurchase refuses a purchase
    // that lacks this part, so an unpaid one can't be consumed.
    if (response.IsPurchaseStatePending()) return Factory::CreatePendingApproval(productId, purchase);
    if (response.IsPurchaseSuccess()) {
        purchase.GooglePlay = {.Signature = response.Signature,
                               .PackageName = response.PackageName,
                               .PurchaseTime = response.PurchaseTime,
                               .PurchaseToken = response.PurchaseToken};
        // The purchase token set above is what FinishPurchase needs later; the signature and
        // package name travel with it.
        return Factory::CreateComplete(productId, purchase);
    }
    if (response.IsPurchaseCancelled()) return Factory::CreateCancelled(productId);
    if (response.IsPurchaseAlreadyOwned()) return Factory::CreateFailed(productId, PurchaseError, "Item already owned");
    return Factory::CreateFailed(productId, response.IsGooglePlayTooOld() ? GooglePlayVersionTooOld : PurchaseError,
                                 LogPurchaseMessage(response, result));
}

// The members of the whole answer, but for the receipt and its signature: the text goes to the log and the analytics.
static std::string MaskedAnswerText(const PluginCallbackResult& result) {
    const auto masked = [](const std::optional<std::string>& json) {
        const auto object = Read::Parse(json.value_or(""));
        for (const char* key :
             {PurchaseGoogleCallbackResponse::PurchaseDataKey, PurchaseGoogleCallbackResponse::SignatureKey})
            if (object && object->Has(key)) object->Set(key, Masked);
        return object;
    };
    const auto error = masked(result.Error());
    const std::string text = ToJson(engine::ValueMap{{"callbackId", result.CallbackId},
                                                     {"data", masked(result.Data())},
                                                     {"error", error ? ToJson(error) : result.Error()}});
    // Cuts off the outer braces: {"a":1} becomes "a":1.
    return text.substr(1, text.size() - 2);
}

std::string GooglePlayStore::LogPurchaseMessage(const Response& response, const PluginCallbackResult& result) const {
    const std::string ending = ". request_id=null, code=" + PurchaseFailureString();    // the answer names no request
    // A result code outside the known ones says nothing about the cause, so the whole masked
    // answer is shown instead.
    if (!response.HasKnownResultCode())
        return engine::Format("Purchase failed due to invalid result code. ResultCode={0}, response={1}",
                              response.ResultCode, MaskedAnswerText(result)) +
               ending;
    // For these codes the cause lies in the plug-in's own error code, not in the store's response
    // code.
    if (response.ResponseCode <= Response::BillingResponseResultUserCanceled)
        return "NativeError=" + GetNativeLogCodeMessage(response.ErrorCode, response.ErrorMessage);
    std::string reason = response.ErrorMessage.empty() ? "GooglePlay reported an error." : response.ErrorMessage;
    if (response.IsGooglePlayTooOld()) reason = "GooglePlay version too low.";
    // With an empty message and response code 6, and a store that isn't too old, the text starts
    // with "GooglePlay reported an error. ResponseCode=6".
    return engine::Format("{0} ResponseCode={1}", reason, response.ResponseCode) + ending;
}

engine::Task<PlainResult> GooglePlayStore::FinishPurchase(const TransactionData& transaction) {
    Core::ErrorHandling::MultiPreconditions checks;
    // The && stops at the first null, so each check reads only what the one before found to be
    // there.
    if (checks.NotNull(transaction.Purchase, "Purchase") &&
        checks.NotNull(transaction.Purchase->GooglePlay, "GooglePlay"))
        checks.NotNullOrEmpty(transaction.Purchase->GooglePlay->PurchaseToken, "PurchaseToken");
    if (!checks.IsSuccessful()) return Finished(CannotFinish(checks.ErrorMessage()));

    const std::string& token = transaction.Purchase->GooglePlay->PurchaseToken;
    if (_consumedTokens.contains(token)) return Finished(PlainResult());    // consumed by a try that timed out
    // The token is the key, as it is what the plug-in sends back. The task exists before Consume
    // runs, because Consume may settle it at once.
    const auto finished = CreateOrGetFinishTaskForId(token);
    engine::ReportIfFails(Consume(transaction.ProductId, token, ItemOf(transaction)));
    // The limit ends only this caller's wait. If the plug-in answers later, the token is still
    // noted as consumed, and the next try succeeds without a call.
    return InTime(finished, _context.Settings->StoreInitTimeout, *_context.Settings);
}

// An offer may leave the catalogue before its purchase is finished.
std::shared_ptr<PurchasableItem> GooglePlayStore::ItemOf(const TransactionData& transaction) const {
    if (const auto item = _context.Purchaser.FindByProductId(transaction.ProductId)) return item;
    // Reads Purchase without a check; FinishPurchase has made sure that it is there.
    const auto record = _context.PassthroughDataRepository->FindByTransactionId(transaction.Purchase->TransactionId);
    return record ? record->PurchasableItem : nullptr;
}

// Takes its arguments by value, because it goes on after FinishPurchase has returned and the
// caller's transaction may be gone.
engine::Task<> GooglePlayStore::Consume(std::string productId, std::string token,
                                        std::shared_ptr<PurchasableItem> item) {
    // The catalogue may simply not be loaded yet, so it is fetched once before the product is
    // called invalid.
    if (!item) {
        const auto fetch = _context.Purchaser.FetchProducts();
        co_await Ended(fetch);
        if (!fetch.IsCompleted()) {
            // Each way out of this method has to settle the task or ask the plug-in to; a plain
            // return would leave the caller waiting for the time limit.
            CheckAndSetFinishTaskResult(token, Failed("Error trying to fetchproducts"));
            co_return;
        }
        item = _context.Purchaser.FindByProductId(productId);
    }
    const std::string purchase = ToJson(engine::ValueMap{{"token", token}, {"itemType", ItemTypeOf(item)}});
    if (!item) CheckAndSetFinishTaskResult(token, Failed("Invalid productId " + productId));
    else if (item->Type == ProductTypeConstants::Durable) CheckAndSetFinishTaskResult(token, {});
    else AskToFinish(token, [&] { BillingService().Call("consumeAsync", purchase); });
}

void GooglePlayStore::OnFinishPurchaseCallback(const PluginCallbackResult& result) {
    const auto answer = GetMergedDataErrorDictionary(result);
    if (!answer) return;
    const std::string token = Read::Text(*answer, "token");
    const bool isConsumed = Read::Flag(*answer, "status");
    // Noted before the task is settled, so that code resumed by it already sees the token as
    // consumed. An empty token is left out, or every later purchase answer without a token would
    // be ignored.
    if (isConsumed && !token.empty()) _consumedTokens.insert(token);
    CheckAndSetFinishTaskResult(token,
                                isConsumed ? PlainResult() : Failed("ErrorCode = " + Read::Text(*answer, "errorCode")));
}

void GooglePlayStore::RestorePurchases() {
    // After a failed call no callback will come, so the restore is reported as failed right here.
    if (!Tell([this] { BillingService().Call("reclaim"); }))
        _context.Purchaser.OnPurchaseRestoredEvent(/*restored=*/false, std::nullopt);
}

void GooglePlayStore::OnRestorePurchaseCallback(const PluginCallbackResult& result) {
    const auto answer = GetMergedDataErrorDictionary(result);
    if (!answer || !Read::Flag(*answer, "status"))
        return _context.Purchaser.OnPurchaseRestoredEvent(/*restored=*/false, std::nullopt);
    InAppPurchaseServiceBase::Receipts receipts;
    // The map is keyed by signature, with the receipt data as the value, so the two swap places in
    // the pairs.
    for (const auto& [signature, data] : Read::ObjectOrEmpty(*answer, "receipts"))
        receipts.push_back({{ReclaimKeyReceiptData, data}, {ReclaimKeyReceiptSignature, signature}});
    // Nothing to restore counts as a success, unlike an unreadable answer or a false status.
    if (receipts.empty()) return _context.Purchaser.OnPurchaseRestoredEvent(/*restored=*/true, std::nullopt);
    engine::ReportIfFails(RunReclaim({.ReceiptPairs = receipts, .MaxRetries = ReclaimMaxRetries}));
}

engine::Task<QuarnDataResult> GooglePlayStore::GetQuarnData() {
    const QuarnDataResult priced = co_await FindCurrency();
    if (!priced.IsSuccessful()) co_return priced;
    // The answer here names no marketplace, so the country is asked for with an empty text where
    // the Amazon store passes a region.
    co_return co_await AskCountryOfPurchase(priced.Currency, "");
}

}    // namespace Vantor::Payments::IAP::Impl
