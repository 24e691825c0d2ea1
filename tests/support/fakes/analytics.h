#pragma once
#include <vector>

#include "analytics/game/IThirdPartyTrackService.h"
#include "analytics/game/ITrackService.h"

namespace fakes {

class Tracks : public Tessaro::ITrackService {
public:
    std::vector<Tessaro::AnalyticsEvent> events;
    void Track(const Tessaro::AnalyticsEvent& event) override { events.push_back(event); }
};

class ThirdPartyTracking : public Tessaro::IThirdPartyTrackService {
public:
    int gameEnds = 0;
    void TrackAdMonetization(Tessaro::AdType, const std::string&, const Vantor::Ads::Engine::AdImpressionDetails&,
                             const Vantor::Ads::Engine::AdRevenueDetails&) override {}
    void TrackLevelUp(const Tessaro::LevelUpModel&) override {}
    void TrackOnGameEnd() override { ++gameEnds; }
    void TrackPurchase(const Tessaro::ProductItem&) override {}
    void TrackUserAuth(const Tessaro::WebLoginResponse&) override {}
};

}    // namespace fakes
