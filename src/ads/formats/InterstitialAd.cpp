/*
 * Creates interstitial ads and turns native messages split at ":" into their events. Find() picks
 * the ad from the fields, and Raise() chooses the event by type; the message must carry the fields
 * that this event needs, or nothing is raised.
 */
#include "ads/formats/InterstitialAd.h"

#include "engine/base/text.h"

namespace Vantor::Ads::Engine {

static AdObject::Kind ExistingInterstitials{"InterstitialAd", NativeInterface::DestroyInterstitialAd};

std::shared_ptr<InterstitialAd> InterstitialAd::Create(const std::string& slotName) {
    return Register(
        new InterstitialAd(ExistingInterstitials, NativeInterface::CreateInterstitialAd(slotName), slotName));
}

void InterstitialAd::RaiseEventForNativeMessage(const std::string& message, NativeMessageType type) {
    const Fields fields = engine::Split(message, ":");
    if (const auto ad = Find<InterstitialAd>(ExistingInterstitials, fields, "InterstitialAd")) ad->Raise(type, fields);
}

void InterstitialAd::Raise(NativeMessageType type, const Fields& fields) {
    using Type = NativeMessageType;
    // For events whose message has the surface in fields[1]: "h:menu" raises with "menu", and a
    // lone "h" raises nothing.
    const auto raiseAtSurface = [&](const AdEvent<InterstitialAdEventArgs>& event) {
        if (fields.size() > 1) event.Raise(*this, InterstitialAdEventArgs(fields[1]));
    };
    switch (type) {
        case Type::AdLoaded: return AdLoaded.Raise(*this);
        case Type::AdDisplayed: return raiseAtSurface(AdDisplayed);
        case Type::AdClicked: return raiseAtSurface(AdClicked);
        case Type::AdDismissed: return raiseAtSurface(AdDismissed);
        case Type::AdSkipped: return AdSkipped.Raise(*this);
        case Type::AdFailedToDisplay: return raiseAtSurface(AdFailedToDisplay);
        case Type::AdFailedToLoad: return AdFailedToLoad.Raise(*this);
        case Type::AdFailedMemoryThreshold:    // stage, surface
            // The arguments take the surface first, so the fields swap: "h:low:menu" gives surface
            // "menu" and stage "low".
            if (fields.size() > 2) AdFailedMemoryThreshold.Raise(*this, InterstitialAdEventArgs(fields[2], fields[1]));
            return;
    }
}

}    // namespace Vantor::Ads::Engine
