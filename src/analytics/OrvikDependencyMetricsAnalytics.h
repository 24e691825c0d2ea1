/*
 * Describes the analytics package to the dependency kit: its name and version, a feature record,
 * and the class whose Init registers the factories. The template arguments of the base name the
 * four dependency classes this one builds on.
 */
#pragma once
#include "core_runtime/platform/DeviceInfo.h"
#include "sdk_services/common/OrvikDependencyServicesCommon.h"
#include "tracking/OrvikDependencyServicesTrack.h"

namespace Vantor::Metrics::Analytics {

namespace PackageInfo {
// Init reports both to the package manager.
inline constexpr const char *PackageName = "Vantor.Metrics.Analytics", *PackageVersion = "2023.3.2";
}

// Without inline, a const object at namespace scope would be a separate copy in each source file
// that includes this header.
inline const Core::FeatureRecord FeatureInfo{.Id = "AnalyticsAnalytics",
                                             .Name = "Analytics",
                                             .Description = "The Analytics Feature",
                                             .CodeExampleUrl = "https://docs.example.com/kit/analytics",
                                             .CategoryId = "Analytics",
                                             .FeatureDependencies = {"Logging", "Track"},
                                             .Priority = 100,
                                             .IsVisible = true};

// The analytics service with its settings, hooks, sampler and telemetry.
class OrvikDependencyMetricsAnalytics
    : public Core::Orvik::Dependency<Core::Platform::OrvikDependencyCorePlatform, Core::Util::OrvikDependencyCoreUtil,
                                     Vantor::Orvik::Services::Common::OrvikDependencyServicesCommon,
                                     Vantor::Orvik::Services::Track::Impl::OrvikDependencyServicesTrack> {
public:
    // Registers factories and decorators; the objects are made later, when the kit calls those.
    void Init(Core::Orvik::Builder& builder) override;
};

}    // namespace Vantor::Metrics::Analytics
