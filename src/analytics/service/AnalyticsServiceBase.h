#pragma once
#include <optional>
#include <string>
#include <vector>

#include "analytics/hooks/HookArgs.h"
#include "analytics/state/AnalyticsSettings.h"
#include "engine/async/task.h"
#include "tracking/model/TrackResults.h"

namespace Vantor::Orvik::Services::Track {
class TrackEventBase;
}

namespace Vantor::Metrics::Analytics {

namespace Track = Vantor::Orvik::Services::Track;

// Keeps the session, and turns what the application reports into tracking. Functions return whether the call was
// accepted. A failed check is reported, and nothing throws. Main thread only.
class AnalyticsServiceBase {
public:
    using Parameters = std::vector<std::string>;

    virtual ~AnalyticsServiceBase() = default;
    virtual void Dispose() = 0;    // reports no end of the session
    virtual const AnalyticsSettings& Settings() const = 0;

    // The application and its session.
    virtual std::optional<std::string> SessionId() const = 0;
    virtual bool OnAppStarted() = 0;
    virtual bool OnAppShutdown() = 0;
    virtual bool OnAppPaused() = 0;
    virtual bool OnAppResumed() = 0;
    virtual bool OnHeartBeat() = 0;
    virtual bool OnRenewSession(bool isOffline) = 0;
    virtual bool SetOfflineStatus(bool /*isOffline*/) { return true; }
    virtual bool OnCrash(const std::string& crashInfo) = 0;

    // A load time runs from the start, a resume or OnStopInteractive to the next OnStartInteractive.
    virtual bool OnStartInteractive(const std::optional<std::string>& userData = {}) = 0;
    virtual bool OnStopInteractive() = 0;
    virtual bool SetGamePhase(GamePhase phase) = 0;
    virtual bool SetUserData(const std::string& userData) = 0;
    virtual bool DoTrackFrameTime(double frameTimeInMs) = 0;
    bool DoTrackFrameTime(GamePhase phase, double frameTimeInMs) {
        const bool isSet = SetGamePhase(phase);
        return DoTrackFrameTime(frameTimeInMs) && isSet;
    }
    bool DoTrackFrameTime(GamePhase phase, const std::string& userData, double frameTimeInMs) {
        const bool isSet = SetUserData(userData);
        return DoTrackFrameTime(phase, frameTimeInMs) && isSet;
    }

    // The player.
    virtual bool OnUserAuthenticated(const Core::Util::Snid& snid) = 0;    // once a process
    virtual bool OnUserRegistered(const Core::Util::Snid& snid) = 0;
    virtual bool OnSetGameLanguage(const std::string& inGameLocale, const std::string& localeType = "") = 0;
    virtual bool OnLevelUp(const std::string& level) = 0;
    virtual bool OnFtueCompleted() = 0;
    virtual bool OnTutorialCompleted(const std::string& tutorialName) = 0;
    virtual bool Count(const std::string& counter, std::int32_t value, const Parameters& parameters) = 0;
    bool Count(const std::string& counter, const Parameters& parameters) { return Count(counter, 1, parameters); }
    virtual bool OnGameAction(const std::string& gameAction, std::int32_t value, const Parameters& parameters) = 0;
    bool OnGameAction(const std::string& gameAction, const Parameters& parameters = {}) {
        return OnGameAction(gameAction, 1, parameters);
    }
    virtual engine::Task<Core::Util::Result<Track::TrackEventError>> LogEvent(
        std::shared_ptr<Track::TrackEventBase> trackEvent) = 0;

    virtual bool OnLocalNotificationScheduled(const std::string& templateName, const std::string& notificationId,
                                              engine::DateTime utcDeliveryTime) = 0;
    virtual bool OnLocalNotificationCanceled(const std::string& templateName, const std::string& notificationId) = 0;
    virtual bool OnLocalNotificationClicked(const std::string& templateName, const std::string& notificationId) = 0;
    virtual bool OnPushNotificationClicked(const std::string& sendKey) = 0;

    virtual bool OnSuccessfulPurchase(const SuccessfulPurchaseEventArgs& purchase) = 0;
    // CategoryAndFeaturePath reads "shop/coins/pack@sale": up to four categories, and maybe a feature.
    virtual bool OnGameEconomyAction(GameEconomyActionEventArgs action) = 0;
};

}    // namespace Vantor::Metrics::Analytics
