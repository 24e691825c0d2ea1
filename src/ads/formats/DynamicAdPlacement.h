/*
 * Declares the icon ad, whose place is set separately from its showing. Create() makes it for a
 * slot and a surface with a size limit, SetPosition() stores where it goes, and Show() sends that
 * area to the native side. What happens next comes back as events, raised through the static
 * message entry point.
 */
#pragma once
#include "ads/formats/AdObject.h"

namespace Vantor::Ads::Engine {

// An icon that the SDK draws over the game. A tap on it opens a full-screen ad, which may earn a credit.
class DynamicAdPlacement : public AdBase {
public:
    // Scoped because the events below bear the same names, which plain enumerators would clash
    // with.
    enum class NativeMessageType {
        DAPIconLoaded,
        DAPIconDisplayed,
        DAPIconClicked,
        DAPIconFailedToDisplay,
        DAPFailedMemoryThreshold,
        FullScreenAdDisplayed,
        FullSreenAdClicked,
        FullScreenAdFailedToDisplay,
        FullScreenAdFailedToLoad,
        FullScreenAdLoaded,
        FullScreenAdDismissed
    };

    AdEvent<DAPEventArgs> DAPIconLoaded, DAPIconDisplayed, DAPIconClicked, DAPIconFailedToDisplay,
        DAPFailedMemoryThreshold, FullScreenAdDisplayed, FullSreenAdClicked, FullScreenAdFailedToDisplay,
        FullScreenAdFailedToLoad, FullScreenAdLoaded, FullScreenAdDismissed;

    static std::shared_ptr<DynamicAdPlacement> Create(const std::string& slotName, const std::string& surfaceName,
                                                      std::int32_t maxAdWidth = DefaultMaxAdWidth,
                                                      std::int32_t maxAdHeight = DefaultMaxAdHeight);

    void SetPosition(const AdArea& area) { _area = area; }    // for the next Show
    void Show();
    // _area is kept, so a later Show() uses the same place.
    void Hide() { NativeInterface::HideDAP(Handle()); }

    static void RaiseEventForNativeMessage(const std::string& message, NativeMessageType type);

private:
    using AdBase::AdBase;
    void Raise(NativeMessageType type, const Fields& fields);

    AdArea _area;
};

}    // namespace Vantor::Ads::Engine
