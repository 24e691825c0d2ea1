#pragma once
#include "analytics/hooks/AnalyticsHooks.h"
#include "analytics/hooks/AnalyticsSampler.h"
#include "analytics/service/AnalyticsServiceBase.h"
#include "analytics/service/FrameTimes.h"
#include "analytics/service/StoredAnalytics.h"
#include "analytics/telemetry/AnalyticsTelemetryBase.h"
#include "core_runtime/dispatch/ApplicationLifecycle.h"
#include "sdk_services/common/ServiceClientBase.h"

namespace Vantor::Metrics::Analytics {

// AnalyticsService.cpp has the session and the application's life, ...User.cpp the reports after a sign-in,
// ...Counts.cpp what the player does, and ...Economy.cpp money.
class AnalyticsService : public AnalyticsServiceBase {
public:
    using AnalyticsServiceBase::Count, AnalyticsServiceBase::DoTrackFrameTime, AnalyticsServiceBase::OnGameAction;
    static constexpr const char* ClientVersion = "2023.3.2";

    struct Setup {
        std::shared_ptr<Analytics::SharedState> SharedState;
        std::shared_ptr<AnalyticsHooks> Hooks;
        std::shared_ptr<AnalyticsSampler> Sampler;
        std::shared_ptr<DefaultAnalyticsTelemetryBase> Telemetry;
        std::shared_ptr<Vantor::Orvik::Services::Common::ServiceClientBase> ServiceClient;
    };
    AnalyticsService(Setup setup, Core::Util::IApplicationLifecycleConsumer& applicationLifecycleConsumer);

    void Dispose() override;
    const AnalyticsSettings& Settings() const override { return *_state->Settings; }

    std::optional<std::string> SessionId() const override;
    bool OnAppStarted() override;
    bool OnAppShutdown() override;
    bool OnAppPaused() override;
    bool OnAppResumed() override;
    bool OnHeartBeat() override;
    bool OnRenewSession(bool isOffline) override;
    bool SetOfflineStatus(bool isOffline) override;
    bool OnCrash(const std::string& crashInfo) override;

    bool OnStartInteractive(const std::optional<std::string>& userData = {}) override;
    bool OnStopInteractive() override;
    bool SetGamePhase(GamePhase phase) override;
    bool SetUserData(const std::string& userData) override;
    bool DoTrackFrameTime(double frameTimeInMs) override;

    bool OnUserAuthenticated(const Core::Util::Snid& snid) override;
    bool OnUserRegistered(const Core::Util::Snid& snid) override;
    bool OnSetGameLanguage(const std::string& inGameLocale, const std::string& localeType = "") override;
    bool OnLevelUp(const std::string& level) override;
    bool OnFtueCompleted() override;
    bool OnTutorialCompleted(const std::string& tutorialName) override;
    bool Count(const std::string& counter, std::int32_t value, const Parameters& parameters) override;
    bool OnGameAction(const std::string& gameAction, std::int32_t value, const Parameters& parameters) override;
    engine::Task<Core::Util::Result<Track::TrackEventError>> LogEvent(
        std::shared_ptr<Track::TrackEventBase> trackEvent) override;

    bool OnLocalNotificationScheduled(const std::string& templateName, const std::string& notificationId,
                                      engine::DateTime utcDeliveryTime) override;
    bool OnLocalNotificationCanceled(const std::string& templateName, const std::string& notificationId) override;
    bool OnLocalNotificationClicked(const std::string& templateName, const std::string& notificationId) override;
    bool OnPushNotificationClicked(const std::string& sendKey) override;

    bool OnSuccessfulPurchase(const SuccessfulPurchaseEventArgs& purchase) override;
    bool OnGameEconomyAction(GameEconomyActionEventArgs action) override;

private:
    enum class GameState { StartedApp, ShutDownApp, PausedApp, ResumedApp, StartedInteractive, StoppedInteractive };
    enum class LoadType { None, ColdBoot, AfterResume, AfterStopInteractive };
    enum class SessionEnd { Closed, Abandoned };

    bool CheckNotDisposed(const char* operation) const;
    bool CheckRunning(const char* operation) const;    // not disposed, and started
    // When the checks have passed: the body, then a heart beat.
    bool Perform(std::initializer_list<bool> checks, const std::function<void()>& body);
    void InternalHeartBeat();
    Track::TrackServiceBase& Tracking() const { return *_state->TrackService; }
    void RefreshAppLoadId(const char* action) const {
        Tracking().RefreshAppLoadId(action, /*analyticsTriggered=*/true);
    }

    bool ResumeStoredSession();    // goes on with the stored session, or ends it
    void TrackSessionStart(bool coldStart);
    void TrackSessionEnd(SessionEnd how, const StoredAnalytics::Session& session) const;
    engine::DateTime PlayedUntil() const;    // now, or the pause
    StoredAnalytics::Session CurrentSession() const;
    void SavePotentialEndOfSession();
    void TrackRelease();

    void BeginLoad(LoadType type, double secondsSoFar = 0);
    void AddLoadStretch();
    void ReportLoadTime(const std::optional<std::string>& userData);

    void LogVisit();
    void LogPlayerActive() const;
    void LogInstall() const;
    void LogOSLanguage() const;
    void LogDemographic();
    void LogNotifications() const;
    // Null while the report under that key isn't due; else a function that stores when it was made.
    std::function<void()> IfDue(const std::string& key, engine::TimeSpan spacing) const;
    void LogSku() const;
    void LogAssociate() const;

    void CountGameAction(const char* attribute, Track::OptionalText kingdom) const;
    void LogLocalNotification(const std::string& templateName, const std::string& notificationId, const char* status,
                              Track::OptionalTime time) const;
    static Track::OptionalText GetSafeParameter(const Parameters& parameters, std::size_t index);
    static std::optional<Track::Taxonomy> RetrieveCategories(const std::string& path);

    const std::shared_ptr<SharedState> _state;
    const std::shared_ptr<AnalyticsHooks> _hooks;
    const std::shared_ptr<AnalyticsSampler> _sampler;
    const std::shared_ptr<DefaultAnalyticsTelemetryBase> _telemetry;
    const std::shared_ptr<Vantor::Orvik::Services::Common::ServiceClientBase> _serviceClient;
    StoredAnalytics _stored;
    FrameTimes _frameTimes;
    bool _disposed = false;

    GameState _lastState = GameState::StartedApp;
    bool _appPaused = false;
    engine::DateTime _subSessionStart, _subSessionEnd;    // of the latest stretch in the foreground
    engine::DateTime _startSessionUtc, _activeSessionUtc;

    bool _isAppInteractive = false, _afterStartInteractive = false;
    LoadType _loadType = LoadType::ColdBoot;
    double _loadTimeAccumulatedInSeconds = 0;
    engine::DateTime _lastStartLoadTimeUtc;

    std::optional<Core::Util::Snid> _authenticatedSnid;
    bool _awaitsName = false;    // LogDemographic waits for the player's name
    engine::DateTime _lastVisitUtc;

    engine::Subscriptions _onLifecycle;
};

}    // namespace Vantor::Metrics::Analytics
