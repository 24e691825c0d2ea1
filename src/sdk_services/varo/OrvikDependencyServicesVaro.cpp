#include "sdk_services/varo/OrvikDependencyServicesVaro.h"

#include "sdk_services/container/PackageDataManager.h"
#include "sdk_services/varo/VaroService.h"

namespace Vantor::Orvik::Services::Varo {

void OrvikDependencyServicesVaro::Init(Core::Orvik::Builder& builder) {
    Core::PackageDataManager::AddPackage(PackageInfo::PackageName, PackageInfo::PackageVersion);
    builder.SetFactory<VaroServiceBase>([](Core::Orvik::Initializer& kit) {
        return std::make_shared<VaroService>(kit.Get<Common::ServiceClientBase>(), kit.Get<Common::ServicesSettings>(),
                                             kit.Get<Core::Platform::DeviceInfoBase>());
    });
}

}    // namespace Vantor::Orvik::Services::Varo
