/*
 * Reads the plug-in's answer about a purchase in two layers: the outer map with the result codes,
 * then the JSON text inside it that describes the purchase. Parse comes first;
 * SetPurchaseRequestData may then fill what the store left open from the request that led to the
 * answer.
 */
#include "payments/stores/android/PurchaseGoogleCallbackResponse.h"

#include "engine/base/bytes.h"
#include "engine/base/format.h"
#include "payments/models/Reading.h"
#include "payments/service/InAppPurchaseServiceBase.h"

namespace Vantor::Payments::IAP::Impl {

PurchaseGoogleCallbackResponse PurchaseGoogleCallbackResponse::Parse(const engine::ValueMap& answer) {
    PurchaseGoogleCallbackResponse response;
    // The fallbacks are the cautious ones: an answer without codes reads as cancelled and unknown,
    // never as a success.
    response.ResultCode = Read::Int(answer, "RESULT_CODE", ResultCancelled);
    response.ResponseCode = Read::Int(answer, "RESPONSE_CODE", BillingResponseResultUnknown);
    response.PurchaseData = Read::Text(answer, PurchaseDataKey);
    response.Signature = Read::Text(answer, SignatureKey);
    response.PurchaseState = Read::Int(answer, "INAPP_PURCHASE_STATE");
    response.ErrorCode = Read::Int(answer, "errorCode");
    response.ErrorMessage = Read::Text(answer, "errorMessage");
    response.DoNotCreateTransaction = Read::Flag(answer, "no_transaction");
    response.OldGooglePlayVersion = Read::Flag(answer, "OLD_GOOGLE_PLAY_VERSION");

    const auto purchase = Read::Parse(response.PurchaseData);
    // Without readable purchase data Status keeps its false, so IsPurchaseSuccess fails even if
    // both codes say OK.
    if (!purchase) return response;
    response.Status = Read::Flag(answer, "status");
    response.OrderId = Read::Text(*purchase, "orderId");
    response.PackageName = Read::Text(*purchase, "packageName");
    response.ProductId = Read::Text(*purchase, "productId");
    response.PurchaseTime = Read::Long(*purchase, "purchaseTime");
    response.PurchaseToken = Read::Text(*purchase, "purchaseToken");
    // With neither id nor token nothing identifies the purchase, so this overrules the plug-in's
    // flag. With a token alone, its digest serves as the order id: the same token gives the same
    // id at each delivery.
    if (response.OrderId.empty() && response.PurchaseToken.empty()) response.DoNotCreateTransaction = true;
    else if (response.OrderId.empty()) response.OrderId = engine::Sha1(response.PurchaseToken);
    return response;
}

void PurchaseGoogleCallbackResponse::SetPurchaseRequestData(std::shared_ptr<const IAP::PurchaseRequest> request) {
    PurchaseRequest = std::move(request);
    if (!PurchaseRequest) return;
    // What the store said wins; the request only fills gaps. A null request has already returned
    // above, after clearing the stored one.
    if (ProductId.empty()) ProductId = PurchaseRequest->ProductId;
    if (!PurchasableItem) PurchasableItem = PurchaseRequest->PurchasableItem;
}

std::string PurchaseGoogleCallbackResponse::ISO8601_PurchaseTime() const {
    using engine::DateTime, engine::TimeSpan;
    constexpr std::int64_t firstSecond = -DateTime::UnixEpochTicks / TimeSpan::TicksPerSecond;
    constexpr std::int64_t lastSecond = firstSecond + DateTime::MaxTicks / TimeSpan::TicksPerSecond;
    // Division drops the milliseconds: 1999 becomes second 1. The range is checked in seconds
    // before the conversion, so a number that fits no date gives an empty text.
    const std::int64_t seconds = PurchaseTime / 1000;
    if (seconds < firstSecond || seconds > lastSecond) return "";
    return InAppPurchaseServiceBase::FormatDateTime(DateTime::FromUnixSeconds(seconds));
}

std::string PurchaseGoogleCallbackResponse::ToString() const {
    // Placeholder 6 is used twice, so one Masked hides both token and signature, and PurchaseState
    // follows as 7. PurchaseData is left out because it contains the token too.
    return engine::Format("[ Status={0}, ResultCode={1}, ResponseCode={2}, ProductId={3}, OrderId={4}, "
                          "PackageName={5}, PurchaseToken={6}, Signature={6}, PurchaseState={7}, ErrorCode={8}, "
                          "ErrorMessage={9}, OldGooglePlayVersion={10}",
                          Status, ResultCode, ResponseCode, ProductId, OrderId, PackageName, Masked, PurchaseState,
                          ErrorCode, ErrorMessage, OldGooglePlayVersion);
}

}    // namespace Vantor::Payments::IAP::Impl
