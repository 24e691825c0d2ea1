/*
 * Stands in for the ads engine, its analytics, the rewarded videos and the interstitials with a
 * single object. Questions about ads are answered with no, most actions do nothing, and the
 * analytics calls only write their name to the log. The one piece of state is the enabled flag,
 * which has no effect on whether an ad is available.
 */
#pragma once
#include "ads/game/IInterstitialAdService.h"
#include "ads/game/IPeloraService.h"
#include "ads/game/IRewardedAdService.h"

namespace Tessaro {

// For platforms without the ads engine: there is never an ad.
class DummyPeloraService : public IPeloraService,
                           public IPeloraTrackHandler,
                           public IRewardedAdService,
                           public IInterstitialAdService,
                           public IDisposable {
public:
    // The handler is this same object, so the reference is good only as long as the service lives.
    IPeloraTrackHandler& Track() override { return *this; }
    bool IsInitInProgress() const override { return false; }
    bool IsInitialized() const override { return false; }
    void InitPelora(const std::string&, const std::string&) override {}
    void SetKeshPref(LoginType, const std::string&) override {}
    void SetKeshTokenPref(LoginType, const std::string&) override {}
    // Empty credentials make PeloraServiceInitEvent stop before it calls InitPelora.
    std::string GetKeshPref(LoginType) const override { return {}; }
    std::string GetKeshTokenPref(LoginType) const override { return {}; }
    void Clear() override {}
    void Dispose() override {}

    bool IsSupported() const override { return false; }
    bool IsRewardedAdAvailable(std::string& funnelId) const override;
    // The listener is never called and no video status is raised, so a caller must not depend on
    // an answer. A VideoRequest that waits is ended by its timeout or by its owner.
    void ShowRewardedAd(RewardedVideoPlace, const std::shared_ptr<IAdRewardListener>&) override {
        SendRewardedAdRequest();
    }
    void WithdrawRewardedAd(RewardedVideoPlace) override {}
    // Enabling and disabling change only what IsServiceEnabled returns; IsSupported stays false.
    void DisableService() override { _isAdAvailable = false; }
    void EnableService() override { _isAdAvailable = true; }
    bool IsServiceEnabled() const override { return _isAdAvailable; }

    // On false, InterstitialAdService returns without using up a view.
    bool ShowInterstitial() override { return false; }
    void ShowInterstitial(const std::string& /*surfaceName*/) {}
    bool IsInterstitialAvailable() const { return false; }
    bool TryDisplayInterstitial(InterstitialPlacement::PlacementType) override { return false; }
    void SetInterstitialInfo(const std::vector<InterstitialPlacement>&) override {}
    void SetPlayerSeenStartCommand() override {}
    void SetCrossPromoActiveStatus(bool) {}
    void SetPlayerLeftGame() {}
    void OnTransitionCompleted() {}

    // __func__ is the name of the method it is written in, so it has to stay in each body; moved
    // into a shared helper it would log the helper's name. The arguments are dropped.
    void SendRewardedAdClicked(const std::string&, const std::string&, const std::string&) override { Log(__func__); }
    void SendRewardedAdRequest() { Log(__func__); }
    void SendRewardedAdRequestSuccess() { Log(__func__); }
    void SendRewardedAdClosed() { Log(__func__); }
    void SendRewardedAdWatchCompleted() { Log(__func__); }
    void SendRewardedAdStart() { Log(__func__); }
    void SendRewardedAdWatchDetails() { Log(__func__); }

private:
    static void Log(const char* operation);

    bool _isAdAvailable = false;
};

}    // namespace Tessaro
