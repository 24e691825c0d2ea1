#pragma once
#include <string>

namespace Tessaro {

struct AdMonetization {
    std::string AdSource, AdUnit;
    double Revenue = 0;
    std::string CurrencyCode, AdFormat;
};

// Tells the phone's usage analytics of the few milestones that marketing watches.
struct IFirebaseTrackService {
    virtual ~IFirebaseTrackService() = default;
    virtual void TrackAdMonetization(const AdMonetization& impression) = 0;
    virtual void TrackLevel(const std::string& levelKey) = 0;
    virtual void TrackFirstGameEnd() = 0;
    virtual void TrackUserAuth(const std::string& userId) = 0;
};

}    // namespace Tessaro
