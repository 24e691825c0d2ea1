/*
 * Creates purchase requests, tells when they have expired, and writes them and their event
 * summaries as text. A request gets a random id and its start time at construction; the id is what
 * equality compares, and the start time is what expiry is counted from.
 */
#include "payments/records/PurchaseRequest.h"

#include "core_runtime/logging/PrintUtil.h"
#include "core_runtime/results/Preconditions.h"
#include "core_runtime/util/TimeUtil.h"
#include "engine/base/format.h"
#include "engine/base/guid.h"

namespace Vantor::Payments::IAP {

PurchaseRequest::PurchaseRequest(std::string productId, engine::ValueMap metadata)
    : RequestId(engine::Guid::Random().ToText())
    , ProductId(std::move(productId))
    , ReadOnlyMetadata(std::move(metadata))
    , StartTime(Core::Util::TimeUtil::CurrentDateTime()) {}

// A null item gives an empty ProductId and a null PurchasableItem. The item is assigned in the
// body because a delegating constructor can't initialise members itself.
PurchaseRequest::PurchaseRequest(const std::shared_ptr<IAP::PurchasableItem>& item, engine::ValueMap metadata)
    : PurchaseRequest(item ? item->ProductId : std::string(), std::move(metadata)) {
    PurchasableItem = item;
}

// The comparison is strict: with the default of 30 days, a request aged exactly 30 days is still
// valid.
bool PurchaseRequest::HasExpired() const { return Core::Util::TimeUtil::CurrentDateTime() - StartTime > Expires; }

std::string PurchaseRequest::ToString() const {
    return engine::Format(
        "[RequestId={0}, PurchasableItem={1}, ProductId={2}, StartTime={3}, Metadata={4}, Expires={5}, ProductUrl={6}]",
        RequestId, Core::Util::TextOf(PurchasableItem), ProductId, StartTime,
        Core::Sorvel::PrintUtil::CollectionToString(ReadOnlyMetadata), Expires, ProductUrl);
}

PurchaseRequestInfo::PurchaseRequestInfo(std::string requestId, engine::ValueMap metadata,
                                         std::shared_ptr<IAP::PurchasableItem> item)
    : RequestId(std::move(requestId)), Metadata(std::move(metadata)), PurchasableItem(std::move(item)) {
    // The check reads the members, as both parameters have been moved from by now.
    Core::ErrorHandling::Preconditions::NotNull(
        PurchasableItem, "PurchasableItem is null when constructing PurchaseRequestInfo. RequestId={0}", RequestId);
}

std::string PurchaseRequestInfo::ToString() const {
    return engine::Format("RequestId: {0}, Metadata: {1}, PurchasableItem: {2}", RequestId,
                          Core::Sorvel::PrintUtil::CollectionToString(Metadata), Core::Util::TextOf(PurchasableItem));
}

}    // namespace Vantor::Payments::IAP
