#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "core_runtime/results/Result.h"
#include "payments/records/PurchaseRequest.h"

namespace Vantor::Payments::IAP::Impl {

struct PassthroughDataKeySchema {
    const char *PurchaseRequestIdKey, *ProductIdKey, *StartTimeKey, *MetadataKey, *PurchasableItemKey;
};

// What is known of a request when the store takes over. It is kept until the store's transaction is finished, which
// may be in another run of the program.
struct PassthroughData {
    static constexpr const char* ISO8601_DATE_FORMAT = "o";
    static constexpr PassthroughDataKeySchema DefaultKeySchema{"request_id", "product_id", "start_time", "metadata",
                                                               "item"};

    PassthroughData() = default;
    PassthroughData(std::string purchaseRequestId, std::string productId, engine::DateTime startTime,
                    engine::ValueMap metadata, std::shared_ptr<IAP::PurchasableItem> item);
    explicit PassthroughData(const PurchaseRequest& request);

    std::string PurchaseRequestId, ProductId;
    engine::DateTime StartTime;    // UTC
    engine::ValueMap Metadata;
    std::shared_ptr<IAP::PurchasableItem> PurchasableItem;

    static Core::Util::Result<PassthroughData, std::string> FromJsonDict(
        const engine::ValueMap& jsonDict, const PassthroughDataKeySchema& keys = DefaultKeySchema);
    engine::ValueMap ToJsonDictionary(const PassthroughDataKeySchema& keys = DefaultKeySchema) const;
    static engine::DateTime ParseStartTime(const std::string& text);    // the current time if it can't be read

    std::int64_t MillsecondsSinceStartTime() const;
    bool HasExpired() const;    // after REQUEST_EXPIRATION_IN_DAYS
    PurchaseRequestInfo ToPurchaseRequestInfo() const { return {PurchaseRequestId, Metadata, PurchasableItem}; }
    std::string ToString() const;
    bool operator==(const PassthroughData& other) const {
        return PurchaseRequestId == other.PurchaseRequestId && ProductId == other.ProductId;
    }
};

// None when no record of the request was found.
using Passthrough = std::optional<PassthroughData>;

// For analytics.
inline std::string RequestIdOf(const Passthrough& record) { return record ? record->PurchaseRequestId : ""; }
inline std::optional<std::int64_t> MillisecondsOf(const Passthrough& record) {
    return record ? std::optional(record->MillsecondsSinceStartTime()) : std::nullopt;
}

}    // namespace Vantor::Payments::IAP::Impl
