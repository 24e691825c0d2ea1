#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "payments/storage/IOService.h"
#include "payments/storage/PassthroughData.h"

namespace Vantor::Payments::IAP::Impl {

struct PassthroughDataLoadResult {
    std::vector<PassthroughData> PassthroughDataSet;     // one for each request
    std::map<std::string, std::string> AssociatedSet;    // transaction ids by request id

    const PassthroughData* Find(const std::string& purchaseRequestId) const;
    PassthroughData* Find(const std::string& purchaseRequestId);
};

// The list in which older versions kept their requests.
class IPurchaseRequestLegacySerializer {
public:
    virtual ~IPurchaseRequestLegacySerializer() = default;
    virtual std::optional<PassthroughDataLoadResult> Load() const = 0;
    virtual bool Exists() const = 0;
    virtual void Delete() = 0;
};

class PurchaseRequestLegacySerializer : public IPurchaseRequestLegacySerializer {
public:
    static constexpr PassthroughDataKeySchema PurchaseRequestKeySchema{"request_id", "product_id", "start_time_8601",
                                                                       "metadata", "purchasable_item"};
    static constexpr const char* TransactionIdKey = "transaction_id";

    PurchaseRequestLegacySerializer(std::shared_ptr<IOServiceBase> ioService, std::string storageKey)
        : _ioService(std::move(ioService)), _storageKey(std::move(storageKey)) {}

    std::optional<PassthroughDataLoadResult> Load() const override;
    bool Exists() const override { return _ioService->Exists(_storageKey, ""); }
    void Delete() override { _ioService->Delete(_storageKey, ""); }

private:
    const std::shared_ptr<IOServiceBase> _ioService;
    const std::string _storageKey;
};

}    // namespace Vantor::Payments::IAP::Impl
