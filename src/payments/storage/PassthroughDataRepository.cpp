/*
 * Keeps the records of purchase requests in memory and writes them as one JSON document through
 * the I/O service. The cache has two parts: the records in the order they were added, and a map
 * from request id to transaction id. The constructor loads the document, merges older data and
 * drops stale records; later changes go to the cache first and then save the whole document. Link
 * and Erase keep the two parts in step: a transaction belongs to one request at most, and an
 * erased record takes its link with it.
 */
#include "payments/storage/PassthroughDataRepository.h"

#include <tuple>

#include "engine/base/event.h"
#include "payments/models/Reading.h"

namespace Vantor::Payments::IAP::Impl {

// These names are part of the stored document; changing one would hide what is already saved.
static constexpr const char *passthroughDataKey = "passthroughData", *associatedKey = "associated",
                            *storageExtensionName = "json";

// Tuples compare from left to right, so a product id outweighs the rest: a record with just that
// beats one with a request id and an item but no product id. Equal records give false, which keeps
// the present one.
static bool IsMoreComplete(const PassthroughData& a, const PassthroughData& b) {
    const auto has = [](const PassthroughData& record) {
        return std::tuple(!record.ProductId.empty(), !record.PurchaseRequestId.empty(),
                          record.PurchasableItem != nullptr);
    };
    return has(a) > has(b);
}

PassthroughDataRepository::PassthroughDataRepository(std::shared_ptr<IOServiceBase> ioService, std::string storageKey,
                                                     IPurchaseRequestLegacySerializer* legacySerializer)
    : _ioService(std::move(ioService)), _storageKey(std::move(storageKey)) {
    Load();
    // The old data is deleted only after the merged records were saved. If the save fails, it
    // stays and is merged again at the next start.
    if (legacySerializer && legacySerializer->Exists())
        if (const auto legacy = legacySerializer->Load(); legacy && Merge(*legacy)) legacySerializer->Delete();
    // Runs last, so that merged records are covered too. An expired record that has a transaction
    // stays, since that transaction may still have to be finished. SelectMany returns copies, so
    // erasing does not disturb the list being walked.
    Remove(SelectMany([](const PassthroughData& record, const auto& transactionId) {
        return !transactionId && record.HasExpired();
    }));
}

void PassthroughDataRepository::Load() {
    if (!_ioService->Exists(_storageKey, storageExtensionName)) return;
    const auto document =
        Read::Parse(_ioService->LoadString(_storageKey, storageExtensionName).GetValueOrDefaultOnError());
    if (!document) return;
    for (const auto& [name, value] : Read::ObjectOrEmpty(*document, passthroughDataKey)) {
        if (!value.Map()) continue;
        const auto parsed = PassthroughData::FromJsonDict(*value.Map());
        // The id inside the record counts, not the name it is stored under. A record that can't be
        // parsed is skipped, and of two with the same id the first stays.
        if (parsed.IsSuccessful() && !_cached.Find(parsed.SuccessValue().PurchaseRequestId))
            _cached.PassthroughDataSet.push_back(parsed.SuccessValue());
    }
    // Must follow the records, because a link is taken over only if its request is in the cache.
    for (const auto& [requestId, transactionId] : Read::ObjectOrEmpty(*document, associatedKey))
        if (transactionId.Text() && _cached.Find(requestId)) Link(requestId, *transactionId.Text());
}

bool PassthroughDataRepository::Save() {
    engine::ValueMap records, associated;
    // Stored by request id, so two records with one id would collapse into one; Add and Merge keep
    // the ids distinct.
    for (const PassthroughData& record : _cached.PassthroughDataSet)
        records.Set(record.PurchaseRequestId, record.ToJsonDictionary());
    for (const auto& [requestId, transactionId] : _cached.AssociatedSet) associated.Set(requestId, transactionId);
    const engine::ValueMap document{{passthroughDataKey, records}, {associatedKey, associated}};
    return _ioService->SaveString(_storageKey, ToJson(document), storageExtensionName);
}

bool PassthroughDataRepository::Merge(const PassthroughDataLoadResult& legacy) {
    for (const PassthroughData& record : legacy.PassthroughDataSet) {
        // Points into the cache, so it must not be used after a push_back, which may move the
        // records.
        PassthroughData* present = _cached.Find(record.PurchaseRequestId);
        if (!present) _cached.PassthroughDataSet.push_back(record);
        else if (IsMoreComplete(record, *present)) *present = record;
    }
    for (const auto& [requestId, transactionId] : legacy.AssociatedSet)
        if (_cached.Find(requestId)) Link(requestId, transactionId);
    // Saves even if nothing was merged, because the constructor takes true as leave to delete the
    // old data.
    return Save();
}

// Moves a transaction rather than sharing it: if t1 belongs to A, linking it to B takes it from A.
// An earlier transaction of B is overwritten. The callers save. The transaction id must not refer
// into AssociatedSet, where the erase could destroy it before it is stored.
void PassthroughDataRepository::Link(const std::string& purchaseRequestId, const std::string& transactionId) {
    std::erase_if(_cached.AssociatedSet, [&](const auto& entry) { return entry.second == transactionId; });
    _cached.AssociatedSet[purchaseRequestId] = transactionId;
}

// The id must not refer into the cache, as entries are destroyed and moved while it is still being
// compared. Saving is left to the caller.
void PassthroughDataRepository::Erase(const std::string& purchaseRequestId) {
    _cached.AssociatedSet.erase(purchaseRequestId);
    std::erase_if(_cached.PassthroughDataSet,
                  [&](const auto& record) { return record.PurchaseRequestId == purchaseRequestId; });
}

bool PassthroughDataRepository::Add(const PassthroughData& data) {
    // A replaced record keeps its place in the order and its link to a transaction.
    if (PassthroughData* present = _cached.Find(data.PurchaseRequestId)) *present = data;
    else _cached.PassthroughDataSet.push_back(data);
    return Save();
}

// An unknown request gives false without a write, so false does not prove that a save failed.
bool PassthroughDataRepository::Remove(const std::string& purchaseRequestId) {
    if (!Core::ErrorHandling::Preconditions::NotNull(_cached.Find(purchaseRequestId), "purchaseRequestId"))
        return false;
    Erase(purchaseRequestId);
    return Save();
}

bool PassthroughDataRepository::Remove(const std::vector<PassthroughData>& passthroughDataCollection,
                                       const std::function<void(const PassthroughData&)>& onRemove) {
    bool isChanged = false;
    for (const PassthroughData& record : passthroughDataCollection) {
        // Skips records already gone, so a repeated one is reported to onRemove once.
        if (!_cached.Find(record.PurchaseRequestId)) continue;
        // The callback runs while the record is still in the cache. If it throws, the exception is
        // reported and the record is removed all the same.
        try {
            if (onRemove) onRemove(record);
        } catch (...) { engine::ReportException(); }
        Erase(record.PurchaseRequestId);
        isChanged = true;
    }
    // One save covers the whole batch. When nothing was removed, no write takes place and the
    // result is false.
    return isChanged && Save();
}

// The record must have been added first; a link without one is refused.
bool PassthroughDataRepository::Associate(const std::string& purchaseRequestId, const std::string& transactionId) {
    if (!Core::ErrorHandling::Preconditions::NotNull(_cached.Find(purchaseRequestId), "purchaseRequestId"))
        return false;
    Link(purchaseRequestId, transactionId);
    return Save();
}

Passthrough PassthroughDataRepository::FindByPurchaseRequestId(const std::string& purchaseRequestId) const {
    const PassthroughData* record = purchaseRequestId.empty() ? nullptr : _cached.Find(purchaseRequestId);
    // The caller gets a copy, which later changes to the cache do not reach.
    return record ? Passthrough(*record) : std::nullopt;
}

Passthrough PassthroughDataRepository::FindByTransactionId(const std::string& transactionId) const {
    if (transactionId.empty()) return {};
    // A record without a transaction holds nullopt, which equals no text.
    return Select([&](const PassthroughData&, const auto& associated) { return associated == transactionId; });
}

Passthrough PassthroughDataRepository::Select(const Matcher& matcher) const {
    // The matcher sees all records even if the first one fits, so it should not count on being
    // stopped early.
    const auto matches = SelectMany(matcher);
    return matches.empty() ? std::nullopt : Passthrough(matches.front());
}

std::vector<PassthroughData> PassthroughDataRepository::SelectMany(const Matcher& matcher) const {
    std::vector<PassthroughData> matches;
    for (const PassthroughData& record : _cached.PassthroughDataSet)
        if (matcher(record, GetAssociated(record.PurchaseRequestId))) matches.push_back(record);
    return matches;
}

std::optional<std::string> PassthroughDataRepository::GetAssociated(const std::string& purchaseRequestId) const {
    const auto entry = _cached.AssociatedSet.find(purchaseRequestId);
    return entry == _cached.AssociatedSet.end() ? std::nullopt : std::optional(entry->second);
}

}    // namespace Vantor::Payments::IAP::Impl
