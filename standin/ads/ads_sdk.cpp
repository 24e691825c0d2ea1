/*
 * Plays the part of a mobile ad SDK, showing practice ads and answering the game with text
 * messages to a scene node. Each native object made by Create has an entry in _ads, which the
 * other steps work on. A full-screen ad goes through Load, Show, Display and Dismiss; banners and
 * placement icons start at ShowStrip, and content loaders at LoadContent. The script sets the mode
 * and says how many calls fail, so that the game's error paths can be tried out.
 */
#include "standin/ads/ads_sdk.h"

#include <nlohmann/json.hpp>

#include "engine/base/bytes.h"
#include "engine/base/clock.h"
#include "engine/base/text.h"
#include "engine/device/application.h"
#include "engine/device/screen.h"
#include "engine/scene/messages.h"
#include "engine/ui/rectangle.h"

namespace standin {

namespace {

using AdJson = nlohmann::ordered_json;

// Takes one from a budget of scripted faults: with 2 it gives true, true and then false. A count
// of 0 or less is left as it is.
bool UseOne(int& count) { return count > 0 && count-- > 0; }

}    // namespace

// Ends an ad still on the screen, so that the game doesn't stay paused.
AdsSdk::~AdsSdk() { ClosePracticeAd(); }

void AdsSdk::Send(const std::string& message, const std::string& payload) {
    engine::SendNodeMessage("VantorMobileAdsObject", message, payload);
}

std::string AdsSdk::HashOf(const std::string& slot) const {
    // Gives the first match if several ads share the slot, and an empty string if there is none.
    for (const auto& [object, ad] : _ads)
        if (ad.slot == slot) return ad.hash;
    return {};
}

void AdsSdk::ExpireAds() {
    // The entries stay, but showing one reports a failure until it has been loaded again.
    for (auto& [object, ad] : _ads) ad.isAvailable = false;
}

void AdsSdk::Start() {
    _isStarted = true;
    // The SDK counts as started in this mode, yet the game hears nothing.
    if (script.mode == AdsScript::Mode::NoAds) return;
    Send("OnSessionStartSuccess", "gam:started");
    // With 2 messages the game gets "gam:ready" and then "helium:ready". With 0 it gets just the
    // start of the session.
    for (int i = 0; i < script.readyMessages; ++i)
        Send("OnMediatorSdkInitializationFinished", i == 0 ? "gam:ready" : "helium:ready");
}

// --- the objects and their messages

AdsSdk::Link AdsSdk::Create(Format format, const std::string& slot, const std::string& surface) {
    const Link object = _native.Make();
    // The object's hash code, as text, opens the payload of the ad's messages and tells the game
    // which ad is meant.
    _ads.emplace(object, Ad{format, std::to_string(object->Call<std::int32_t>("hashCode")), slot, surface});
    return object;
}

AdsSdk::Ad& AdsSdk::AdOf(const Link& object) {
    const auto found = _ads.find(object);
    // A call on a destroyed ad ends in an exception, not in a new entry.
    if (found == _ads.end()) throw engine::BridgeError("the ad was destroyed");
    return found->second;
}

void AdsSdk::Destroy(const Link& object) {
    const Ad& ad = AdOf(object);
    // Imitates a message that comes again while the ad is being destroyed. It has to be sent
    // before the erase, which ends the life of the entry it is read from.
    if (script.repeatsAfterDestroy && !ad.lastMessage.empty()) Send(ad.lastMessage, ad.lastPayload);
    // The practice ad's handlers refer to this entry, so the ad must close before the entry goes.
    if (&ad == _adOnScreen) ClosePracticeAd();
    _ads.erase(object);
}

void AdsSdk::Report(Ad& ad, const std::string& what, const Fields& fields) {
    static const std::map<Format, std::string> prefixes{{Format::Rewarded, "OnRewardedAd"},
                                                        {Format::Interstitial, "OnInterstitialAd"},
                                                        {Format::Prestitial, "OnPrestitialAd"},
                                                        {Format::Banner, "OnBannerAd"},
                                                        {Format::Placement, "On"},
                                                        {Format::ContentLoader, "On"}};
    // A rewarded ad with hash 42, surface "shop" and impression "i7" that reports "Displayed"
    // sends "OnRewardedAdDisplayed" with "42:shop:i7". Content loaders use "|" between fields,
    // because their fields have colons inside. Both parts are kept for the repeat in Destroy.
    ad.lastMessage = prefixes.at(ad.format) + what;
    ad.lastPayload = ad.hash;
    for (const std::string& field : fields) ad.lastPayload += (ad.format == Format::ContentLoader ? "|" : ":") + field;
    Send(ad.lastMessage, ad.lastPayload);
}

void AdsSdk::ReportShow(Ad& ad, const std::string& what) {
    // The fields after the hash depend on the format, and so does the message's name: a
    // placement's display becomes "OnFullScreenAdDisplayed". The spelling for a click differs from
    // the rest, and the receiver is found by the exact name.
    switch (ad.format) {
        case Format::Rewarded: return Report(ad, what, {ad.surface, ad.impressionId});
        case Format::Interstitial: return Report(ad, what, {ad.surface});
        case Format::Placement:
            return Report(ad, (what == "Clicked" ? "FullSreenAd" : "FullScreenAd") + what, {ad.surface});
        default: return Report(ad, what);
    }
}

void AdsSdk::ReportNoMemory(Ad& ad, const std::string& stage) {
    // The order of the fields differs too. For a failed load on the surface "shop", a placement
    // sends "shop" and "load", an interstitial "load" and "shop", and a banner just "load".
    if (ad.format == Format::Placement) Report(ad, "DAPFailedMemoryThreshold", {ad.surface, stage});
    else if (ad.format == Format::Banner || ad.format == Format::Prestitial)
        Report(ad, "FailedMemoryThreshold", {stage});
    else Report(ad, "FailedMemoryThreshold", {stage, ad.surface});
}

void AdsSdk::ReportImpression(const Ad& ad) {
    const bool isStrip = ad.format == Format::Banner || ad.format == Format::Placement;
    // The ordered JSON type keeps the keys as written here.
    const AdJson details = {{"impressionId", ad.impressionId},
                            {"slotName", ad.slot},
                            {"slotType", isStrip ? "banner" : "fullscreen"},
                            {"creativeType", "image"},
                            {"lineItemId", "100"},
                            {"creativeId", "200"},
                            {"providerId", "gam"},
                            {"network", "practice"},
                            {"attemptDate", std::to_string(engine::clock.UnixSeconds())},
                            {"adGroupId", "300"}};
    const AdJson revenue = {{"revenue", 0.0125}, {"currencyType", "USD"}};
    (isStrip ? _lastBannerImpression : _lastFullScreenImpression) = details.dump();
    // Both parts go in as JSON text inside JSON, so the receiver has to parse twice: first the
    // message, then each part.
    Send("OnDidTrackImpressionData",
         AdJson{{"impressionDetails", details.dump()}, {"revenueDetails", revenue.dump()}}.dump());
}

// --- full-screen ads

void AdsSdk::Load(Ad& ad) {
    // Comes before the faults below, so a missing prestitial doesn't use any of them up. With one
    // fault of each kind, the first load lacks memory, the second fails and the third succeeds.
    if (ad.format == Format::Prestitial && !script.hasPrestitial) return Report(ad, "FailedToLoad");
    if (UseOne(script.loadsWithoutMemory)) return ReportNoMemory(ad, "load");
    if (UseOne(script.failedLoads)) return Report(ad, "FailedToLoad");
    ad.isAvailable = true;
    // Each load gets a new id, which ties the later display, credit and validation together.
    ad.impressionId = NewImpressionId();
    Report(ad, "Loaded", ad.format == Format::Rewarded ? Fields{ad.impressionId} : Fields());
}

void AdsSdk::Show(Ad& ad) {
    // The game gets no message at all, as if the SDK had swallowed the call.
    if (UseOne(script.ignoredShows)) return;
    // The exchange sets the delay to zero, so the second call to Show, made by the timer, goes
    // through. Otherwise the ad would be put off for ever.
    if (const double seconds = std::exchange(script.lateShow, 0); seconds > 0) {
        _lateShow = engine::DelayedCall(seconds, [this, hash = ad.hash] {    // the ad may have been destroyed
            for (auto& [object, late] : _ads)
                if (late.hash == hash) return Show(late);
        });
        return;
    }
    if (UseOne(script.displaysWithoutMemory)) return ReportNoMemory(ad, "show");
    // The order matters: a scripted failure is used up just when the ad is available and no other
    // one is open.
    if (!ad.isAvailable || (_practiceAd && _practiceAd->IsOpen()) || UseOne(script.failedDisplays))
        return ReportShow(ad, "FailedToDisplay");
    // One load pays for one display, so the next Show needs another Load.
    ad.isAvailable = false;
    ReportShow(ad, "Displayed");
    ReportImpression(ad);
    Display(ad);
}

// On a phone the game is in the background for as long as the ad is on the screen.
void AdsSdk::Display(Ad& ad) {
    // Pausing and resuming are both posted to the main thread. If the resume were called directly,
    // an ad that is dismissed at once could resume the game before it was paused.
    engine::mainThread.Post([] { engine::application.SetPaused(true); });
    // Set before the instant mode too, because ClosePracticeAd does nothing without it and the
    // game would stay paused.
    _adOnScreen = &ad;
    if (script.mode == AdsScript::Mode::InstantReward) return Dismiss(ad, /*wasWatchedToTheEnd=*/true);
    const bool hasReward = ad.format == Format::Rewarded || ad.format == Format::Placement;
    _practiceAd = std::make_unique<PracticeAd>(
        hasReward,
        PracticeAd::Listener{.onClick = [this, &ad] { ReportShow(ad, "Clicked"); },
                             .onClose = [this, &ad](bool wasWatchedToTheEnd) { Dismiss(ad, wasWatchedToTheEnd); }});
}

void AdsSdk::ClosePracticeAd() {
    // The pointer marks an open ad, so further calls do nothing and one pause gets one resume.
    if (!std::exchange(_adOnScreen, nullptr)) return;
    _practiceAd.reset();
    engine::mainThread.Post([] { engine::application.SetPaused(false); });
}

void AdsSdk::Dismiss(Ad& ad, bool wasWatchedToTheEnd) {
    // The ad closes before the game hears of the result. For ads with a reward, the credit then
    // comes before the dismissal.
    ClosePracticeAd();
    if (ad.format != Format::Rewarded && ad.format != Format::Placement) return ReportShow(ad, "Dismissed");
    // Leaving early and a script without credit look alike to the game: no credit message, and the
    // flag "0".
    const bool isCredited = wasWatchedToTheEnd && script.givesCredit;
    if (isCredited) Earned.Raise(ad.surface);
    if (isCredited)
        Send("OnCreditAvailable", AdJson{{"impressionId", ad.impressionId},
                                         {"providerPayload", "payload"},
                                         {"providerPayloadSignature", "signed"},
                                         {"rewardClaim", "claim"},
                                         {"rewardClaimSignature", "signed"},
                                         {"slotName", ad.slot},
                                         {"surfaceName", ad.surface}}
                                      .dump());
    const std::string flag = isCredited ? "1" : "0";
    // With hash 42, a credited rewarded ad on "shop" sends "42:1:shop:i7", and a placement sends
    // "42:shop:1".
    if (ad.format == Format::Rewarded) Report(ad, "Dismissed", {flag, ad.surface, ad.impressionId});
    else Report(ad, "FullScreenAdDismissed", {ad.surface, flag});
}

void AdsSdk::Validate(const std::string& impressionId) const {
    // An error code in the script makes every validation fail with that code, until the script
    // changes.
    if (script.validationError)
        return Send(
            "OnValidationFailure",
            AdJson{{"impressionId", impressionId}, {"errorCode", *script.validationError}, {"errorMsg", "refused"}}
                .dump());
    // The reward is nested as an object, not as text like the parts of an impression.
    const AdJson reward = {{"type", "coins"}, {"value", "1"}, {"validity", "valid"}, {"validitySignature", "signed"}};
    Send("OnValidationSuccess", AdJson{{"impressionId", impressionId}, {"reward", reward}}.dump());
}

// --- banners and the icons of placements; y counts from the top

void AdsSdk::ShowStrip(Ad& ad, engine::Rect pixels) {
    // "Displayed" becomes "OnBannerAdDisplayed" for a banner and "OnDAPIconDisplayed" for a
    // placement, which also names its surface.
    const auto report = [&](const std::string& what) {
        if (ad.format == Format::Banner) Report(ad, what);
        else Report(ad, "DAPIcon" + what, {ad.surface});
    };
    if (UseOne(script.displaysWithoutMemory)) return ReportNoMemory(ad, "show");
    if (UseOne(script.failedDisplays)) return report("FailedToDisplay");
    ad.impressionId = NewImpressionId();
    if (ad.format == Format::Placement) Report(ad, "DapIconLoaded", {ad.surface});
    report("Displayed");
    ReportImpression(ad);

    const auto width = static_cast<float>(engine::screen.width), height = static_cast<float>(engine::screen.height);
    ad.strip = std::make_unique<PracticeScreen>("PracticeStrip");
    // Anchors are shares of the screen counted from the bottom, so y is turned over. On a screen
    // 1000 pixels high, a strip with y 900 and height 100 spans 0 to 0.1.
    engine::Rectangle::Of(ad.strip->At("Strip"))
        .SetAnchors({pixels.x / width, 1 - (pixels.y + pixels.height) / height},
                    {(pixels.x + pixels.width) / width, 1 - pixels.y / height});
    ad.strip->OnPress("Strip", [this, &ad] { OnStripPressed(ad); });
}

void AdsSdk::OnStripPressed(Ad& ad) {
    if (ad.format == Format::Banner) return Report(ad, "Clicked");
    // Pressing an icon loads and shows the placement's full-screen ad in one go. It draws on the
    // same budget of failed loads as Load, and Show may still apply its own faults.
    Report(ad, "DAPIconClicked", {ad.surface});
    if (UseOne(script.failedLoads)) return ReportShow(ad, "FailedToLoad");
    ad.isAvailable = true;
    ad.impressionId = NewImpressionId();
    ReportShow(ad, "Loaded");
    Show(ad);
}

// --- custom content; a line item's id begins with its slot

void AdsSdk::LoadContent(Ad& loader, const std::string& slot) {
    // Kept so that HandleClick can find the loader by its slot.
    loader.slot = slot;
    if (UseOne(script.failedLoads)) return Report(loader, "CustomContentFailedToLoad", {slot, "no fill"});
    Fields fields{slot};
    for (const char* title : {"Çay", "Simit"}) {
        const std::string payload = AdJson{{"title", title}, {"url", "https://example.com/"}}.dump();
        // The list already holds the slot, so the numbers start at 1: the slot "news" gives
        // "news-1" and "news-2".
        const std::string id = slot + "-" + std::to_string(fields.size());
        // Base64 has neither ":" nor "|", so the address in the payload can't upset the splitting
        // of the message.
        fields.push_back(engine::Join({id, slot, engine::ToBase64(engine::ToBytes(payload))}, ":"));
    }
    Report(loader, "CustomContentLoaded", fields);
}

void AdsSdk::HandleClick(const std::string& lineItemId, const std::string& url) {
    // The last hyphen is the one that counts, so a slot may have hyphens of its own: "top-news-2"
    // gives "top-news".
    const std::string slot = lineItemId.substr(0, lineItemId.rfind('-'));
    for (auto& [object, loader] : _ads) {
        // Each loader that last asked for this slot gets the report. If there is none, the click
        // passes without a message.
        if (loader.format != Format::ContentLoader || loader.slot != slot) continue;
        if (url.starts_with("https://")) Report(loader, "HandledClick", {slot, lineItemId, url});
        else Report(loader, "FailedHandleClick", {slot, lineItemId, url, "not a web address"});
    }
}

}    // namespace standin
