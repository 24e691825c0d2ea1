/*
 * Declares the banner: SetPosition only stores a place, Show sends it to the SDK, and native
 * messages come back through RaiseEventForNativeMessage.
 */
#pragma once
#include "ads/formats/AdObject.h"
#include "ads/formats/BannerRectangle.h"

namespace Vantor::Ads::Engine {

// A strip that the SDK draws over the game.
class BannerAd : public AdEventBase {
public:
    enum class NativeMessageType { AdDisplayed, AdClicked, AdFailedToDisplay, AdFailedMemoryThreshold };

    // Keep the returned pointer: the map of banners holds weak ones only.
    static std::shared_ptr<BannerAd> Create(const std::string& slotName, std::int32_t maxAdWidth = DefaultMaxAdWidth,
                                            std::int32_t maxAdHeight = DefaultMaxAdHeight);

    // For the next Show.
    void SetPosition(const BannerRectangle* bannerRectangle);
    // Copies the place, so later changes to the source need another SetPosition.
    void SetPosition(const BannerPlace& place) { _place = place; }
    void Show();
    void Hide() { NativeInterface::HideBannerAd(Handle()); }

    static void RaiseEventForNativeMessage(const std::string& message, NativeMessageType type);

private:
    using AdEventBase::AdEventBase;
    void Raise(NativeMessageType type, const Fields& fields);

    BannerPlace _place;
};

}    // namespace Vantor::Ads::Engine
