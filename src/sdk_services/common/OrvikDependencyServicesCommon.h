#pragma once
#include "core_runtime/net/OrvikDependencyCoreNet.h"
#include "core_runtime/platform/DeviceInfo.h"
#include "sdk_services/container/FeatureCatalogue.h"

namespace Vantor::Orvik::Services::Common {

namespace PackageInfo {
inline constexpr const char *PackageName = "Vantor.Orvik.Services.Common", *PackageVersion = "2023.3.2";
}

inline const Core::FeatureRecord FeatureInfo{.Id = "ServicesCommon",
                                             .Name = "ServicesCommon",
                                             .Description = "The ServicesCommon Feature",
                                             .CodeExampleUrl = "https://docs.example.com/kit/services-common",
                                             .FeatureDependencies = {"Net"}};

// Registers the backend's client with its settings, and the login by token.
class OrvikDependencyServicesCommon
    : public Core::Orvik::Dependency<Core::Net::OrvikDependencyCoreNet, Core::Platform::OrvikDependencyCorePlatform,
                                     Core::Util::OrvikDependencyCoreUtil> {
public:
    void Init(Core::Orvik::Builder& builder) override;
};

}    // namespace Vantor::Orvik::Services::Common
