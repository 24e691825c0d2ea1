/*
 * Builds a subscription from the server's map and decides when two records describe the same one.
 * Dates that can't be parsed become DateTime::Min(), so one bad date doesn't reject the record.
 */
#include "payments/records/SubscriptionInfo.h"

#include "payments/models/Reading.h"

namespace Vantor::Payments::IAP::Impl {

SubscriptionInfo SubscriptionInfo::FromDictionary(const engine::ValueMap& map) {
    const auto date = [&](const char* key) {
        return engine::DateTime::Parse(Read::Text(map, key)).value_or(engine::DateTime::Min());
    };
    // The keys mix two spellings, such as updatedAt beside created_at, and must stay exactly as
    // they are to find their values.
    return {.GameSkuId = Read::Long(map, "appId", -1),
            .CancelledAt = date("cancelled_at"),
            .CreatedAt = date("created_at"),
            .ExpiresAt = date("expires_at"),
            .RenewedAt = date("renewed_at"),
            .StartedAt = date("started_at"),
            .UpdatedAt = date("updatedAt"),
            .OriginalTransactionIdentifier = Read::Text(map, "original_transaction_id"),
            .PlayerId = Read::Text(map, "playerId"),
            .Kesh = Read::Text(map, "kesh"),
            .ProductId = Read::Text(map, "product_id"),
            .VendorId = Read::Text(map, "vendor_id")};
}

// GameSkuId and Kesh are left out along with the dates, so a record with a later ExpiresAt still
// equals the earlier one.
bool SubscriptionInfo::operator==(const SubscriptionInfo& other) const {
    return ProductId == other.ProductId && OriginalTransactionIdentifier == other.OriginalTransactionIdentifier &&
           VendorId == other.VendorId && PlayerId == other.PlayerId;
}

}    // namespace Vantor::Payments::IAP::Impl
