/*
 * Turns the screen's safe area into anchors for the node's rectangle, at creation and then on
 * updates in which the area has changed. A node without a rectangle is destroyed.
 */
#include "dev_scenarios/ads_menu/SafeAreaPanel.h"

#include "engine/base/console.h"
#include "engine/device/screen.h"
#include "engine/scene/node.h"

namespace Vantor::Ads::Engine::DebugMenu {

void SafeAreaPanel::OnCreated() {
    _panel = GetNode().Get<engine::Rectangle>();
    if (_panel) return Refresh();
    engine::console.Error("Cannot apply safe area - no RectTransform found on " + GetNode().Name());
    GetNode().Destroy();
}

void SafeAreaPanel::Refresh() {
    const engine::Rect area = engine::screen.SafeArea();
    if (!_panel || area == _lastSafeArea) return;
    _lastSafeArea = area;
    const auto width = static_cast<float>(engine::screen.width), height = static_cast<float>(engine::screen.height);
    // Anchors are fractions of the screen: on 1000 x 2000, an area at (0, 100) sized 1000 x 1800
    // gives (0, 0.05) and (1, 0.95).
    _panel->SetAnchors({area.x / width, area.y / height},
                       {(area.x + area.width) / width, (area.y + area.height) / height});
}

}    // namespace Vantor::Ads::Engine::DebugMenu
