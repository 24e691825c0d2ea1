#include "analytics/service/AnalyticsService.h"

#include "analytics/adapters/LogServiceBase.h"
#include "engine/base/guid.h"
#include "engine/base/number_text.h"
#include "engine/device/device.h"
#include "sdk_services/container/OrvikReleaseInfo.h"
#include "sdk_services/container/PackageDataManager.h"
#include "tracking/events/TelvoClientEvents.h"
#include "tracking/model/BatchedTrackEventArgs.h"
#include "tracking/model/TrackEvent.h"

namespace Vantor::Metrics::Analytics {

using engine::DateTime;

static constexpr DateTime ZeroUtcValue = DateTime::Min();

static std::int64_t WholeSeconds(engine::TimeSpan span) { return span.Ticks() / engine::TimeSpan::TicksPerSecond; }

AnalyticsService::AnalyticsService(Setup setup, Core::Util::IApplicationLifecycleConsumer& applicationLifecycleConsumer)
    : _state(std::move(setup.SharedState))
    , _hooks(std::move(setup.Hooks))
    , _sampler(std::move(setup.Sampler))
    , _telemetry(std::move(setup.Telemetry))
    , _serviceClient(std::move(setup.ServiceClient))
    , _stored(_state->Preferences, _state->Settings->AppId)
    , _frameTimes(_state) {
    if (_state->Settings->WasAlreadyInstalled) _stored.Preferences->SetInt(_stored.InstalledKey, 1);
    auto& lifecycle = applicationLifecycleConsumer;
    _onLifecycle.Add(lifecycle.Started, [this] { OnAppStarted(); });
    _onLifecycle.Add(lifecycle.AddUpdateHandler([this](float seconds) { DoTrackFrameTime(seconds * 1000); }));
    _onLifecycle.Add(lifecycle.Paused, [this](bool paused) { paused ? OnAppPaused() : OnAppResumed(); });
    _onLifecycle.Add(lifecycle.Stopped, [this] { OnAppShutdown(); });
}

void AnalyticsService::Dispose() {
    _disposed = true;
    _onLifecycle.Clear();
}

bool AnalyticsService::CheckNotDisposed(const char* operation) const {
    return Preconditions::False(_disposed, "AnalyticsService was already disposed when calling {0}()", operation);
}

bool AnalyticsService::CheckRunning(const char* operation) const {
    return AllPass({CheckNotDisposed(operation), _state->CheckStarted()});
}

bool AnalyticsService::Perform(std::initializer_list<bool> checks, const std::function<void()>& body) {
    return AllPass(checks) && Guarded([&] {
               body();
               if (_state->HasStarted) InternalHeartBeat();
           });
}

// Sets the session's provisional end only in memory; the next save writes it to disk.
void AnalyticsService::InternalHeartBeat() {
    if (_stored.PotentialEnd() + Settings().AutoSaveEndSessionAfterTimeSpan <= PlayedUntil())
        _stored.RecordPotentialEndOfSession(CurrentSession());
    _telemetry->OnHeartBeat();
}

bool AnalyticsService::OnHeartBeat() {
    const auto logLateName = [this] {
        if (_awaitsName) LogDemographic();
    };
    if (!_state->HasStarted || !Perform({CheckNotDisposed("OnHeartBeat")}, logLateName)) return false;
    _hooks->RaiseHeartBeat();
    return true;
}

// --- the session

std::optional<std::string> AnalyticsService::SessionId() const {
    if (!Preconditions::False(_disposed, "AnalyticsService was already disposed when getting SessionId")) return {};
    return _state->SessionId;
}

DateTime AnalyticsService::PlayedUntil() const { return _appPaused ? _subSessionEnd : _state->UtcNow(); }

StoredAnalytics::Session AnalyticsService::CurrentSession() const {
    return {{.Start = _startSessionUtc, .Active = _activeSessionUtc, .End = PlayedUntil()},
            _state->SessionId.value_or("")};
}

void AnalyticsService::SavePotentialEndOfSession() {
    _stored.RecordPotentialEndOfSession(CurrentSession());
    _stored.Preferences->Save();
}

void AnalyticsService::TrackSessionStart(bool coldStart) {
    _startSessionUtc = _state->UtcNow();
    _state->SessionId = engine::Guid::Random().ToText();
    _state->CountInSession("session", 1, {.Kingdom = "started", .Phylum = coldStart ? "cold_start" : "warm_start"});
}

void AnalyticsService::TrackSessionEnd(SessionEnd how, const StoredAnalytics::Session& session) const {
    const auto& [start, active, end] = session.Times;
    if (!AllPass({Preconditions::True(start != ZeroUtcValue, "startSessionUtc != ZeroUtcValue"),
                  Preconditions::True(end != ZeroUtcValue, "endSessionUtc != ZeroUtcValue"),
                  Preconditions::True(start <= end, "startSessionUtc <= endSessionUtc"),
                  Preconditions::True(active <= end, "activeSessionUtc <= endSessionUtc")}))
        return;
    Observe(Tracking().LogCount(
        {.Counter = "session",
         .Value = WholeSeconds(end - start),
         .Taxonomy = {.Kingdom = "ended", .Phylum = how == SessionEnd::Closed ? "cold_close" : "background"},
         .Attribute = session.Id,
         .OverrideFromTime = end}));
    Observe(Tracking().LogSession({.StartTs = start,
                                   .EndTs = end,
                                   .ActiveTime = active == ZeroUtcValue ? Track::OptionalTime() : active,
                                   .Taxonomy = {.Kingdom = _state->IsOffline ? "offline" : "online"},
                                   .Attribute1 = session.Id}));
}

bool AnalyticsService::ResumeStoredSession() {
    const auto session = _stored.TakeSession();
    if (!session) return false;
    const auto& [start, active, end] = session->Times;
    if (start == ZeroUtcValue || start >= end ||
        end + Settings().NewSessionAfterInactivityTimeSpan <= _state->UtcNow()) {
        TrackSessionEnd(SessionEnd::Abandoned, *session);
        return false;
    }
    _startSessionUtc = start;
    _activeSessionUtc = active;
    _state->SessionId = session->Id;
    return true;
}

bool AnalyticsService::OnRenewSession(bool isOffline) {
    return Perform(
        {CheckRunning("OnRenewSession"),
         Preconditions::True(_authenticatedSnid.has_value(),
                             "OnRenewSession() has been called without calling OnUserAuthenticated() first.")},
        [&] {
            TrackSessionEnd(SessionEnd::Closed, CurrentSession());
            _state->IsOffline = isOffline;
            TrackSessionStart(false);
            _activeSessionUtc = _startSessionUtc;
            SavePotentialEndOfSession();
            _hooks->RaiseRenewSession(isOffline);
            RefreshAppLoadId("OnRenewSession");
        });
}

bool AnalyticsService::SetOfflineStatus(bool isOffline) {
    if (!CheckRunning("SetOfflineStatus")) return false;
    _state->IsOffline = isOffline;
    return true;
}

// --- the application's life

bool AnalyticsService::OnAppStarted() {
    if (!AllPass({CheckNotDisposed("OnAppStarted"),
                  Preconditions::False(_state->HasStarted, "OnAppStarted() has been called twice.")}))
        return false;
    return Guarded([this] {
        _lastState = GameState::StartedApp;
        _state->HasStarted = true;
        const DateTime now = _subSessionStart = _state->UtcNow();
        if (_stored.Preferences->GetLong(_stored.InstallTimeKey) == 0)
            _stored.Preferences->SetLong(_stored.InstallTimeKey, DateTimeToTimestampUtc(now));
        if (!ResumeStoredSession()) {
            TrackSessionStart(true);
            TrackRelease();
        }
        SavePotentialEndOfSession();    // also saves the values written above

        BeginLoad(LoadType::ColdBoot, Settings().ColdStartLoadTime);
        _frameTimes.Start(now);
        _telemetry->BeginProcessing();
        _hooks->RaiseAppStarted();
        Tracking().InitializeAppLoadId("OnAppStarted", /*analyticsTriggered=*/true);
    });
}

// Reports the kit, packages and engine of this version of the application, once for each version.
void AnalyticsService::TrackRelease() {
    if (_stored.Preferences->GetString(_stored.TrackedVersionKey) == Settings().AppVersion) return;
    const Core::ReleaseInfo info = Core::OrvikReleaseInfo::GetInfo();
    Track::TelvoOrvikRelease release;
    release.SetPackageLanguage({});
    release.SetPackageVersion(info.VersionStatString());
    release.SetIndividualPackageDetails(info.PackageStatString());
    engine::ReportIfFails(LogEvent(release.ToTrackEvent()));

    const auto trackPackage = [this](const std::string& name, const std::string& version, bool isOfKit) {
        using Event = Track::TelvoPackageVersion;
        Event event;
        event.SetPackageName(name);
        event.SetPackageVersion(version);
        event.SetSdkType(isOfKit ? Event::ESdkType::Orvik : Event::ESdkType::Sdk3p);
        if (isOfKit) event.SetLanguage("c_plus_plus");
        engine::ReportIfFails(LogEvent(event.ToTrackEvent()));
    };
    for (const auto& package : Core::PackageDataManager::Packages())
        if (!package.PackageVersion.empty())
            trackPackage(package.PackageName, package.PackageVersion, package.ClassName.starts_with("Vantor."));
    const std::string& engineVersion = engine::device.engineVersion;
    trackPackage("engine_3d", engineVersion.empty() ? "unknown" : engineVersion, /*isOfKit=*/false);
    _stored.Preferences->SetString(_stored.TrackedVersionKey, Settings().AppVersion);
}

bool AnalyticsService::OnAppShutdown() {
    return Perform({CheckRunning("OnAppShutdown")}, [this] {
        InternalHeartBeat();
        _lastState = GameState::ShutDownApp;
        TrackSessionEnd(SessionEnd::Closed, CurrentSession());
        _stored.TakeSession();
        _stored.Preferences->Save();
        RefreshAppLoadId("OnAppShutdown");
        _state->HasStarted = false;
        _state->SessionId.reset();
        _hooks->RaiseAppShutdown();
    });
}

// The lifecycle and the game may both tell of the same pause or resume: the second one is refused without a report.
bool AnalyticsService::OnAppPaused() {
    return Perform({CheckNotDisposed("OnAppPaused"), _state->HasStarted, !_appPaused}, [this] {
        _subSessionEnd = _state->UtcNow();
        AddLoadStretch();
        _telemetry->OnAppPaused();
        _lastState = GameState::PausedApp;
        _appPaused = true;
        SavePotentialEndOfSession();
        _state->CountInSession("session", WholeSeconds(_subSessionEnd - _subSessionStart),
                               {.Kingdom = "backgrounded", .Phylum = "background"});
        RefreshAppLoadId("OnAppPaused");
        _hooks->RaiseAppPaused();
        Tracking().SendImmediately();
    });
}

bool AnalyticsService::OnAppResumed() {
    return Perform({CheckNotDisposed("OnAppResumed"), _state->HasStarted, _appPaused}, [this] {
        const DateTime now = _subSessionStart = _state->UtcNow();
        _state->CountInSession("session", WholeSeconds(now - _subSessionEnd),
                               {.Kingdom = "foregrounded", .Phylum = "warm_start"});
        if (_loadType == LoadType::None) BeginLoad(LoadType::AfterResume);
        _lastStartLoadTimeUtc = now;
        _telemetry->OnAppResumed();
        if (_subSessionEnd + Settings().NewSessionAfterInactivityTimeSpan <= now) {
            TrackSessionEnd(SessionEnd::Abandoned, CurrentSession());
            TrackSessionStart(false);
        }
        _appPaused = false;
        SavePotentialEndOfSession();
        _lastState = GameState::ResumedApp;
        LogVisit();
        LogPlayerActive();
        _hooks->RaiseAppResumed();
        RefreshAppLoadId("OnAppResumed");
    });
}

bool AnalyticsService::OnCrash(const std::string& crashInfo) {
    return Perform({CheckNotDisposed("OnCrash")}, [&] {
        const engine::TimeSpan age =
            _startSessionUtc == ZeroUtcValue ? engine::TimeSpan::Zero() : _state->UtcNow() - _startSessionUtc;
        const std::string info = crashInfo.empty() ? "None" : crashInfo;
        if (auto* log = _state->LogServiceFacade()) {
            Adapters::LogCrashBuilder builder;
            _state->FillBuilder(builder);
            builder.Category = "crash";
            builder.CrashInfo = info;
            builder.SessionDuration = age.TotalSeconds();
            log->LogCrash(builder);
        } else {
            Observe(Tracking().LogCount({.Counter = "crash",
                                         .Value = WholeSeconds(age),
                                         .Taxonomy = {.Kingdom = "error", .Genus = Settings().AppVersion},
                                         .Attribute = info}));
        }
        SavePotentialEndOfSession();
        if (_state->HasStarted) RefreshAppLoadId("OnCrash");
        _hooks->RaiseCrash(info);
    });
}

// --- loading and playing

void AnalyticsService::BeginLoad(LoadType type, double secondsSoFar) {
    _loadType = type;
    _loadTimeAccumulatedInSeconds = secondsSoFar;
    _lastStartLoadTimeUtc = _state->UtcNow();
}

void AnalyticsService::AddLoadStretch() {
    if (_loadType != LoadType::None)
        _loadTimeAccumulatedInSeconds += (_state->UtcNow() - _lastStartLoadTimeUtc).TotalSeconds();
}

void AnalyticsService::ReportLoadTime(const std::optional<std::string>& userData) {
    AddLoadStretch();
    const char* category = _loadType == LoadType::ColdBoot      ? "cold_boot"
                           : _loadType == LoadType::AfterResume ? "after_resume"
                                                                : "phase_transition";
    if (auto* log = _state->LogServiceFacade()) {
        Adapters::LogLoadTimeBuilder builder;
        _state->FillBuilder(builder);
        builder.Category = category;
        builder.LoadTime = _loadTimeAccumulatedInSeconds;
        log->LogLoadTime(builder);
    } else {
        Observe(Tracking().LogCount(
            {.Counter = "performance",
             .Value = engine::ToWhole<std::int64_t>(engine::RoundToEven(_loadTimeAccumulatedInSeconds)),
             .Taxonomy = {.Kingdom = "load_time",
                          .Phylum = "load_screen",
                          .Class = "total_time",
                          .Family = category,
                          .Genus = Settings().AppVersion},
             .Attribute = userData}));
    }
    _loadType = LoadType::None;
}

bool AnalyticsService::OnStartInteractive(const std::optional<std::string>& userData) {
    const bool isNews = !_isAppInteractive || _lastState == GameState::ResumedApp;
    return Perform({CheckRunning("OnStartInteractive"), isNews}, [&] {
        SetUserData(userData.value_or(""));
        if (_loadType != LoadType::None) ReportLoadTime(userData);
        _lastState = GameState::StartedInteractive;
        if (!std::exchange(_afterStartInteractive, true)) _activeSessionUtc = _state->UtcNow();
        _isAppInteractive = true;
        LogVisit();
        _hooks->RaiseStartInteractive(_state->CurrentUserData);
        RefreshAppLoadId("OnStartInteractive");
    });
}

bool AnalyticsService::OnStopInteractive() {
    return Perform(
        {CheckRunning("OnStopInteractive"),
         Preconditions::True(_isAppInteractive,
                             "OnStopInteractive() has been called, but OnStartInteractive() was not called.")},
        [this] {
            if (_loadType == LoadType::None) BeginLoad(LoadType::AfterStopInteractive);
            _lastState = GameState::StoppedInteractive;
            _isAppInteractive = false;
            _hooks->RaiseStopInteractive();
            RefreshAppLoadId("OnStopInteractive");
        });
}

bool AnalyticsService::SetGamePhase(GamePhase phase) {
    _state->CurrentGamePhase = phase;
    return true;
}

bool AnalyticsService::SetUserData(const std::string& userData) {
    _state->CurrentUserData = userData;
    return true;
}

bool AnalyticsService::DoTrackFrameTime(double frameTimeInMs) {
    if (!CheckRunning("DoTrackFrameTime") || !Preconditions::True(frameTimeInMs >= 0, "Passed frame time is negative."))
        return false;
    if (Settings().MaxFrameTimeStored == 0) return true;
    return Perform({}, [&] {
        if (_sampler->ShouldTrackFrameTime(_state->CurrentGamePhase, _state->CurrentUserData))
            _frameTimes.Add(frameTimeInMs);
        _hooks->RaiseTrackFrameTime(_state->CurrentGamePhase, _state->CurrentUserData, frameTimeInMs);
    });
}

engine::Task<Core::Util::Result<Track::TrackEventError>> AnalyticsService::LogEvent(
    std::shared_ptr<Track::TrackEventBase> trackEvent) {
    using Outcome = Core::Util::Result<Track::TrackEventError>;
    using Cause = Track::TrackEventDroppedCause;
    const auto failure = [](std::string message, Cause cause) {
        return engine::Task<Outcome>::From(Outcome::Error(Track::TrackEventError::UnknownTrackEventError,
                                                          std::move(message),
                                                          std::make_shared<Core::Util::ErrorInfo<Cause>>(cause)));
    };
    if (!AllPass({Preconditions::False(_disposed, "AnalyticsService was already disposed when calling LogEvent"),
                  Preconditions::NotNull(trackEvent, "trackEvent") &&
                      Preconditions::True(trackEvent->IsValid(), "trackEvent.IsValid")}))
        return failure("Precondition Failed.", Cause::PreconditionFailed);
    try {
        return Tracking().LogEvent(std::move(trackEvent));
    } catch (const std::exception& error) { return failure(error.what(), Cause::Canceled); }
}

}    // namespace Vantor::Metrics::Analytics
