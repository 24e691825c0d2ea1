/*
 * Runs one interstitial slot through loading, showing and reloading, driven by the manager's
 * notifications. StartRequests begins the cycle, a failed load schedules another try, and a
 * dismissed or undisplayable ad is destroyed and replaced at once. The stage decides what Show and
 * Withdraw may do, and a fresh id per load ties that load's events together.
 */
#include "ads/game/pelora/CachedInterstitial.h"

#include <algorithm>
#include <cmath>

#include "ads/game/pelora/PeloraServiceLog.h"

namespace Tessaro {

namespace {

// In seconds.
constexpr double InterstitialAdPreCacheDelay = 10, InterstitialAdPreCacheNoDelay = 0;
constexpr double LongestPreCacheDelay = 24 * 60 * 60;
constexpr const char* GameEnd = "game_end";

}    // namespace

CachedInterstitial::CachedInterstitial(std::string adSlot, engine::Ref<Manager> manager, AdTracker tracker)
    : _adSlot(std::move(adSlot)), _manager(std::move(manager)), _tracker(std::move(tracker)) {
    SubscribeEvents();
}

void CachedInterstitial::SubscribeEvents() {
    using Vantor::Ads::Engine::AdObject, Vantor::Ads::Engine::InterstitialAdEventArgs;
    // Adapts a member function that needs only the surface name to the manager's event signature.
    // The pointer is copied into the inner function, which outlives this scope.
    const auto withSurface = [this](void (CachedInterstitial::*handler)(const Manager::OptionalText&)) {
        return [this, handler](AdObject&, const InterstitialAdEventArgs& arguments) {
            (this->*handler)(arguments.SurfaceName);
        };
    };
    _subscriptions.Add(_manager->OnInterstitialAdLoaded, [this](AdObject&) { OnInterstitialAdLoaded(); });
    _subscriptions.Add(_manager->OnInterstitialAdFailedToLoad, [this](AdObject&) { OnInterstitialAdFailedToLoad(); });
    _subscriptions.Add(_manager->OnInterstitialAdFailedMemoryThreshold,    // the only message about this failure
                       [this](AdObject&, const InterstitialAdEventArgs&) { OnInterstitialAdFailedToLoad(); });
    _subscriptions.Add(_manager->OnInterstitialAdDisplayed,
                       withSurface(&CachedInterstitial::OnInterstitialAdDisplayed));
    _subscriptions.Add(_manager->OnInterstitialAdDismissed,
                       withSurface(&CachedInterstitial::OnInterstitialAdDismissed));
    _subscriptions.Add(_manager->OnInterstitialAdFailedToDisplay,
                       withSurface(&CachedInterstitial::OnInterstitialAdFailedToDisplay));
}

void CachedInterstitial::StartRequests() { PrecacheAfter(InterstitialAdPreCacheNoDelay); }

bool CachedInterstitial::Show() {
    if (!_manager->IsInitialized() || _stage != Stage::Loaded || !_manager->IsInterstitialAdAvailable(_adSlot)) {
        LogPelora("ShowInterstitial", "No Ad to show");
        // Also drops a pending retry and the failure count, so a later StartRequests begins anew.
        Clear();
        return false;
    }
    LogPelora("ShowInterstitial", "showing interstitial");
    _interstitialType = GameEnd;
    Track("ad_trigger");
    // Set before the call, so a display notification raised inside it isn't overwritten by this
    // earlier stage.
    _stage = Stage::AwaitsDisplay;
    _manager->ShowInterstitialAd(_adSlot, DefaultSurfaceName);
    return true;
}

void CachedInterstitial::Withdraw() {
    // An ad already on screen is left alone; its dismissal brings the reload.
    if (_stage == Stage::AwaitsDisplay) ClearAndRecache();
}

void CachedInterstitial::TrackImpression(const Vantor::Ads::Engine::AdImpressionDetails& impression,
                                         const std::string& revenue) {
    const std::string family = impression.providerId + ":" + _mediationName + ":" + GameEnd;
    _mediationName = impression.network;
    _tracker.Track({.Phylum = "ad_watch_details",
                    .Class = _adSlot,
                    .Family = family,
                    .Attribute = _loadId.ToText(),
                    .Genus = revenue});
}

void CachedInterstitial::OnInterstitialAdLoaded() {
    _stage = Stage::Loaded;
    _loadFailureCount = 0;
    // A retry still waiting has no purpose once an ad is there.
    _precacheLoop.Cancel();
    Track("ad_request_success");
}

void CachedInterstitial::OnInterstitialAdFailedToLoad() {
    LogPelora(__func__, "Ad failed to load.");
    // Tracked before a retry can start, since Precache replaces the id that this event must carry.
    Track("ad_request_fail");
    _stage = Stage::Absent;
    // The delayed call loads nothing while the manager still has an ad for the slot, so the failed
    // one goes first.
    _manager->DestroyInterstitialAd(_adSlot);
    ++_loadFailureCount;
    PrecacheAfter(InterstitialAdPreCacheDelay);
}

void CachedInterstitial::OnInterstitialAdDisplayed(const Manager::OptionalText& surface) {
    LogPelora(__func__, "Ad displayed at surface {0}", surface);
    _stage = Stage::Displayed;
    Track("ad_start");
}

void CachedInterstitial::OnInterstitialAdDismissed(const Manager::OptionalText& surface) {
    LogPelora(__func__, "Ad dismissed at surface {0}", surface);
    // Other surfaces don't count as a completed watch, yet the ad is used up and replaced all the
    // same.
    if (surface == DefaultSurfaceName) Track("ad_watch_complete");
    ClearAndRecache();
}

void CachedInterstitial::OnInterstitialAdFailedToDisplay(const Manager::OptionalText& surface) {
    LogPelora(__func__, "Ad failed to display at surface {0}", surface);
    ClearAndRecache();
}

void CachedInterstitial::PrecacheAfter(double seconds) {
    // The failure is counted before this runs, so the first retry waits 10 * 2 = 20 seconds, then
    // 40, then 80. The 14th would wait 163840 and is cut to 86400. A delay of 0 stays 0 whatever
    // the count.
    _precacheLoop = engine::DelayedCall(std::min(std::ldexp(seconds, _loadFailureCount), LongestPreCacheDelay), [this] {
        if (CanPrecache() && !_manager->IsInterstitialAdExists(_adSlot)) Precache();
    });
}

void CachedInterstitial::Precache() {
    // The new id and the emptied network name come before the event, so the request isn't booked
    // under the previous load.
    _loadId = engine::Guid::Random();
    _mediationName.clear();
    Track("ad_request");
    _manager->PrecacheInterstitialAd(_adSlot);
}

void CachedInterstitial::Clear() {
    _precacheLoop.Cancel();
    _manager->DestroyInterstitialAd(_adSlot);
    _stage = Stage::Absent;
    _loadFailureCount = 0;
}

// Needs no check for an existing ad, as Clear has just destroyed it. The failure count restarts as
// well, so the next failed load waits 20 seconds again.
void CachedInterstitial::ClearAndRecache() {
    Clear();
    if (CanPrecache()) Precache();
}

void CachedInterstitial::Track(const char* phylum) const {
    _tracker.Track(
        {.Phylum = phylum, .Class = _interstitialType, .Family = _mediationName, .Attribute = _loadId.ToText()});
}

}    // namespace Tessaro
