#pragma once
#include "sdk_services/common/OrvikDependencyServicesCommon.h"

namespace Vantor::Orvik::Services::Log {

namespace PackageInfo {
inline constexpr const char *PackageName = "Vantor.Orvik.Services.Log", *PackageVersion = "2023.3.2";
}

inline const Core::FeatureRecord FeatureInfo{.Id = "AnalyticsLogging",
                                             .Name = "Logging",
                                             .Description = "The Logging Analytics Feature",
                                             .CodeExampleUrl = "https://docs.example.com/kit/logging",
                                             .CategoryId = "Analytics",
                                             .FeatureDependencies = {"ServicesCommon"},
                                             .Priority = 70,
                                             .IsVisible = true};

// Registers the remote log, and the appender that feeds it from the kit's loggers. The game doesn't use it.
class OrvikDependencyServicesLog
    : public Core::Orvik::Dependency<Core::Platform::OrvikDependencyCorePlatform, Core::Util::OrvikDependencyCoreUtil,
                                     Common::OrvikDependencyServicesCommon> {
public:
    void Init(Core::Orvik::Builder& builder) override;
};

}    // namespace Vantor::Orvik::Services::Log
