/*
 * Runs one rewarded slot as a loop: load, wait for a show, play, destroy, load the next. Load asks
 * the SDK, and the answers come back through the OnRewardedAd methods, which move the three flags,
 * raise OnVideoStatusChanged and send tracks. A failed display, or a failed load within the retry
 * limit, plans another Load, while a dismissed video is followed by one at once. ClearAd is the
 * common reset; without it the flags would make Load refuse.
 */
#include "ads/game/pelora/RewardedAdObject.h"

#include <algorithm>

#include "engine/base/format.h"
#include "engine/base/guid.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

namespace {

// Load raises the count as well as the failure, so from 0 two failed loads end the retries: the
// first Load makes it 1, its failure 2, the second Load 3, and the second failure stops.
constexpr int LoadRetryLimit = 3;
// In seconds.
constexpr int AdFailedToLoadAdRequestDelay = 5, LongestLoadRetryDelay = 60;
constexpr int AdFailedToDisplayAdRequestDelay = 2, LongestDisplayRetryDelay = 30;
constexpr int LongestSilence = 60;    // after a show; until then the SDK may still display the video
constexpr const char* LoadTrackClass = "mainad";

}    // namespace

RewardedAdObject::RewardedAdObject(std::string adSlot, engine::Ref<Manager> manager,
                                   std::shared_ptr<ICrashReportService> crashReportService, AdTracker tracker)
    : _adSlot(std::move(adSlot))
    , _manager(std::move(manager))
    , _crashReportService(std::move(crashReportService))
    , _tracker(std::move(tracker)) {}

void RewardedAdObject::Load() {
    if (_isLoading || _isPlaying || _isLoaded)
        return Logger::Info("[RewardedAdObject] Load aborted, reason; VideoLoadingInProgress:{0}, PlayingInProgress: "
                            "{1}, AdLoaded: {2}",
                            _isLoading, _isPlaying, _isLoaded);
    Logger::Info("[RewardedAdObject] Load AdSlot: {0}", _adSlot);
    _isLoading = true;
    ++_retryCount;
    // A new id for each load. The tracks of the request, the start and the close all carry it, so
    // they can be joined.
    _loadRequestId = engine::Guid::Random().ToText();
    Track("ad_request", LoadTrackClass);
    OnVideoStatusChanged.Raise(RewardedVideoPlace::Any, RewardedVideoResult::NotLoaded);
    _manager->PrecacheRewardedAd(_adSlot);
}

void RewardedAdObject::LoadWithDelay(int seconds) {
    // Load checks the flags again when the delay ends, so a load begun meanwhile, for instance by
    // a resume, isn't repeated.
    _delayedLoad = engine::DelayedCall(seconds, [this] { Load(); });
}

void RewardedAdObject::Show(RewardedVideoPlace place) {
    _place = place;
    _manager->ShowRewardedAd(_adSlot, engine::EnumName(place));
    _isPlaying = true;
    // Without this a show that gets no answer would leave _isPlaying set, and both Load and
    // OnApplicationResumed would then pass the slot over for good.
    _givingUp = engine::DelayedCall(LongestSilence,
                                    [this] { OnRewardedAdFailedToDisplay(Arguments(engine::EnumName(_place))); });
}

void RewardedAdObject::LoadNext() {
    ClearAd();
    Load();
}

void RewardedAdObject::OnRewardedAdLoaded(const Arguments& arguments) {
    Logger::Info("[RewardedAdObject]::OnRewardedAdLoaded {0} at surface: {1}", _adSlot, arguments.SurfaceName);
    _manager->DidPromptRewardedAd(_adSlot, arguments.SurfaceName);
    _manager->DidSurfaceRewardedAd(_adSlot, arguments.SurfaceName);
    _isLoaded = true;
    _isLoading = false;
    _retryCount = 0;
    OnVideoStatusChanged.Raise(_place, RewardedVideoResult::Loaded);
    Track("ad_request_success", LoadTrackClass);
}

void RewardedAdObject::OnRewardedAdFailedToLoad() {
    Logger::Warn("[RewardedAdObject]::OnRewardedAdFailedToLoad {0}, RequestId: {1}", _adSlot, _loadRequestId);
    ClearAd();
    if (_retryCount >= LoadRetryLimit)
        return Logger::Info("[RewardedAdObject]::OnRewardedAdFailedToLoad Reload retry limit exceeded");
    ++_retryCount;
    // After the first failed load the count is 2, so the wait is min(2 * 5, 60) = 10 seconds.
    LoadWithDelay(std::min(_retryCount * AdFailedToLoadAdRequestDelay, LongestLoadRetryDelay));
}

void RewardedAdObject::OnRewardedAdDisplayed(const Arguments& arguments) {
    Logger::Info("[RewardedAdObject]::OnRewardedAdDisplayed {0}", DescribeShow(arguments));
    // The video is on screen, so its length must not run into the 60 seconds.
    _givingUp.Cancel();
    Track("ad_start", engine::EnumName(_place));
    OnVideoStatusChanged.Raise(_place, RewardedVideoResult::Playing);
}

void RewardedAdObject::OnRewardedAdFailedToDisplay(const Arguments& arguments) {
    _crashReportService->LogException(std::make_exception_ptr(RewardedAdFailedToDisplayException()));
    ClearAd();
    // A screen that still waits at the place of the show hears of the failure from RewardedSlots,
    // not from this event.
    _place = RewardedVideoPlace::None;
    OnVideoStatusChanged.Raise(_place, RewardedVideoResult::Failed);
    Logger::Error("[RewardedAdObject]::OnRewardedAdFailedToDisplay {0}", DescribeShow(arguments));
    ++_retryCount;
    // The division comes first and drops the remainder: a count of 1 gives 0 * 2 + 1 = 1 second, a
    // count of 3 gives 1 * 2 + 1 = 3.
    LoadWithDelay(std::min(_retryCount / 2 * AdFailedToDisplayAdRequestDelay + 1, LongestDisplayRetryDelay));
}

void RewardedAdObject::OnRewardedAdClicked(const Arguments& arguments) const {
    Logger::Debug("[RewardedAdObject]::OnRewardedAdClicked {0} clicked at surface {1}", _adSlot, arguments.SurfaceName);
}

void RewardedAdObject::OnRewardedAdDismissedWithResult(const Arguments& arguments) {
    Logger::Info("[RewardedAdObject]::OnRewardedAdDismissedWithResult {0} SurfaceName: {1}, Received Credit: {2}, "
                 "MediationName: {3} RequestId: {4}",
                 _adSlot, arguments.SurfaceName, arguments.DidReceiveCredit, _mediationName, _loadRequestId);
    _isPlaying = false;
    Track("ad_close_button", engine::EnumName(_place));
    // OnClose comes before Rewarded or Cancelled, and all carry the place of the show. LoadNext
    // has to stay last, as ClearAd resets the place and the mediation name used here.
    OnVideoStatusChanged.Raise(_place, RewardedVideoResult::OnClose);
    if (arguments.DidReceiveCredit) {
        Track("ad_watch_complete", engine::EnumName(_place));
        OnVideoStatusChanged.Raise(_place, RewardedVideoResult::Rewarded);
    } else {
        _crashReportService->LogException(std::make_exception_ptr(RewardedReceivedNoCreditException()));
        OnVideoStatusChanged.Raise(_place, RewardedVideoResult::Cancelled);
    }
    LoadNext();
}

void RewardedAdObject::OnApplicationResumed() {
    if (_isPlaying || _isLoading || IsRewardedAdAvailable()) return;
    Logger::Info("[RewardedAdObject]::OnApplicationResumed {0} not available. Force reload rewarded ad.", _adSlot);
    // A slot that has used up its retries gets a new series. _isLoaded may still be true for an ad
    // the SDK no longer has, and Load would refuse.
    _retryCount = 0;
    _isLoaded = false;
    Load();
}

void RewardedAdObject::ClearAd() {
    _givingUp.Cancel();
    _isLoaded = _isLoading = _isPlaying = false;
    _place = RewardedVideoPlace::Any;
    _mediationName.clear();
    _manager->DestroyRewardedAd(_adSlot);
}

void RewardedAdObject::Track(const char* phylum, const std::string& trackClass) const {
    _tracker.Track(
        {.Phylum = phylum, .Class = trackClass, .Family = MediationNameForTracking(), .Attribute = _loadRequestId});
}

std::string RewardedAdObject::DescribeShow(const Arguments& arguments) const {
    return engine::Format("{0} SurfaceName: {1}, MediationName: {2} RequestId: {3}", _adSlot, arguments.SurfaceName,
                          _mediationName, _loadRequestId);
}

}    // namespace Tessaro
