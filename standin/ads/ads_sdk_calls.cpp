/*
 * Maps the names and parameters of the SDK's native methods to lambdas. The constructor joins four
 * groups of them into one main class, then adds smaller classes for contexts and settings. The
 * lambdas drop arguments that practice ads don't use, turn a native link into its Ad through AdOf,
 * and pass it to the methods that load, show or destroy. They capture this; _native, which takes
 * them off the bridge, is the last member and so is destroyed first, before the ads they use.
 */
#include <set>

#include "engine/device/phone.h"
#include "standin/ads/ads_sdk.h"

namespace standin {

using std::int32_t, std::int64_t, std::string;

// The groups are merged because they are registered under one class name. A method name may occur
// in only one group: merge skips a name that the target already has, without an error.
AdsSdk::AdsSdk(AdsScript script) : script(std::move(script)) {
    Methods methods = RunnerMethods();
    methods.merge(FullScreenMethods());
    methods.merge(StripMethods());
    methods.merge(CustomContentMethods());
    _native.AddClass("VantorMobileAds", methods);
    AddContextClasses();
    // The client starts the SDK with the phone's activity and client id, whose classes a test may lack.
    if (!engine::HasNativeClass("Player")) engine::RegisterPhoneClasses();
}

// Setters of the user context and the client options forget their values, except setPlayerId. The
// id is kept in the AdsSdk, not in the context object, so getPlayerId returns the latest one
// whichever context set it.
void AdsSdk::AddContextClasses() {
    const auto takeText = [](const string&) {};
    const auto takeFlag = [](bool) {};
    const auto makeObject = [this] { return _native.Make(); };

    _native.AddClass("UserContext", {
                                        {engine::NativeConstructor, makeObject},
                                        {"setPlayerId", [this](const string& id) { _playerId = id; }},
                                        {"setUserAuthInfo", [](const string&, const string&, const string&) {}},
                                        {"setAppNetworkUserId", takeText},
                                        {"setMarloId", takeText},
                                        {"setMarloToken", takeText},
                                        {"setFacebookId", takeText},
                                        {"setFacebookToken", takeText},
                                        {"setBrennId", takeText},
                                        {"setBrennToken", takeText},
                                        {"removeCustomTargetingParameter", takeText},
                                        {"removeAllCustomTargetingParameters", [] {}},
                                    });
    _native.AddClass("ClientConfigOptions", {
                                                {engine::NativeConstructor, makeObject},
                                                {"setDevelopmentModeEnabled", takeFlag},
                                                {"setStandInAdLoadEnabled", takeFlag},
                                                {"setContinueLoadingEnabled", takeFlag},
                                                {"setNetworksTestModeEnabled", takeFlag},
                                            });
    // Each construction makes a new set, so two contexts don't see each other's keys. The three
    // lambdas share it through the pointer; a set captured by value would give each its own copy.
    // Values aren't kept: after addAttribute("a", "1") keyExists("a") is true, after
    // removeAttribute("a") false.
    const auto makeVaroContext = [this] {
        const auto keys = std::make_shared<std::set<string>>();
        return _native.Make({
            {"addAttribute", [keys](const string& key, const string&) { keys->insert(key); }},
            {"removeAttribute", [keys](const string& key) { keys->erase(key); }},
            {"keyExists", [keys](const string& key) { return keys->contains(key); }},
        });
    };
    _native.AddClass("VaroContext", {{engine::NativeConstructor, makeVaroContext}});
    using Part = std::optional<Link>;
    _native.AddClass("PeloraContext",
                     {{engine::NativeConstructor, [this](Part, Part, Part) { return _native.Make(); }}});
    // The shared object is made once, while this table is built, and held by the lambda, so
    // repeated calls return the same link whatever text they pass.
    _native.AddClass("NuvoAnonymousAuthorization",
                     {{"getSharedInstance", [shared = _native.Make()](OptionalText) { return shared; }}});
}

// Start receives none of the eight arguments of the native call, so it can't depend on them. Pause
// and resume only set a flag here, and the player id and impression details are absent until
// something has stored them.
AdsSdk::Methods AdsSdk::RunnerMethods() {
    const auto takeText = [](const string&) {};
    const auto takeFlag = [](bool) {};
    return {
        {"start",
         [this](Activity, Link, Link, const string&, int32_t, Link, const string&, const string&) { Start(); }},
        {"startStandInAdLoad", [](Activity) {}},
        {"pause", [this](Activity) { _isPaused = true; }},
        {"resume", [this](Activity) { _isPaused = false; }},
        {"isStarted", [this] { return _isStarted; }},
        {"isPaused", [this] { return _isPaused; }},
        {"version", [] { return "practice"; }},
        {"setEnvironment", takeText},
        {"setDefaultMediator", takeText},
        {"addCustomTargetingParameterToUserContext", [](Link, const string&, const string&) {}},
        {"setPeloraAppLoadId", [this](int64_t) { return _native.Make(); }},
        {"enableLog", takeFlag},
        {"enableMemoryLog", takeFlag},
        {"enableMemoryThreshold", takeFlag},
        {"setMemoryThresholdValue", [](int64_t) {}},
        {"getAnonymousKesh", [] { return "1"; }},
        {"getPlayerId", [this](Activity) { return _playerId; }},
        {"getLastBannerImpressionDetails", [this](Activity) { return _lastBannerImpression; }},
        {"getLastFullScreenImpressionDetails", [this](Activity) { return _lastFullScreenImpression; }},
        {"getPrivacyPolicy", [] { return R"({"isSubjectToGDPR":true})"; }},
        {"validateCredit", [this](Activity, const string& impressionId) { Validate(impressionId); }},
        {"notifyCreditProcessed", takeText},
    };
}

AdsSdk::Methods AdsSdk::FullScreenMethods() {
    // The surface must be in the ad before Show runs, which gets nothing but the ad. An absent
    // surface becomes an empty text, so that the one from an earlier show doesn't linger.
    const auto show = [this](const Link& object, const OptionalText& surface) {
        AdOf(object).surface = surface.value_or("");
        Show(AdOf(object));
    };
    // AdOf is called only for its check: a step for a destroyed ad throws, one for a live ad has
    // no effect.
    const auto takeFunnelStep = [this](const Link& object, OptionalText) { AdOf(object); };
    Methods methods{
        {"showRewardedAd",
         [show](const Link& object, Activity, const OptionalText& surface) { show(object, surface); }},
        {"showInterstitialAd", show},
        {"showIfAvailable",
         [this](const Link& object) {
             // An unavailable ad is passed over silently, and the surface stays as it was, since
             // this call brings none.
             if (AdOf(object).isAvailable) Show(AdOf(object));
         }},
        {"getOfferImageURL", [](Link) { return OptionalText(); }},
        {"getBrandedHudIcon",
         [this](Link) { return script.brandedHudIcon.empty() ? OptionalText() : script.brandedHudIcon; }},
        {"didPrompt", takeFunnelStep},
        {"didPromptAccept", takeFunnelStep},
        {"didSurface", takeFunnelStep},
        {"didSurfaceClick", takeFunnelStep},
        {"didNotOfferAd", [](Link) {}},
    };
    const std::pair<Format, string> formats[] = {{Format::Rewarded, "RewardedAd"},
                                                 {Format::Interstitial, "InterstitialAd"},
                                                 {Format::Prestitial, "PrestitialAd"}};
    // For "RewardedAd" a pass adds createRewardedAd, precacheRewardedAd, isRewardedAdAvailable and
    // destroyRewardedAd; the three formats give twelve methods.
    for (const auto& [format, name] : formats) {
        methods.emplace("create" + name,
                        [this, format = format](Activity, const string& slot) { return Create(format, slot); });
        methods.emplace("precache" + name, [this](const Link& object) { Load(AdOf(object)); });
        // The lookup comes first because AdOf throws for a destroyed ad; here such an ad just
        // counts as unavailable.
        methods.emplace("is" + name + "Available",
                        [this](const Link& object) { return _ads.contains(object) && AdOf(object).isAvailable; });
        methods.emplace("destroy" + name, [this](const Link& object) { Destroy(object); });
    }
    return methods;
}

// Banners and placements share showing, hiding and destroying. A placement gets its surface at
// creation, whereas a rewarded or interstitial ad gets it from the call that shows it.
AdsSdk::Methods AdsSdk::StripMethods() {
    const auto show = [this](Activity, const Link& object, int32_t x, int32_t y, int32_t width, int32_t height) {
        ShowStrip(AdOf(object), {float(x), float(y), float(width), float(height)});
    };
    // showBannerAd passes two more numbers than showDAP; they are dropped so that both end in the
    // same lambda.
    const auto showBanner = [show](Activity activity, const Link& object, int32_t x, int32_t y, int32_t width,
                                   int32_t height, int32_t, int32_t) { show(activity, object, x, y, width, height); };
    // Closes only the strip: the ad stays in _ads with its hash and availability. Hiding an ad
    // without a strip does nothing, but a destroyed ad throws.
    const auto hide = [this](const Link& object) { AdOf(object).strip.reset(); };
    const auto destroy = [this](const Link& object) { Destroy(object); };
    return {
        {"createBannerView",
         [this](Activity, const string& slot, int32_t, int32_t) { return Create(Format::Banner, slot); }},
        {"showBannerAd", showBanner},
        {"hide", hide},
        {"destroyBannerAd", destroy},
        {"createDAPView", [this](Activity, const string& slot, const string& surface, int32_t,
                                 int32_t) { return Create(Format::Placement, slot, surface); }},
        {"showDAP", show},
        {"hideDAP", hide},
        {"destroyDAP", destroy},
    };
}

// A loader lives in _ads like an ad, so AdOf and Destroy work for it too. Its slot is empty at
// creation because the slot comes with each load. Content itself is named by text, not by a link,
// and of its own calls only trackAndHandleClickedCustomContent has an effect.
AdsSdk::Methods AdsSdk::CustomContentMethods() {
    return {
        {"createCustomContentLoader", [this] { return Create(Format::ContentLoader, ""); }},
        {"loadCustomContent",
         [this](Activity, const Link& loader, const string& slot) { LoadContent(AdOf(loader), slot); }},
        {"destroyCustomContentLoader", [this](const Link& loader) { Destroy(loader); }},
        {"destroyCustomContent", [](const string&) {}},
        {"trackDisplayedCustomContent", [](const string&) {}},
        {"trackFailedToDisplayCustomContent", [](const string&, const string&) {}},
        {"trackClickedCustomContent", [](const string&, const string&) {}},
        {"trackAndHandleClickedCustomContent",
         [this](const string& lineItemId, const string& url) { HandleClick(lineItemId, url); }},
    };
}

}    // namespace standin
