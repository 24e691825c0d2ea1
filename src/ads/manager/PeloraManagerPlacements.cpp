/*
 * Manages the ads that sit inside the game's own screen, namely banners and dynamic placements,
 * along with the loaders for custom content. Show and load calls create the object for a slot when
 * it is missing, then fetch it from its table and act on it. Hide and position calls use the table
 * directly and never create anything; a position for an unknown slot is logged as an error, while
 * a hide is ignored. Placements and loaders are created only once _wasStarted is set, a condition
 * that CreateBannerAd does not test.
 */
#include "ads/manager/PeloraManager.h"
#include "engine/base/console.h"
#include "engine/base/format.h"

namespace Vantor::Ads::Engine::Integration {

using engine::console, engine::Format;

static constexpr const char* EmptyBannerSlot = "Banner Ad: null or empty Ad Slot.";
static constexpr const char* EmptyDAPSlot = "DAP: null or empty Ad Slot.";

// --- banners

void PeloraManager::CreateBannerAd(const std::string& adSlot, std::int32_t maxAdWidth, std::int32_t maxAdHeight) {
    // An existing banner keeps its size: the new maximum width and height are dropped along with
    // the call, and only the error is logged.
    if (IsBannerAdExists(adSlot)) return console.Error(Format("Banner Ad for {0} already available", adSlot));
    const auto ad = BannerAd::Create(adSlot, maxAdWidth, maxAdHeight);
    auto& slot = _bannerAds.Add(adSlot, ad);
    slot.Relay(ad->AdDisplayed, OnBannerAdDisplayed);
    slot.Relay(ad->AdClicked, OnBannerAdClicked);
    slot.Relay(ad->AdFailedToDisplay, OnBannerAdFailedToDisplay);
    slot.Relay(ad->AdFailedMemoryThreshold, OnBannerAdFailedMemoryThreshold);
    console.Plain(Format("Banner Ad for {0} created", adSlot));
}

// An empty slot skips the creation and falls through to GetBannerAd, which reports it and returns
// null. The existence test avoids the error that CreateBannerAd logs for a slot already in use, so
// repeated shows stay quiet.
std::shared_ptr<BannerAd> PeloraManager::CreateBannerAdIfNotExists(const std::string& adSlot) {
    if (!adSlot.empty() && !IsBannerAdExists(adSlot)) CreateBannerAd(adSlot);
    return GetBannerAd(adSlot);
}

std::shared_ptr<BannerAd> PeloraManager::GetBannerAd(const std::string& adSlot) const {
    return IsNullOrEmptyAdSlot(adSlot, EmptyBannerSlot) ? nullptr : _bannerAds.Get(adSlot);
}

void PeloraManager::ShowBannerAd(const std::string& adSlot) {
    const auto ad = CreateBannerAdIfNotExists(adSlot);
    if (!ad) return;
    ad->Show();
    console.Plain(Format("Banner Ad for {0} show called", adSlot));
}

void PeloraManager::HideBannerAd(const std::string& adSlot) {
    // Reads the table rather than GetBannerAd, so an empty slot name brings no message here.
    if (const auto ad = _bannerAds.Get(adSlot)) ad->Hide();
}

// A null rectangle leaves the banner where it is, without a log line. Otherwise Place turns the
// rectangle into the BannerPlace that the overload below applies.
void PeloraManager::SetBannerPosition(const std::string& adSlot, const BannerRectangle* bannerRectangle) {
    if (bannerRectangle) SetBannerPosition(adSlot, bannerRectangle->Place());
}

void PeloraManager::SetBannerPosition(const std::string& adSlot, const BannerPlace& place) {
    if (const auto ad = _bannerAds.Get(adSlot)) ad->SetPosition(place);
    else console.Error(Format("Banner Ad for {0} not available", adSlot));
}

// --- dynamic placements

void PeloraManager::CreateDAP(const std::string& adSlot, const std::string& surfaceName, std::int32_t maxAdWidth,
                              std::int32_t maxAdHeight) {
    // Tested before the duplicate check, so calls made ahead of the start return without any
    // message.
    if (!_wasStarted) return;
    if (IsDAPExists(adSlot)) return console.Error(Format("DAP for {0} already available", adSlot));
    const auto ad = DynamicAdPlacement::Create(adSlot, surfaceName, maxAdWidth, maxAdHeight);
    auto& slot = _placements.Add(adSlot, ad);
    slot.Relay(ad->DAPIconLoaded, OnDAPIconLoaded);
    slot.Relay(ad->DAPIconDisplayed, OnDAPIconDisplayed);
    slot.Relay(ad->DAPIconClicked, OnDAPIconClicked);
    slot.Relay(ad->DAPIconFailedToDisplay, OnDAPIconFailedToDisplay);
    slot.Relay(ad->DAPFailedMemoryThreshold, OnDAPFailedMemoryThreshold);
    slot.Relay(ad->FullScreenAdDisplayed, OnFullScreenAdDisplayed);
    slot.Relay(ad->FullSreenAdClicked, OnFullSreenAdClicked);
    slot.Relay(ad->FullScreenAdFailedToDisplay, OnFullScreenAdFailedToDisplay);
    slot.Relay(ad->FullScreenAdFailedToLoad, OnFullScreenAdFailedToLoad);
    slot.Relay(ad->FullScreenAdLoaded, OnFullScreenAdLoaded);
    slot.Relay(ad->FullScreenAdDismissed, OnFullScreenAdDismissed);
    console.Plain(Format("DAP for {0} created", adSlot));
}

// The surface name counts only when the placement is created. If slot "a" was first shown with
// "shop", a later ShowDAP for "a" with "menu" shows the same placement, still tied to "shop".
std::shared_ptr<DynamicAdPlacement> PeloraManager::CreateDAPIfNotExists(const std::string& adSlot,
                                                                        const std::string& surfaceName) {
    if (!adSlot.empty() && !IsDAPExists(adSlot)) CreateDAP(adSlot, surfaceName);
    return GetDAP(adSlot);
}

std::shared_ptr<DynamicAdPlacement> PeloraManager::GetDAP(const std::string& adSlot) const {
    return IsNullOrEmptyAdSlot(adSlot, EmptyDAPSlot) ? nullptr : _placements.Get(adSlot);
}

void PeloraManager::ShowDAP(const std::string& adSlot, const std::string& surfaceName) {
    const auto ad = CreateDAPIfNotExists(adSlot, surfaceName);
    if (!ad) return;
    ad->Show();
    console.Plain(Format("DAP for {0} show called", adSlot));
}

void PeloraManager::HideDAP(const std::string& adSlot) {
    if (const auto ad = _placements.Get(adSlot)) ad->Hide();
}

// Needs a placement that already exists, so call it after CreateDAP or ShowDAP; the area is not
// remembered for one created later.
void PeloraManager::SetDAPIconPosition(const std::string& adSlot, const AdArea& area) {
    if (const auto ad = _placements.Get(adSlot)) ad->SetPosition(area);
    else console.Error(Format("DAP for {0} not available", adSlot));
}

// --- custom content

void PeloraManager::CreateCustomContentLoader(const std::string& adSlot) {
    if (IsNullOrEmptyAdSlot(adSlot, "CustomContentLoader: null or empty Ad Slot.")) return;
    if (!_wasStarted || IsCustomContentExists(adSlot)) return;
    // The loader is created without its slot name. The name serves as the key in the table here
    // and is given to the loader only when LoadCustomContentLoader asks for content.
    const auto loader = CustomContentLoader::Create();
    auto& slot = _customContentLoaders.Add(adSlot, loader);
    slot.Relay(loader->ContentFailedToLoad, OnCustomContentFailedToLoad);
    slot.Relay(loader->ContentLoaded, OnCustomContentLoaded);
    slot.Relay(loader->FailedHandleClick, OnCustomContentFailedHandleClick);
    slot.Relay(loader->HandledClick, OnCustomContentHandledClick);
}

std::shared_ptr<CustomContentLoader> PeloraManager::CreateCustomContentIfNotExists(const std::string& adSlot) {
    CreateCustomContentLoader(adSlot);
    return GetCustomContentLoader(adSlot);
}

// The loader is reused, but the request is not: calling this again for the same slot starts
// another load on the same object.
void PeloraManager::LoadCustomContentLoader(const std::string& adSlot) {
    if (const auto loader = CreateCustomContentIfNotExists(adSlot)) loader->loadCustomContent(adSlot);
}

}    // namespace Vantor::Ads::Engine::Integration
