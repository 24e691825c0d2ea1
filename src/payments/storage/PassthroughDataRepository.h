#pragma once
#include <memory>

#include "payments/storage/IPassthroughDataRepository.h"
#include "payments/storage/PurchaseRequestLegacySerializer.h"

namespace Vantor::Payments::IAP::Impl {

// Keeps the requests in one JSON document. The constructor imports the list of older versions, and drops requests that
// expired before the store named a transaction.
class PassthroughDataRepository : public IPassthroughDataRepository {
public:
    PassthroughDataRepository(std::shared_ptr<IOServiceBase> ioService, std::string storageKey,
                              IPurchaseRequestLegacySerializer* legacySerializer = nullptr);

    bool Add(const PassthroughData& data) override;
    bool Remove(const std::string& purchaseRequestId) override;
    bool Remove(const std::vector<PassthroughData>& passthroughDataCollection,
                const std::function<void(const PassthroughData&)>& onRemove = {}) override;
    bool Associate(const std::string& purchaseRequestId, const std::string& transactionId) override;
    Passthrough FindByPurchaseRequestId(const std::string& purchaseRequestId) const override;
    Passthrough FindByTransactionId(const std::string& transactionId) const override;
    Passthrough Select(const Matcher& matcher) const override;
    std::vector<PassthroughData> SelectMany(const Matcher& matcher) const override;
    std::optional<std::string> GetAssociated(const std::string& purchaseRequestId) const;

private:
    void Load();
    bool Save();
    bool Merge(const PassthroughDataLoadResult& legacy);
    void Link(const std::string& purchaseRequestId, const std::string& transactionId);
    void Erase(const std::string& purchaseRequestId);

    const std::shared_ptr<IOServiceBase> _ioService;
    const std::string _storageKey;
    PassthroughDataLoadResult _cached;
};

}    // namespace Vantor::Payments::IAP::Impl
