/*
 * Keeps one session's times and id in the preferences, so that a later run can find out how the
 * previous one ended. RecordPotentialEndOfSession overwrites the stored session each time, and
 * TakeSession reads it and deletes it. The stored end decides whether there is a session at all.
 */
#include "analytics/service/StoredAnalytics.h"

#include "analytics/state/Checks.h"
#include "core_runtime/util/TimeUtil.h"

namespace Vantor::Metrics::Analytics {

// The zero date is let through before the kind is checked, so a time that was never set isn't
// reported as an error. Another date that isn't UTC fails the check and becomes 0.
std::int64_t DateTimeToTimestampUtc(engine::DateTime dateTimeUtc) {
    if (dateTimeUtc == engine::DateTime::Min() ||
        !Preconditions::True(dateTimeUtc.Kind() == engine::DateKind::Utc, "DateTimeKind.Utc == dateTimeUtc.Kind"))
        return 0;
    return Core::Util::TimeUtil::DateTimeToTimestamp(dateTimeUtc);
}

engine::DateTime TimestampToDateTimeUtc(std::int64_t timestamp) {
    return timestamp == 0 ? engine::DateTime::Min() : Core::Util::TimeUtil::TimestampToDateTime(timestamp);
}

// Gives, for example, "Vantor_Metrics_Analytics_installed_" followed by the app id. Values already
// on devices are found by these exact texts, so changing one loses them.
static std::string GetPrefsKey(const char* subKey, const std::string& appId) {
    return std::string("Vantor_Metrics_Analytics_") + subKey + "_" + appId;
}

StoredAnalytics::StoredAnalytics(std::shared_ptr<Core::Util::PreferencesBase> preferences, const std::string& appId)
    : Preferences(std::move(preferences))
    , InstallTimeKey(GetPrefsKey("installed_utc_timestamp", appId))
    , InstalledKey(GetPrefsKey("installed", appId))
    , LanguageKey(GetPrefsKey("language_utc_timestamp", appId))
    , DemographicKey(GetPrefsKey("demographic", appId))
    , NotificationKey(GetPrefsKey("notification", appId))
    , TrackedVersionKey(GetPrefsKey("package_tracking_app_version", appId))
    , _startKey(GetPrefsKey("previous_start_utc_timestamp", appId))
    , _activeKey(GetPrefsKey("previous_active_utc_timestamp", appId))
    , _endKey(GetPrefsKey("previous_end_utc_timestamp", appId))
    , _sessionIdKey(GetPrefsKey("previous_session_id", appId)) {}

void StoredAnalytics::RecordPotentialEndOfSession(const Session& session) {
    const auto store = [this](const std::string& key, engine::DateTime time) {
        Preferences->SetInt(key, static_cast<std::int32_t>(DateTimeToTimestampUtc(time)));
    };
    store(_startKey, session.Times.Start);
    store(_activeKey, session.Times.Active);
    store(_endKey, session.Times.End);
    Preferences->SetString(_sessionIdKey, session.Id);
}

engine::DateTime StoredAnalytics::PotentialEnd() const { return TimestampToDateTimeUtc(Preferences->GetInt(_endKey)); }

std::optional<StoredAnalytics::Session> StoredAnalytics::TakeSession() {
    // A session recorded with a zero end counts as none, and its keys stay.
    if (PotentialEnd() == engine::DateTime::Min()) return {};
    Session session{{.Start = TimestampToDateTimeUtc(Preferences->GetInt(_startKey)),
                     .Active = TimestampToDateTimeUtc(Preferences->GetInt(_activeKey)),
                     .End = PotentialEnd()},
                    Preferences->GetString(_sessionIdKey)};
    // All values have been read by now. Deleting before the id is checked also removes an entry
    // without an id, which would otherwise be found again.
    for (const std::string* key : {&_startKey, &_activeKey, &_endKey, &_sessionIdKey}) Preferences->DeleteKey(*key);
    if (session.Id.empty()) return {};
    return session;
}

}    // namespace Vantor::Metrics::Analytics
