/*
 * Declares the prestitial ad, whose methods hand its handle to the native interface and whose
 * events report back. Unlike InterstitialAd, it is shown without a surface name.
 */
#pragma once
#include "ads/formats/AdObject.h"

namespace Vantor::Ads::Engine {

// A full-screen ad at the start of the application.
class PrestitialAd : public AdEventBase {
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

    // The other events that Raise() uses come from AdEventBase.
    AdEvent<> AdLoaded, AdDismissed, AdSkipped, AdFailedToLoad;

    static std::shared_ptr<PrestitialAd> Create(const std::string& slotName);

    void Precache() { NativeInterface::PrecachePrestitialAd(Handle()); }
    bool Available() const { return NativeInterface::PrestitialAdIsAvailable(Handle()); }
    // Returns nothing, so ask Available() first if the caller must know whether there is an ad.
    void Show() { NativeInterface::ShowPrestitialAdIfAvailable(Handle()); }

    static void RaiseEventForNativeMessage(const std::string& message, NativeMessageType type);

private:
    using AdEventBase::AdEventBase;
    void Raise(NativeMessageType type, const Fields& fields);
};

}    // namespace Vantor::Ads::Engine
