#pragma once
#include "core_runtime/results/Result.h"
#include "engine/async/task.h"
#include "sdk_services/compliance/ComplianceRecords.h"

namespace Vantor::Orvik::Services::Compliance {

using PinResult = Core::Util::Result<std::string, ComplianceErrorData>;

// The player's PIN for the privacy portal. It is a secret: never log it.
class CompliancePinCacheBase {
public:
    virtual ~CompliancePinCacheBase() = default;
    virtual engine::Task<PinResult> Get(std::optional<Pid> appAuthPlayerId = {}) = 0;
};

}    // namespace Vantor::Orvik::Services::Compliance
