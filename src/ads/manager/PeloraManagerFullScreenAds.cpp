/*
 * Creates, loads and shows interstitial, prestitial and rewarded ads, with one ad object per slot
 * in a separate table for each kind. A Create method does nothing until _wasStarted is set or when
 * the slot already has an ad; otherwise it stores the new ad and relays its events to the
 * manager's own. Precache and Show go through the IfNotExists methods, so they need no earlier
 * Create call but must handle a null ad. Queries and the Did methods only look an ad up, and do
 * nothing or return an empty answer when there is none.
 */
#include "ads/manager/PeloraManager.h"
#include "ads/runner/PeloraLog.h"
#include "engine/base/console.h"

namespace Vantor::Ads::Engine::Integration {

using engine::console;

// Only warns: the caller goes on and passes the surface name to the ad as it was given. A missing
// name and an empty one are treated alike, since EmptyStringToNull folds the second into the
// first.
static void LogEmptySurface(const char* method, const PeloraManager::OptionalText& surfaceName) {
    if (!Utils::EmptyStringToNull(surfaceName))
        console.Plain(PeloraLine(method, "Empty surfaceName passed. You should be passing a non-empty surfaceName."));
}

// --- interstitial ads

void PeloraManager::CreateInterstitialAd(const std::string& adSlot) {
    if (IsNullOrEmptyAdSlot(adSlot, "CreateInterstitialAd: null or empty Ad Slot.")) return;
    // The existence test makes repeated calls harmless. Without it, a second call for the same
    // slot would create another ad and relay its events as well.
    if (!_wasStarted || IsInterstitialAdExists(adSlot)) return;
    const auto ad = InterstitialAd::Create(adSlot);
    auto& slot = _interstitialAds.Add(adSlot, ad);
    // The relays are tied to the slot entry, not to the caller, and are set up before the ad is
    // handed out, so a Precache or Show that follows cannot raise an event ahead of them.
    slot.Relay(ad->AdLoaded, OnInterstitialAdLoaded);
    slot.Relay(ad->AdDismissed, OnInterstitialAdDismissed);
    slot.Relay(ad->AdDisplayed, OnInterstitialAdDisplayed);
    slot.Relay(ad->AdFailedToDisplay, OnInterstitialAdFailedToDisplay);
    slot.Relay(ad->AdFailedToLoad, OnInterstitialAdFailedToLoad);
    slot.Relay(ad->AdSkipped, OnInterstitialAdSkipped);
    slot.Relay(ad->AdClicked, OnInterstitialAdClicked);
    slot.Relay(ad->AdFailedMemoryThreshold, OnInterstitialAdFailedMemoryThreshold);
}

// Checks the slot before calling CreateInterstitialAd, so an empty one is reported once, with this
// message, and not a second time by the inner check. Before the SDK has started nothing is
// created, and the lookup at the end decides the result; callers therefore test for null.
std::shared_ptr<InterstitialAd> PeloraManager::CreateInterstitialAdIfNotExists(const std::string& adSlot) {
    if (IsNullOrEmptyAdSlot(adSlot, "Interstitial Ad: null or empty Ad Slot.")) return nullptr;
    CreateInterstitialAd(adSlot);
    return GetInterstitialAd(adSlot);
}

// False covers two cases: the slot has no ad yet, or it has one that is not available. Asking does
// not create the ad.
bool PeloraManager::IsInterstitialAdAvailable(const std::string& adSlot) const {
    const auto ad = GetInterstitialAd(adSlot);
    return ad && ad->Available();
}

void PeloraManager::PrecacheInterstitialAd(const std::string& adSlot) {
    const auto ad = CreateInterstitialAdIfNotExists(adSlot);
    if (!ad) return;
    ad->Precache();
    console.Plain(engine::Format("Interstitial Ad for {0}  Precache called", adSlot));
}

void PeloraManager::ShowInterstitialAd(const std::string& adSlot, const OptionalText& surfaceName) {
    const auto ad = CreateInterstitialAdIfNotExists(adSlot);
    // Comes before the null check, so a bad surface name is logged even when no ad could be
    // created. For example, an empty name before the start gives the warning and then returns
    // without a show.
    LogEmptySurface(__func__, surfaceName);
    if (!ad) return;
    ad->Show(surfaceName);
    console.Plain(engine::Format("Interstitial Ad for {0} surfaceName: {1} show called", adSlot, surfaceName));
}

// Empty both when the slot has no ad and when the ad has no picture to offer.
PeloraManager::OptionalText PeloraManager::GetInterstitialImageURL(const std::string& adSlot) const {
    const auto ad = GetInterstitialAd(adSlot);
    return ad ? ad->OfferImageUrl() : std::nullopt;
}

std::optional<BrandedHudIcon> PeloraManager::GetInterstitialBrandedHudIcon(const std::string& adSlot) const {
    const auto ad = GetInterstitialAd(adSlot);
    return ad ? ad->BrandedHudIcon() : std::nullopt;
}

// --- prestitial ads

void PeloraManager::CreatePrestitialAd(const std::string& adSlot) {
    if (IsNullOrEmptyAdSlot(adSlot, "CreatePrestitialAd: null or empty Ad Slot.")) return;
    // Same guard as for interstitials. Prestitials relay seven events against eight there, as they
    // have no memory threshold event.
    if (!_wasStarted || IsPrestitialAdExists(adSlot)) return;
    const auto ad = PrestitialAd::Create(adSlot);
    auto& slot = _prestitialAds.Add(adSlot, ad);
    slot.Relay(ad->AdLoaded, OnPrestitialAdLoaded);
    slot.Relay(ad->AdDismissed, OnPrestitialAdDismissed);
    slot.Relay(ad->AdDisplayed, OnPrestitialAdDisplayed);
    slot.Relay(ad->AdFailedToDisplay, OnPrestitialAdFailedToDisplay);
    slot.Relay(ad->AdFailedToLoad, OnPrestitialAdFailedToLoad);
    slot.Relay(ad->AdSkipped, OnPrestitialAdSkipped);
    slot.Relay(ad->AdClicked, OnPrestitialAdClicked);
}

std::shared_ptr<PrestitialAd> PeloraManager::CreatePrestitialAdIfNotExists(const std::string& adSlot) {
    if (IsNullOrEmptyAdSlot(adSlot, "Prestitial Ad: null or empty Ad Slot.")) return nullptr;
    CreatePrestitialAd(adSlot);
    return GetPrestitialAd(adSlot);
}

bool PeloraManager::IsPrestitialAdAvailable(const std::string& adSlot) const {
    const auto ad = GetPrestitialAd(adSlot);
    return ad && ad->Available();
}

void PeloraManager::PrecachePrestitialAd(const std::string& adSlot) {
    if (const auto ad = CreatePrestitialAdIfNotExists(adSlot)) ad->Precache();
}

// Prestitials are shown without a surface name, so there is nothing to check or warn about here.
void PeloraManager::ShowPrestitialAd(const std::string& adSlot) {
    if (const auto ad = CreatePrestitialAdIfNotExists(adSlot)) ad->Show();
}

// --- rewarded ads

void PeloraManager::CreateRewardedAd(const std::string& adSlot) {
    // The slot name itself is not checked at this point; CreateRewardedAdIfNotExists turns an
    // empty one away before it calls this method.
    if (!_wasStarted || IsRewardedAdExists(adSlot)) return;
    const auto ad = RewardedAd::Create(adSlot);
    auto& slot = _rewardedAds.Add(adSlot, ad);
    // A second handler on AdFailedToDisplay, beside the relay below, that only writes to the log.
    // It is added to the slot's relays directly because Relay just forwards to another event.
    // SurfaceName is null when the ad was shown without a name, hence the fallback.
    slot.relays.Add(ad->AdFailedToDisplay, [](AdObject&, const RewardedAdEventArgs& arguments) {
        console.Plain("PELORA: PeloraManagerRewardedAd - RewardedAdAdFailedToDisplay surfaceName: " +
                      arguments.SurfaceName.value_or(""));
    });
    slot.Relay(ad->AdLoaded, OnRewardedAdLoaded);
    slot.Relay(ad->AdDisplayed, OnRewardedAdDisplayed);
    slot.Relay(ad->AdFailedToDisplay, OnRewardedAdFailedToDisplay);
    slot.Relay(ad->AdFailedToLoad, OnRewardedAdFailedToLoad);
    slot.Relay(ad->AdDismissedWithResult, OnRewardedAdDismissedWithResult);
    slot.Relay(ad->AdFailedMemoryThreshold, OnRewardedAdFailedMemoryThreshold);
    slot.Relay(ad->AdClicked, OnRewardedAdClicked);
}

std::shared_ptr<RewardedAd> PeloraManager::CreateRewardedAdIfNotExists(const std::string& adSlot) {
    if (IsNullOrEmptyAdSlot(adSlot,
                            "PELORA: method=CreateRewardedAdIfNotExists msg=Rewarded Ad: null or empty Ad Slot."))
        return nullptr;
    CreateRewardedAd(adSlot);
    return GetRewardedAd(adSlot);
}

bool PeloraManager::IsRewardedAdAvailable(const std::string& adSlot) const {
    const auto ad = GetRewardedAd(adSlot);
    return ad && ad->Available();
}

void PeloraManager::PrecacheRewardedAd(const std::string& adSlot) {
    const auto ad = CreateRewardedAdIfNotExists(adSlot);
    if (!ad) return;
    ad->Precache();
    console.Plain(PeloraLine(__func__, "Rewarded Ad for {0} Precache called", adSlot));
}

void PeloraManager::ShowRewardedAd(const std::string& adSlot, const OptionalText& surfaceName) {
    const auto ad = CreateRewardedAdIfNotExists(adSlot);
    LogEmptySurface(__func__, surfaceName);
    if (!ad) return;
    ad->Show(surfaceName);
    console.Plain(PeloraLine(__func__, "Rewarded Ad for {0} surfaceName: {1} show called", adSlot, surfaceName));
}

PeloraManager::OptionalText PeloraManager::GetRewardedAdImageURL(const std::string& adSlot) const {
    const auto ad = GetRewardedAd(adSlot);
    return ad ? ad->OfferImageUrl() : std::nullopt;
}

std::optional<BrandedHudIcon> PeloraManager::GetRewardedAdBrandedHudIcon(const std::string& adSlot) const {
    const auto ad = GetRewardedAd(adSlot);
    return ad ? ad->BrandedHudIcon() : std::nullopt;
}

// This and the four methods below pass on what the game did with its offer of an ad. They never
// create one: a report for a slot without an ad is dropped silently, whereas ShowRewardedAd would
// make the ad first.
void PeloraManager::DidPromptRewardedAd(const std::string& adSlot, const OptionalText& surfaceName) {
    if (const auto ad = GetRewardedAd(adSlot)) ad->DidPrompt(surfaceName);
}

void PeloraManager::DidPromptAcceptRewardedAd(const std::string& adSlot, const OptionalText& surfaceName) {
    if (const auto ad = GetRewardedAd(adSlot)) ad->DidPromptAccept(surfaceName);
}

void PeloraManager::DidSurfaceRewardedAd(const std::string& adSlot, const OptionalText& surfaceName) {
    if (const auto ad = GetRewardedAd(adSlot)) ad->DidSurface(surfaceName);
}

void PeloraManager::DidSurfaceClickRewardedAd(const std::string& adSlot, const OptionalText& surfaceName) {
    if (const auto ad = GetRewardedAd(adSlot)) ad->DidSurfaceClick(surfaceName);
}

void PeloraManager::DidNotOfferAdRewardedAd(const std::string& adSlot) {
    if (const auto ad = GetRewardedAd(adSlot)) ad->DidNotOfferAd();
}

}    // namespace Vantor::Ads::Engine::Integration
