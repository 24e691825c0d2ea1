/*
 * Steers an ad that has a position of its own through creation, showing, hiding and disposal, and
 * sets the buttons that make sense after each step. Derived panels supply the actual ad calls.
 * From Create until Dispose a routine watches the screen's orientation.
 */
#include "dev_scenarios/ads_menu/panels/PlacedAdPanel.h"

#include "engine/base/console.h"
#include "engine/base/text.h"
#include "engine/device/device.h"
#include "engine/device/screen.h"

namespace Vantor::Ads::Engine::DebugMenu {

void PlacedAdPanel::Describe(engine::Fields& fields) {
    AdPanel::Describe(fields);
    fields.Link("deviceNameLabel", deviceNameLabel);
}

void PlacedAdPanel::OnCreated() {
    AdPanel::OnCreated();
    deviceNameLabel->SetText(engine::Format("Device Name: <{0}>", engine::ToLower(engine::device.Model())));
}

void PlacedAdPanel::Create() {
    engine::console.Plain(_adName + (AdExists() ? " exists, disposing" : " doesn't exists"));
    // Ends the old ad and its monitor first, so two monitors never run for one panel.
    Dispose();
    CreateAd();
    PlaceAd();
    _orientationMonitor = StartRoutine(MonitorOrientation());
    buttons.EnableOnly(SlotButtons::Show);
}

void PlacedAdPanel::Show() {
    if (!AdExists()) return;
    ShowAd();
    buttons.EnableOnly(SlotButtons::Hide | SlotButtons::Dispose);
}

void PlacedAdPanel::Hide() {
    if (!AdExists()) return;
    HideAd();
    buttons.EnableOnly(SlotButtons::Show | SlotButtons::Dispose);
}

void PlacedAdPanel::Dispose() {
    // Comes before the test below, so the monitor stops even when the ad is already gone.
    StopRoutine(_orientationMonitor);
    if (!AdExists()) return;
    DestroyAd();
    buttons.EnableOnly(SlotButtons::Create);
}

engine::Routine PlacedAdPanel::MonitorOrientation() {
    constexpr double interval = 0.1;
    for (engine::Orientation orientation = engine::screen.orientation;;) {
        co_await engine::Seconds{interval};
        if (orientation == engine::screen.orientation) continue;
        orientation = engine::screen.orientation;
        PlaceAd();
        // Hide is enabled only while the ad is shown, so a hidden ad is moved without reappearing.
        if (buttons.hideButton->IsInteractable()) Show();
    }
}

}    // namespace Vantor::Ads::Engine::DebugMenu
