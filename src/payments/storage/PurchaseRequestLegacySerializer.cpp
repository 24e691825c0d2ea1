#include "payments/storage/PurchaseRequestLegacySerializer.h"

#include <utility>

#include "core_runtime/json/Json.h"
#include "payments/models/Reading.h"

namespace Vantor::Payments::IAP::Impl {

const PassthroughData* PassthroughDataLoadResult::Find(const std::string& purchaseRequestId) const {
    for (const PassthroughData& record : PassthroughDataSet)
        if (record.PurchaseRequestId == purchaseRequestId) return &record;
    return nullptr;
}

PassthroughData* PassthroughDataLoadResult::Find(const std::string& purchaseRequestId) {
    return const_cast<PassthroughData*>(std::as_const(*this).Find(purchaseRequestId));
}

std::optional<PassthroughDataLoadResult> PurchaseRequestLegacySerializer::Load() const {
    const auto list =
        Core::JsonUtil::Json::Deserialize(_ioService->LoadString(_storageKey, "").GetValueOrDefaultOnError()).List();
    if (!list) return {};
    PassthroughDataLoadResult loaded;
    for (const engine::Value& element : *list) {
        const auto object = element.Map();
        if (!object) continue;
        const auto parsed = PassthroughData::FromJsonDict(*object, PurchaseRequestKeySchema);
        if (!parsed.IsSuccessful() || loaded.Find(parsed.SuccessValue().PurchaseRequestId)) continue;
        const PassthroughData& record = loaded.PassthroughDataSet.emplace_back(parsed.SuccessValue());
        if (const auto transactionId = Read::Text(*object, TransactionIdKey); !transactionId.empty())
            loaded.AssociatedSet[record.PurchaseRequestId] = transactionId;
    }
    return loaded;
}

}    // namespace Vantor::Payments::IAP::Impl
