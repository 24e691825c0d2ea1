#pragma once
#include <cstdint>
#include <string>

#include "engine/base/value.h"
#include "payments/records/PurchaseRequest.h"

namespace Vantor::Payments::IAP::Impl {

// What Google Play's plug-in says of one purchase.
struct PurchaseGoogleCallbackResponse {
    static constexpr int ResultOk = -1, ResultCancelled = 0;
    static constexpr int BillingResponseResultFeatureNotSupported = -2, BillingResponseResultUnknown = -1,
                         BillingResponseResultOk = 0, BillingResponseResultUserCanceled = 1,
                         BillingResponseResultServiceUnavailable = 2, BillingResponseResultBillingUnavailable = 3,
                         BillingResponseResultItemUnavailable = 4, BillingResponseResultDeveloperError = 5,
                         BillingResponseResultError = 6, BillingResponseResultItemAlreadyOwned = 7,
                         BillingResponseResultItemNotOwned = 8;
    static constexpr int PurchaseStateUnknown = 0, PurchaseStatePurchased = 1, PurchaseStatePending = 2;
    static constexpr const char *PurchaseDataKey = "INAPP_PURCHASE_DATA", *SignatureKey = "INAPP_DATA_SIGNATURE";

    bool Status = false;    // never true without purchase data
    int ResultCode = ResultCancelled;
    int ResponseCode = BillingResponseResultUnknown;
    std::string ProductId;
    std::string OrderId;    // a digest of the token when the store gives none
    std::string PackageName, PurchaseToken;
    std::string PurchaseData;    // a JSON object, as the store signed it
    std::string Signature;
    int PurchaseState = PurchaseStateUnknown;
    std::int64_t PurchaseTime = 0;    // milliseconds since 1970
    int ErrorCode = 0;                // the plug-in's own
    std::string ErrorMessage;
    bool DoNotCreateTransaction = false;    // also set when a purchase has neither order id nor token
    bool OldGooglePlayVersion = false;
    std::shared_ptr<const IAP::PurchaseRequest> PurchaseRequest;    // set by SetPurchaseRequestData
    std::shared_ptr<IAP::PurchasableItem> PurchasableItem;

    static PurchaseGoogleCallbackResponse Parse(const engine::ValueMap& answer);

    bool HasKnownResultCode() const { return ResultCode == ResultOk || ResultCode == ResultCancelled; }
    bool IsPurchaseStatePending() const { return ResultCode == ResultOk && PurchaseState == PurchaseStatePending; }
    bool IsPurchaseSuccess() const {
        return Status && ResultCode == ResultOk && ResponseCode == BillingResponseResultOk;
    }
    bool IsPurchaseCancelled() const {
        return HasKnownResultCode() && ResponseCode == BillingResponseResultUserCanceled;
    }
    bool IsPurchaseAlreadyOwned() const {
        return ResultCode == ResultCancelled && ResponseCode == BillingResponseResultItemAlreadyOwned;
    }
    bool IsGooglePlayTooOld() const {
        return OldGooglePlayVersion && ResultCode == ResultCancelled &&
               ResponseCode == BillingResponseResultDeveloperError;
    }

    bool IsPurchaseFailed() const {
        return !(Status && ResponseCode == BillingResponseResultUserCanceled && PurchasableItem);
    }
    void SetPurchaseRequestData(std::shared_ptr<const IAP::PurchaseRequest> request);    // fills empty fields from it

    std::string ISO8601_PurchaseTime() const;    // empty when the time is no date
    std::string ToString() const;                // without token and signature
};

}    // namespace Vantor::Payments::IAP::Impl
