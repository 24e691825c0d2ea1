/*
 * Has the game backend verify purchases and gives fixed answers to whatever else the payments
 * package asks. CreateTransaction first checks that the buyer is signed in and no switch is under
 * way, then ValidateTransaction sends the receipt and returns an open task. The web service's
 * reply reaches OnAnswer or OnError, which work on one shared Validation and complete that task. A
 * mark for the expected credit is taken before the request goes out, and is handed back if the
 * verification fails or the purchase was approved earlier.
 */
#include "store/billing/KovelaIAPService.h"

#include <utility>

#include "core_runtime/util/CollectionsUtil.h"
#include "engine/base/errors.h"
#include "server_link/models/UserModel.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/events/ErrorTypeNames.h"
#include "shell/logging/Logger.h"
#include "web_api/http/IWebService.h"
#include "web_api/http/WebLogMask.h"
#include "web_api/requests/StoreRequests.h"
#include "web_api/responses/PurchaseResponses.h"

namespace Tessaro {

namespace Collections = Vantor::Core::Util::CollectionsUtil;

namespace {

using IAP::CreateTransactionError;
using IAP::CreateTransactionResult;
using IAP::Finished;
using VerificationAnswer = std::optional<MobilePurchaseVerificationResponse>;

// Needs a transaction that has a purchase. Without Google Play details the package name and the
// token are sent as empty strings, while the order and product ids are still filled in.
AndroidReceipt ReceiptOf(const IAP::Impl::TransactionData& transaction) {
    const auto& purchase = transaction.Purchase.value();
    const auto& google = purchase.GooglePlay;
    return {.OrderId = purchase.TransactionId,
            .PackageName = google ? google->PackageName : "",
            .ProductId = transaction.ProductId,
            .PurchaseToken = google ? google->PurchaseToken : ""};
}

// The backend may refuse a purchase in the body of an error answer.
bool SaysInvalidPurchase(const std::string& body) {
    try {
        const auto answer = engine::ReadJson<VerificationAnswer>(body);
        // Only a readable answer with the status Invalid is a refusal. An empty answer or another
        // status isn't.
        return answer && answer->GetStatus() == MobilePurchaseVerificationStatus::Invalid;
    } catch (const engine::FormatError& unreadable) {
        Logger::Info("ValidateTransaction: JsonDeserialize error: {0}", unreadable.what());
        // Text that isn't the expected JSON refuses nothing, so OnError passes on NetworkFailure
        // and not InvalidTransaction.
        return false;
    }
}

KovelaIAPService::Answer SucceedWith(engine::ValueMap response) {
    return Finished(IAP::InAppPurchaseServiceResult(std::move(response)));
}

// The default result suits the methods that return Answer; those with another result type have to
// name it.
template <class Result = IAP::InAppPurchaseServiceResult> engine::Task<Result> NotOffered(const char* reason) {
    return Finished(Result(IAP::MakeFailure(reason)));
}

}    // namespace

KovelaIAPService::KovelaIAPService(std::shared_ptr<UserModel> userModel, std::shared_ptr<IWebService> webService,
                                   std::shared_ptr<ITransitionManager> transitionManager, Callbacks callbacks)
    : _userModel(std::move(userModel))
    , _webService(std::move(webService))
    , _transitionManager(std::move(transitionManager))
    , _callbacks(std::move(callbacks)) {
    LogBilling("Constructor: KovelaIAPService has been created.");
}

// The game's own fraud check has let the player pass before.
KovelaIAPService::Answer KovelaIAPService::InitializePurchase(const IAP::PurchaseRequest&,
                                                              const IAP::WebPurchaseOptions&) {
    return SucceedWith({{"screen_result", engine::ValueMap{{"success", true}}}});
}

// NetworkFailure means "not now" here. It is returned before a request is sent or a credit mark is
// taken, so there is nothing to undo.
engine::Task<CreateTransactionResult> KovelaIAPService::CreateTransaction(
    const IAP::Impl::TransactionData& transactionData, const IAP::Impl::Passthrough& passthroughData) {
    // During a switch the game server's messages are held back, and an older balance would be taken for the credit.
    if (!IsBuyerSignedIn(*_userModel, passthroughData) || _transitionManager->IsSwitching())
        return Finished(CreateTransactionResult(CreateTransactionError::NetworkFailure));
    LogBilling("CreateTransaction: Creating transaction");
    return ValidateTransaction(transactionData, passthroughData);
}

bool KovelaIAPService::IsBuyerSignedIn(const UserModel& userModel, const engine::ValueMap& metadata) {
    const std::string buyer = Collections::GetString(metadata, BuyerKey, "");
    // An empty id counts as none. With {"buyer": "7"} player 7 must be the one signed in; with {}
    // it is enough that someone is.
    return buyer.empty() ? userModel.IsSignedIn() : userModel.IsSignedIn(buyer);
}

engine::Task<CreateTransactionResult> KovelaIAPService::ValidateTransaction(
    const IAP::Impl::TransactionData& transactionData, const IAP::Impl::Passthrough& passthroughData) {
    const AndroidReceipt receipt = ReceiptOf(transactionData);
    const auto request = std::make_shared<MobilePurchaseVerificationRequest>();
    // The id of the player signed in now. If the purchase names a buyer, CreateTransaction has
    // just checked that he is the one.
    request->SetUserId(_userModel->UserId);
    request->SetAndroidJson(receipt);

    // Shared by the two handlers below, as it must outlive this method and both must see the same
    // IsSettled.
    const auto validation = std::make_shared<Validation>();
    validation->Purchase.ProductId = receipt.ProductId;
    // MobileBillingService matches a failure to its last purchase by this info. Without it the
    // failure is logged but reaches no purchase callback.
    if (passthroughData) validation->Purchase.PurchaseRequestInfo = passthroughData->ToPurchaseRequestInfo();
    validation->TransactionId = receipt.OrderId;

    // Must come before the request is sent, since either handler may hand this mark back.
    validation->Credit = _callbacks.OnVerificationStarted(receipt.ProductId);
    Logger::Info("ValidateTransaction: TransactionData: {0}", transactionData.ToString());
    // The handlers hold a plain this, hence the WhileHere around them; the Validation is kept
    // alive by their own shared pointers.
    _webService->SendRequest<VerificationAnswer>(
        request, WhileHere([this, validation](const VerificationAnswer& answer) { OnAnswer(*validation, answer); }),
        WhileHere([this, validation](const WebError& error) { OnError(*validation, error); }));
    return validation->Result.Task();
}

void KovelaIAPService::OnAnswer(Validation& validation, const VerificationAnswer& answer) const {
    using enum MobilePurchaseVerificationStatus;
    // A missing answer counts as Retry, so it never turns into a refusal.
    const auto status = answer ? answer->GetStatus() : Retry;
    // Fail takes two codes: the billing status is for the game's failure callback, the error is
    // for the purchaser that waits on the task.
    if (status == Invalid)
        return Fail(validation, BillingStatus::TransactionError, CreateTransactionError::InvalidTransaction);
    if (status == Retry) return Fail(validation, BillingStatus::NetworkFailed, CreateTransactionError::NetworkFailure);
    // From here on Fail does nothing, so an exception from the lines below can't report an
    // approved purchase as failed.
    validation.IsSettled = true;
    if (status == AlreadyApproved) _callbacks.StopAwaiting(validation.Credit);    // an earlier try has brought it
    // Reached for each status other than Invalid and Retry. The order id from the receipt becomes
    // the transaction id.
    validation.Result.SetResult(CreateTransactionResult(validation.TransactionId));
}

void KovelaIAPService::OnError(Validation& validation, const WebError& error) const {
    // The body arrives as the error's text. The log gets the masked form, but SaysInvalidPurchase
    // needs the text as it came.
    const std::string message = error.what();
    // The body of an error answer may repeat the request, and the purchase token with it.
    const std::string shown =
        message.empty() || message == "no_internet_connection" ? message : WebLogMask::Json(message);
    Logger::Info("ValidateTransaction: Type: {0}, Message: {1}", engine::EnumName(error.Type), shown);
    // With no text there is nothing to examine, so this ends like a Retry answer.
    if (message.empty()) return Fail(validation, BillingStatus::NetworkFailed, CreateTransactionError::NetworkFailure);
    // The game gets TransactionError in both cases. The purchaser gets InvalidTransaction only if
    // the body itself says Invalid; a server's plain error page, for example, gives
    // NetworkFailure.
    Fail(validation, BillingStatus::TransactionError,
         SaysInvalidPurchase(message) ? CreateTransactionError::InvalidTransaction
                                      : CreateTransactionError::NetworkFailure);
}

void KovelaIAPService::Fail(Validation& validation, BillingStatus status, CreateTransactionError error) const {
    // The first outcome counts. The flag is set and its old value read in one step, so a callback
    // that leads back here finds the validation settled.
    if (std::exchange(validation.IsSettled, true)) return;
    // Before the failure callback, because that one may start a new purchase and should find the
    // old mark gone.
    _callbacks.StopAwaiting(validation.Credit);
    try {
        _callbacks.OnVerificationFailed(validation.Purchase, status);
    } catch (...) {    // without a result the purchaser wouldn't try again
        engine::ReportException();
    }
    // Comes last, so the game has heard of the failure before the purchaser gets its result.
    validation.Result.SetResult(CreateTransactionResult(error));
}

void KovelaIAPService::LogBilling(const std::string& text) { Logger::Info("KovelaIAPService.{0}", text); }

KovelaIAPService::Answer KovelaIAPService::FetchProducts(const std::vector<std::string>&, const OptionalText&,
                                                         const OptionalText&) {
    return NotOffered("Fetch Products called only from simulation store and it is not in use in test mode");
}

engine::Task<IAP::FetchCatalogProductsResult> KovelaIAPService::FetchCatalogProducts(
    const std::vector<IAP::Impl::StoreProduct>&) {
    // The real products come from the KovelaCatalogService that MobileBillingService gives the
    // purchaser beside this service.
    return Finished(IAP::FetchCatalogProductsResult(IAP::FetchCatalogProductsError::NoProducts));
}

KovelaIAPService::Answer KovelaIAPService::FailedTransaction(const IAP::Impl::TransactionData&,
                                                             const IAP::Impl::Passthrough&) {
    return NotOffered("Kovela IAP Service does not track failed transactions");
}

KovelaIAPService::Answer KovelaIAPService::FetchTransactionHistory(int, int) {
    return NotOffered("History not available");
}

engine::Task<IAP::FetchUnconsumedResult> KovelaIAPService::FetchUnconsumed(const std::string&) {
    return Finished(IAP::FetchUnconsumedResult::Error(IAP::FetchUnconsumedError::EmptyResponse));
}

engine::Task<IAP::ConsumeResult> KovelaIAPService::Consume(const std::string&, bool) {
    return Finished(IAP::ConsumeResult::Failed);
}

engine::Task<IAP::PlainResult> KovelaIAPService::SubscriptionReclaim(const std::string&) {
    return NotOffered<IAP::PlainResult>("No Apple restore action available in the game");
}

engine::Task<IAP::PlainResult> KovelaIAPService::SubscriptionReclaim(const Receipts&) {
    return NotOffered<IAP::PlainResult>("No Google Play restore action available in the game");
}

engine::Task<IAP::RestorePurchasesResult> KovelaIAPService::Reclaim(const OptionalText&,
                                                                    const std::optional<Receipts>&) {
    return NotOffered<IAP::RestorePurchasesResult>("No reclaim action available in the game");
}

// Counts as a success with an empty map, unlike the methods here that answer with a failure.
KovelaIAPService::Answer KovelaIAPService::GetSubscriptionIntroductoryPricingStatus() { return SucceedWith({}); }

engine::Task<IAP::UserSubscriptionsResult> KovelaIAPService::GetUserSubscriptionsInformation(bool) {
    // The text is fixed. No request was made, so no task has faulted or been cancelled.
    return Finished(IAP::UserSubscriptionsResult::Error("Task faulted or cancelled."));
}

KovelaIAPService::Answer KovelaIAPService::ScreenUser(const std::string&, std::optional<double>) {
    // Neither argument is looked at; the answer is a success without details.
    return SucceedWith({});
}

engine::Task<IAP::WebPurchaseOutcome> KovelaIAPService::MakeWebPurchase(const IAP::WebPurchase&) {
    // A fixed text again: no web request is sent.
    return Finished(IAP::WebPurchaseOutcome::Error("MakeWebPurchase Web Request task was cancelled or faulted."));
}

KovelaIAPService::Answer KovelaIAPService::GetConfig() { return NotOffered("No config available."); }

engine::Task<KovelaIAPService::SavedCards> KovelaIAPService::DeleteSavedCard(const std::vector<std::string>&) {
    // The same empty SavedCards whichever cards are named, and none is deleted.
    return Finished(SavedCards());
}

engine::Task<IAP::QuarnDataResult> KovelaIAPService::GetCountryOfPurchase(const std::string&, const std::string&) {
    return NotOffered<IAP::QuarnDataResult>("No country of purchase available in the game");
}

}    // namespace Tessaro
