/*
 * Turns purchase events into log text and names the purchase errors. The texts of failed and
 * completed purchases start with the base event's text and add their own fields. A receipt or
 * signature is replaced by a mask before it reaches the formatter.
 */
#include "payments/records/PurchaseEventArgs.h"

#include "engine/base/format.h"
#include "payments/records/OptionText.h"
#include "payments/support/Outcomes.h"

namespace Vantor::Payments::IAP {

const engine::EnumNames& NamesOf(PurchaseFailedEventArgs::ErrorType) {
    using enum PurchaseFailedEventArgs::ErrorType;
    // InvalidWebRequest and InvalidWebResponse have no rows, since they share the values -7003 and
    // -7004 with the Stripe entries. An error set as InvalidWebRequest is therefore named
    // InvalidStripeRequest.
    static const auto names = engine::MakeEnumNames<PurchaseFailedEventArgs::ErrorType>({
        {NotInitialized, "NotInitialized"},
        {RiskScreenFailed, "RiskScreenFailed"},
        {PrePurchaseAuthFailed, "PrePurchaseAuthFailed"},
        {PurchaseAlreadyInProgress, "PurchaseAlreadyInProgress"},
        {ReceiptValidationError, "ReceiptValidationError"},
        {PurchaseError, "PurchaseError"},
        {FinishRetryExceeded, "FinishRetryExceeded"},
        {StripeAuthenticationError, "StripeAuthenticationError"},
        {StripeKeyNotFound, "StripeKeyNotFound"},
        {InvalidStripeRequest, "InvalidStripeRequest"},
        {InvalidStripeResponse, "InvalidStripeResponse"},
        {StripeJsError, "StripeJsError"},
        {StripePurchaseFailed, "StripePurchaseFailed"},
        {GooglePlayVersionTooOld, "GooglePlayVersionTooOld"},
    });
    return names;
}

// ToString isn't virtual, so the static type decides the text: a failed purchase seen through a
// PurchaseEventArgs reference shows no error.
std::string PurchaseEventArgs::ToString() const {
    return engine::Format("ProductId: {0}, PurchaseRequestInfo: {1}", ProductId, Impl::OptionText(PurchaseRequestInfo));
}

std::string PurchaseFailedEventArgs::ToString() const {
    return engine::Format("{0}, Error: {1}, ErrorMessage: {2}", PurchaseEventArgs::ToString(), engine::EnumName(Error),
                          ErrorMessage);
}

std::string PurchaseCompleteEventArgs::ToString() const {
    // Only the presence of Google Play data is kept here. The log shows Some with the mask inside,
    // or None, and the signature itself is never copied.
    const auto signature = GooglePlay ? std::optional<std::string>(Impl::Masked) : std::nullopt;
    return engine::Format("{0}, TransactionId: {1}, ReceiptData: {2}, Date: {3}, GooglePlay: {4}",
                          PurchaseEventArgs::ToString(), TransactionId, Impl::Masked, Date,
                          Impl::OptionText(signature));
}

}    // namespace Vantor::Payments::IAP
