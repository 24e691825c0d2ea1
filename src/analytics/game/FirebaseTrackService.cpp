#include "analytics/game/FirebaseTrackService.h"

#include "engine/device/usage_analytics.h"

namespace Tessaro {

void FirebaseTrackService::TrackAdMonetization(const AdMonetization& impression) {
    TrackEvent("ad_impression", {{"ad_platform", "Helium"},
                                 {"ad_source", impression.AdSource},
                                 {"ad_unit_name", impression.AdUnit},
                                 {"ad_format", impression.AdFormat},
                                 {"value", impression.Revenue},
                                 {"currency", impression.CurrencyCode}});
}

void FirebaseTrackService::TrackUserAuth(const std::string& userId) {
    _currentUserId = userId;
    TrackEvent("login");
}

void FirebaseTrackService::TrackEvent(const std::string& eventKey, const engine::ValueMap& parameters) {
    engine::usageAnalytics->LogEvent(eventKey, parameters);
}

void FirebaseTrackService::TrackEventOnce(const std::string& eventKey) {
    const std::string name = "firebase" + _currentUserId + eventKey;
    if (_cache.IsEventTrackedBefore(name)) return;
    TrackEvent(eventKey);
    _cache.SetEventAsTracked(name);
}

}    // namespace Tessaro
