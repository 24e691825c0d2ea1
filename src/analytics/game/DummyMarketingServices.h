#pragma once
#include "analytics/game/IAppsFlyerTrackService.h"
#include "analytics/game/IFirebaseTrackService.h"

// For platforms without these marketing services.
namespace Tessaro {

struct DummyMarketingService : IAppsFlyerTrackService {
    std::optional<std::string> InviteURL() const override { return {}; }
    void Init(bool) override {}
    void TrackEvent(Text) override {}
    void TrackEventOnce(Text, Text) override {}
    void TrackPurchase(Text, Text, Text, Text) override {}
    void TrackAdMonetization(Text, Text) override {}
    void OnUserAuthenticated(Text, Text, Text) override {}
    void onConversionDataSuccess(Text) override {}
    void onConversionDataFail(Text) override {}
    void onAppOpenAttribution(Text) override {}
    void onAppOpenAttributionFailure(Text) override {}
    void onInviteLinkGenerated(Text) override {}
    void onInviteLinkGeneratedFailure(Text) override {}
    void onOpenStoreLinkGenerated(Text) override {}
};

struct DummyFirebaseTrackService : IFirebaseTrackService {
    void TrackAdMonetization(const AdMonetization&) override {}
    void TrackLevel(const std::string&) override {}
    void TrackFirstGameEnd() override {}
    void TrackUserAuth(const std::string&) override {}
};

}    // namespace Tessaro
