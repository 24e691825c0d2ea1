#include "payments/transactions/TransactionFactoryBase.h"

#include <ranges>

#include "core_runtime/results/MultiPreconditions.h"
#include "engine/base/errors.h"
#include "engine/base/format.h"
#include "payments/support/RetryHelper.h"

namespace Vantor::Payments::IAP::Impl {

using TransactionState = Transaction::TransactionState;

namespace {

// Lists a running validation. Its destructor takes it out, also when the validation is dropped without an end.
class RunningSave {
public:
    using Saves = std::multimap<std::string, Passthrough>;

    RunningSave(Saves& running, const std::string& transactionId, const Passthrough& record)
        : _running(running), _entry(running.emplace(transactionId, record)) {}
    RunningSave(const RunningSave&) = delete;
    ~RunningSave() { _running.erase(_entry); }

private:
    Saves& _running;
    const Saves::iterator _entry;
};

}    // namespace

TransactionFactoryBase::TransactionFactoryBase(StoreContext context, Delayer delayer)
    : _context(std::move(context)), _delayer(std::move(delayer)) {
    Core::ErrorHandling::MultiPreconditions checks;
    checks.NotNull(_context.PurchaseService, "service");
    checks.NotNull(_context.Settings, "inAppPurchaseSettings");
    _isUsable = checks.IsSuccessful();
}

TransactionData TransactionFactoryBase::CreateCancelled(std::string productId) {
    return {.ProductId = std::move(productId), .State = TransactionState::Cancelled};
}

TransactionData TransactionFactoryBase::CreateUnknown(std::string productId) {
    return {.ProductId = std::move(productId), .State = TransactionState::Unknown};
}

TransactionData TransactionFactoryBase::CreateFailed(std::string productId, ErrorType error, std::string message,
                                                     std::optional<PurchaseData> purchase) {
    return {.ProductId = std::move(productId),
            .State = TransactionState::Failed,
            .Failed = TransactionData::FailedData{error, std::move(message)},
            .Purchase = std::move(purchase)};
}

TransactionData TransactionFactoryBase::CreateComplete(std::string productId, PurchaseData purchase) {
    return {.ProductId = std::move(productId), .State = TransactionState::Completed, .Purchase = std::move(purchase)};
}

TransactionData TransactionFactoryBase::CreatePending(std::string productId, PurchaseData purchase) {
    return {.ProductId = std::move(productId), .State = TransactionState::Pending, .Purchase = std::move(purchase)};
}

TransactionData TransactionFactoryBase::CreatePendingApproval(std::string productId, PurchaseData purchase) {
    return {
        .ProductId = std::move(productId), .State = TransactionState::PendingApproval, .Purchase = std::move(purchase)};
}

TransactionData TransactionFactoryBase::CreateWarning(std::string productId, std::optional<PurchaseData> purchase) {
    return {.ProductId = std::move(productId), .State = TransactionState::Warning, .Purchase = std::move(purchase)};
}

void TransactionFactoryBase::Dispose() {
    _isUsable = false;
    EndTasks();
}

void TransactionFactoryBase::Save(const TransactionData& transaction, const Passthrough& passthrough,
                                  const std::string& warningMessage) {
    if (!_isUsable) return;
    if (_context.Settings->Store() == Store::DirectPay || !transaction.Purchase) return Route(transaction, passthrough);
    if (transaction.State != TransactionState::Pending && transaction.State != TransactionState::Completed)
        return Route(transaction, passthrough, warningMessage);
    const std::string& transactionId = transaction.Purchase->TransactionId;
    const bool isKnown = _saveRetriers.contains(transactionId) || _context.Purchaser.HasCompleted(transactionId);
    if (transactionId.empty() || !isKnown) engine::ReportIfFails(Validate({transaction, passthrough}));
}

std::vector<Passthrough> TransactionFactoryBase::SavesUnderWay() const {
    const auto records = std::views::values(_saveRetriers);
    return {records.begin(), records.end()};
}

engine::Task<> TransactionFactoryBase::Validate(Attempt attempt) {
    const RunningSave running(_saveRetriers, attempt.Transaction.Purchase->TransactionId, attempt.Record);
    const RetryHelper<PlainResult> retrier([&] { return TryValidation(attempt); },
                                           _context.Settings->TransactionSchedule(),
                                           _context.Settings->ThreadDispatcher, _delayer);
    const auto outcome = retrier.RunTask();
    co_await Ended(outcome);
    if (Succeeded(outcome)) co_return;

    std::string ending = outcome.Error() ? "has faulted. " : "was canceled. ";
    if (outcome.IsCompleted())
        ending = engine::Format("was unsuccessful. errorInfo={0}, ", outcome.Result().ErrorInfo()->ToString());
    Fail(attempt, ErrorType::FinishRetryExceeded,
         "Validate Transaction Retry Task " + ending + "transactionData=" + attempt.Transaction.ToString());
}

std::string TransactionFactoryBase::Attempt::Ids() const {
    return engine::Format("request_id={0} transaction_id={1} product_id={2}", RequestIdOf(Record),
                          Transaction.Purchase->TransactionId, Transaction.SanitizedProductId());
}

Count TransactionFactoryBase::Attempt::Counted(std::string phylum, std::optional<std::string> family) const {
    return {.Phylum = std::move(phylum),
            .Class = Transaction.SanitizedProductId(),
            .Family = std::move(family),
            .Milestone = RequestIdOf(Record)};
}

engine::Task<PlainResult> TransactionFactoryBase::TryValidation(Attempt attempt) {
    if (!_isUsable) throw engine::TaskCancelled();    // disposed by a handler of the first try
    _context.Telemetry.Send(Counts::SaveTransaction, attempt.Counted("validation_started"));
    const auto answer =
        Started([&] { return _context.PurchaseService->CreateTransaction(attempt.Transaction, attempt.Record); });
    co_await Ended(answer);
    try {
        co_return Conclude(attempt, answer);
    } catch (...) {
        const auto exception = std::current_exception();
        _context.Telemetry.Send(Counts::SaveTransaction, {.Phylum = "failed",
                                                          .Class = attempt.Transaction.SanitizedProductId(),
                                                          .Family = engine::Describe(exception).message});
        Warn(attempt, "Exception during saving transaction.");
        co_return Failed("Error saving transaction, code=saving_transaction_failure " + attempt.Ids(), exception);
    }
}

PlainResult TransactionFactoryBase::Conclude(const Attempt& attempt,
                                             const engine::Task<CreateTransactionResult>& answer) {
    if (const auto exception = answer.Error()) {
        _context.Telemetry.Send(Counts::SaveTransaction,
                                attempt.Counted("failed", engine::Describe(exception).message));
        Warn(attempt, "Exception during validation.");
        return Failed("Exception during validation, code=validating_transaction_exception, " + attempt.Ids(),
                      exception);
    }
    if (!answer.IsCompleted()) {
        _context.Telemetry.Send(Counts::SaveTransaction, attempt.Counted("canceled", "validate_transaction_canceled"));
        Warn(attempt, "Validation canceled.");
        return Failed("Validate transaction canceled, code=validating_transaction_canceled " + attempt.Ids());
    }
    if (!answer.Result().IsSuccessful()) return Refuse(attempt, answer.Result().ErrorValue());
    Accept(attempt, answer.Result());
    return {};
}

void TransactionFactoryBase::Accept(Attempt attempt, const CreateTransactionResult& answer) {
    TransactionData& transaction = attempt.Transaction;
    transaction.SetTransactionId(answer.TransactionId);
    if (!answer.PurchaseRequestId.empty())
        transaction.SetRequest(
            TransactionData::RequestData{answer.PurchaseRequestId, answer.Metadata, answer.PurchasableItem});
    Count success = attempt.Counted("validation_success", transaction.Purchase->TransactionId);
    success.Value = MillisecondsOf(attempt.Record);
    _context.Telemetry.Send(Counts::SaveTransaction, success);
    Route(transaction.ToCompleted(), attempt.Record);
}

// A successful result ends the tries, so a receipt that is invalid for good gives one too.
PlainResult TransactionFactoryBase::Refuse(const Attempt& attempt, CreateTransactionError error) {
    switch (error) {
        case CreateTransactionError::Pending:
            if (_isUsable)
                _context.Purchaser.OnPurchasePendingEvent(attempt.Transaction, attempt.Record, /*willComplete=*/true);
            return Failed("Validate Transaction Pending.");
        case CreateTransactionError::InvalidTransaction:
            _context.Telemetry.Send(Counts::SaveTransaction, attempt.Counted("validation_failed"));
            Fail(attempt, ErrorType::ReceiptValidationError, "Server receipt validation failed");
            return {};
        case CreateTransactionError::NetworkFailure:
            Warn(attempt, "Validation failed.");
            return Failed("Validate transaction failed, code=validating_transaction_failed, " + attempt.Ids());
        default: return Failed("Unhandled Create Transaction Request.");
    }
}

void TransactionFactoryBase::Warn(const Attempt& attempt, const std::string& message) {
    Route(CreateWarning(attempt.Transaction.ProductId, attempt.Transaction.Purchase), attempt.Record, message);
}

void TransactionFactoryBase::Fail(const Attempt& attempt, ErrorType error, const std::string& message) {
    Route(CreateFailed(attempt.Transaction.ProductId, error, message, attempt.Transaction.Purchase), attempt.Record);
}

void TransactionFactoryBase::Route(const TransactionData& transaction, const Passthrough& passthrough,
                                   const std::string& warningMessage) {
    if (!_isUsable) return;
    InAppPurchaserBase& purchaser = _context.Purchaser;
    switch (transaction.State) {
        case TransactionState::Failed: return purchaser.OnPurchaseFailedEvent(transaction, passthrough);
        case TransactionState::PendingApproval:
            return purchaser.OnPurchasePendingApprovalEvent(transaction, passthrough);
        case TransactionState::Cancelled: return purchaser.OnPurchaseCancelledEvent(transaction, passthrough);
        case TransactionState::Warning:
            return purchaser.OnPurchaseWarningEvent(transaction, passthrough, warningMessage);
        case TransactionState::Completed: return purchaser.OnPurchaseCompletedEvent(transaction, passthrough);
        case TransactionState::Pending:
            if (_context.Settings->Store() == Store::DirectPay)
                purchaser.OnPurchasePendingEvent(transaction, passthrough, /*willComplete=*/false);
            return;
        case TransactionState::Unknown: return;
    }
}

}    // namespace Vantor::Payments::IAP::Impl
