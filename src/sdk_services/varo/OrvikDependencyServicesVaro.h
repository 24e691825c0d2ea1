#pragma once
#include "sdk_services/common/OrvikDependencyServicesCommon.h"

namespace Vantor::Orvik::Services::Varo {

namespace PackageInfo {
inline constexpr const char *PackageName = "Vantor.Orvik.Services.Varo", *PackageVersion = "2023.3.2";
}

inline const Core::FeatureRecord FeatureInfo{.Id = "AnalyticsVaro",
                                             .Name = "Varo",
                                             .Description = "The Varo Analytics Feature",
                                             .CodeExampleUrl = "https://docs.example.com/kit/varo",
                                             .CategoryId = "Analytics",
                                             .FeatureDependencies = {"ServicesCommon"},
                                             .Priority = 80,
                                             .IsVisible = true};

// Registers the client of the experiment service.
class OrvikDependencyServicesVaro : public Core::Orvik::Dependency<Common::OrvikDependencyServicesCommon> {
public:
    void Init(Core::Orvik::Builder& builder) override;
};

}    // namespace Vantor::Orvik::Services::Varo
