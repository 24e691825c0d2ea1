#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/base/enum_names.h"
#include "payments/records/PurchaseRequest.h"

namespace Vantor::Payments::IAP {

// What the purchaser's events carry. ToString never shows a receipt or a signature.
struct PurchaseEventArgs {
    std::string ProductId;
    std::optional<IAP::PurchaseRequestInfo> PurchaseRequestInfo;    // none when no record of the request was found

    std::string ToString() const;
};

struct PurchaseCanceledEventArgs : PurchaseEventArgs {};

// Paid, but the validation failed and will be tried again.
struct PurchaseWarningEventArgs : PurchaseEventArgs {};

struct PurchaseFailedEventArgs : PurchaseEventArgs {
    enum class ErrorType {
        NotInitialized = -1000,
        RiskScreenFailed = -3000,
        PrePurchaseAuthFailed = -3001,
        PurchaseAlreadyInProgress = -3100,
        ReceiptValidationError = -4000,
        PurchaseError = -5000,
        FinishRetryExceeded = -6000,    // the store keeps the purchase, and delivers it again when asked
        StripeAuthenticationError = -7001,
        StripeKeyNotFound = -7002,
        InvalidStripeRequest = -7003,
        InvalidWebRequest = InvalidStripeRequest,
        InvalidStripeResponse = -7004,
        InvalidWebResponse = InvalidStripeResponse,
        StripeJsError = -7005,
        StripePurchaseFailed = -7006,
        GooglePlayVersionTooOld = -8000
    };

    ErrorType Error;
    std::string ErrorMessage;

    std::string ToString() const;
};
const engine::EnumNames& NamesOf(PurchaseFailedEventArgs::ErrorType);

struct PurchaseCompleteEventArgs : PurchaseEventArgs {
    struct GooglePlayData {
        std::string Signature;
    };
    struct DirectPayData {
        std::string Vendor;
    };

    std::string TransactionId, ReceiptData;
    std::string Date;    // as the store wrote it
    std::optional<GooglePlayData> GooglePlay = {};
    std::optional<DirectPayData> DirectPay = {};

    std::string ToString() const;
};

// The purchase server hasn't decided.
struct PurchasePendingEventArgs : PurchaseCompleteEventArgs {
    bool WillComplete;    // the validation is tried again
};

// The store waits for the money, or for somebody's consent.
struct PurchasePendingApprovalEventArgs : PurchaseCompleteEventArgs {};

struct PurchaseRestored {
    std::string ProductId, Type, TransactionId;
    friend bool operator==(const PurchaseRestored&, const PurchaseRestored&) = default;
};

struct PurchaseRestoredEventArgs {
    bool Restored;
    std::optional<std::vector<PurchaseRestored>> RestoredProductIds;
};

}    // namespace Vantor::Payments::IAP
