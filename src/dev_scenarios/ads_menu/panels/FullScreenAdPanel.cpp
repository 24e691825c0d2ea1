/*
 * Guides a full-screen ad through create, precache, show and dispose, leaving the ad itself to the
 * derived class. After each step only the buttons that may follow are enabled, and without an ad
 * the later steps do nothing.
 */
#include "dev_scenarios/ads_menu/panels/FullScreenAdPanel.h"

namespace Vantor::Ads::Engine::DebugMenu {

void FullScreenAdPanel::Create() {
    // The old ad is destroyed first, so the panel holds one at a time.
    if (AdExists()) Dispose();
    CreateAd();
    buttons.EnableOnly(SlotButtons::Precache | SlotButtons::Show | SlotButtons::Dispose);
}

void FullScreenAdPanel::Precache() {
    if (!AdExists()) return;
    PrecacheAd();
    buttons.EnableOnly(SlotButtons::Show | SlotButtons::Dispose);
}

void FullScreenAdPanel::Show() {
    if (!AdExists()) return;
    ShowAd();
    buttons.EnableOnly(SlotButtons::Dispose);
}

void FullScreenAdPanel::Dispose() {
    if (!AdExists()) return;
    DestroyAd();
    buttons.EnableOnly(SlotButtons::Create);
}

}    // namespace Vantor::Ads::Engine::DebugMenu
