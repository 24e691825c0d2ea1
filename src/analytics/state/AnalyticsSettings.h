#pragma once
#include <memory>
#include <string>

#include "analytics/adapters/Demographic.h"

namespace Vantor::Core::Platform {
class DeviceInfoBase;
}

namespace Vantor::Metrics::Analytics {

namespace Adapters {
class LogServiceBase;
}

enum class Environment { Development, Sandbox, Production };

// The package's settings. Only Builder::Build checks them.
struct AnalyticsSettings {
    using TimeSpan = engine::TimeSpan;
    struct Builder;

    std::string AppId, AppVersion;
    bool IsOffline = false;
    Analytics::Environment Environment = Environment::Development;
    int ColdStartLoadTime = 0;                                     // seconds that passed before the package started
    bool TrackNonCritical = true;                                  // the sampler's default answer
    bool WasAlreadyInstalled = false;                              // no install is reported then
    std::shared_ptr<Adapters::LogServiceBase> LogServiceFacade;    // null: statistics go to tracking
    bool LogServiceAnalyticsRequired = true;                       // the telemetry measures the facade's requests
    std::shared_ptr<Adapters::Demographic> Demographic;            // shared with the game, which writes into it

    TimeSpan NewSessionAfterInactivityTimeSpan = TimeSpan::FromMinutes(15);
    TimeSpan AutoSaveEndSessionAfterTimeSpan = TimeSpan::FromMinutes(1);
    TimeSpan BetweenLanguageLogTimeSpan = TimeSpan::FromDays(7);
    TimeSpan BetweenDemographicLogTimeSpan = TimeSpan::FromDays(7);
    TimeSpan BetweenNotificationLogTimeSpan = TimeSpan::FromDays(7);
    TimeSpan BetweenVisitLogTimeSpan = TimeSpan::FromHours(12);

    // Frame times. Every report multiplies the wait for the next one.
    float LowFrameRateInMs = 1000.f / 15;
    float FrameRateLimiterMultiplier = 2;
    TimeSpan SendFpsToBackendForHighFrameRatesTimeSpan = TimeSpan::FromSeconds(60);
    TimeSpan SendFpsToBackendForLowFrameRatesTimeSpan = TimeSpan::FromSeconds(15);
    int MaxFrameTimeStored = 250;    // buckets of a millisecond; 0 turns the statistics off

    // The telemetry.
    TimeSpan DiscardRecordedEventTimeSpan = TimeSpan::FromMinutes(5);
    TimeSpan MissingCodeFlowTimeSpan = TimeSpan::FromMinutes(5);
    TimeSpan SendRecordedEventEveryTimeSpan = TimeSpan::FromSeconds(60);
    float SentRecordedEventLimiterMultiplier = 2;
    TimeSpan SendCodeFlowEveryTimeSpan = TimeSpan::FromSeconds(60);
    float SentCodeFlowLimiterMultiplier = 2;
    TimeSpan MaxRecordedEventTime = TimeSpan::FromMinutes(1);
    double RecordedEventTimePowerBase = 1.5;
    int TelemetryCodeFlowLimit = 500;
    int TelemetryRecordEventLimit = 500;
    TimeSpan TelemetryHeartBeatPeriod = TimeSpan::FromSeconds(1);
};

struct AnalyticsSettings::Builder : AnalyticsSettings {
    Builder(std::string appId, std::string appVersion);    // with DeviceInfo::Instance()
    Builder(std::string appId, std::string appVersion, const Core::Platform::DeviceInfoBase& deviceInfo);
    explicit Builder(const AnalyticsSettings& settings) : AnalyticsSettings(settings) {}

    std::shared_ptr<AnalyticsSettings> Build() const;    // null when a check fails
};

}    // namespace Vantor::Metrics::Analytics
