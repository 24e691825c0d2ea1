#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/base/enum_names.h"
#include "engine/base/event.h"

namespace Tessaro {

struct ProductItem;

enum class BillingStatus {
    Cancel = 0,
    Ok = 1,
    Banned = 2,
    Limit = 3,
    TransactionError = 4,
    VerificationError = 5,
    NotInitialized = 6,
    NetworkFailed = 7
};

inline const engine::EnumNames& NamesOf(BillingStatus) {
    using enum BillingStatus;
    static const auto names = engine::MakeEnumNames<BillingStatus>({{Cancel, "Cancel"},
                                                                    {Ok, "Ok"},
                                                                    {Banned, "Banned"},
                                                                    {Limit, "Limit"},
                                                                    {TransactionError, "TransactionError"},
                                                                    {VerificationError, "VerificationError"},
                                                                    {NotInitialized, "NotInitialized"},
                                                                    {NetworkFailed, "NetworkFailed"}});
    return names;
}

struct BillingResult {
    Tessaro::BillingStatus BillingStatus = Tessaro::BillingStatus::TransactionError;
    std::string PaymentId, RequestId, ErrorCode, SignedRequest, Status;
};

struct IBillingService {
    virtual ~IBillingService() = default;
    // The product of each purchase that is paid and credited to the signed-in player, even if nobody waits for it.
    engine::Event<const std::string&> OnItemPurchased;
    // Whether this device has the plug-in of its store: without it nobody can ever buy. A store that is slow or away
    // for now is supported.
    virtual bool IsSupported() const = 0;
    virtual void PurchaseItem(const std::shared_ptr<ProductItem>& item,
                              std::function<void(const BillingResult&)> onSuccess,
                              std::function<void(BillingStatus)> onFailure) = 0;
    virtual void InitializeInventory() = 0;    // a second call fetches the prices anew
    // Whether a payment of the signed-in player is being verified: from the first try until the backend has accepted or
    // finally refused it.
    virtual bool IsVerifying() const = 0;
};

}    // namespace Tessaro
