#pragma once
#include <string>

namespace Tessaro {

// What the attribution service calls back, under the names that it uses.
struct IAppsFlyerUserInvite {
    virtual ~IAppsFlyerUserInvite() = default;
    virtual void onInviteLinkGenerated(const std::string& link) = 0;
    virtual void onInviteLinkGeneratedFailure(const std::string& error) = 0;
    virtual void onOpenStoreLinkGenerated(const std::string& link) = 0;
};
struct IAppsFlyerConversionData {
    virtual ~IAppsFlyerConversionData() = default;
    virtual void onConversionDataSuccess(const std::string& conversionData) = 0;
    virtual void onConversionDataFail(const std::string& error) = 0;
    virtual void onAppOpenAttribution(const std::string& attributionData) = 0;
    virtual void onAppOpenAttributionFailure(const std::string& error) = 0;
};

// Tells which campaign or invitation brought the player.
struct IAppsFlyerTrackService : IAppsFlyerConversionData, IAppsFlyerUserInvite {
    virtual void Init(bool shouldStopTracking) = 0;
};

}    // namespace Tessaro
