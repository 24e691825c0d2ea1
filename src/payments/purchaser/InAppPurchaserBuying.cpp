#include <algorithm>

#include "core_runtime/results/MultiPreconditions.h"
#include "engine/base/format.h"
#include "payments/models/Reading.h"
#include "payments/purchaser/InAppPurchaser.h"
#include "payments/storage/ScreenResultCache.h"
#include "payments/support/RetryHelper.h"
#include "sdk_services/common/ServiceClientBase.h"

namespace Vantor::Payments::IAP::Impl {

// --- from the request to the store

PlainResult InAppPurchaser::CheckRequest(const PurchaseRequest* request) const {
    if (!_storeInit) return Failed(NotInitializedMessage);
    Core::ErrorHandling::MultiPreconditions checks;
    if (checks.NotNull(request, "purchaseRequest")) {
        checks.NotNullOrEmpty(request->ProductId, "productId");
        checks.NotNullOrEmpty(request->RequestId, "requestId");
    }
    checks.NotNull(_context.PurchaseService, "inAppPurchaseService");
    checks.False(_isDisposed, "isDisposed");
    return checks.IsSuccessful() ? PlainResult() : Failed(checks.ErrorMessage());
}

void InAppPurchaser::CountRequest(const PurchaseRequest& request, const char* phylum, std::optional<std::string> family,
                                  std::optional<std::string> genus) const {
    Track(Counts::Purchase, {.Phylum = phylum,
                             .Class = Transaction::GetSanitizedProductId(request.ProductId),
                             .Family = std::move(family),
                             .Genus = std::move(genus),
                             .Milestone = request.RequestId});
}

engine::Task<PlainResult> InAppPurchaser::Purchase(std::shared_ptr<PurchaseRequest> request) {
    if (const PlainResult check = CheckRequest(request.get()); !check.IsSuccessful()) co_return check;
    if (!request->PurchasableItem) request->PurchasableItem = FindByProductId(request->ProductId);
    CountRequest(*request, "initiated", Settings().GameVersion);
    Track(Counts::Purchase, {.Phylum = "initiated_detail",
                             .Class = Transaction::GetSanitizedProductId(request->ProductId),
                             .Family = request->RequestId,
                             .Milestone = _sessionId});

    const auto answer = Started([&] { return _store->InitializePurchase(*request); });
    co_await Ended(answer);
    const auto initialization = answer.IsCompleted()
                                    ? answer.Result()
                                    : InAppPurchaseServiceResult(MakeFailure("Task faulted or was cancelled"));

    const auto isRisk = IsRiskPurchaseRejected(initialization);
    co_await Ended(isRisk);
    if (!isRisk.IsCompleted() || isRisk.Result()) {
        CountRequest(*request, "risk_rejected", "risk_rejected");
        co_return Refuse(*request, ErrorType::RiskScreenFailed, "Risk rejected transactions");
    }
    if (IsPrePurchaseRejected(initialization)) {
        CountRequest(*request, "risk_rejected", "pre_purchase_unauthorized");
        co_return Refuse(*request, ErrorType::PrePurchaseAuthFailed, "Pre-Purchase Unauthorized");
    }

    if (const auto url = InAppPurchaserUtil::GetProductUrl(initialization)) request->ProductUrl = url;
    if (const auto token = InAppPurchaserUtil::GetMicrosoftCollectionsToken(initialization))
        request->MicrosoftCollectionsToken = token;
    co_return co_await PurchaseInternal(*request, initialization.Response);
}

engine::Task<bool> InAppPurchaser::IsRiskPurchaseRejected(InAppPurchaseServiceResult initialization) {
    if (!initialization.IsSuccessful()) {
        Track(Counts::Purchase, {.Phylum = "initialize_purchase", .Class = "cached result used"});
        co_return ShouldBlockBasedOnScreenCache();
    }
    const auto verdict = Read::Object(initialization.Response, "screen_result");
    if (!verdict) co_return true;
    if (Read::Flag(*verdict, "success")) {
        CacheScreenResult(*verdict);
        co_return false;
    }

    const auto asked = _context.PurchaseService->ScreenUser(Settings().ActiveStoreName(), std::nullopt);
    const InAppPurchaseServiceResult screening = co_await asked;
    if (!screening.IsSuccessful()) co_return true;
    const bool passes = screening.Response.Empty();
    CacheScreenResult({{"success", passes}, {"error", Read::Text(screening.Response, "errorMessage")}});
    co_return !passes;
}

bool InAppPurchaser::IsPrePurchaseRejected(const InAppPurchaseServiceResult& initialization) {
    for (const auto& vendor : Read::ObjectsOrEmpty(initialization.Response, "vendors"))
        if (const auto name = Read::Text(vendor, "name");
            name == DirectPayVendor::Braintree || name == DirectPayVendor::Stripe)
            return false;
    const auto verdict = Read::Object(initialization.Response, "auth_result");
    return verdict && !Read::Flag(*verdict, "success");
}

bool InAppPurchaser::ShouldBlockBasedOnScreenCache() {
    const ScreenResultCache cache(Settings().ScreenResultCacheFilePath, Settings().ScreenResultCacheTime);
    const auto playerId = _context.Telemetry.CurrentPlayerId();
    return !playerId || !cache.HasRecentVerdict(*playerId);
}

void InAppPurchaser::CacheScreenResult(const engine::ValueMap& verdict) {
    ScreenResultCache cache(Settings().ScreenResultCacheFilePath, Settings().ScreenResultCacheTime);
    const auto playerId = _context.Telemetry.CurrentPlayerId();
    if (playerId && cache.Store(*playerId, verdict))
        Track(Counts::Purchase, {.Phylum = "initialize_purchase", .Class = "screen result cached"});
}

engine::Task<PlainResult> InAppPurchaser::PurchaseInternal(PurchaseRequest request,
                                                           engine::ValueMap prePurchaseAnswer) {
    if (!_serviceClient || _serviceClient->HasUserAuth()) _storeInitRetryer->ForceRetryNow();
    const Readiness readiness = co_await WaitForStore();
    if (readiness == Readiness::TimedOut) co_return Refuse(request, ErrorType::NotInitialized, "Store init timed out.");
    if (readiness == Readiness::Failed)
        co_return Refuse(request, ErrorType::NotInitialized, "Store failed to initialize.");

    StoreBase& store = ActiveStore();
    if (store.CanAccessInflightPurchases()) {
        if (store.IsPurchaseInflight(request.ProductId)) co_return RefuseInflight(request);
        store.PruneNonInflightPassthroughData();
    }
    co_await store.WaitForEarlierOrders(request.ProductId);
    co_await FinishTaken(request.ProductId);
    if (request.IsWanted && !request.IsWanted()) co_return Failed("The buyer has gone.");
    GetPassthroughDataRepository().Add(PassthroughData(request));

    const bool hashesUser = Settings().DetectIrregularActivity;
    const AdditionalPurchaseParams params(
        hashesUser ? InAppPurchaserUtil::ComputeUserHash(_serviceClient.get()) : std::nullopt, prePurchaseAnswer);
    CountRequest(request, "store_purchase_started", "", hashesUser ? params.UserHash : UserHashingDisabled);
    co_return co_await store.Purchase(request, params);
}

PlainResult InAppPurchaser::RefuseInflight(const PurchaseRequest& request) {
    const Passthrough inflight =
        GetPassthroughDataRepository().Select([&](const PassthroughData& record, const auto& transactionId) {
            return transactionId && record.ProductId == request.ProductId;
        });
    CountRequest(request, "synchronized", inflight ? inflight->PurchaseRequestId : "unknown_purchase_request");
    return Refuse(request, ErrorType::PurchaseAlreadyInProgress, "Found an existing purchase request in progress.");
}

// The game learns of the refusal by the event, so the purchase's task succeeds.
PlainResult InAppPurchaser::Refuse(const PurchaseRequest& request, ErrorType error, const std::string& message) {
    OnPurchaseFailedEvent(TransactionFactoryBase::CreateFailed(request.ProductId, error, message),
                          TransactionFactoryBase::CreatePassthroughData(request));
    return {};
}

// --- outcomes

static std::optional<PurchaseRequestInfo> GetPurchaseRequestInfo(const TransactionData& transaction,
                                                                 const Passthrough& passthrough) {
    if (const auto& request = transaction.Request)
        return PurchaseRequestInfo(request->RequestId, request->Metadata, request->PurchasableItem);
    return passthrough ? std::optional(passthrough->ToPurchaseRequestInfo()) : std::nullopt;
}

static PurchaseEventArgs EventArgsOf(const TransactionData& transaction, const Passthrough& passthrough) {
    return {transaction.ProductId, GetPurchaseRequestInfo(transaction, passthrough)};
}

static PurchaseCompleteEventArgs PurchaseArgsOf(const TransactionData& transaction, const Passthrough& passthrough) {
    const TransactionData::PurchaseData& purchase = *transaction.Purchase;
    PurchaseCompleteEventArgs args{EventArgsOf(transaction, passthrough), purchase.TransactionId, purchase.ReceiptData,
                                   purchase.Date};
    if (purchase.GooglePlay && !purchase.GooglePlay->Signature.empty())
        args.GooglePlay = {.Signature = purchase.GooglePlay->Signature};
    return args;
}

Count InAppPurchaser::TransactionCount(const char* phylum, const TransactionData& transaction,
                                       const Passthrough& passthrough) const {
    return {.Phylum = phylum,
            .Class = transaction.SanitizedProductId(),
            .Family = _sessionId,
            .Genus = transaction.Purchase->TransactionId,
            .Milestone = RequestIdOf(passthrough)};
}

void InAppPurchaser::OnPurchaseFailedEvent(const TransactionData& transaction, const Passthrough& passthrough) {
    if (_isDisposed || !transaction.Failed) return;
    const TransactionData::FailedData& failure = *transaction.Failed;
    PurchaseFailed.RaiseGuarded(
        {EventArgsOf(transaction, passthrough), failure.EventArgErrorType(), failure.ErrorMessage});
    engine::ReportIfFails(
        Started([&] { return _context.PurchaseService->FailedTransaction(transaction, passthrough); }));
    Track(Counts::Purchase, {.Phylum = "failed",
                             .Class = transaction.SanitizedProductId(),
                             .Family = engine::EnumName(failure.Error),
                             .Genus = failure.ErrorMessage,
                             .Milestone = RequestIdOf(passthrough)});
}

void InAppPurchaser::OnPurchaseCancelledEvent(const TransactionData& transaction, const Passthrough& passthrough) {
    if (_isDisposed) return;
    if (passthrough) GetPassthroughDataRepository().Remove(std::vector{*passthrough});
    PurchaseCancelled.RaiseGuarded({EventArgsOf(transaction, passthrough)});
    Track(Counts::Purchase,
          {.Phylum = "cancelled", .Class = transaction.SanitizedProductId(), .Milestone = RequestIdOf(passthrough)});
}

void InAppPurchaser::OnPurchasePendingEvent(const TransactionData& transaction, const Passthrough& passthrough,
                                            bool willComplete) {
    if (_isDisposed || !transaction.Purchase) return;
    PurchasePending.RaiseGuarded({PurchaseArgsOf(transaction, passthrough), willComplete});
    Track(Counts::Purchase, TransactionCount("pending", transaction, passthrough));
}

void InAppPurchaser::OnPurchasePendingApprovalEvent(const TransactionData& transaction,
                                                    const Passthrough& passthrough) {
    if (_isDisposed || !transaction.Purchase) return;
    PurchasePendingApprovalOccurred.RaiseGuarded({PurchaseArgsOf(transaction, passthrough)});
    Track(Counts::Purchase, TransactionCount("pending_approval", transaction, passthrough));
}

void InAppPurchaser::OnPurchaseWarningEvent(const TransactionData& transaction, const Passthrough& passthrough,
                                            const std::string& message) {
    if (_isDisposed) return;
    PurchaseWarningOccurred.RaiseGuarded({EventArgsOf(transaction, passthrough)});
    Track(Counts::Purchase, {.Phylum = "warning",
                             .Class = transaction.SanitizedProductId(),
                             .Family = message,
                             .Milestone = RequestIdOf(passthrough)});
}

// --- completion

void InAppPurchaser::OnPurchaseCompletedEvent(const TransactionData& transaction, const Passthrough& passthrough) {
    if (_isDisposed || !transaction.Purchase) return;
    const Completion completion{transaction, passthrough};
    // The second validation of a purchase that came twice may end after the first was finished.
    if (_finishedTransactions.contains(completion.Id())) return;
    auto& queue = _transactionsPendingCompletion;
    if (const auto earlier = std::ranges::find(queue, completion.Id(), &Completion::Id); earlier != queue.end())
        *earlier = completion;
    else queue.push_back(completion);
    StartCompletionPass();
    Track(Counts::Purchase, TransactionCount("complete_queued", transaction, passthrough));
}

bool InAppPurchaser::HasCompleted(const std::string& transactionId) const {
    return _finishedTransactions.contains(transactionId) ||
           std::ranges::count(_transactionsPendingCompletion, transactionId, &Completion::Id) > 0;
}

std::map<std::string, std::pair<TransactionData, Passthrough>> InAppPurchaser::GetPendingCompletion() const {
    std::map<std::string, std::pair<TransactionData, Passthrough>> pending;
    for (const Completion& completion : _transactionsPendingCompletion)
        pending.emplace(completion.Id(), std::pair(completion.Transaction, completion.Record));
    return pending;
}

void InAppPurchaser::StartCompletionPass() {
    if (_isDisposed || _transactionsPendingCompletion.empty()) return;
    const auto retryer = std::make_shared<RetryHelper<PlainResult>>([this] { return Finished(CompleteTransaction()); },
                                                                    Settings().CompleteTransactionSchedule(),
                                                                    Settings().ThreadDispatcher);
    _transactionCompleteRetryer = retryer;    // a handler of the first try may replace or end it
    engine::ReportIfFails(retryer->RunTask());
}

// Thread-safe. The next frame raises the completions, when the subscriber is fully constructed, unless another
// completion pass has done so.
void InAppPurchaser::OnCompletionSubscribed() {
    engine::mainThread.Post([weakSelf = weak_from_this(), passes = _completionPasses.load()] {
        if (const auto self = weakSelf.lock(); self && self->_completionPasses == passes) self->StartCompletionPass();
    });
}

PlainResult InAppPurchaser::CompleteTransaction() {
    if (!PurchaseCompleted.HasHandlers()) return Failed("Complete Transaction task cannot complete");
    ++_completionPasses;
    // A copy, as handlers finish purchases, which removes them.
    for (const auto& [transaction, record] : std::vector(_transactionsPendingCompletion)) {
        if (_isDisposed) break;
        PurchaseCompleteEventArgs args = PurchaseArgsOf(transaction, record);
        if (const auto& directPay = transaction.Purchase->DirectPay; directPay && !directPay->Vendor.empty())
            args.DirectPay = {.Vendor = directPay->Vendor};
        PurchaseCompleted.RaiseGuarded(args);

        Count count = TransactionCount("completed", transaction, record);
        count.Value = MillisecondsOf(record);
        if (!record) count.Milestone.reset();
        Track(Counts::Purchase, count);
    }
    return {};
}

engine::Task<PlainResult> InAppPurchaser::FinishTransaction(std::string transactionId) {
    if (!_storeInit || _isDisposed) return Finished(Failed(NotInitializedMessage));
    const auto queued = std::ranges::find(_transactionsPendingCompletion, transactionId, &Completion::Id);
    if (queued != _transactionsPendingCompletion.end()) {
        _takenTransactions.insert(transactionId);
        return Finish(*queued);
    }
    Track(Counts::FinishPurchase,
          {.Phylum = "initiated", .Class = "", .Family = _sessionId, .Genus = transactionId, .Milestone = ""});
    Track(Counts::FinishPurchase, {.Phylum = "failed",
                                   .Class = "",
                                   .Family = "could_not_find_transaction",
                                   .Genus = transactionId,
                                   .Milestone = ""});
    return Finished(Failed("Unable to FinishTransaction because it is not valid. TransactionId=" + transactionId));
}

// Tries again what failed, as the store may have been out of reach: it sells a product again only once the last
// purchase is finished.
engine::Task<> InAppPurchaser::FinishTaken(std::optional<std::string> productId) {
    for (const Completion& completion : std::vector(_transactionsPendingCompletion))
        if (_takenTransactions.contains(completion.Id()) && !_finishedTransactions.contains(completion.Id()) &&
            (!productId || completion.Transaction.ProductId == *productId))
            co_await Ended(Finish(completion));
}

engine::Task<PlainResult> InAppPurchaser::Finish(Completion completion) {
    const std::string id = completion.Id(), productId = completion.Transaction.SanitizedProductId();
    Count count = TransactionCount("initiated", completion.Transaction, completion.Record);
    Track(Counts::FinishPurchase, count);
    const auto fail = [&](const std::string& reason, const std::string& message) {
        count.Phylum = "failed";
        count.Family = reason;
        Track(Counts::FinishPurchase, count);
        return Failed(message);
    };

    const Readiness readiness = co_await WaitForStore();
    if (readiness == Readiness::TimedOut)
        co_return fail(
            "timeout",
            engine::Format("Timed out after {0}s waiting for store to initialize.  Not finishing transaction for "
                           "product ID {1}, transaction_id={2}. code=finish_transaction_store_init_timed_out",
                           Settings().StoreInitTimeout.TotalSeconds(), productId, id));
    if (readiness == Readiness::Failed) {
        count.Genus.reset();
        co_return fail("store_init_failed",
                       engine::Format("Store failed to initialize. Not finishing transaction for product ID {0}, "
                                      "transaction_id={1}. code=finish_transaction_store_init_failed",
                                      productId, id));
    }

    const auto finished = Started([&] { return ActiveStore().FinishPurchase(completion.Transaction); });
    co_await Ended(finished);
    if (!Succeeded(finished)) {
        const std::string reason = FailureMessage(finished);
        co_return fail(reason, "FinishPurchase failed for transaction_id=" + id + ". " + reason);
    }

    std::erase_if(_transactionsPendingCompletion, [&](const Completion& queued) { return queued.Id() == id; });
    if (!id.empty()) _finishedTransactions.insert(id);
    if (completion.Record) GetPassthroughDataRepository().Remove(std::vector{*completion.Record});
    Track(Counts::FinishPurchase, {.Phylum = "completed",
                                   .Class = productId,
                                   .Family = "",
                                   .Genus = id,
                                   .Milestone = count.Milestone,
                                   .Value = MillisecondsOf(completion.Record)});
    co_return PlainResult();
}

}    // namespace Vantor::Payments::IAP::Impl
