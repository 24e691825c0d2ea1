/*
 * Turns calls from the ads code into named method calls on the SDK's entry class or on one of its
 * objects. Initialize puts the entry class into boundEntry, the one piece of state shared here;
 * CallSdk reads it each time, and while it is empty a call falls through to a default answer.
 * Objects that the SDK hands back are wrapped by Create into handles. Later calls unwrap them,
 * either as the receiver through CallObject or as the first argument through CallSdkWith. The
 * option and context objects are constructed directly, without the entry class.
 */
#include "ads/bridge/NativeInterface.h"

#include "engine/device/bridge.h"
#include "engine/device/device.h"

namespace Vantor::Ads::Engine::NativeInterface {
namespace {

using Object = std::optional<engine::NativeLink>;

constexpr const char* PlayerClass = "Player";
constexpr const char* EntryClass = "com.vantor.ads.VantorMobileAds";
constexpr const char* UserContextClass = "com.vantor.ads.UserContext";
constexpr const char* VaroContextClass = "com.vantor.ads.VaroContext";
constexpr const char* PeloraContextClass = "com.vantor.ads.PeloraContext";
constexpr const char* ClientConfigOptionsClass = "com.vantor.ads.ClientConfigOptions";
constexpr const char* AuthorizationClass = "com.vantor.ads.NuvoAnonymousAuthorization";

// Empty until Initialize. Only its NativeObject is ever set; the hash stays 0, since nothing looks
// this handle up.
NativeHandle boundEntry;

// Fetched anew for each call and not kept, because the platform can replace the activity while the
// game runs. Without a bound entry class the player class is not touched and the answer is empty.
Object Activity() {
    return boundEntry.NativeObject ? engine::NativeClass(PlayerClass)->Get<Object>("currentActivity") : Object();
}

// Runs a method on the handle's own object. An empty handle yields Result() instead: nothing for
// void, false for bool, none for an optional. The wrappers below rely on this and mostly do no
// check of their own.
template <class Result = void, class... Arguments>
Result CallObject(const NativeHandle& handle, const char* method, const Arguments&... arguments) {
    return handle.NativeObject ? handle.NativeObject->Call<Result>(method, arguments...) : Result();
}

// The method name is plain text, so the compiler cannot compare it or the arguments with the SDK;
// a mismatch shows only when the call runs.
template <class Result = void, class... Arguments> Result CallSdk(const char* method, const Arguments&... arguments) {
    return CallObject<Result>(boundEntry, method, arguments...);
}

// A method of the entry class that takes the handle's object first.
template <class Result = void, class... Arguments>
Result CallSdkWith(const char* method, const NativeHandle& handle, const Arguments&... arguments) {
    // A handle made from a message has a hash but no object, so it counts as empty here and the
    // call is skipped.
    return handle.NativeObject ? CallSdk<Result>(method, handle.NativeObject, arguments...) : Result();
}

// Both a skipped call and an answer of none become a null object. The constructor gives that the
// hash 0, and the handle then compares equal to NativeHandle::Zero.
template <class... Arguments> NativeHandle Create(const char* method, const Arguments&... arguments) {
    return NativeHandle(CallSdk<Object>(method, arguments...).value_or(nullptr));
}

}    // namespace

// Looks the class up by name without binding it, so it can be asked before Initialize.
bool IsSdkPresent() { return engine::HasNativeClass(EntryClass); }
void Initialize() { boundEntry.NativeObject = engine::NativeClass(EntryClass); }

void StartAdsRunner(const NativeHandle& context, const OptionalText& appId, std::int32_t clientId,
                    const NativeHandle& options, const std::string& appVersion) {
    const Object activity = Activity();
    // Goes through the authorization's own class and not through boundEntry. It also comes before
    // the test of appId, so this request is made even when no start follows.
    const auto authorization = engine::NativeClass(AuthorizationClass)->Call<Object>("getSharedInstance", appId);
    if (!appId) return;
    // An empty context or options handle is passed on as a null object; it does not stop the
    // start.
    CallSdk("start", activity, context.NativeObject, authorization, appId, clientId, options.NativeObject,
            engine::device.engineVersion, appVersion);
}
void StartStandInAdLoad() { CallSdk("startStandInAdLoad", Activity()); }
void PauseAdsRunner() { CallSdk("pause", Activity()); }
void ResumeAdsRunner() { CallSdk("resume", Activity()); }
bool StartedAdsRunner() { return CallSdk<bool>("isStarted"); }
bool PausedAdsRunner() { return CallSdk<bool>("isPaused"); }
// None is not forwarded, so it cannot clear an environment that was set earlier.
void SetEnvironment(const OptionalText& environment) {
    if (environment) CallSdk("setEnvironment", environment);
}
void SetDefaultMediator(const OptionalText& defaultMediator) {
    if (defaultMediator) CallSdk("setDefaultMediator", defaultMediator);
}
OptionalText Version() { return CallSdk<OptionalText>("version"); }
// The SDK answers with JSON text. CreateFromJSON also receives the none that comes from a skipped
// call.
std::optional<AdImpressionDetails> GetLastBannerImpressionDetails() {
    return AdImpressionDetails::CreateFromJSON(CallSdk<OptionalText>("getLastBannerImpressionDetails", Activity()));
}
std::optional<AdImpressionDetails> GetLastFullScreenImpressionDetails() {
    return AdImpressionDetails::CreateFromJSON(CallSdk<OptionalText>("getLastFullScreenImpressionDetails", Activity()));
}
std::optional<VantorPrivacyPolicy> GetPrivacyPolicy() {
    return VantorPrivacyPolicy::CreateFromJSON(CallSdk<OptionalText>("getPrivacyPolicy"));
}
// The SDK answers with an object, hence Create and not a plain call.
NativeHandle SetPeloraAppLoadId(std::int64_t appLoadId) { return Create("setPeloraAppLoadId", appLoadId); }
void SetLoggingEnabled(bool enabled) { CallSdk("enableLog", enabled); }
void SetMemoryLoggingEnabled(bool enabled) { CallSdk("enableMemoryLog", enabled); }
void SetMemoryThresholdEnabled(bool enabled) { CallSdk("enableMemoryThreshold", enabled); }
void SetMemoryThreshold(std::int64_t threshold) { CallSdk("setMemoryThresholdValue", threshold); }
OptionalText getAnonymousKesh() { return CallSdk<OptionalText>("getAnonymousKesh"); }
OptionalText getPlayerId() { return CallSdk<OptionalText>("getPlayerId", Activity()); }
void NotifyCreditGranted(const std::string& impressionId) { CallSdk("notifyCreditProcessed", impressionId); }
void ValidateCredit(const OptionalText& impressionId) {
    if (impressionId) CallSdk("validateCredit", Activity(), impressionId);
}

// Needs an activity as well as a slot name. If either is missing, the SDK is not asked and the
// caller gets Zero.
NativeHandle CreateRewardedAd(const OptionalText& slotName) {
    const Object activity = Activity();
    return slotName && activity ? Create("createRewardedAd", activity, slotName) : NativeHandle::Zero;
}
void PrecacheRewardedAd(const NativeHandle& ad) { CallSdkWith("precacheRewardedAd", ad); }
bool RewardedAdIsAvailable(const NativeHandle& ad) { return CallSdkWith<bool>("isRewardedAdAvailable", ad); }
// Interstitials come through here too, so nothing in it may depend on the ad being a rewarded one.
OptionalText RewardedAdOfferImageUrl(const NativeHandle& ad) {
    return CallSdkWith<OptionalText>("getOfferImageURL", ad);
}
std::optional<BrandedHudIcon> RewardedAdBrandedHudIcon(const NativeHandle& ad) {
    return BrandedHudIcon::CreateFromJSON(CallSdkWith<OptionalText>("getBrandedHudIcon", ad));
}
// CallSdkWith puts the ad first and the activity second. A surface name of none is passed on and
// does not prevent the call.
void ShowRewardedAd(const NativeHandle& ad, const OptionalText& surfaceName) {
    CallSdkWith("showRewardedAd", ad, Activity(), surfaceName);
}
void DidPrompt(const NativeHandle& ad, const OptionalText& surfaceName) { CallSdkWith("didPrompt", ad, surfaceName); }
void DidPromptAccept(const NativeHandle& ad, const OptionalText& surfaceName) {
    CallSdkWith("didPromptAccept", ad, surfaceName);
}
void DidSurface(const NativeHandle& ad, const OptionalText& surfaceName) { CallSdkWith("didSurface", ad, surfaceName); }
void DidSurfaceClick(const NativeHandle& ad, const OptionalText& surfaceName) {
    CallSdkWith("didSurfaceClick", ad, surfaceName);
}
void DidNotOfferRewardedAd(const NativeHandle& ad) { CallSdkWith("didNotOfferAd", ad); }
// The handle is not emptied, so later calls with it would still be sent. AdObject::Dispose keeps
// an owner from coming here twice.
void DestroyRewardedAd(const NativeHandle& ad) { CallSdkWith("destroyRewardedAd", ad); }

// Only the slot name is tested here: a missing activity is passed on as an empty argument, where
// CreateRewardedAd would give up.
NativeHandle CreateInterstitialAd(const OptionalText& slotName) {
    return slotName ? Create("createInterstitialAd", Activity(), slotName) : NativeHandle::Zero;
}
void PrecacheInterstitialAd(const NativeHandle& ad) { CallSdkWith("precacheInterstitialAd", ad); }
bool InterstitialAdIsAvailable(const NativeHandle& ad) { return CallSdkWith<bool>("isInterstitialAdAvailable", ad); }
// One SDK method serves both types of ad, so the rewarded call is reused together with its check
// for an empty handle.
OptionalText InterstitialAdOfferImageUrl(const NativeHandle& ad) { return RewardedAdOfferImageUrl(ad); }
std::optional<BrandedHudIcon> InterstitialAdBrandedHudIcon(const NativeHandle& ad) {
    return RewardedAdBrandedHudIcon(ad);
}
// Sends no activity, unlike ShowRewardedAd.
void ShowInterstitialAd(const NativeHandle& ad, const OptionalText& surfaceName) {
    CallSdkWith("showInterstitialAd", ad, surfaceName);
}
void DestroyInterstitialAd(const NativeHandle& ad) { CallSdkWith("destroyInterstitialAd", ad); }

NativeHandle CreatePrestitialAd(const OptionalText& slotName) {
    return slotName ? Create("createPrestitialAd", Activity(), slotName) : NativeHandle::Zero;
}
void PrecachePrestitialAd(const NativeHandle& ad) { CallSdkWith("precachePrestitialAd", ad); }
bool PrestitialAdIsAvailable(const NativeHandle& ad) { return CallSdkWith<bool>("isPrestitialAdAvailable", ad); }
// Whether an ad is ready is left to the SDK; only the handle is checked here.
void ShowPrestitialAdIfAvailable(const NativeHandle& ad) { CallSdkWith("showIfAvailable", ad); }
void DestroyPrestitialAd(const NativeHandle& ad) { CallSdkWith("destroyPrestitialAd", ad); }

NativeHandle CreateBannerAd(const OptionalText& slotName, std::int32_t maxAdWidth, std::int32_t maxAdHeight) {
    return slotName ? Create("createBannerView", Activity(), slotName, maxAdWidth, maxAdHeight) : NativeHandle::Zero;
}
// Sends two sizes: the area as drawn, then the banner's unscaled size. With a screen factor of 2,
// a banner 320 wide has an area width of 640 and a BannerWidth of 320, unless the screen is
// narrower.
void ShowBannerAd(const NativeHandle& ad, const BannerPlace& place) {
    // Binds by declaration order, so reordering the fields of AdArea would silently swap these
    // values.
    const auto& [x, y, width, height] = place.Area;
    // This method takes the activity before the ad, an order that CallSdkWith cannot produce, so
    // the check is written out.
    if (ad.NativeObject)
        CallSdk("showBannerAd", Activity(), ad.NativeObject, x, y, width, height, place.BannerWidth,
                place.BannerHeight);
}
void HideBannerAd(const NativeHandle& ad) { CallSdkWith("hide", ad); }
void DestroyBannerAd(const NativeHandle& ad) { CallSdkWith("destroyBannerAd", ad); }
NativeHandle CreateDAP(const OptionalText& slotName, const OptionalText& surfaceName, std::int32_t maxAdWidth,
                       std::int32_t maxAdHeight) {
    if (!slotName || !surfaceName) return NativeHandle::Zero;
    return Create("createDAPView", Activity(), slotName, surfaceName, maxAdWidth, maxAdHeight);
}
// Same argument order as ShowBannerAd, but with the area alone: no unscaled size goes along.
void ShowDAP(const NativeHandle& ad, const AdArea& area) {
    if (ad.NativeObject) CallSdk("showDAP", Activity(), ad.NativeObject, area.X, area.Y, area.Width, area.Height);
}
void HideDAP(const NativeHandle& ad) { CallSdkWith("hideDAP", ad); }
void DestroyDAP(const NativeHandle& ad) { CallSdkWith("destroyDAP", ad); }

NativeHandle CreateCustomContentLoader() { return Create("createCustomContentLoader"); }
void LoadCustomContent(const NativeHandle& loader, const std::string& adSlotName) {
    if (loader.NativeObject) CallSdk("loadCustomContent", Activity(), loader.NativeObject, adSlotName);
}
void DestroyCustomContentLoader(const NativeHandle& loader) { CallSdkWith("destroyCustomContentLoader", loader); }
// The loader is only a condition: the SDK gets the line item id without it. The display and click
// reports below work the same way.
void DestroyCustomContent(const NativeHandle& loader, const std::string& lineItemId) {
    if (loader.NativeObject) CallSdk("destroyCustomContent", lineItemId);
}
void TrackDisplayedCustomContent(const NativeHandle& loader, const std::string& lineItemId) {
    if (loader.NativeObject) CallSdk("trackDisplayedCustomContent", lineItemId);
}
void TrackFailedToDisplayCustomContent(const NativeHandle& loader, const std::string& lineItemId,
                                       const std::string& errorMessage) {
    if (loader.NativeObject) CallSdk("trackFailedToDisplayCustomContent", lineItemId, errorMessage);
}
void HandleAndTrackClickedCustomContent(const NativeHandle& loader, const std::string& lineItemId,
                                        const std::string& url) {
    if (loader.NativeObject) CallSdk("trackAndHandleClickedCustomContent", lineItemId, url);
}
void TrackClickedCustomContent(const NativeHandle& loader, const std::string& lineItemId, const std::string& url) {
    if (loader.NativeObject) CallSdk("trackClickedCustomContent", lineItemId, url);
}

// Constructed straight from its class, so it does not depend on Initialize.
NativeHandle CreateClientConfigOptions() { return NativeHandle(engine::NewNative(ClientConfigOptionsClass)); }
// The option setters call the options object itself, so a filled handle is all they need.
void SetDevelopmentModeEnabled(const NativeHandle& options, bool enabled) {
    CallObject(options, "setDevelopmentModeEnabled", enabled);
}
void SetStandInAdLoadEnabled(const NativeHandle& options, bool enabled) {
    CallObject(options, "setStandInAdLoadEnabled", enabled);
}
void SetContinueLoadingEnabled(const NativeHandle& options, bool enabled) {
    CallObject(options, "setContinueLoadingEnabled", enabled);
}
void SetNetworksTestModeEnabled(const NativeHandle& options, bool enabled) {
    CallObject(options, "setNetworksTestModeEnabled", enabled);
}

// Also independent of Initialize. The handle is the only link to the new object, so the caller
// must keep it to fill the context and pass it on.
NativeHandle CreateUserContext() { return NativeHandle(engine::NewNative(UserContextClass)); }
void SetAppNetworkUserId(const NativeHandle& user, const std::string& id) {
    CallObject(user, "setAppNetworkUserId", id);
}
void SetPlayerId(const NativeHandle& user, const std::string& id) { CallObject(user, "setPlayerId", id); }
void SetMarloId(const NativeHandle& user, const std::string& id) { CallObject(user, "setMarloId", id); }
void SetMarloToken(const NativeHandle& user, const std::string& token) { CallObject(user, "setMarloToken", token); }
void SetFacebookId(const NativeHandle& user, const std::string& id) { CallObject(user, "setFacebookId", id); }
void SetFacebookToken(const NativeHandle& user, const std::string& token) {
    CallObject(user, "setFacebookToken", token);
}
void SetBrennId(const NativeHandle& user, const std::string& id) { CallObject(user, "setBrennId", id); }
void SetBrennToken(const NativeHandle& user, const std::string& token) { CallObject(user, "setBrennToken", token); }
// The three values travel in one call, so changing one of them means sending the other two again.
void SetUserAuthInfo(const NativeHandle& user, const std::string& snId, const std::string& snKesh,
                     const std::string& snAuthToken) {
    CallObject(user, "setUserAuthInfo", snId, snKesh, snAuthToken);
}
// Goes through the entry class with the context as its first argument, while the removals below
// call the context itself. It therefore needs both a filled handle and a bound entry class; before
// Initialize the parameter is dropped.
void AddCustomTargetingParameter(const NativeHandle& user, const TargetingParameter& parameter) {
    CallSdkWith("addCustomTargetingParameterToUserContext", user, parameter.key, parameter.value);
}
void RemoveCustomTargetingParameter(const NativeHandle& user, const std::string& key) {
    CallObject(user, "removeCustomTargetingParameter", key);
}
void RemoveAllCustomTargetingParameters(const NativeHandle& user) {
    CallObject(user, "removeAllCustomTargetingParameters");
}
NativeHandle CreateVaroContext() { return NativeHandle(engine::NewNative(VaroContextClass)); }
void AddAttributeVaroContext(const NativeHandle& varo, const std::string& key, const std::string& value) {
    CallObject(varo, "addAttribute", key, value);
}
void RemoveAttributeVaroContext(const NativeHandle& varo, const std::string& key) {
    CallObject(varo, "removeAttribute", key);
}
// False can also mean that the handle is empty, not only that the SDK did not find the key.
bool KeyExistsVaroContext(const NativeHandle& varo, const std::string& key) {
    return CallObject<bool>(varo, "keyExists", key);
}
// The constructor takes three arguments, and the middle one is always sent empty. An empty user or
// varo handle goes in as a null object, and the context is constructed all the same.
NativeHandle CreatePeloraContext(const NativeHandle& user, const NativeHandle& varo) {
    return NativeHandle(engine::NewNative(PeloraContextClass, user.NativeObject, Object(), varo.NativeObject));
}

}    // namespace Vantor::Ads::Engine::NativeInterface
