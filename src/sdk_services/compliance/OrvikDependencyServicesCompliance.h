/*
 * Describes the compliance package to the rest of the kit: its name and version, its entry among
 * the features, and the dependency that registers its services on top of the common ones.
 */
#pragma once
#include "sdk_services/common/OrvikDependencyServicesCommon.h"

namespace Vantor::Orvik::Services::Compliance {

namespace PackageInfo {
// The name has to agree with the table in PackageDataManager; otherwise the package has no id and
// drops out of the release's package list.
inline constexpr const char *PackageName = "Vantor.Orvik.Services.Compliance", *PackageVersion = "2023.3.2";
}

// Id is the text by which the feature profiles list this feature, and CategoryId equals the Name
// of a category whose own Id is empty.
inline const Core::FeatureRecord FeatureInfo{.Id = "ComplianceCompliance",
                                             .Name = "Compliance",
                                             .Description = "The Compliance Compliance Feature",
                                             .CodeExampleUrl = "https://docs.example.com/kit/compliance",
                                             .CategoryId = "Compliance",
                                             .FeatureDependencies = {"ServicesCommon"},
                                             .Priority = 100,
                                             .IsVisible = true};

// Registers the service for the privacy portal's PIN, and its cache.
class OrvikDependencyServicesCompliance : public Core::Orvik::Dependency<Common::OrvikDependencyServicesCommon> {
public:
    void Init(Core::Orvik::Builder& builder) override;
};

}    // namespace Vantor::Orvik::Services::Compliance
