#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "engine/base/date_time.h"
#include "payments/records/PurchaseEventArgs.h"

namespace Vantor::Payments::IAP {

struct Transaction {
    enum class TransactionState { Unknown, Failed, Pending, PendingApproval, Cancelled, Warning, Completed };

    // For analytics: "a.b.c" becomes "c.b.a", so cutting it short keeps what tells products apart.
    static std::string GetSanitizedProductId(const std::string& productId);
};
const engine::EnumNames& NamesOf(Transaction::TransactionState);

namespace Impl {

// One outcome of a purchase, on its way from the store to the purchaser. ToString never shows a receipt, a signature
// or a purchase token.
struct TransactionData {
    using TransactionState = Transaction::TransactionState;

    struct FailedData {
        using ErrorType = PurchaseFailedEventArgs::ErrorType;

        ErrorType Error;
        std::string ErrorMessage;

        PurchaseFailedEventArgs::ErrorType EventArgErrorType() const { return Error; }
        std::string ToString() const;
        friend bool operator==(const FailedData&, const FailedData&) = default;
    };

    struct PurchaseData {
        struct AmazonData {
            std::string UserId;
            bool Sandbox;
            std::string ToString() const;
            friend bool operator==(const AmazonData&, const AmazonData&) = default;
        };
        struct GooglePlayData {
            std::string Signature, PackageName;
            std::int64_t PurchaseTime;    // milliseconds since 1970
            std::string PurchaseToken;
            std::string ToString() const;
            friend bool operator==(const GooglePlayData&, const GooglePlayData&) = default;
        };
        struct SimulatorData {
            engine::DateTime DelayedUntil;    // UTC
            std::string ToString() const;
            friend bool operator==(const SimulatorData&, const SimulatorData&) = default;
        };
        struct DirectPayData {
            std::string Vendor;
            std::string ToString() const;
            friend bool operator==(const DirectPayData&, const DirectPayData&) = default;
        };

        std::string TransactionId, ReceiptData, Date;
        std::optional<AmazonData> Amazon = {};
        std::optional<GooglePlayData> GooglePlay = {};
        std::optional<SimulatorData> Simulator = {};
        std::optional<DirectPayData> DirectPay = {};

        bool SetTransactionId(const std::string& id);    // only when it has none
        std::string ToString() const;
        friend bool operator==(const PurchaseData&, const PurchaseData&) = default;
    };

    struct RequestData {
        std::string RequestId;
        engine::ValueMap Metadata;
        std::shared_ptr<IAP::PurchasableItem> PurchasableItem;
    };

    std::string ProductId;
    TransactionState State = TransactionState::Unknown;
    std::optional<FailedData> Failed = {};
    std::optional<PurchaseData> Purchase = {};    // whenever the store returned one
    std::optional<RequestData> Request = {};      // when the purchase server named it

    TransactionData ToCompleted() const;    // a copy; unchanged without a purchase
    bool SetTransactionId(const std::string& id) { return Purchase && Purchase->SetTransactionId(id); }
    void SetRequest(std::optional<RequestData> request) { Request = std::move(request); }
    std::string SanitizedProductId() const { return Transaction::GetSanitizedProductId(ProductId); }
    std::string ToString() const;
    bool operator==(const TransactionData& other) const;    // ignores Request
};

}    // namespace Impl

}    // namespace Vantor::Payments::IAP
