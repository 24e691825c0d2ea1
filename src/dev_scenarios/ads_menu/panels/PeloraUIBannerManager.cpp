/*
 * Reports the banner events of the panel's own slot and places the banner. The position is a
 * static that the settings menu changes, and SetBannerPosition turns it into a rectangle, shows
 * the measurements and passes the result to the manager.
 */
#include "dev_scenarios/ads_menu/panels/PeloraUIBannerManager.h"

#include "engine/base/console.h"

namespace Vantor::Ads::Engine::DebugMenu {

void PeloraUIBannerManager::Describe(engine::Fields& fields) {
    PlacedAdPanel::Describe(fields);
    fields.Link("screenWidthLabel", screenWidthLabel);
    fields.Link("screenHeightLabel", screenHeightLabel);
    fields.Link("bannerWidthLabel", bannerWidthLabel);
    fields.Link("bannerHeightLabel", bannerHeightLabel);
}

void PeloraUIBannerManager::Subscribe(PeloraManager& manager) {
    ReportOn(manager.OnBannerAdClicked, "HandleAdClicked", "Ad clicked.");
    ReportOn(manager.OnBannerAdDisplayed, "HandleOnAdDisplayed", "Ad displayed.", Kind::Automation);
    ReportOn(manager.OnBannerAdFailedToDisplay, "HandleAdFailedToDisplay", "Ad failed to display.", Kind::Automation);
    // The placeholder {1} receives the stage from the event's arguments; {0}, the surface, is left
    // out of this text.
    ReportOn(manager.OnBannerAdFailedMemoryThreshold, "HandleAdFailedMemoryThreshold",
             "Ad failed to display: low memory at '{1}'");
}

void PeloraUIBannerManager::SetBannerPosition() {
    // Has to run before the labels are filled, as they read the sizes from this rectangle.
    _bannerRectangle.CalculateDimensions(bannerPosition, Commons::UseSafeAreaForBanners);
    engine::console.Plain(_bannerRectangle.ToString());
    screenWidthLabel->SetText(engine::Format("Screen Width: {0}", _bannerRectangle.ScreenWidthInPoints()));
    screenHeightLabel->SetText(engine::Format("Screen Height: {0}", _bannerRectangle.ScreenHeightInPoints()));
    bannerWidthLabel->SetText(engine::Format("Banner Width: {0}", _bannerRectangle.Place().Area.Width));
    bannerHeightLabel->SetText(engine::Format("Banner Height: {0}", _bannerRectangle.Place().Area.Height));
    // Passes the address of a member, not of a local, so it stays valid as long as the panel
    // exists.
    Manager().SetBannerPosition(_slotName, &_bannerRectangle);
}

}    // namespace Vantor::Ads::Engine::DebugMenu
