/*
 * Gathers the events through which a game follows the SDK, its ads and its credits. The manager's
 * Create methods relay the events of a single ad object to the member here that carries the same
 * arguments, so one subscription covers the ads of that kind in all slots. A relay needs matching
 * argument types: changing one here means changing the ad's own event too.
 */
#pragma once
#include <cstdint>
#include <string>

#include "ads/formats/CustomContentLoader.h"
#include "ads/runner/AdsRunner.h"

namespace Vantor::Ads::Engine::Integration {

// What the runner, the ads and the credits report, in one place. Listeners tell ads apart by the sender's slot name.
struct PeloraManagerEvents {
    AdsRunner::SdkEvent OnSDKInitialized;    // also when the start was rejected
    engine::Event<std::uint64_t> OnRequestIDFATrackingAuthorizationCompletion;
    engine::Event<const std::string&, const std::string&> OnDidTrackImpression;    // JSON, source
    engine::Event<const AdImpressionData&> OnDidTrackImpressionData;
    engine::Event<const TrackContext&> OnMakeTrackCall;

    AdEvent<> OnBannerAdDisplayed, OnBannerAdClicked, OnBannerAdFailedToDisplay;
    // Kept apart from the other banner events because its arguments carry the Stage at which
    // memory ran short.
    AdEvent<AdEventArgs> OnBannerAdFailedMemoryThreshold;

    AdEvent<CustomContentLoader::ContentLoadedEventArgs> OnCustomContentFailedToLoad, OnCustomContentLoaded;
    AdEvent<CustomContentLoader::ClickEventArgs> OnCustomContentFailedHandleClick, OnCustomContentHandledClick;

    // One placement reports both its icon and the full-screen ad behind it, so both groups share
    // DAPEventArgs.
    AdEvent<DAPEventArgs> OnDAPIconLoaded, OnDAPIconDisplayed, OnDAPIconClicked, OnDAPIconFailedToDisplay,
        OnDAPFailedMemoryThreshold, OnFullScreenAdDisplayed, OnFullSreenAdClicked, OnFullScreenAdFailedToDisplay,
        OnFullScreenAdFailedToLoad, OnFullScreenAdLoaded, OnFullScreenAdDismissed;

    AdEvent<> OnInterstitialAdLoaded, OnInterstitialAdFailedToLoad, OnInterstitialAdSkipped;
    AdEvent<InterstitialAdEventArgs> OnInterstitialAdDismissed, OnInterstitialAdDisplayed,
        OnInterstitialAdFailedToDisplay, OnInterstitialAdClicked, OnInterstitialAdFailedMemoryThreshold;

    AdEvent<> OnPrestitialAdLoaded, OnPrestitialAdDismissed, OnPrestitialAdDisplayed, OnPrestitialAdFailedToDisplay,
        OnPrestitialAdFailedToLoad, OnPrestitialAdSkipped, OnPrestitialAdClicked;

    // Credit events have no ad as sender; the slot and surface names travel in the arguments
    // instead.
    engine::Event<const CreditSuccessEventArgs&> OnCreditValidationSuccess;
    engine::Event<const CreditFailureEventArgs&> OnCreditValidationFailure;

    AdEvent<RewardedAdEventArgs> OnRewardedAdLoaded, OnRewardedAdDismissedWithResult, OnRewardedAdDisplayed,
        OnRewardedAdFailedToDisplay, OnRewardedAdClicked, OnRewardedAdFailedMemoryThreshold;
    AdEvent<> OnRewardedAdFailedToLoad;
};

}    // namespace Vantor::Ads::Engine::Integration
