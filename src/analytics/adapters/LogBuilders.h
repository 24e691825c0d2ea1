#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "core_runtime/util/ClientId.h"

// What goes into a metric for the remote log. SharedState::FillBuilder fills the common fields but the category.
namespace Vantor::Metrics::Analytics::Adapters {

struct LogBuilderBase {
    std::string Category, GamePhase, AppVersion;
    double MemoryUsageMB = 0;
    std::optional<std::string> SessionId, DeviceModel;
    std::optional<Core::Util::ClientId> ClientId;
    std::optional<double> DeviceMemoryMB;
    std::optional<std::string> CarrierName;
};

struct LogPerformanceBuilder : LogBuilderBase {
    double FrameTime = 0;    // milliseconds, or a count
    std::int32_t NumberOfSamples = 0;
};

struct LogLoadTimeBuilder : LogBuilderBase {
    double LoadTime = 0;    // seconds
};

struct LogCrashBuilder : LogBuilderBase {
    std::string CrashInfo;
    double SessionDuration = 0;    // seconds
};

}    // namespace Vantor::Metrics::Analytics::Adapters
