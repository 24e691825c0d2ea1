/*
 * Gives the login, the game's screens and the tracking one owner of the ads manager. A caller
 * stores credentials and calls InitPelora, then asks for rewarded ads or the interstitial; Clear
 * withdraws shows that are still pending. The interstitial and the rewarded slots keep their own
 * state, while this class holds the start flags and hands both of them the manager and a tracker.
 */
#pragma once
#include <memory>
#include <optional>
#include <string>

#include "ads/game/IPeloraService.h"
#include "ads/game/pelora/CachedInterstitial.h"
#include "ads/game/pelora/RewardedSlots.h"

namespace Tessaro {

class IPrefs;
struct IThirdPartyTrackService;

// Starts the ads engine for the signed-in player and keeps the game's slots loaded. On a device without the ads SDK it
// never becomes initialised, and no ad is available.
class PeloraService : public IRewardedAdService, public IPeloraService, public IPeloraTrackHandler {
public:
    // These names go to the SDK and are compared with the slot names in its events, so both sides
    // must match exactly.
    static constexpr const char* INTERSTITIAL_SLOT = "MOB_KOVELA_OKEY_I12";
    // The constructor passes this slot before REWARDED_SLOT_FAST, and the first ready one is
    // shown, so this one wins when both are loaded.
    static constexpr const char* REWARDED_SLOT = "MOB_KOVELA_OKEY_RWD";
    static constexpr const char* REWARDED_SLOT_FAST = "MOB_KOVELA_OKEY_RWD_FAST";
    static constexpr const char* PRESTITIAL_SLOT = "MOB_KOVELA_OKEY_PRE";

    explicit PeloraService(IServiceLocator& locator);

    IPeloraTrackHandler& Track() override { return *this; }
    bool IsInitInProgress() const override { return _isInitInProgress; }
    bool IsInitialized() const override { return _isInitialized; }
    void InitPelora(const std::string& token, const std::string& keshId) override;
    bool ShowInterstitial() override;
    void SetKeshPref(LoginType loginType, const std::string& keshId) override;
    void SetKeshTokenPref(LoginType loginType, const std::string& token) override;
    std::string GetKeshPref(LoginType loginType) const override;
    std::string GetKeshTokenPref(LoginType loginType) const override;
    void Clear() override;

    bool IsSupported() const override;
    bool IsRewardedAdAvailable(std::string& funnelId) const override;
    void ShowRewardedAd(RewardedVideoPlace place, const std::shared_ptr<IAdRewardListener>& listener) override;
    void WithdrawRewardedAd(RewardedVideoPlace place) override { _rewardedSlots.Withdraw(place); }
    void DisableService() override { _isAdServiceEnabled = false; }
    void EnableService() override { _isAdServiceEnabled = true; }
    bool IsServiceEnabled() const override { return _isAdServiceEnabled; }

    void SendRewardedAdClicked(const std::string& trackClass, const std::string& family,
                               const std::string& attribute) override;

private:
    using Manager = Vantor::Ads::Engine::Integration::PeloraManager;

    void CreateManager();
    void OnPeloraInitialized(Vantor::Ads::Engine::AdsRunner::SDK sdk, const std::string& message);
    void StartRequestProcess();
    void SubscribePrestitialEvents();
    void OnDidTrackImpressionData(const Vantor::Ads::Engine::AdImpressionData& data);
    void TrackRewardedImpression(RewardedAdObject& object, const Vantor::Ads::Engine::AdImpressionDetails& impression,
                                 const std::string& revenue) const;

    IServiceLocator& _locator;
    const std::shared_ptr<IPrefs> _prefs;
    const std::shared_ptr<IThirdPartyTrackService> _thirdPartyTrackService;
    // Declared before _rewardedSlots, whose constructor receives the rewarded tracker: members are
    // built in the order of this list.
    const AdTracker _rewardedTracker, _interstitialTracker;

    // The two start flags are never true together, and both are false before a start and after a
    // failed one.
    bool _isInitInProgress = false, _isInitialized = false, _isAdServiceEnabled = true;
    std::weak_ptr<IAdRewardListener> _rewardListener;    // of the last show
    engine::Ref<Manager> _manager;
    std::optional<CachedInterstitial> _interstitial;    // made together with the manager
    RewardedSlots _rewardedSlots;
    engine::DelayedCall _rewardedRequest, _prestitialRequest;
    // Declared last, so it is destroyed first, before the members that its callbacks use.
    engine::Subscriptions _subscriptions;
};

}    // namespace Tessaro
