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
    void TrackEvent(Text eventToken) override;
    void TrackEventOnce(Text eventToken, Text uniqueKey) override;
    void TrackPurchase(Text eventToken, Text price, Text currencyCode, Text transactionId) override;
    void TrackAdMonetization(Text revenue, Text currency) override;
    void OnUserAuthenticated(Text eventToken, Text kesh, Text userId) override;

    void onConversionDataSuccess(Text conversionData) override;
    void onConversionDataFail(Text error) override;
    void onAppOpenAttribution(Text attributionData) override;
    void onAppOpenAttributionFailure(Text error) override;
    void onInviteLinkGenerated(Text link) override;
    void onInviteLinkGeneratedFailure(Text error) override;
    void onOpenStoreLinkGenerated(Text link) override;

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
