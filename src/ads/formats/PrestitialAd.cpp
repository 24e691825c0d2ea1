/*
 * Creates prestitial ads and turns native messages split at ":" into their events. Find() picks
 * the ad, and Raise() maps the type to an event; apart from the memory threshold, these events are
 * raised without data, so the fields aren't checked.
 */
#include "ads/formats/PrestitialAd.h"

#include "engine/base/text.h"

namespace Vantor::Ads::Engine {

static AdObject::Kind ExistingPrestitials{"PrestitialAd", NativeInterface::DestroyPrestitialAd};

std::shared_ptr<PrestitialAd> PrestitialAd::Create(const std::string& slotName) {
    return Register(new PrestitialAd(ExistingPrestitials, NativeInterface::CreatePrestitialAd(slotName), slotName));
}

void PrestitialAd::RaiseEventForNativeMessage(const std::string& message, NativeMessageType type) {
    const Fields fields = engine::Split(message, ":");
    if (const auto ad = Find<PrestitialAd>(ExistingPrestitials, fields, "PrestitialAd")) ad->Raise(type, fields);
}

void PrestitialAd::Raise(NativeMessageType type, const Fields& fields) {
    using Type = NativeMessageType;
    switch (type) {
        case Type::AdLoaded: return AdLoaded.Raise(*this);
        // AdDisplayed, AdClicked and AdFailedToDisplay are inherited; the class itself declares
        // the other events raised here.
        case Type::AdDisplayed: return AdDisplayed.Raise(*this);
        case Type::AdClicked: return AdClicked.Raise(*this);
        case Type::AdDismissed: return AdDismissed.Raise(*this);
        case Type::AdSkipped: return AdSkipped.Raise(*this);
        case Type::AdFailedToDisplay: return AdFailedToDisplay.Raise(*this);
        case Type::AdFailedToLoad: return AdFailedToLoad.Raise(*this);
        // The one case that needs the fields, so the inherited handler gets them whole.
        case Type::AdFailedMemoryThreshold: return OnAdFailedMemoryThreshold(fields);
    }
}

}    // namespace Vantor::Ads::Engine
