#pragma once
#include "analytics/game/IFirebaseTrackService.h"
#include "analytics/game/MarketingEventCache.h"

namespace Tessaro {

class FirebaseTrackService : public IFirebaseTrackService {
public:
    explicit FirebaseTrackService(std::shared_ptr<IPrefs> prefs) : _cache(std::move(prefs)) {}

    void TrackAdMonetization(const AdMonetization& impression) override;
    void TrackLevel(const std::string& levelKey) override { TrackEvent(levelKey); }
    void TrackFirstGameEnd() override { TrackEventOnce("first_game_end"); }
    void TrackUserAuth(const std::string& userId) override;

    void TrackEvent(const std::string& eventKey, const engine::ValueMap& parameters = {});
    void TrackEventOnce(const std::string& eventKey);    // for each user

private:
    MarketingEventCache _cache;
    std::string _currentUserId;
};

}    // namespace Tessaro
