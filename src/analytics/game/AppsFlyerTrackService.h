#pragma once
#include "analytics/game/IAppsFlyerTrackService.h"
#include "analytics/game/MarketingEventCache.h"
#include "engine/base/event.h"
#include "engine/motion/tween.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

class KovelaDeviceInfo;

// The attribution service calls back the start-up node, which passes the calls on to this class.
class AppsFlyerTrackService : public IAppsFlyerTrackService {
public:
    explicit AppsFlyerTrackService(IServiceLocator& locator);

    std::optional<std::string> InviteURL() const override { return _inviteUrl; }
    void Init(bool shouldStopTracking) override;
    void TrackEvent(const std::string& eventToken) override;
    void TrackEventOnce(const std::string& eventToken, const std::string& uniqueKey) override;
    void TrackPurchase(const std::string& eventToken, const std::string& price, const std::string& currencyCode,
                       const std::string& transactionId) override;
    void TrackAdMonetization(const std::string& revenue, const std::string& currency) override;
    void OnUserAuthenticated(const std::string& eventToken, const std::string& kesh,
                             const std::string& userId) override;

    void onConversionDataSuccess(const std::string& conversionData) override;
    void onConversionDataFail(const std::string& error) override;
    void onAppOpenAttribution(const std::string& attributionData) override;
    void onAppOpenAttributionFailure(const std::string& error) override;
    void onInviteLinkGenerated(const std::string& link) override;
    void onInviteLinkGeneratedFailure(const std::string& error) override;
    void onOpenStoreLinkGenerated(const std::string& link) override;

private:
    void GenerateInviteLink();
    void TakeInviteLink(const std::optional<std::string>& link);    // null after a failure or timeout
    void ProcessReferrerId(const engine::ValueMap* deepLinkParams) const;

    const std::weak_ptr<IServiceLocator> _locator;    // the deep-link service is registered after us
    const std::shared_ptr<KovelaDeviceInfo> _deviceInfo;
    const std::string _receiver;    // the start-up node's name
    MarketingEventCache _cache;
    bool _isStarted = false;
    std::string _referrer;           // whose link is wanted
    std::string _awaitedReferrer;    // whose link has been requested; empty without a request
    std::optional<std::string> _inviteUrl;
    engine::Subscription _onDeepLinkReceived;
    engine::DelayedCall _giveUp;
};

}    // namespace Tessaro
