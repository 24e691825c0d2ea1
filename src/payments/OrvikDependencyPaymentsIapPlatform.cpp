#include "payments/OrvikDependencyPaymentsIapPlatform.h"

#include "core_runtime/net/WebClientBase.h"
#include "payments/catalog/CatalogService.h"
#include "payments/purchaser/InAppPurchaser.h"
#include "payments/service/InAppPurchaseService.h"
#include "payments/support/PackageInfo.h"
#include "sdk_services/container/PackageDataManager.h"
#include "tracking/model/TrackServiceBase.h"

namespace Vantor::Payments::IAP::Impl {

void OrvikDependencyPaymentsIapPlatform::Init(Core::Orvik::Builder& builder) {
    using Kit = Core::Orvik::Initializer;
    Core::PackageDataManager::AddPackage(PackageInfo::PackageName, PackageInfo::PackageVersion);
    builder.SetFactory<CatalogServiceBase>([](Kit& kit) {
        const auto settings = kit.Get<InAppPurchaseSettings>();
        return std::make_shared<CatalogService>(kit.Get<Core::Net::WebClientBase>(), settings->CatalogUrl(),
                                                settings->CatalogTimeout, settings->ClientSharedKey, settings);
    });
    builder.SetFactory<InAppPurchaseService>([](Kit& kit) {
        return std::make_shared<InAppPurchaseService>(kit.Get<ServiceClientBase>(), kit.Get<InAppPurchaseSettings>(),
                                                      kit.Get<Core::Platform::DeviceInfoBase>());
    });
    builder.SetFactory<JsonCatalogSerializerCommon>([](Kit& kit) {
        return std::make_shared<FileCatalogSerializer>(kit.Get<InAppPurchaseSettings>()->CachedCatalogPathOrDefault());
    });
    builder.SetFactory<InAppPurchaserBase>([](Kit& kit) {
        return InAppPurchaser::CreateWithCatalogFromFile({.CatalogService = kit.Get<CatalogServiceBase>(),
                                                          .PurchaseService = kit.Get<InAppPurchaseService>(),
                                                          .TrackService = kit.Get<TrackServiceBase>(),
                                                          .Settings = kit.Get<InAppPurchaseSettings>(),
                                                          .CatalogSerializer = kit.Get<JsonCatalogSerializerCommon>(),
                                                          .Preferences = kit.Get<Core::Util::PreferencesBase>(),
                                                          .ServiceClient = kit.Get<ServiceClientBase>()});
    });
}

}    // namespace Vantor::Payments::IAP::Impl
