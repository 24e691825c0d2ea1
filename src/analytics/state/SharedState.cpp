/*
 * Carries the settings, services, session id and current phase that the analytics code has in
 * common, and puts them on outgoing data. FillBuilder does this for the remote log and
 * CountInSession for tracking. Facts about the device are read once, at construction, while memory
 * usage is read anew for each builder.
 */
#include "analytics/state/SharedState.h"

#include "analytics/state/Checks.h"
#include "core_runtime/platform/DeviceInfoBase.h"
#include "engine/base/clock.h"

namespace Vantor::Metrics::Analytics {

void Observe(const engine::Task<Core::Util::Result<>>& call, std::function<void()> onSuccess) {
    call.WhenDone([call, onSuccess = std::move(onSuccess)] {
        // The order matters: the result is only read once the call is known to have completed
        // without an error.
        const bool isAccepted = !call.Error() && call.IsCompleted() && call.Result().IsSuccessful();
        if (isAccepted && onSuccess) onSuccess();
    });
}

// The cached values are read through the member, as the parameter has been moved from by then.
// That works because DeviceInfo is declared before them, and members are initialised in the order
// of declaration.
SharedState::SharedState(std::shared_ptr<const AnalyticsSettings> settings,
                         std::shared_ptr<Track::TrackServiceBase> trackService,
                         std::shared_ptr<Core::Util::PreferencesBase> preferences,
                         std::shared_ptr<const Core::Platform::DeviceInfoBase> deviceInfo)
    : Settings(std::move(settings))
    , TrackService(std::move(trackService))
    , Preferences(std::move(preferences))
    , DeviceInfo(std::move(deviceInfo))
    , CachedDeviceModel(DeviceInfo->DeviceModel())
    , CachedClientId(DeviceInfo->ClientId())
    , CachedDeviceMemoryMB(DeviceInfo->DeviceMemoryMB())
    , CachedCarrierName(DeviceInfo->CarrierName()) {}

engine::DateTime SharedState::UtcNow() { return engine::clock.UtcNow(); }

bool SharedState::CheckStarted() const { return Preconditions::True(HasStarted); }

std::string SharedState::GetCurrentGamePhase(GamePhase phase, const std::string& userData) {
    return engine::EnumName(phase) + (userData.empty() ? "" : "-" + userData);
}

void SharedState::FillBuilder(Adapters::LogBuilderBase& builder, GamePhase gamePhase,
                              const std::string& userData) const {
    builder.GamePhase = GetCurrentGamePhase(gamePhase, userData);
    builder.AppVersion = Settings->AppVersion;
    builder.MemoryUsageMB = DeviceInfo->CurrentMemoryMB();
    builder.SessionId = SessionId;
    builder.DeviceModel = CachedDeviceModel;
    builder.ClientId = CachedClientId;
    builder.DeviceMemoryMB = CachedDeviceMemoryMB;
    builder.CarrierName = CachedCarrierName;
}

void SharedState::CountInSession(std::string counter, std::int64_t value, Track::Taxonomy taxonomy,
                                 std::function<void()> onSuccess) const {
    // The session id is taken when the count is made, so the count belongs to that session even if
    // tracking answers after it has ended.
    Observe(
        TrackService->LogCount(
            {.Counter = std::move(counter), .Value = value, .Taxonomy = std::move(taxonomy), .Attribute = SessionId}),
        std::move(onSuccess));
}

}    // namespace Vantor::Metrics::Analytics
