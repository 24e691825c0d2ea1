#pragma once
#include "analytics/game/IAppsFlyerTrackService.h"
#include "analytics/game/IFirebaseTrackService.h"

// For platforms without these marketing services.
namespace Tessaro {

struct DummyMarketingService : IAppsFlyerTrackService {
    std::optional<std::string> InviteURL() const override { return {}; }
    void Init(bool) override {}
    void TrackEvent(const std::string&) override {}
    void TrackEventOnce(const std::string&, const std::string&) override {}
    void TrackPurchase(const std::string&, const std::string&, const std::string&, const std::string&) override {}
    void TrackAdMonetization(const std::string&, const std::string&) override {}
    void OnUserAuthenticated(const std::string&, const std::string&, const std::string&) override {}
    void onConversionDataSuccess(const std::string&) override {}
    void onConversionDataFail(const std::string&) override {}
    void onAppOpenAttribution(const std::string&) override {}
    void onAppOpenAttributionFailure(const std::string&) override {}
    void onInviteLinkGenerated(const std::string&) override {}
    void onInviteLinkGeneratedFailure(const std::string&) override {}
    void onOpenStoreLinkGenerated(const std::string&) override {}
};

struct DummyFirebaseTrackService : IFirebaseTrackService {
    void TrackAdMonetization(const AdMonetization&) override {}
    void TrackLevel(const std::string&) override {}
    void TrackFirstGameEnd() override {}
    void TrackUserAuth(const std::string&) override {}
};

}    // namespace Tessaro
