/*
 * Takes a purchase through the Facebook canvas dialog and has the backend verify it. Buy makes a
 * request id, waits for the dialog's answer, records the credit, pauses and then sends the payment
 * for verification. A failed payment or verification ends in onFailure; otherwise OnItemPurchased
 * is raised before onSuccess runs. The credit and the payment id go into the shared
 * PostPurchaseData, and the selected product is read from ProductsData.
 */
#include "store/billing/FacebookBillingService.h"

#include <optional>
#include <utility>

#include "core_runtime/json/Json.h"
#include "core_runtime/tasks/TaskUtil.h"
#include "core_runtime/util/CollectionsUtil.h"
#include "engine/base/format.h"
#include "engine/base/random.h"
#include "server_link/models/UserModel.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"
#include "social/facebook/FacebookSdk.h"
#include "store/models/ProductsData.h"
#include "web_api/http/IWebService.h"
#include "web_api/http/WebLogMask.h"
#include "web_api/requests/StoreRequests.h"
#include "web_api/responses/PurchaseResponses.h"

namespace Tessaro {

namespace Collections = Vantor::Core::Util::CollectionsUtil;

namespace {

constexpr const char* CanvasDialogClosed = "1383010";

// Turns the dialog's JSON into a BillingResult. The status starts as TransactionError, so an
// answer that isn't an object, or that matches none of the branches below, counts as a failed
// transaction.
BillingResult ReadCanvasPayment(const std::string& rawResult, const std::string& requestId) {
    Logger::Info("[FacebookBillingService] Facebook Pay Result: {0}", WebLogMask::Json(rawResult));
    BillingResult result;
    const auto answer = Vantor::Core::JsonUtil::Json::Deserialize(rawResult).Map();    // null unless it is an object
    if (!answer) return result;
    const auto text = [&](const char* key) { return Collections::GetString(*answer, key, ""); };
    // An error code takes precedence over the cancelled flag. Only CanvasDialogClosed becomes
    // Cancel; other codes keep TransactionError.
    if (answer->Has("error_code")) {
        result.ErrorCode = text("error_code");
        Logger::Info("[FacebookBillingService] {0} -> {1}", result.ErrorCode, text("error_message"));
        result.RequestId = requestId;
        if (result.ErrorCode == CanvasDialogClosed) result.BillingStatus = BillingStatus::Cancel;
    } else if (Collections::GetBool(*answer, "cancelled", false)) {
        result.BillingStatus = BillingStatus::Cancel;
        result.RequestId = requestId;
    } else if (text("status") == "completed") {
        result.BillingStatus = BillingStatus::Ok;
        result.PaymentId = text("payment_id");
        // On success the id comes from the answer, while the branches above return the id that was
        // sent.
        result.RequestId = text("request_id");
        result.SignedRequest = text("signed_request");
        result.Status = text("status");
    }
    return result;
}

engine::Task<BillingResult> PayInCanvas(const std::string& productUrl, const std::string& requestId) {
    // Without the SDK no dialog opens: the task is already finished with the default
    // TransactionError, which Buy passes to onFailure.
    if (!FacebookSdk::IsInitialized()) return engine::Task<BillingResult>::From(BillingResult());
    const engine::TaskSource<BillingResult> payment;
    // The callback holds its own copies of the task source and the id, because it may run after
    // this function has returned.
    FacebookSdk::CanvasPay(productUrl, requestId, [payment, requestId](const auto& result) {
        payment.SetResult(ReadCanvasPayment(result ? result->RawResult : "", requestId));
    });
    return payment.Task();
}

}    // namespace

FacebookBillingService::FacebookBillingService(IServiceLocator& locator)
    : _userModel(locator.Require<UserModel>())
    , _webService(locator.Require<IWebService>())
    , _productsData(locator.Require<ProductsData>())
    , _postPurchaseData(locator.Require<PostPurchaseData>()) {}

int FacebookBillingService::GenerateRequestId() { return static_cast<int>(engine::random.Whole(1'000'000, 9'999'999)); }

void FacebookBillingService::PurchaseItem(const std::shared_ptr<ProductItem>& item,
                                          std::function<void(const BillingResult&)> onSuccess,
                                          std::function<void(BillingStatus)> onFailure) {
    // The caller doesn't wait for the purchase and learns its outcome through the callbacks.
    engine::ReportIfFails(Buy(item, std::move(onSuccess), std::move(onFailure)));
}

engine::Task<> FacebookBillingService::Buy(std::shared_ptr<ProductItem> item,
                                           std::function<void(const BillingResult&)> onSuccess,
                                           std::function<void(BillingStatus)> onFailure) {
    // User 42, product chips_1 and the number 1234567 give 42_chips_1_1234567.
    const std::string requestId =
        engine::Format("{0}_{1}_{2}", _userModel->UserId, item->ProductId, GenerateRequestId());
    const BillingResult payment = co_await PayInCanvas(item->Url, requestId);
    // Nothing has been recorded yet, so a cancelled or failed payment has nothing to undo.
    if (payment.BillingStatus != BillingStatus::Ok) co_return onFailure(payment.BillingStatus);
    // Recorded before the verification; the returned value is kept so that TakeBack can undo just
    // this credit if the backend refuses.
    const auto credit = _postPurchaseData->SetPurchaseType(_productsData->SelectedProductType);

    // Until the backend can look the payment up.
    const auto pause = engine::TimeSpan::FromSeconds(Constants::BillingService::FacebookVerificationDelay);
    const auto settled = Vantor::Core::Tasks::TaskUtil::Delay(pause);
    co_await settled;
    const bool isVerified = co_await VerifyTransaction(payment, item->ProductId);
    Logger::Info("[FacebookBillingService] Verification {0}", isVerified ? "Success" : "Error");
    if (!isVerified) {
        _postPurchaseData->TakeBack(credit);
        co_return onFailure(BillingStatus::VerificationError);
    }
    // Set before the event and the callback, so both can already read the id of this payment.
    _postPurchaseData->LastPurchaseTransactionId = payment.PaymentId;
    OnItemPurchased.RaiseGuarded(item->ProductId);
    onSuccess(payment);
}

engine::Task<bool> FacebookBillingService::VerifyTransaction(const BillingResult& payment,
                                                             const std::string& productId) const {
    const auto request = std::make_shared<FacebookPurchaseVerificationRequest>();
    request->SetSignedRequest(payment.SignedRequest);
    request->SetPaymentId(payment.PaymentId);
    request->SetStatus(payment.Status);
    request->SetProductId(productId);
    // Fills the selection only when there is none; an existing one stays as it is.
    if (!_productsData->SelectedProductItem) _productsData->SetSelectedProduct(productId);

    using Answer = std::optional<FacebookPurchaseVerificationResponse>;
    const engine::TaskSource<bool> isVerified;
    _webService->SendRequest<Answer>(
        request,
        [isVerified](const Answer& answer) {
            constexpr int alreadyApproved = static_cast<int>(MobilePurchaseVerificationStatus::AlreadyApproved);
            // An empty answer counts as a refusal. AlreadyApproved counts as success, so a payment
            // that the backend approved earlier isn't reported as failed.
            isVerified.SetResult(answer && (answer->Success() || answer->Status == alreadyApproved));
        },
        [isVerified](const WebError&) { isVerified.SetResult(false); });
    return isVerified.Task();
}

}    // namespace Tessaro
