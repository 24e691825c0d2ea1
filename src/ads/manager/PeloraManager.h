/*
 * Declares the single entry point to the ads SDK, which joins its start, settings, user data and
 * the ads of six formats. Each format has a registry that maps slot names to ads, and the exists,
 * get and destroy calls go straight to it. The runner, the options and the context come into being
 * together when the manager is initialized. The runner can go away earlier than the rest, so calls
 * that use it check for it first.
 */
#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "ads/formats/BannerAd.h"
#include "ads/formats/DynamicAdPlacement.h"
#include "ads/formats/InterstitialAd.h"
#include "ads/formats/PrestitialAd.h"
#include "ads/formats/RewardedAd.h"
#include "ads/manager/AdRegistry.h"
#include "ads/manager/PeloraManagerEvents.h"
#include "ads/runner/Credit.h"
#include "engine/scene/component.h"

namespace Vantor::Ads::Engine::Integration {

// The ads engine's facade: starts the SDK, and holds one ad of each format for each slot name. There is one in the
// scene; a second destroys itself. Showing or precaching creates a missing ad. Only banners can be created before the
// start. Main thread only.
class PeloraManager : public engine::Component, public PeloraManagerEvents {
public:
    using OptionalText = std::optional<std::string>;
    static constexpr const char* VALIDATION_ERROR_STRING = "Validation Error";

    // Can be null, so callers should check it: outside test mode there is none until a manager's
    // OnCreated has run.
    static engine::Ref<PeloraManager> Instance();
    static void SetTestMode(bool testMode);    // lets Instance adopt a manager whose node is hidden

    // --- the start, which ends with OnSDKInitialized. Without a context the SDK gets an empty one.
    void InitializeSDKWithPeloraContext(std::int32_t clientID, const std::string& appID,
                                        const std::shared_ptr<PeloraContext>& context, const std::string& appVersion);
    // Takes the appID from the member, so SetAppID or the scene must have supplied it.
    void InitializeSDKWithPeloraContext(std::int32_t clientID, const std::shared_ptr<PeloraContext>& context,
                                        const std::string& appVersion);
    // Empty when all is well.
    static std::string ValidateInitializeSDKParameters(std::int32_t clientID, const std::string& appID,
                                                       const std::string& appVersion);
    // Turns false again if a later start fails validation. It follows the reported result, whereas
    // IsStarted asks the runner.
    bool IsInitialized() const { return _isInitialized; }
    void Dispose();    // drops the runner; the ads stay

    // --- settings: sent at once, and again at the start
    void SetEnvironment(AdsRunner::NuvoEnvironment environment);
    void SetDefaultMediator(AdsRunner::Mediator defaultMediator);
    void SetDevelopmentModeEnabled(bool enabled);
    void SetContinueLoadingI12Enabled(bool enabled);
    void SetAutomatedInAppPurchaseTrackingEnabled(bool enabled);
    void SetNetworksTestModeEnabled(bool enabled);
    // Only stores the id, for the start overload that takes none; nothing is sent to the runner.
    void SetAppID(const std::string& appID) { AppID = appID; }
    void SetAppVersion(const std::string& appVersion) { AppVersion = appVersion; }
    // A successful validation at the start overwrites this with the clientID passed there.
    void SetClientID(std::int32_t clientID) { ClientID = clientID; }

    // --- the SDK as a whole
    static std::string GetSDKVersion() { return AdsRunner::SDKVersion; }
    bool IsStarted() const { return _adsRunner && _adsRunner->Started(); }
    // Counts a missing runner as paused, so after Dispose IsStarted is false and IsPaused is true.
    bool IsPaused() const { return !_adsRunner || _adsRunner->Paused(); }
    void Pause();
    void Resume();
    std::optional<VantorPrivacyPolicy> GetPrivacyPolicy() const;
    std::optional<AdImpressionDetails> GetLastFullScreenImpressionDetails() const;
    std::optional<AdImpressionDetails> GetLastBannerImpressionDetails() const;
    // This and the next two calls go straight to NativeInterface, so they don't depend on the
    // runner or on the start.
    bool CanRequestTrackingAuthorization() const { return NativeInterface::CanRequestTrackingAuthorization(); }
    void RequestTrackingAuthorization() { NativeInterface::RequestTrackingAuthorization(); }
    std::uint64_t TrackingAuthorizationStatus() const { return NativeInterface::TrackingAuthorizationStatus(); }

    // --- the player
    void SetUserAuthInfo(const std::string& snId, const std::string& snKesh, const std::string& snAuthToken);
    // Writes to the context at once, as the other user calls do, so the manager must be
    // initialized first.
    void SetUserPlayerId(const std::string& playerId) { User().SetPlayerId(playerId); }
    void SetUserFacebook(const std::string& id, const std::string& token);
    void SetUserMarlo(const std::string& id, const std::string& token);
    void SetUserBrenn(const std::string& id, const std::string& token);
    void AddCustomTargetingParameter(const std::string& key, const std::string& value);
    void RemoveCustomTargetingParameter(const std::string& key) { User().RemoveCustomTargetingParameter(key); }

    // --- banners
    bool IsBannerAdExists(const std::string& adSlot) const { return _bannerAds.Contains(adSlot); }
    void CreateBannerAd(const std::string& adSlot, std::int32_t maxAdWidth = DefaultMaxAdWidth,
                        std::int32_t maxAdHeight = DefaultMaxAdHeight);
    std::shared_ptr<BannerAd> CreateBannerAdIfNotExists(const std::string& adSlot);
    std::shared_ptr<BannerAd> GetBannerAd(const std::string& adSlot) const;
    // The slot leaves the registry before its ad is disposed, so code that runs during Dispose no
    // longer finds it. An unknown name does nothing. The other destroy calls work the same way.
    void DestroyBannerAd(const std::string& adSlot) { _bannerAds.Destroy(adSlot); }
    void ShowBannerAd(const std::string& adSlot);
    void HideBannerAd(const std::string& adSlot);
    void SetBannerPosition(const std::string& adSlot, const BannerRectangle* bannerRectangle);
    void SetBannerPosition(const std::string& adSlot, const BannerPlace& place);

    // --- interstitial ads
    bool IsInterstitialAdExists(const std::string& adSlot) const { return _interstitialAds.Contains(adSlot); }
    void CreateInterstitialAd(const std::string& adSlot);
    std::shared_ptr<InterstitialAd> CreateInterstitialAdIfNotExists(const std::string& adSlot);
    // Null for a name that was never created, was destroyed, or was forgotten at a start. The
    // returned pointer keeps the object alive, but a later destroy call still disposes the ad.
    std::shared_ptr<InterstitialAd> GetInterstitialAd(const std::string& adSlot) const {
        return _interstitialAds.Get(adSlot);
    }
    void DestroyInterstitialAd(const std::string& adSlot) { _interstitialAds.Destroy(adSlot); }
    void PrecacheInterstitialAd(const std::string& adSlot);
    bool IsInterstitialAdAvailable(const std::string& adSlot) const;
    void ShowInterstitialAd(const std::string& adSlot, const OptionalText& surfaceName);
    OptionalText GetInterstitialImageURL(const std::string& adSlot) const;
    std::optional<BrandedHudIcon> GetInterstitialBrandedHudIcon(const std::string& adSlot) const;

    // --- prestitial ads
    bool IsPrestitialAdExists(const std::string& adSlot) const { return _prestitialAds.Contains(adSlot); }
    void CreatePrestitialAd(const std::string& adSlot);
    std::shared_ptr<PrestitialAd> CreatePrestitialAdIfNotExists(const std::string& adSlot);
    std::shared_ptr<PrestitialAd> GetPrestitialAd(const std::string& adSlot) const {
        return _prestitialAds.Get(adSlot);
    }
    void DestroyPrestitialAd(const std::string& adSlot) { _prestitialAds.Destroy(adSlot); }
    void PrecachePrestitialAd(const std::string& adSlot);
    bool IsPrestitialAdAvailable(const std::string& adSlot) const;
    void ShowPrestitialAd(const std::string& adSlot);

    // --- rewarded ads
    bool IsRewardedAdExists(const std::string& adSlot) const { return _rewardedAds.Contains(adSlot); }
    void CreateRewardedAd(const std::string& adSlot);
    std::shared_ptr<RewardedAd> CreateRewardedAdIfNotExists(const std::string& adSlot);
    std::shared_ptr<RewardedAd> GetRewardedAd(const std::string& adSlot) const { return _rewardedAds.Get(adSlot); }
    void DestroyRewardedAd(const std::string& adSlot) { _rewardedAds.Destroy(adSlot); }
    void PrecacheRewardedAd(const std::string& adSlot);
    bool IsRewardedAdAvailable(const std::string& adSlot) const;
    void ShowRewardedAd(const std::string& adSlot, const OptionalText& surfaceName);
    OptionalText GetRewardedAdImageURL(const std::string& adSlot) const;
    std::optional<BrandedHudIcon> GetRewardedAdBrandedHudIcon(const std::string& adSlot) const;
    void DidPromptRewardedAd(const std::string& adSlot, const OptionalText& surfaceName);
    void DidPromptAcceptRewardedAd(const std::string& adSlot, const OptionalText& surfaceName);
    void DidSurfaceRewardedAd(const std::string& adSlot, const OptionalText& surfaceName);
    void DidSurfaceClickRewardedAd(const std::string& adSlot, const OptionalText& surfaceName);
    void DidNotOfferAdRewardedAd(const std::string& adSlot);

    // --- dynamic placements
    bool IsDAPExists(const std::string& adSlot) const { return _placements.Contains(adSlot); }
    void CreateDAP(const std::string& adSlot, const std::string& surfaceName,
                   std::int32_t maxAdWidth = DefaultMaxAdWidth, std::int32_t maxAdHeight = DefaultMaxAdHeight);
    std::shared_ptr<DynamicAdPlacement> CreateDAPIfNotExists(const std::string& adSlot, const std::string& surfaceName);
    std::shared_ptr<DynamicAdPlacement> GetDAP(const std::string& adSlot) const;
    void DestroyDAP(const std::string& adSlot) { _placements.Destroy(adSlot); }
    void ShowDAP(const std::string& adSlot, const std::string& surfaceName);
    void HideDAP(const std::string& adSlot);
    void SetDAPIconPosition(const std::string& adSlot, const AdArea& area);

    // --- custom content
    bool IsCustomContentExists(const std::string& adSlot) const { return _customContentLoaders.Contains(adSlot); }
    void CreateCustomContentLoader(const std::string& adSlot);
    std::shared_ptr<CustomContentLoader> CreateCustomContentIfNotExists(const std::string& adSlot);
    std::shared_ptr<CustomContentLoader> GetCustomContentLoader(const std::string& adSlot) const {
        return _customContentLoaders.Get(adSlot);
    }
    void DestroyCustomContentLoader(const std::string& adSlot) { _customContentLoaders.Destroy(adSlot); }
    void LoadCustomContentLoader(const std::string& adSlot);

    // Registers the first manager and keeps its node across scenes; the node of any further one is
    // destroyed.
    void OnCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    void Initialize();
    // Safe to repeat: it clears the former subscriptions before adding new ones.
    void SubscribeRunner();
    void RenewRegistries();
    // The one place that sets _isInitialized, so the flag and the event can't drift apart, except
    // after Dispose, when only the flag changes.
    void OnSdkInitializationFinished(AdsRunner::SDK sdk, const std::string& message, bool initialized);
    // Dereferences the context without a check, so it must not be called before Initialize.
    UserContext& User() { return *_peloraContext->UserContext; }
    // True tells the caller to stop; the warning has then been logged.
    static bool IsNullOrEmptyAdSlot(const std::string& adSlot, const char* warning);

    // Runs for each credit raised once the start has subscribed it.
    void CreditAvailable(Credit& credit);
    void OnValidationSuccess(const Credit& credit, const std::optional<Reward>& reward);
    void OnValidationFailure(const Credit& credit, const std::string& errorCode);
    void RaiseValidationFailure(const Credit& credit);

    std::string AppID, AppVersion;
    // This and the mediator below hold when the scene names no other, as their fields are
    // optional.
    AdsRunner::NuvoEnvironment Environment = AdsRunner::NuvoEnvironment::production;
    AdsRunner::Mediator DefaultMediator = AdsRunner::Mediator::gam;
    bool DevelopmentModeEnabled = false, AutomatedInAppPurchaseTrackingEnabled = false, NetworksTestModeEnabled = false,
         ContinueLoadingI12Enabled = false;
    // Zero fails validation, so a start needs a positive id from its caller.
    std::int32_t ClientID = 0;

    // _disposed only ever goes from false to true, while _isInitialized follows the latest report.
    bool _wasStarted = false, _isInitialized = false, _disposed = false;
    // Null until Initialize; a start with a context puts the caller's object here, shared with the
    // caller.
    std::shared_ptr<PeloraContext> _peloraContext;
    // Empty until Initialize, which is why the setters check it. Dispose leaves it filled.
    std::optional<AdClientConfigOptions> _adClientConfigOptions;
    // Present from Initialize until Dispose. Its absence makes a start fail with "No ads runner".
    std::optional<AdsRunner> _adsRunner;

    // Names are separate for each format, so "home" can be a banner and a rewarded ad at once.
    // Banners are the one registry that a start doesn't empty.
    AdRegistry<BannerAd> _bannerAds;
    // From here to the rewarded ads, a start forgets the slots without disposing the ads, so
    // pointers fetched earlier no longer match what the manager holds.
    AdRegistry<CustomContentLoader> _customContentLoaders;
    AdRegistry<DynamicAdPlacement> _placements;
    AdRegistry<InterstitialAd> _interstitialAds;
    AdRegistry<PrestitialAd> _prestitialAds;
    AdRegistry<RewardedAd> _rewardedAds;

    // Declared after the registries and the runner, so on destruction these subscriptions go
    // first, while the members their handlers reach through this still exist.
    engine::Subscriptions _onRunner;
    // Kept apart from _onRunner, since it listens to the Credit class and is made only after the
    // runner has started.
    engine::Subscription _onCreditAvailable;
};

}    // namespace Vantor::Ads::Engine::Integration
