#pragma once
#include <cstdint>
#include <string>

#include "engine/base/date_time.h"
#include "engine/base/value.h"

namespace Vantor::Payments::IAP::Impl {

// A subscription of the user, as the purchase server reports it. Missing dates are DateTime::Min().
struct SubscriptionInfo {
    std::int64_t GameSkuId = -1;
    engine::DateTime CancelledAt, CreatedAt, ExpiresAt, RenewedAt, StartedAt, UpdatedAt;
    std::string OriginalTransactionIdentifier, PlayerId, Kesh, ProductId, VendorId;

    static SubscriptionInfo FromDictionary(const engine::ValueMap& map);
    bool operator==(const SubscriptionInfo& other) const;    // the same subscription, whatever its dates
};

}    // namespace Vantor::Payments::IAP::Impl
