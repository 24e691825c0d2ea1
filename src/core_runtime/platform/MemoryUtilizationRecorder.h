#pragma once
#include "core_runtime/platform/DeviceTypes.h"

namespace Vantor::Core::Platform {

// Reads the engine's memory counters, those that were asked for.
class MemoryUtilizationRecorder {
public:
    void PerformanceMemoryUtilizationInit(MemoryUtilizationCounters counters);    // the first call counts
    MemoryUtilizationInfo GetPerformanceMemoryUtilization() const;
    void PerformanceMemoryUtilizationDispose() { _countersToRecord = MemoryUtilizationCounters::None; }
    bool ShouldRecordCounter(MemoryUtilizationCounters counter) const;

private:
    MemoryUtilizationCounters _countersToRecord = MemoryUtilizationCounters::None;
    bool _memoryProfilerInitialized = false;
};

}    // namespace Vantor::Core::Platform
