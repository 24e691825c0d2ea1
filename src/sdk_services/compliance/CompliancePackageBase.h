#pragma once
#include "sdk_services/compliance/CompliancePinCacheBase.h"
#include "sdk_services/compliance/ComplianceService.h"

namespace Vantor::Orvik::Services::Compliance {

// The package's two services, for a program that makes them without the container.
class CompliancePackageBase {
public:
    virtual ~CompliancePackageBase() = default;
    virtual std::shared_ptr<ComplianceServiceBase> Service() const = 0;
    virtual std::shared_ptr<CompliancePinCacheBase> PinCache() const = 0;
    virtual void Dispose() = 0;
};

}    // namespace Vantor::Orvik::Services::Compliance
