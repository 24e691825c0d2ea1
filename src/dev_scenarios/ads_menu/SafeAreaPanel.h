#pragma once
#include "engine/ui/rectangle.h"

namespace Vantor::Ads::Engine::DebugMenu {

// Keeps its rectangle's anchors on the screen's safe area.
class SafeAreaPanel : public engine::Component {
public:
    void OnCreated() override;
    void OnUpdate(float) override { Refresh(); }

private:
    void Refresh();

    engine::Ref<engine::Rectangle> _panel;
    engine::Rect _lastSafeArea;
};

}    // namespace Vantor::Ads::Engine::DebugMenu
