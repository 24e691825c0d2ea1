#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "payments/storage/PassthroughData.h"

namespace Vantor::Payments::IAP::Impl {

// The purchase requests under way, each with the id of its transaction once the store has named it. Every change is
// saved at once; if that fails, the call returns false, and the change lasts for this run.
class IPassthroughDataRepository {
public:
    using Matcher = std::function<bool(const PassthroughData&, const std::optional<std::string>& transactionId)>;

    virtual ~IPassthroughDataRepository() = default;

    virtual bool Add(const PassthroughData& data) = 0;    // replaces the record of the same request
    virtual bool Remove(const std::string& purchaseRequestId) = 0;
    virtual bool Remove(const std::vector<PassthroughData>& passthroughDataCollection,
                        const std::function<void(const PassthroughData&)>& onRemove = {}) = 0;
    virtual bool Associate(const std::string& purchaseRequestId, const std::string& transactionId) = 0;
    virtual Passthrough FindByPurchaseRequestId(const std::string& purchaseRequestId) const = 0;
    virtual Passthrough FindByTransactionId(const std::string& transactionId) const = 0;
    virtual Passthrough Select(const Matcher& matcher) const = 0;    // the first, in the order they were added
    virtual std::vector<PassthroughData> SelectMany(const Matcher& matcher) const = 0;
};

}    // namespace Vantor::Payments::IAP::Impl
