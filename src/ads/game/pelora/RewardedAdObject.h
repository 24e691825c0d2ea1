/*
 * Holds the state of one rewarded slot and the handlers through which the SDK's events change it.
 * RewardedSlots owns these objects, calls Load and Show, and forwards each event to the object of
 * its slot. Three flags describe the ad, and _givingUp covers the time from a show to the first
 * answer about it.
 */
#pragma once
#include <exception>
#include <memory>
#include <string>

#include "ads/game/IRewardedAdService.h"
#include "ads/game/pelora/AdTracker.h"
#include "ads/manager/PeloraManager.h"
#include "engine/motion/tween.h"
#include "shell/logging/ICrashReportService.h"

namespace Tessaro {

// Never thrown, only sent to the crash reports to count these cases.
struct RewardedAdFailedToDisplayException : std::exception {};
struct RewardedReceivedNoCreditException : std::exception {};

// Keeps one rewarded slot loaded: loads it, retries, shows it and loads the next video.
class RewardedAdObject {
public:
    using Manager = Vantor::Ads::Engine::Integration::PeloraManager;
    using Arguments = Vantor::Ads::Engine::RewardedAdEventArgs;

    engine::Event<RewardedVideoPlace, RewardedVideoResult> OnVideoStatusChanged;

    RewardedAdObject(std::string adSlot, engine::Ref<Manager> manager,
                     std::shared_ptr<ICrashReportService> crashReportService, AdTracker tracker);

    void Load();
    // Expects a ready ad: the flags aren't checked here but by FirstReady in RewardedSlots.
    void Show(RewardedVideoPlace place);
    void LoadNext();    // in place of the current ad
    // Only the SDK's answer. IsRewardedAdLoaded adds this object's own flags, so a video that is
    // playing isn't offered again.
    bool IsRewardedAdAvailable() const { return _manager && _manager->IsRewardedAdAvailable(_adSlot); }
    bool IsRewardedAdLoaded() const { return _isLoaded && !_isPlaying && IsRewardedAdAvailable(); }
    bool IsPlaying() const { return _isPlaying; }
    // True from Show until the video is displayed, the ad is cleared or the 60 seconds have
    // passed.
    bool IsDisplayAwaited() const { return _givingUp.IsActive(); }

    const std::string& AdSlot() const { return _adSlot; }
    RewardedVideoPlace Place() const { return _place; }
    const std::string& RewardedLoadRequestId() const { return _loadRequestId; }
    void SetCurrentRewardedMediationName(const std::string& name) { _mediationName = name; }
    // Until an impression has named the network, this is a colon followed by the slot.
    std::string MediationNameForTracking() const { return _mediationName + ":" + _adSlot; }

    void OnRewardedAdLoaded(const Arguments& arguments);
    void OnRewardedAdFailedToLoad();
    void OnRewardedAdDisplayed(const Arguments& arguments);
    void OnRewardedAdFailedToDisplay(const Arguments& arguments);
    void OnRewardedAdClicked(const Arguments& arguments) const;
    void OnRewardedAdDismissedWithResult(const Arguments& arguments);
    void OnApplicationResumed();

private:
    void LoadWithDelay(int seconds);
    void ClearAd();
    void Track(const char* phylum, const std::string& trackClass) const;
    std::string DescribeShow(const Arguments& arguments) const;

    const std::string _adSlot;
    const engine::Ref<Manager> _manager;
    const std::shared_ptr<ICrashReportService> _crashReportService;
    const AdTracker _tracker;

    std::string _loadRequestId, _mediationName;
    // Any before the first show and after each reset, None after a failed display.
    RewardedVideoPlace _place = RewardedVideoPlace::Any;
    bool _isLoaded = false, _isLoading = false, _isPlaying = false;    // _isLoaded stays true while the ad plays
    int _retryCount = 0;                                               // loads and failures since the last success
    engine::DelayedCall _delayedLoad, _givingUp;
};

}    // namespace Tessaro
