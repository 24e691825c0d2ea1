#pragma once
#include <memory>

#include "core_runtime/platform/DeviceInfoBase.h"
#include "payments/service/InAppPurchaseServiceBase.h"
#include "payments/settings/InAppPurchaseSettings.h"

namespace Vantor::Payments::IAP::Impl {

// The custom attributes that the package adds to a request's metadata, and gets back with its transaction.
inline constexpr const char *IapClientRequestId = "iap_client_request_id",
                            *IapClientPurchasableItem = "iap_client_purchasable_item",
                            *IapClientStoreProduct = "iap_client_store_product";

// The bodies of the requests to Vantor's purchase server.
class PurchaseBodies {
public:
    using Body = engine::ValueMap;
    using OptionalText = std::optional<std::string>;

    static constexpr const char *DefaultCurrency = "USD", *DefaultLocale = "en_US";

    PurchaseBodies(std::shared_ptr<const InAppPurchaseSettings> settings,
                   const Core::Platform::DeviceInfoBase& deviceInfo);

    Body Initialization(const PurchaseRequest& request, const WebPurchaseOptions& options) const;
    Body Products(const std::vector<std::string>& productIds, const OptionalText& currency,
                  const OptionalText& locale) const;
    static Body StoreProducts(const std::vector<StoreProduct>& products);
    Body Transaction(const TransactionData& transaction, const Passthrough& passthrough) const;
    Body SubscriptionReclaim(const char* receiptKey, engine::Value receipt) const;
    Body Reclaim(const OptionalText& receipt, const std::optional<InAppPurchaseServiceBase::Receipts>& pairs) const;
    Body Web(const WebPurchase& purchase) const;

private:
    const std::shared_ptr<const InAppPurchaseSettings> _settings;
    const int _clientId;
    const engine::ValueMap _device;
};

}    // namespace Vantor::Payments::IAP::Impl
