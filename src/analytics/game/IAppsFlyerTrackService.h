#pragma once
#include <optional>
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
    virtual std::optional<std::string> InviteURL() const = 0;    // none until the service has made one
    virtual void Init(bool shouldStopTracking) = 0;
    virtual void TrackEvent(const std::string& eventToken) = 0;
    virtual void TrackEventOnce(const std::string& eventToken,
                                const std::string& uniqueKey) = 0;    // once a key, also across restarts
    virtual void TrackPurchase(const std::string& eventToken, const std::string& price, const std::string& currencyCode,
                               const std::string& transactionId) = 0;
    virtual void TrackAdMonetization(const std::string& revenue, const std::string& currency) = 0;
    virtual void OnUserAuthenticated(const std::string& eventToken, const std::string& kesh,
                                     const std::string& userId) = 0;
};

}    // namespace Tessaro
