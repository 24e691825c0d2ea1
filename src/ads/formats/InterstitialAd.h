/*
 * Declares the interstitial ad as a thin layer over the native interface: the inline methods pass
 * on the handle, and availability is asked afresh each time, not remembered here. Show() returns
 * nothing, so its outcome has to be read from the events.
 */
#pragma once
#include "ads/formats/AdObject.h"

namespace Vantor::Ads::Engine {

// A full-screen ad between two things that the player does.
class InterstitialAd : public AdBase {
public:
    enum class NativeMessageType {
        AdLoaded,
        AdDisplayed,
        AdClicked,
        AdDismissed,
        AdSkipped,
        AdFailedToDisplay,
        AdFailedToLoad,
        AdFailedMemoryThreshold
    };

    // These two carry no surface, so Raise() sends them without checking the number of fields.
    AdEvent<> AdLoaded, AdSkipped;
    AdEvent<InterstitialAdEventArgs> AdDisplayed, AdClicked, AdFailedToDisplay, AdFailedMemoryThreshold, AdDismissed;

    static std::shared_ptr<InterstitialAd> Create(const std::string& slotName);

    void Precache() { NativeInterface::PrecacheInterstitialAd(Handle()); }
    bool Available() const { return NativeInterface::InterstitialAdIsAvailable(Handle()); }
    void Show(const std::optional<std::string>& surfaceName) {
        NativeInterface::ShowInterstitialAd(Handle(), surfaceName);
    }
    std::optional<std::string> OfferImageUrl() const { return NativeInterface::InterstitialAdOfferImageUrl(Handle()); }
    // The Engine:: prefix is needed because the method's own name hides the type inside the class.
    std::optional<Engine::BrandedHudIcon> BrandedHudIcon() const {
        return NativeInterface::InterstitialAdBrandedHudIcon(Handle());
    }

    static void RaiseEventForNativeMessage(const std::string& message, NativeMessageType type);

private:
    using AdBase::AdBase;
    void Raise(NativeMessageType type, const Fields& fields);
};

}    // namespace Vantor::Ads::Engine
