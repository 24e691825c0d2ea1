#pragma once
#include <functional>
#include <memory>

#include "analytics/adapters/LogBuilders.h"
#include "analytics/state/AnalyticsSettings.h"
#include "analytics/state/GamePhase.h"
#include "core_runtime/storage/PreferencesBase.h"
#include "tracking/model/TrackServiceBase.h"

namespace Vantor::Metrics::Analytics {

namespace Track = Vantor::Orvik::Services::Track;

// Runs `onSuccess` when tracking has accepted the call. A failure only loses the call.
void Observe(const engine::Task<Core::Util::Result<>>& call, std::function<void()> onSuccess = {});

// What the analytics service and the telemetry share. Only the service writes it. Main thread only.
class SharedState {
public:
    SharedState(std::shared_ptr<const AnalyticsSettings> settings,
                std::shared_ptr<Track::TrackServiceBase> trackService,
                std::shared_ptr<Core::Util::PreferencesBase> preferences,
                std::shared_ptr<const Core::Platform::DeviceInfoBase> deviceInfo);

    const std::shared_ptr<const AnalyticsSettings> Settings;
    const std::shared_ptr<Track::TrackServiceBase> TrackService;
    const std::shared_ptr<Core::Util::PreferencesBase> Preferences;
    const std::shared_ptr<const Core::Platform::DeviceInfoBase> DeviceInfo;
    const std::string CachedDeviceModel;
    const Core::Util::ClientId CachedClientId;
    const double CachedDeviceMemoryMB;
    const std::string CachedCarrierName;

    bool IsOffline = false;
    std::optional<std::string> SessionId;    // none before the start and after the shutdown
    bool HasStarted = false;
    GamePhase CurrentGamePhase = GamePhase::InGame;
    std::string CurrentUserData;    // refines the phase

    static engine::DateTime UtcNow();
    bool CheckStarted() const;    // reports when it hasn't
    Adapters::LogServiceBase* LogServiceFacade() const { return Settings->LogServiceFacade.get(); }

    static std::string GetCurrentGamePhase(GamePhase phase, const std::string& userData);    // "InLoading-rooms"
    void FillBuilder(Adapters::LogBuilderBase& builder) const {
        FillBuilder(builder, CurrentGamePhase, CurrentUserData);
    }
    void FillBuilder(Adapters::LogBuilderBase& builder, GamePhase gamePhase, const std::string& userData) const;

    // A count whose attribute is the session's id.
    void CountInSession(std::string counter, std::int64_t value, Track::Taxonomy taxonomy,
                        std::function<void()> onSuccess = {}) const;
};

}    // namespace Vantor::Metrics::Analytics
