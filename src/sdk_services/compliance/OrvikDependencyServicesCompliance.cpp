/*
 * Adds the compliance package to the package registry and tells the builder how to make the PIN
 * service and its cache. The factories get what they need from the kit, so the cache works with
 * whatever is registered as ComplianceServiceBase, and not with the concrete class.
 */
#include "sdk_services/compliance/OrvikDependencyServicesCompliance.h"

#include "sdk_services/compliance/CompliancePinCache.h"
#include "sdk_services/container/PackageDataManager.h"

namespace Vantor::Orvik::Services::Compliance {

void OrvikDependencyServicesCompliance::Init(Core::Orvik::Builder& builder) {
    using Kit = Core::Orvik::Initializer;
    // Registered as the name plus ".PackageInfo", the form under which GetPackageId finds "AO".
    Core::PackageDataManager::AddPackage(PackageInfo::PackageName, PackageInfo::PackageVersion);
    builder.SetFactory<ComplianceServiceBase>(
        [](Kit& kit) { return std::make_shared<ComplianceService>(kit.Get<Common::ServiceClientBase>()); });
    builder.SetFactory<CompliancePinCacheBase>([](Kit& kit) {
        return std::make_shared<CompliancePinCache>(kit.Get<Core::Util::PreferencesBase>(),
                                                    kit.Get<ComplianceServiceBase>(),
                                                    kit.Get<Common::ServiceClientBase>());
    });
}

}    // namespace Vantor::Orvik::Services::Compliance
