#include "tracking/app_load/TrackAppLoadIdProvider.h"

#include "core_runtime/platform/DeviceInfo.h"
#include "core_runtime/results/MultiPreconditions.h"
#include "tracking/app_load/ColdAppLoadMetadata.h"
#include "tracking/events/TelvoClientEvents.h"

namespace Vantor::Orvik::Services::Track {

TrackAppLoadIdProvider::TrackAppLoadIdProvider(Setup setup) : _setup(std::move(setup)) {
    Core::ErrorHandling::MultiPreconditions checks;
    checks.NotNull(_setup.Prefs, "prefs");
    checks.NotNull(_setup.ServiceClient, "serviceClient");
    checks.NotNull(_setup.Hooks, "trackHooks");
    _isUsable = checks.IsSuccessful();
    if (!_setup.DeviceInfo) _setup.DeviceInfo = Core::Platform::DeviceInfo::Instance();
}

OptionalLong TrackAppLoadIdProvider::CurrentAppLoadId(TrackServiceBase& trackService) {
    std::lock_guard lock(_appLoadIdLock);
    if (!_currentAppLoadId) InitializeAppLoadId(trackService, "CurrentAppLoadId", /*analyticsTriggered=*/false);
    return _currentAppLoadId;
}

OptionalLong TrackAppLoadIdProvider::ColdAppLoadId(TrackServiceBase& trackService) {
    return InitializeAppLoadId(trackService, "ColdAppLoadId", /*analyticsTriggered=*/false);
}

OptionalLong TrackAppLoadIdProvider::InitializeAppLoadId(TrackServiceBase& trackService, std::string_view action,
                                                         bool analyticsTriggered) {
    std::lock_guard lock(_appLoadIdLock);
    try {
        if (_isUsable && !_coldAppLoadId) StartColdId(trackService, std::string(action), analyticsTriggered);
    } catch (...) { engine::ReportException(); }
    return _coldAppLoadId;
}

OptionalLong TrackAppLoadIdProvider::RefreshAppLoadId(TrackServiceBase& trackService, std::string_view action,
                                                      bool analyticsTriggered) {
    std::lock_guard lock(_appLoadIdLock);
    try {
        if (InitializeAppLoadId(trackService, "OnRefreshAppLoadId", analyticsTriggered))
            return StartWarmId(trackService, std::string(action), analyticsTriggered);
    } catch (...) { engine::ReportException(); }
    return {};
}

void TrackAppLoadIdProvider::StartColdId(TrackServiceBase& trackService, const std::string& action,
                                         bool analyticsTriggered) {
    auto& prefs = *_setup.Prefs;
    const std::int64_t id = TrackUtils::GenerateAppLoadId(_setup.InitializeForServer);
    _coldAppLoadId = _currentAppLoadId = id;

    const auto settings = _setup.ServiceClient->Settings();
    const ColdAppLoad load{.LastColdAppLoadId = prefs.GetLong(PREFS_COLD_APP_LOAD_ID_KEY, id),
                           .ServerLoadId = TrackUtils::ComputeServerLoadId(id),
                           .Counter = prefs.GetLong(PREFS_COLD_APP_LOAD_ID_COUNT_KEY) + 1,
                           .Action = action,
                           .AnalyticsTriggered = analyticsTriggered,
                           .AppVersion = _setup.AppVersion,
                           .AppId = settings ? settings->VantorAppId : ""};
    prefs.SetLong(PREFS_COLD_APP_LOAD_ID_KEY, id);
    prefs.SetLong(PREFS_COLD_APP_LOAD_ID_COUNT_KEY, load.Counter);
    _setup.ServiceClient->SetTvAppLoadId(load.ServerLoadId);
    TrackColdAppLoadIdMetadata(trackService, load, *_setup.DeviceInfo);

    prefs.DeleteKey(PREFS_WARM_APP_LOAD_ID_KEY);
    prefs.Save();
    _setup.Hooks->RaiseAppLoadIdInitialized(id);
    engine::ReportIfFails(trackService.LogWindowsAdTracking());
}

std::int64_t TrackAppLoadIdProvider::StartWarmId(TrackServiceBase& trackService, const std::string& action,
                                                 bool analyticsTriggered) {
    auto& prefs = *_setup.Prefs;
    TelvoWarmAppLoadId warmLoad(analyticsTriggered);
    warmLoad.SetWarmAppLoadId(_coldAppLoadId);    // the event itself carries the warm id
    warmLoad.SetAction(action);
    if (prefs.HasKey(PREFS_WARM_APP_LOAD_ID_KEY) || action == "OnRenewSession")
        engine::ReportIfFails(trackService.LogEvent(warmLoad.ToTrackEvent()));

    const std::int64_t id = TrackUtils::GenerateAppLoadId(_setup.InitializeForServer);
    const std::int64_t serverLoadId = TrackUtils::ComputeServerLoadId(id);
    _currentAppLoadId = id;
    _setup.ServiceClient->SetTvAppLoadId(serverLoadId);
    prefs.SetLong(PREFS_WARM_APP_LOAD_ID_KEY, id);

    TelvoServerLoadId serverLoad;
    serverLoad.SetServerLoadId(serverLoadId);
    TelvoWarmAppLoadCounter counter;
    counter.SetWarmAppLoadCounter(++_warmAppLoadIdCounter);
    const auto logged =
        trackService.LogEvents({warmLoad.ToTrackEvent(), serverLoad.ToTrackEvent(), counter.ToTrackEvent()});
    logged.WhenDone([logged, id, weak = weak_from_this()] {
        const auto self = weak.lock();
        if (self && logged.IsCompleted() && logged.Result().IsSuccessful()) self->ConfirmWarmId(id);
    });

    prefs.Save();
    _setup.Hooks->RaiseAppLoadIdRefreshed(id);
    return id;
}

void TrackAppLoadIdProvider::ConfirmWarmId(std::int64_t id) {
    std::lock_guard lock(_appLoadIdLock);
    if (_setup.Prefs->GetLong(PREFS_WARM_APP_LOAD_ID_KEY) != id) return;
    _setup.Prefs->DeleteKey(PREFS_WARM_APP_LOAD_ID_KEY);
    _setup.Prefs->Save();
}

}    // namespace Vantor::Orvik::Services::Track
