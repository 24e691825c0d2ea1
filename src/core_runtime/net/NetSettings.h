#pragma once
#include <memory>
#include <string>

#include "engine/base/date_time.h"

namespace Vantor::Core::Net {

struct NetSettings {
    engine::TimeSpan ActiveCheckTimeoutTimeSpan = engine::TimeSpan::FromSeconds(5);    // of one probe
    engine::TimeSpan ActiveCheckArtificialLatency;
    engine::TimeSpan PeriodicCheckDelayTimeSpan = engine::TimeSpan::FromSeconds(10);    // between two probes
    std::string ActiveCheckUrl = "localhost";                                           // the host that is probed
    int ActiveCheckPort = 80;
    float LagSignalThresholdFraction = 0.5f;    // of a request's time-out; later answers mean that the network lags
    engine::TimeSpan DefaultTimeoutTimeSpan = engine::TimeSpan::FromSeconds(15);
    engine::TimeSpan DefaultProgressTimeoutTimeSpan;    // zero: no limit
    int MaxInternalErrorRetries = 3;
    int MaxConcurrentRequests = 10;    // of the queued client
    engine::TimeSpan WebQueueWaitForInternetTimeoutTimeSpan = engine::TimeSpan::FromSeconds(5);

    struct Builder;
};

struct NetSettings::Builder : NetSettings {
    Builder() = default;
    explicit Builder(const NetSettings& settings) : NetSettings(settings) {}
    std::shared_ptr<NetSettings> Build() const { return std::make_shared<NetSettings>(*this); }
};

}    // namespace Vantor::Core::Net
