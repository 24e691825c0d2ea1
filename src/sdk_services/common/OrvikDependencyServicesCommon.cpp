#include "sdk_services/common/OrvikDependencyServicesCommon.h"

#include "sdk_services/common/ServiceClient.h"
#include "sdk_services/container/PackageDataManager.h"
#include "sdk_services/login/JwtLoginProvider.h"

namespace Vantor::Orvik::Services::Common {

void OrvikDependencyServicesCommon::Init(Core::Orvik::Builder& builder) {
    using Kit = Core::Orvik::Initializer;
    Core::PackageDataManager::AddCorePackages();
    Core::PackageDataManager::AddPackage(PackageInfo::PackageName, PackageInfo::PackageVersion);
    builder.Set(VantorServicesEnvironment::Production);
    builder.SetFactory<ServicesSettings>([](Kit& kit) {
        ServicesSettings::Builder settings;
        settings.VantorAppId = kit.Get<Core::OrvikSettings>()->AppId;
        settings.ThreadDispatcher = kit.Get<Core::Util::ThreadDispatcherBase>();
        settings.VantorServicesEnvironment = *kit.Get<VantorServicesEnvironment>();
        return settings.Build();
    });
    builder.SetFactory<ServiceClientBase>([](Kit& kit) {
        return std::make_shared<ServiceClient>(kit.Get<Core::Net::WebClientBase>(), kit.Get<ServicesSettings>(),
                                               kit.Get<Core::Platform::DeviceInfoBase>());
    });
    builder.SetFactory<JwtLoginProviderBase>(
        [](Kit& kit) { return std::make_shared<JwtLoginProvider>(kit.Get<ServiceClientBase>()); });
}

}    // namespace Vantor::Orvik::Services::Common
