#pragma once
#include "core_runtime/container/Orvik.h"
#include "core_runtime/dispatch/OrvikDependencyCoreUtil.h"
#include "core_runtime/net/OrvikDependencyCoreNet.h"
#include "core_runtime/platform/DeviceInfo.h"
#include "sdk_services/common/OrvikDependencyServicesCommon.h"
#include "tracking/OrvikDependencyServicesTrack.h"

namespace Vantor::Payments::IAP::Impl {

// Registers the purchaser with Vantor's purchase server and catalogue. The game sets the InAppPurchaseSettings.
class OrvikDependencyPaymentsIapPlatform
    : public Core::Orvik::Dependency<Core::Net::OrvikDependencyCoreNet, Core::Platform::OrvikDependencyCorePlatform,
                                     Core::Util::OrvikDependencyCoreUtil,
                                     Orvik::Services::Common::OrvikDependencyServicesCommon,
                                     Orvik::Services::Track::Impl::OrvikDependencyServicesTrack> {
public:
    void Init(Core::Orvik::Builder& builder) override;
};

}    // namespace Vantor::Payments::IAP::Impl
