/*
 * Gives the rest of the ads code one flat set of functions over the native SDK, with handles to
 * its objects. A Create function returns a handle, the functions of its group take it back, and a
 * Destroy function, where the group has one, ends the native object. StartAdsRunner takes a
 * context and options, so these are made and filled before it, and Initialize must come first or
 * the start is skipped. The last group does nothing on this platform.
 */
#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "ads/bridge/NativeHandle.h"
#include "ads/records/AdArea.h"
#include "ads/records/AdImpressionData.h"
#include "ads/records/BrandedHudIcon.h"
#include "ads/records/TargetingParameter.h"
#include "ads/records/VantorPrivacyPolicy.h"

// Every call into the native ads SDK. Before Initialize, and when their handle is empty, most are skipped in silence
// and answer false or none. What the bridge throws reaches the caller. Main thread only.
namespace Vantor::Ads::Engine::NativeInterface {

using OptionalText = std::optional<std::string>;

inline constexpr const char* NativeMessageReceiverObjectName = "VantorMobileAdsObject";

// Needs no earlier call, so it can decide whether to go on to Initialize.
bool IsSdkPresent();    // on this device
// Makes no check of its own that the class exists; ask IsSdkPresent first.
void Initialize();      // binds the SDK's entry class

// --- the SDK as a whole
void StartAdsRunner(const NativeHandle& context, const OptionalText& appId, std::int32_t clientId,
                    const NativeHandle& options, const std::string& appVersion);
void StartStandInAdLoad();
void PauseAdsRunner();
void ResumeAdsRunner();
// False before Initialize too, so it does not prove that the SDK itself was asked.
bool StartedAdsRunner();
bool PausedAdsRunner();
// None leaves the SDK's setting as it is.
void SetEnvironment(const OptionalText& environment);
void SetDefaultMediator(const OptionalText& defaultMediator);
OptionalText Version();
// Asks the SDK on each call; nothing is kept here in between.
std::optional<AdImpressionDetails> GetLastBannerImpressionDetails();
std::optional<AdImpressionDetails> GetLastFullScreenImpressionDetails();
std::optional<VantorPrivacyPolicy> GetPrivacyPolicy();
NativeHandle SetPeloraAppLoadId(std::int64_t appLoadId);
// Before Initialize the switch is dropped and not remembered, so Logger::SetEnabled has to be
// called afterwards to reach the SDK.
void SetLoggingEnabled(bool enabled);
void SetMemoryLoggingEnabled(bool enabled);
void SetMemoryThresholdEnabled(bool enabled);
void SetMemoryThreshold(std::int64_t threshold);
OptionalText getAnonymousKesh();
OptionalText getPlayerId();
void NotifyCreditGranted(const std::string& impressionId);
// Without an id no request is sent, and the caller is not told.
void ValidateCredit(const OptionalText& impressionId);

// --- rewarded ads
NativeHandle CreateRewardedAd(const OptionalText& slotName);
void PrecacheRewardedAd(const NativeHandle& ad);
bool RewardedAdIsAvailable(const NativeHandle& ad);
OptionalText RewardedAdOfferImageUrl(const NativeHandle& ad);
std::optional<BrandedHudIcon> RewardedAdBrandedHudIcon(const NativeHandle& ad);
// Reports no result, so ask RewardedAdIsAvailable beforehand to learn whether an ad is ready.
void ShowRewardedAd(const NativeHandle& ad, const OptionalText& surfaceName = {});
void DidPrompt(const NativeHandle& ad, const OptionalText& surfaceName);
void DidPromptAccept(const NativeHandle& ad, const OptionalText& surfaceName);
void DidSurface(const NativeHandle& ad, const OptionalText& surfaceName);
void DidSurfaceClick(const NativeHandle& ad, const OptionalText& surfaceName);
void DidNotOfferRewardedAd(const NativeHandle& ad);
void DestroyRewardedAd(const NativeHandle& ad);

// --- interstitial ads
NativeHandle CreateInterstitialAd(const OptionalText& slotName);
void PrecacheInterstitialAd(const NativeHandle& ad);
bool InterstitialAdIsAvailable(const NativeHandle& ad);
OptionalText InterstitialAdOfferImageUrl(const NativeHandle& ad);
std::optional<BrandedHudIcon> InterstitialAdBrandedHudIcon(const NativeHandle& ad);
// A surface name that is left out is sent as none.
void ShowInterstitialAd(const NativeHandle& ad, const OptionalText& surfaceName = {});
void DestroyInterstitialAd(const NativeHandle& ad);

// --- prestitial ads
NativeHandle CreatePrestitialAd(const OptionalText& slotName);
void PrecachePrestitialAd(const NativeHandle& ad);
bool PrestitialAdIsAvailable(const NativeHandle& ad);
void ShowPrestitialAdIfAvailable(const NativeHandle& ad);
void DestroyPrestitialAd(const NativeHandle& ad);

// --- banners and dynamic placements
NativeHandle CreateBannerAd(const OptionalText& slotName, std::int32_t maxAdWidth, std::int32_t maxAdHeight);
// Takes a place that is already worked out, as BannerRectangle does; nothing here fits it to the
// screen.
void ShowBannerAd(const NativeHandle& ad, const BannerPlace& place);
// Leaves the handle as it is; the banner still has to go to DestroyBannerAd in the end.
void HideBannerAd(const NativeHandle& ad);
// BannerAd stores this function in its AdObject::Kind as a plain pointer, so the signature must
// keep matching that field.
void DestroyBannerAd(const NativeHandle& ad);
// Both names are required: if either is missing, the result is NativeHandle::Zero and the SDK is
// not called.
NativeHandle CreateDAP(const OptionalText& slotName, const OptionalText& surfaceName, std::int32_t maxAdWidth,
                       std::int32_t maxAdHeight);
void ShowDAP(const NativeHandle& ad, const AdArea& area);
void HideDAP(const NativeHandle& ad);
void DestroyDAP(const NativeHandle& ad);

// --- custom content
NativeHandle CreateCustomContentLoader();
void LoadCustomContent(const NativeHandle& loader, const std::string& adSlotName);
void DestroyCustomContentLoader(const NativeHandle& loader);
// Call it while the loader's handle is still filled; with an empty one the request is lost.
void DestroyCustomContent(const NativeHandle& loader, const std::string& lineItemId);
void TrackDisplayedCustomContent(const NativeHandle& loader, const std::string& lineItemId);
void TrackFailedToDisplayCustomContent(const NativeHandle& loader, const std::string& lineItemId,
                                       const std::string& errorMessage);
void HandleAndTrackClickedCustomContent(const NativeHandle& loader, const std::string& lineItemId,
                                        const std::string& url);
void TrackClickedCustomContent(const NativeHandle& loader, const std::string& lineItemId, const std::string& url);

// --- client options
NativeHandle CreateClientConfigOptions();
// The options reach the SDK as an argument of StartAdsRunner, so set them before that call.
void SetDevelopmentModeEnabled(const NativeHandle& options, bool enabled);
void SetStandInAdLoadEnabled(const NativeHandle& options, bool enabled);
void SetContinueLoadingEnabled(const NativeHandle& options, bool enabled);
void SetNetworksTestModeEnabled(const NativeHandle& options, bool enabled);

// --- contexts
NativeHandle CreateUserContext();
void SetAppNetworkUserId(const NativeHandle& user, const std::string& id);
void SetPlayerId(const NativeHandle& user, const std::string& id);
void SetMarloId(const NativeHandle& user, const std::string& id);
void SetMarloToken(const NativeHandle& user, const std::string& token);
void SetFacebookId(const NativeHandle& user, const std::string& id);
void SetFacebookToken(const NativeHandle& user, const std::string& token);
void SetBrennId(const NativeHandle& user, const std::string& id);
void SetBrennToken(const NativeHandle& user, const std::string& token);
void SetUserAuthInfo(const NativeHandle& user, const std::string& snId, const std::string& snKesh,
                     const std::string& snAuthToken);
// Unlike the setters above, this one has no effect before Initialize, even with a filled context.
void AddCustomTargetingParameter(const NativeHandle& user, const TargetingParameter& parameter);
void RemoveCustomTargetingParameter(const NativeHandle& user, const std::string& key);
void RemoveAllCustomTargetingParameters(const NativeHandle& user);
NativeHandle CreateVaroContext();
void AddAttributeVaroContext(const NativeHandle& varo, const std::string& key, const std::string& value);
void RemoveAttributeVaroContext(const NativeHandle& varo, const std::string& key);
bool KeyExistsVaroContext(const NativeHandle& varo, const std::string& key);
// The second context may be left out and is then sent as null.
NativeHandle CreatePeloraContext(const NativeHandle& user, const NativeHandle& varo = {});

// --- what only other platforms have
inline void SetAutomatedInAppPurchaseTrackingEnabled(const NativeHandle&, bool) {}
// Nothing is sent to the SDK; the object is let go when the last copy of its handle is.
inline void DestroyUserContext(const NativeHandle&) {}
inline void DestroyVaroContext(const NativeHandle&) {}
// Always false, so a caller that asks first skips the request.
inline bool CanRequestTrackingAuthorization() { return false; }
inline void RequestTrackingAuthorization() {}
// A constant, so it tells nothing about the user's choice.
inline std::uint64_t TrackingAuthorizationStatus() { return 0; }

}    // namespace Vantor::Ads::Engine::NativeInterface
