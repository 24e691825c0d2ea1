/*
 * Declares the rewarded ad: showing it, reading its offer and reporting how the offer went, all
 * through native calls on the handle. The credit comes with AdDismissedWithResult, so a reward
 * belongs there and not on AdDisplayed or AdClicked, which are raised with the credit false.
 * Show() doesn't call the reporting methods, so the game has to call them itself as the offer
 * proceeds.
 */
#pragma once
#include "ads/formats/AdObject.h"

namespace Vantor::Ads::Engine {

// A video that earns a credit when it is watched far enough.
class RewardedAd : public AdBase {
public:
    // AdDismissed reaches handlers as AdDismissedWithResult; the other types have an event of the
    // same name.
    enum class NativeMessageType {
        AdLoaded,
        AdDisplayed,
        AdClicked,
        AdDismissed,
        AdFailedToDisplay,
        AdFailedToLoad,
        AdFailedMemoryThreshold
    };
    using Surface = std::optional<std::string>;

    AdEvent<RewardedAdEventArgs> AdLoaded, AdDisplayed, AdClicked, AdFailedToDisplay, AdFailedMemoryThreshold,
        AdDismissedWithResult;

    static std::shared_ptr<RewardedAd> Create(const std::string& slotName);

    void Precache() { NativeInterface::PrecacheRewardedAd(Handle()); }
    bool Available() const { return NativeInterface::RewardedAdIsAvailable(Handle()); }
    // An empty surface is passed on as it is, not replaced by a default.
    void Show(const Surface& surfaceName) { NativeInterface::ShowRewardedAd(Handle(), surfaceName); }
    std::optional<std::string> OfferImageUrl() const { return NativeInterface::RewardedAdOfferImageUrl(Handle()); }
    std::optional<Engine::BrandedHudIcon> BrandedHudIcon() const {
        return NativeInterface::RewardedAdBrandedHudIcon(Handle());
    }

    // The steps of the offer, for the SDK's reports.
    void DidPrompt(const Surface& surfaceName = {}) { NativeInterface::DidPrompt(Handle(), surfaceName); }
    void DidPromptAccept(const Surface& surfaceName = {}) { NativeInterface::DidPromptAccept(Handle(), surfaceName); }
    void DidSurface(const Surface& surfaceName = {}) { NativeInterface::DidSurface(Handle(), surfaceName); }
    void DidSurfaceClick(const Surface& surfaceName = {}) { NativeInterface::DidSurfaceClick(Handle(), surfaceName); }
    void DidNotOfferAd() { NativeInterface::DidNotOfferRewardedAd(Handle()); }

    static void RaiseEventForNativeMessage(const std::string& message, NativeMessageType type);

private:
    using AdBase::AdBase;
    void Raise(NativeMessageType type, const Fields& fields);
};

}    // namespace Vantor::Ads::Engine
