#pragma once
#include <optional>
#include <string>

#include "analytics/state/SharedState.h"

namespace Vantor::Metrics::Analytics {

// In both conversions the zero date and the timestamp 0 stand for "never".
std::int64_t DateTimeToTimestampUtc(engine::DateTime dateTimeUtc);
engine::DateTime TimestampToDateTimeUtc(std::int64_t timestamp);

struct SessionTimes {
    engine::DateTime Start{}, Active{}, End{};    // Active: when the game first became interactive, or zero
};

// What the package keeps in the kit's preferences. A session is stored with its end so far, so the next start can close
// or continue one whose process was killed.
class StoredAnalytics {
public:
    struct Session {
        SessionTimes Times;
        std::string Id;
    };

    StoredAnalytics(std::shared_ptr<Core::Util::PreferencesBase> preferences, const std::string& appId);

    void RecordPotentialEndOfSession(const Session& session);
    std::optional<Session> TakeSession();    // removes it
    engine::DateTime PotentialEnd() const;

    const std::shared_ptr<Core::Util::PreferencesBase> Preferences;
    const std::string InstallTimeKey, InstalledKey, LanguageKey, DemographicKey, NotificationKey, TrackedVersionKey;

private:
    const std::string _startKey, _activeKey, _endKey, _sessionIdKey;
};

}    // namespace Vantor::Metrics::Analytics
