#pragma once
#include <memory>

#include "core_runtime/storage/PreferencesBase.h"

namespace Vantor::Orvik::Services::Track {

class TrackServiceBase;

// Reports that some platforms demand of apps with ad tracking. This platform demands none.
class TrackAppTransparencyProviderBase {
public:
    virtual ~TrackAppTransparencyProviderBase() = default;
    virtual void LogConversionValue(TrackServiceBase&, std::int32_t /*value*/) {}
    virtual void LogIosAppTrackingTransparencyConsent(TrackServiceBase&, std::string_view /*attAuthStatus*/,
                                                      std::string_view /*attSurface*/) {}
    virtual void LogIosAppTrackingTransparencyConsent(TrackServiceBase&, std::string_view /*attSurface*/) {}
    virtual void LogIosAdNetworkAttributionRegistration(TrackServiceBase&) {}
    virtual void LogWindowsAdTracking(TrackServiceBase&) {}
};

// Records the time of the first start, in Unix seconds.
class TrackAppTransparencyProvider : public TrackAppTransparencyProviderBase {
public:
    static constexpr std::string_view PREFS_INSTALL_APP_LOAD_TIMESTAMP_SECS =
        "Vantor_ORVIK_Services_Track_install_app_load_timestamp_seconds";

    explicit TrackAppTransparencyProvider(const std::shared_ptr<Core::Util::PreferencesBase>& prefs,
                                          bool initializeForServer = false);

private:
    static void InitializeAppTransparency(Core::Util::PreferencesBase& prefs);
};

}    // namespace Vantor::Orvik::Services::Track
