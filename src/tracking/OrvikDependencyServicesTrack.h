#pragma once
#include "sdk_services/common/OrvikDependencyServicesCommon.h"

namespace Vantor::Orvik::Services::Track {

inline const Core::FeatureRecord FeatureInfo{.Id = "Track",
                                             .Name = "Track",
                                             .Description = "The Track Feature",
                                             .CodeExampleUrl = "https://docs.example.com/kit/track",
                                             .FeatureDependencies = {"ServicesCommon"}};

namespace Impl {

// Event tracking. Callers use the container's TrackServiceBase, which is the batched service.
class OrvikDependencyServicesTrack final
    : public Core::Orvik::Dependency<Core::Net::OrvikDependencyCoreNet, Core::Platform::OrvikDependencyCorePlatform,
                                     Core::Util::OrvikDependencyCoreUtil, Common::OrvikDependencyServicesCommon> {
public:
    void Init(Core::Orvik::Builder& builder) override;
};

}    // namespace Impl

}    // namespace Vantor::Orvik::Services::Track
