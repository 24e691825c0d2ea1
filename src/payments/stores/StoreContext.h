#pragma once
#include <memory>

#include "payments/purchaser/InAppPurchaserBase.h"
#include "payments/service/InAppPurchaseServiceBase.h"
#include "payments/settings/InAppPurchaseSettings.h"
#include "payments/storage/IPassthroughDataRepository.h"
#include "payments/support/Telemetry.h"

namespace Vantor::Payments::IAP::Impl {

// What a store adapter and its transaction factory work with.
struct StoreContext {
    InAppPurchaserBase& Purchaser;    // which owns the store
    std::shared_ptr<InAppPurchaseServiceBase> PurchaseService;
    std::shared_ptr<const InAppPurchaseSettings> Settings;
    std::shared_ptr<IPassthroughDataRepository> PassthroughDataRepository;
    std::shared_ptr<CatalogServiceBase> CatalogService;
    Impl::Telemetry Telemetry;
};

}    // namespace Vantor::Payments::IAP::Impl
