#pragma once
#include "core_runtime/platform/DeviceInfoBase.h"
#include "tracking/model/TrackServiceBase.h"

namespace Vantor::Orvik::Services::Track {

struct ColdAppLoad {
    std::int64_t LastColdAppLoadId;    // of the previous cold start; at the first one, its own
    std::int64_t ServerLoadId;
    std::int64_t Counter;    // of cold starts, with this one
    std::string Action;
    bool AnalyticsTriggered;
    OptionalText AppVersion;
    std::string AppId;
};

// Logs the events, about thirty, that describe the program, the device and the run.
void TrackColdAppLoadIdMetadata(TrackServiceBase& trackService, const ColdAppLoad& load,
                                const Core::Platform::DeviceInfoBase& device);

}    // namespace Vantor::Orvik::Services::Track
