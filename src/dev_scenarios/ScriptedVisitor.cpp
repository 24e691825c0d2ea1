#include "dev_scenarios/ScriptedVisitor.h"

#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/render/draw_list.h"
#include "engine/scene/scenes.h"
#include "engine/ui/rectangle.h"

namespace dev_scenarios {
namespace {

// The first one that can be pressed is. A popup that opens by itself needs a line here.
constexpr const char* ButtonsThatLeadOn[] = {
    "BasicPopupView/Popup/Buttons/Right",    // reconnects, too
    "BasicPopupView/Popup/Buttons/Left",
    "LegalView/Terms/Popup/Action",
    "LegalView/Policy/Popup/Close",
    "BanPopup/Popup/Ok",
    "AgeGatePopup/Choice/Approve",    // once a range is chosen: the oldest that there is
    "Ranges/Range6",
    "Ranges/Range5",
    "Ranges/Range4",
    "Ranges/Range3",
    "Ranges/Range2",
    "Ranges/Range1",
    "Ways/Guest",
};

bool IsOnTop(const engine::Node& button) {
    const auto* area = button.Get<engine::Rectangle>();
    const engine::Component* hit = area ? engine::drawList.HitAt(area->WorldArea().Center()) : nullptr;
    return hit && hit->GetNode().IsInside(button);
}

const engine::Node* FindPressable(const engine::Node& node, const char* path) {
    if (!node.IsActive() || node.IsDestroyed()) return nullptr;
    if (node.IsCalled(path) && IsOnTop(node)) return &node;
    for (const auto& child : node.Children())
        if (const engine::Node* found = FindPressable(*child, path)) return found;
    return nullptr;
}

}    // namespace

void ScriptedVisitor::Step() {
    constexpr double secondsBetweenLooks = 0.25;
    const double now = engine::clock.UnscaledTime();
    if (!engine::input.IsIdle() || now < _restsUntil) return;
    _restsUntil = now + secondsBetweenLooks;
    for (const char* path : ButtonsThatLeadOn)
        for (const auto& top : engine::scenes.TopNodes())
            if (const engine::Node* button = FindPressable(*top, path)) return engine::input.Click(*button);
}

}    // namespace dev_scenarios
