#include "core_runtime/platform/MemoryUtilizationRecorder.h"

#include "engine/device/device.h"

namespace Vantor::Core::Platform {

using Counters = MemoryUtilizationCounters;
using Info = MemoryUtilizationInfo;

static constexpr struct {
    Counters counter;
    const char* metric;
    std::int64_t Info::* value;
} Metrics[] = {
    {Counters::VideoUsedMemory, "Video Used Memory", &Info::VideoUsedMemory},
    {Counters::VideoReservedMemory, "Video Reserved Memory", &Info::VideoReservedMemory},
    {Counters::TotalReservedMemory, "Total Reserved Memory", &Info::TotalReservedMemory},
    {Counters::TotalUsedMemory, "Total Used Memory", &Info::TotalUsedMemory},
    {Counters::ProfilerUsedMemory, "Profiler Used Memory", &Info::ProfilerUsedMemory},
    {Counters::ProfilerReservedMemory, "Profiler Reserved Memory", &Info::ProfilerReservedMemory},
    {Counters::GxfUsedMemory, "Gfx Used Memory", &Info::GfxUsedMemory},
    {Counters::GxfReservedMemory, "Gfx Reserved Memory", &Info::GfxReservedMemory},
    {Counters::GcUsedMemory, "GC Used Memory", &Info::GCUsedMemory},
    {Counters::GcfReservedMemory, "GC Reserved Memory", &Info::GCReservedMemory},
    {Counters::AudioUsedMemory, "Audio Used Memory", &Info::AudioUsedMemory},
    {Counters::AudioReservedMemory, "Audio Reserved Memory", &Info::AudioReservedMemory},
    {Counters::SystemUsedMemory, "System Used Memory", &Info::SystemUsedMemory},
};

void MemoryUtilizationRecorder::PerformanceMemoryUtilizationInit(Counters counters) {
    if (_memoryProfilerInitialized) return;
    _memoryProfilerInitialized = true;
    _countersToRecord = counters;
}

Info MemoryUtilizationRecorder::GetPerformanceMemoryUtilization() const {
    Info info;
    info.PerformanceProfile = "Platform Memory Profiler";
    for (const auto& [counter, metric, value] : Metrics)
        if (ShouldRecordCounter(counter)) info.*value = engine::device.MemoryBytes(metric) >> 20;
    return info;
}

bool MemoryUtilizationRecorder::ShouldRecordCounter(Counters counter) const {
    return (static_cast<int>(counter) & ~static_cast<int>(_countersToRecord)) == 0;
}

}    // namespace Vantor::Core::Platform
