/*
 * Turns the record of a purchase request into a JSON map and back, and measures its age. A record
 * comes from a live request or from saved JSON, and both ways end in the five-argument
 * constructor, which checks the item. The start time is written as round-trip text and brought to
 * UTC on reading, so that ages can be taken against the current time in a later run.
 */
#include "payments/storage/PassthroughData.h"

#include "core_runtime/logging/PrintUtil.h"
#include "core_runtime/util/CollectionsUtil.h"
#include "core_runtime/util/TimeUtil.h"
#include "engine/base/format.h"
#include "payments/models/Reading.h"

namespace Vantor::Payments::IAP::Impl {

PassthroughData::PassthroughData(std::string purchaseRequestId, std::string productId, engine::DateTime startTime,
                                 engine::ValueMap metadata, std::shared_ptr<IAP::PurchasableItem> item)
    : PurchaseRequestId(std::move(purchaseRequestId))
    , ProductId(std::move(productId))
    , StartTime(startTime)
    , Metadata(std::move(metadata))
    , PurchasableItem(std::move(item)) {
    // Checks the member, because the parameter has been moved from and is null by now.
    Core::ErrorHandling::Preconditions::NotNull(
        PurchasableItem, "PurchasableItem is null when constructing PassthroughData. ProductId={0}", ProductId);
}

// Delegates, so the check of the item covers this way too.
PassthroughData::PassthroughData(const PurchaseRequest& request)
    : PassthroughData(request.RequestId, request.ProductId, request.StartTime, request.ReadOnlyMetadata,
                      request.PurchasableItem) {}

Core::Util::Result<PassthroughData, std::string> PassthroughData::FromJsonDict(const engine::ValueMap& jsonDict,
                                                                               const PassthroughDataKeySchema& keys) {
    using Parsed = Core::Util::Result<PassthroughData, std::string>;
    using Core::Util::CollectionsUtil::GetDictionaryOrThrow, Core::Util::CollectionsUtil::GetStringOrThrow;
    // A missing required key throws, and the catch turns that into an error result, so the caller
    // can skip one bad record. An unreadable start time does not fail: ParseStartTime replaces it.
    // The item is read leniently and goes to FromDictionary as an empty map when absent.
    try {
        return Parsed::Success(
            {GetStringOrThrow(jsonDict, keys.PurchaseRequestIdKey), GetStringOrThrow(jsonDict, keys.ProductIdKey),
             ParseStartTime(GetStringOrThrow(jsonDict, keys.StartTimeKey)),
             *GetDictionaryOrThrow(jsonDict, keys.MetadataKey),
             IAP::PurchasableItem::FromDictionary(Read::ObjectOrEmpty(jsonDict, keys.PurchasableItemKey))});
    } catch (const std::exception&) {
        const auto message = engine::Format(
            "PassthroughData JSON parsing. Unable to create an object from json. json={0}", ToJson(jsonDict));
        return Parsed::Error(message, message, /*innerError=*/nullptr, std::current_exception());
    }
}

// A missing item is written as an empty map, so its key is present in the output regardless.
// Reading back needs the same key schema.
engine::ValueMap PassthroughData::ToJsonDictionary(const PassthroughDataKeySchema& keys) const {
    return {{keys.PurchaseRequestIdKey, PurchaseRequestId},
            {keys.ProductIdKey, ProductId},
            {keys.StartTimeKey, StartTime.ToText(ISO8601_DATE_FORMAT)},
            {keys.MetadataKey, Metadata},
            {keys.PurchasableItemKey, PurchasableItem ? PurchasableItem->ToDictionary() : engine::ValueMap()}};
}

engine::DateTime PassthroughData::ParseStartTime(const std::string& text) {
    const auto time = engine::DateTime::ParseExact(text, ISO8601_DATE_FORMAT);
    // The age of such a record starts again from zero, so it does not count as expired at once.
    if (!time) return Core::Util::TimeUtil::CurrentDateTime();
    // A time without a zone keeps its digits and is taken as UTC; one with a zone is converted, so
    // 12:00+02:00 becomes 10:00 UTC.
    return time->Kind() == engine::DateKind::Unspecified ? time->WithKind(engine::DateKind::Utc) : time->ToUtc();
}

std::int64_t PassthroughData::MillsecondsSinceStartTime() const {
    // The division drops the part below a millisecond. The result is negative if the clock has
    // been set back since the start.
    return (Core::Util::TimeUtil::CurrentDateTime() - StartTime).Ticks() / engine::TimeSpan::TicksPerMillisecond;
}

bool PassthroughData::HasExpired() const {
    // A record exactly at the limit has not expired yet, nor has one whose start lies in the
    // future.
    return Core::Util::TimeUtil::CurrentDateTime() - StartTime >
           engine::TimeSpan::FromDays(PurchaseRequest::REQUEST_EXPIRATION_IN_DAYS);
}

std::string PassthroughData::ToString() const {
    return engine::Format("PurchaseRequestId: {0}, ProductId: {1}, StartTime: {2}, Metadata: {3}, PurchasableItem: {4}",
                          PurchaseRequestId, ProductId, StartTime,
                          Core::Sorvel::PrintUtil::CollectionToString(Metadata), Core::Util::TextOf(PurchasableItem));
}

}    // namespace Vantor::Payments::IAP::Impl
