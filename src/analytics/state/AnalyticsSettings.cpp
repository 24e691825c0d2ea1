/*
 * Fills a settings builder with the app's identity and a demographic made from the device's
 * locale, and turns it into shared settings once the values pass their checks.
 */
#include "analytics/state/AnalyticsSettings.h"

#include "analytics/state/Checks.h"
#include "core_runtime/platform/DeviceInfo.h"

namespace Vantor::Metrics::Analytics {

AnalyticsSettings::Builder::Builder(std::string appId, std::string appVersion)
    : Builder(std::move(appId), std::move(appVersion), *Core::Platform::DeviceInfo::Instance()) {}

AnalyticsSettings::Builder::Builder(std::string appId, std::string appVersion,
                                    const Core::Platform::DeviceInfoBase& deviceInfo) {
    AppId = std::move(appId);
    AppVersion = std::move(appVersion);
    Demographic = std::make_shared<Adapters::Demographic>(deviceInfo.LocaleCode());
}

std::shared_ptr<AnalyticsSettings> AnalyticsSettings::Builder::Build() const {
    using Preconditions::True;
    // The frame rate multiplier must be above 0, because it scales the wait between reports: a 0
    // would make the wait vanish after the first report, and each further frame would send one.
    const bool isSound = AllPass({
        Preconditions::NotNull(Demographic, "Demographic"),
        True(ColdStartLoadTime >= 0, "ColdStartLoadTime >= 0"),
        True(LowFrameRateInMs >= 0, "LowFrameRateInMs >= 0"),
        True(FrameRateLimiterMultiplier > 0, "FrameRateLimiterMultiplier > 0"),
        True(MaxFrameTimeStored >= 0, "MaxFrameTimeStored >= 0"),
        True(SentRecordedEventLimiterMultiplier >= 0, "SentRecordedEventLimiterMultiplier >= 0"),
        True(SentCodeFlowLimiterMultiplier >= 0, "SentCodeFlowLimiterMultiplier >= 0"),
        True(RecordedEventTimePowerBase >= 0, "RecordedEventTimePowerBase >= 0"),
        True(TelemetryHeartBeatPeriod > TimeSpan::Zero(), "TelemetryHeartBeatPeriod > TimeSpan.Zero"),
    });
    // Copies the builder's settings, so later changes to the builder don't reach the result. The
    // demographic and the log facade are still shared, as only their pointers are copied.
    return isSound ? std::make_shared<AnalyticsSettings>(*this) : nullptr;
}

}    // namespace Vantor::Metrics::Analytics
