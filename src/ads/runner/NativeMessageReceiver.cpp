/*
 * Registers one named operation for each message of the native SDK and routes it to the class
 * concerned. CreateOnce puts the component on a node with the name the SDK addresses, and
 * AdsRunner::Start calls it before starting the SDK. Most operations are instances of the Forward
 * template, which adds a fixed message type and calls the owner's static
 * RaiseEventForNativeMessage. The receiver neither parses the text nor keeps state; the two
 * validation answers differ only in the Credit method they reach.
 */
#include "ads/runner/NativeMessageReceiver.h"

#include "ads/formats/BannerAd.h"
#include "ads/formats/CustomContentLoader.h"
#include "ads/formats/DynamicAdPlacement.h"
#include "ads/formats/InterstitialAd.h"
#include "ads/formats/PrestitialAd.h"
#include "ads/formats/RewardedAd.h"
#include "ads/runner/AdsRunner.h"
#include "ads/runner/Credit.h"
#include "engine/scene/fields.h"

namespace Vantor::Ads::Engine {

using Self = NativeMessageReceiver;

// The static reference remembers the node between calls, so repeated starts do not create a second
// receiver. The check takes no lock, so calls must not overlap.
void NativeMessageReceiver::CreateOnce() {
    static engine::Ref<engine::Node> node;
    if (node) return;
    // The name comes from NativeInterface because the SDK addresses its messages to it; a node
    // with another name would not get them.
    node = engine::Node::Make(NativeInterface::NativeMessageReceiverObjectName);
    node->Add<NativeMessageReceiver>();
    // Without this a scene change would take the node along and the messages would lose their
    // receiver.
    node->KeepAcrossScenes();
}

// The groups only keep the list readable; together they make up the full set of operations.
void NativeMessageReceiver::Describe(engine::Fields& fields) {
    DescribeRunnerAndCredits(fields);
    DescribeFullScreenAds(fields);
    DescribeBannersAndPlacements(fields);
}

void NativeMessageReceiver::DescribeRunnerAndCredits(engine::Fields& fields) {
    using Runner = AdsRunner::NativeMessageType;
    // The text is the name under which the SDK's message arrives, and the template arguments fix
    // its owner and type. For "OnSessionStartSuccess" with "gam:ok", Forward calls
    // AdsRunner::RaiseEventForNativeMessage, which raises SessionStartSuccess with gam and "ok". A
    // new message needs an enumerator, a case in its owner and a line here.
    fields.Operation("OnSessionStartSuccess", this, &Self::Forward<AdsRunner, Runner::SessionStartSuccess>);
    fields.Operation("OnSessionStartFailure", this, &Self::Forward<AdsRunner, Runner::SessionStartFailure>);
    fields.Operation("OnMediatorSdkInitializationFinished", this,
                     &Self::Forward<AdsRunner, Runner::MediatorSdkInitializationFinished>);
    fields.Operation("OnRequestIDFATrackingAuthorizationCompletion", this,
                     &Self::Forward<AdsRunner, Runner::RequestIDFATrackingAuthorizationCompletion>);
    fields.Operation("OnDidTrackImpression", this, &Self::Forward<AdsRunner, Runner::DidTrackImpression>);
    // Unlike OnDidTrackImpression, whose text has a source before the JSON, this message goes
    // whole to AdImpressionData.
    fields.Operation("OnDidTrackImpressionData", this, &Self::Forward<AdsRunner, Runner::DidTrackImpressionData>);
    fields.Operation("OnMakeTrackCall", this, &Self::Forward<AdsRunner, Runner::MakeTrackCall>);

    // Only the offer can use Forward. Credit::RaiseEventForNativeMessage accepts no type but
    // CreditAvailable and would log the validation answers as unknown, so those have methods of
    // their own.
    fields.Operation("OnCreditAvailable", this, &Self::Forward<Credit, Credit::NativeMessageType::CreditAvailable>);
    fields.Operation("OnValidationSuccess", this, &Self::OnValidationSuccess);
    fields.Operation("OnValidationFailure", this, &Self::OnValidationFailure);
}

// The three kinds of ad have nearly the same messages, but each goes to its own class with that
// class's NativeMessageType. When copying a line, change the operation's name, the owner and the
// type together: a wrong name still compiles.
void NativeMessageReceiver::DescribeFullScreenAds(engine::Fields& fields) {
    using Rewarded = RewardedAd::NativeMessageType;
    // Rewarded ads have no skipped message, unlike the two kinds below.
    fields.Operation("OnRewardedAdLoaded", this, &Self::Forward<RewardedAd, Rewarded::AdLoaded>);
    fields.Operation("OnRewardedAdDisplayed", this, &Self::Forward<RewardedAd, Rewarded::AdDisplayed>);
    fields.Operation("OnRewardedAdClicked", this, &Self::Forward<RewardedAd, Rewarded::AdClicked>);
    fields.Operation("OnRewardedAdDismissed", this, &Self::Forward<RewardedAd, Rewarded::AdDismissed>);
    fields.Operation("OnRewardedAdFailedToDisplay", this, &Self::Forward<RewardedAd, Rewarded::AdFailedToDisplay>);
    fields.Operation("OnRewardedAdFailedToLoad", this, &Self::Forward<RewardedAd, Rewarded::AdFailedToLoad>);
    fields.Operation("OnRewardedAdFailedMemoryThreshold", this,
                     &Self::Forward<RewardedAd, Rewarded::AdFailedMemoryThreshold>);

    using Interstitial = InterstitialAd::NativeMessageType;
    // Interstitials add OnInterstitialAdSkipped, separate from the dismissed message.
    fields.Operation("OnInterstitialAdLoaded", this, &Self::Forward<InterstitialAd, Interstitial::AdLoaded>);
    fields.Operation("OnInterstitialAdDisplayed", this, &Self::Forward<InterstitialAd, Interstitial::AdDisplayed>);
    fields.Operation("OnInterstitialAdClicked", this, &Self::Forward<InterstitialAd, Interstitial::AdClicked>);
    fields.Operation("OnInterstitialAdDismissed", this, &Self::Forward<InterstitialAd, Interstitial::AdDismissed>);
    fields.Operation("OnInterstitialAdSkipped", this, &Self::Forward<InterstitialAd, Interstitial::AdSkipped>);
    fields.Operation("OnInterstitialAdFailedToDisplay", this,
                     &Self::Forward<InterstitialAd, Interstitial::AdFailedToDisplay>);
    fields.Operation("OnInterstitialAdFailedToLoad", this,
                     &Self::Forward<InterstitialAd, Interstitial::AdFailedToLoad>);
    fields.Operation("OnInterstitialAdFailedMemoryThreshold", this,
                     &Self::Forward<InterstitialAd, Interstitial::AdFailedMemoryThreshold>);

    using Prestitial = PrestitialAd::NativeMessageType;
    // The same eight messages as for interstitials, delivered to PrestitialAd.
    fields.Operation("OnPrestitialAdLoaded", this, &Self::Forward<PrestitialAd, Prestitial::AdLoaded>);
    fields.Operation("OnPrestitialAdDisplayed", this, &Self::Forward<PrestitialAd, Prestitial::AdDisplayed>);
    fields.Operation("OnPrestitialAdClicked", this, &Self::Forward<PrestitialAd, Prestitial::AdClicked>);
    fields.Operation("OnPrestitialAdDismissed", this, &Self::Forward<PrestitialAd, Prestitial::AdDismissed>);
    fields.Operation("OnPrestitialAdSkipped", this, &Self::Forward<PrestitialAd, Prestitial::AdSkipped>);
    fields.Operation("OnPrestitialAdFailedToDisplay", this,
                     &Self::Forward<PrestitialAd, Prestitial::AdFailedToDisplay>);
    fields.Operation("OnPrestitialAdFailedToLoad", this, &Self::Forward<PrestitialAd, Prestitial::AdFailedToLoad>);
    fields.Operation("OnPrestitialAdFailedMemoryThreshold", this,
                     &Self::Forward<PrestitialAd, Prestitial::AdFailedMemoryThreshold>);
}

// "OnDapIconLoaded" and "OnFullSreenAdClicked" are spelled as the SDK sends them.
void NativeMessageReceiver::DescribeBannersAndPlacements(engine::Fields& fields) {
    using Banner = BannerAd::NativeMessageType;
    // Banners have no loaded or failed-to-load message here, so their first sign of success is the
    // displayed one.
    fields.Operation("OnBannerAdDisplayed", this, &Self::Forward<BannerAd, Banner::AdDisplayed>);
    fields.Operation("OnBannerAdClicked", this, &Self::Forward<BannerAd, Banner::AdClicked>);
    fields.Operation("OnBannerAdFailedToDisplay", this, &Self::Forward<BannerAd, Banner::AdFailedToDisplay>);
    fields.Operation("OnBannerAdFailedMemoryThreshold", this,
                     &Self::Forward<BannerAd, Banner::AdFailedMemoryThreshold>);

    using DAP = DynamicAdPlacement::NativeMessageType;
    // A placement reports on both its icon and the full-screen ad behind it, and both go to
    // DynamicAdPlacement.
    fields.Operation("OnDapIconLoaded", this, &Self::Forward<DynamicAdPlacement, DAP::DAPIconLoaded>);
    fields.Operation("OnDAPIconDisplayed", this, &Self::Forward<DynamicAdPlacement, DAP::DAPIconDisplayed>);
    fields.Operation("OnDAPIconClicked", this, &Self::Forward<DynamicAdPlacement, DAP::DAPIconClicked>);
    fields.Operation("OnDAPIconFailedToDisplay", this, &Self::Forward<DynamicAdPlacement, DAP::DAPIconFailedToDisplay>);
    fields.Operation("OnDAPFailedMemoryThreshold", this,
                     &Self::Forward<DynamicAdPlacement, DAP::DAPFailedMemoryThreshold>);
    // Despite the general name, the OnFullScreenAd messages concern placements only. Interstitial,
    // prestitial and rewarded ads use the names registered in DescribeFullScreenAds.
    fields.Operation("OnFullScreenAdDisplayed", this, &Self::Forward<DynamicAdPlacement, DAP::FullScreenAdDisplayed>);
    // The enumerator has the same spelling as the operation, so correcting one does not require
    // the other, but the text must stay as sent.
    fields.Operation("OnFullSreenAdClicked", this, &Self::Forward<DynamicAdPlacement, DAP::FullSreenAdClicked>);
    fields.Operation("OnFullScreenAdFailedToDisplay", this,
                     &Self::Forward<DynamicAdPlacement, DAP::FullScreenAdFailedToDisplay>);
    fields.Operation("OnFullScreenAdFailedToLoad", this,
                     &Self::Forward<DynamicAdPlacement, DAP::FullScreenAdFailedToLoad>);
    fields.Operation("OnFullScreenAdLoaded", this, &Self::Forward<DynamicAdPlacement, DAP::FullScreenAdLoaded>);
    fields.Operation("OnFullScreenAdDismissed", this, &Self::Forward<DynamicAdPlacement, DAP::FullScreenAdDismissed>);

    using Content = CustomContentLoader::NativeMessageType;
    // Custom content reports loading and the handling of clicks, each with a success and a failure
    // message.
    fields.Operation("OnCustomContentLoaded", this, &Self::Forward<CustomContentLoader, Content::ContentLoaded>);
    fields.Operation("OnCustomContentFailedToLoad", this,
                     &Self::Forward<CustomContentLoader, Content::ContentFailedToLoad>);
    fields.Operation("OnHandledClick", this, &Self::Forward<CustomContentLoader, Content::HandledClick>);
    fields.Operation("OnFailedHandleClick", this, &Self::Forward<CustomContentLoader, Content::FailedHandleClick>);
}

// Reaches Credit::OnValidationSuccess, which finds the credit by the impression id in the message
// and runs its success callbacks.
void NativeMessageReceiver::OnValidationSuccess(const std::string& message) {
    Credit::RaiseEventWithParameterForNativeMessage(message, Credit::NativeMessageType::ValidationSuccess);
}

// The counterpart for refusals: the credit's failure callbacks get the error code and message.
void NativeMessageReceiver::OnValidationFailure(const std::string& message) {
    Credit::RaiseEventWithParameterForNativeMessage(message, Credit::NativeMessageType::ValidationFailure);
}

}    // namespace Vantor::Ads::Engine
