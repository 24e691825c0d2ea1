#include "dev_scenarios/ScriptedVisitor.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/render/draw_list.h"
#include "engine/scene/scenes.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rectangle.h"
#include "shell/ui/ButtonBase.h"

namespace dev_scenarios {
namespace {

// Tried first, in this order, where it matters which button is pressed.
constexpr const char* ButtonsThatLeadOn[] = {
    "BasicPopupView/Popup/Buttons/Right",    // reconnects, too
    "BasicPopupView/Popup/Buttons/Left",
    "LegalView/Terms/Popup/Action",
    "LegalView/Policy/Popup/Close",
    "GdprView/Popup/Close",
    "BanPopup/Popup/Ok",
    "AgeGatePopup/Choice/Approve",    // once an age range is chosen: the oldest one shown
    "AgeGatePopup/Waiting/Update",
    "Ranges/Range6",
    "Ranges/Range5",
    "Ranges/Range4",
    "Ranges/Range3",
    "Ranges/Range2",
    "Ranges/Range1",
    "Ways/Guest",
};

// What popups call the button that ends them, the most harmless first.
constexpr std::string_view ClosingNames[] = {"Close", "Later", "Back", "Ok", "Continue", "Collect", "Claim"};
constexpr char PlayNowName[] = "PlayNow";

const engine::Node* HitAt(engine::Vec2 world) {
    const engine::Component* hit = engine::drawList.HitAt(world);
    return hit ? &hit->GetNode() : nullptr;
}

const engine::Node* HitOver(const engine::Node& node) {
    const auto* area = node.Get<engine::Rectangle>();
    return area ? HitAt(area->WorldArea().Center()) : nullptr;
}

bool IsOnTop(const engine::Node& button) {
    const engine::Node* hit = HitOver(button);
    return hit && hit->IsInside(button);
}

void CollectShown(const engine::Node& node, const char* path, std::vector<const engine::Node*>& found) {
    if (!node.IsActive() || node.IsDestroyed()) return;
    if (node.IsCalled(path)) found.push_back(&node);
    for (const auto& child : node.Children()) CollectShown(*child, path, found);
}

std::vector<const engine::Node*> FindShown(const char* path) {
    std::vector<const engine::Node*> found;
    for (const auto& top : engine::scenes.TopNodes()) CollectShown(*top, path, found);
    return found;
}

const engine::Node* FindPressable(const char* path) {
    for (const engine::Node* button : FindShown(path))
        if (IsOnTop(*button)) return button;
    return nullptr;
}

// Views stand directly on one of the screen's canvases. Null for what lies on the table.
const engine::Node* ViewAround(const engine::Node* node) {
    for (; node && node->Parent(); node = node->Parent())
        if (const auto* canvas = node->Parent()->Get<engine::Canvas>(); canvas && canvas->IsRoot()) return node;
    return nullptr;
}

bool IsClosingName(const std::string& name) { return std::ranges::count(ClosingNames, name) > 0; }

// The other view that covers all closing buttons of the popup, and has to be closed first; else null.
const engine::Node* WhatHidesWayOut(const engine::Node& popup) {
    const engine::Node* hiding = nullptr;
    for (const auto* button : popup.GetAllInChildren<Tessaro::ButtonBase>()) {
        if (!IsClosingName(button->GetNode().Name()) || !button->IsActive()) continue;
        if (IsOnTop(button->GetNode())) return nullptr;
        hiding = ViewAround(HitOver(button->GetNode()));
    }
    return hiding;
}

// The buttons with a closing name, in the order of ClosingNames; then maybe the others, from the last to the first.
std::vector<const engine::Node*> WaysOut(const engine::Node& popup, bool withOthers) {
    const auto rank = [](const engine::Node* button) { return std::ranges::find(ClosingNames, button->Name()); };
    std::vector<const engine::Node*> buttons;
    for (const auto* button : popup.GetAllInChildren<Tessaro::ButtonBase>()) {
        const engine::Node* node = &button->GetNode();
        const bool counts = withOthers || rank(node) != std::end(ClosingNames);
        if (counts && button->IsActive() && button->IsInteractable() && IsOnTop(*node))
            buttons.insert(buttons.begin(), node);
    }
    std::ranges::stable_sort(buttons, {}, rank);
    return buttons;
}

}    // namespace

bool ScriptedVisitor::SeesPlayNow() { return FindPressable(PlayNowName) != nullptr; }

bool ScriptedVisitor::IsResting() {
    constexpr double secondsBetweenLooks = 0.4;    // popups that open by themselves take no earlier press
    const double now = engine::clock.UnscaledTime();
    if (!engine::input.IsIdle() || now < _restsUntil) return true;
    _restsUntil = now + secondsBetweenLooks;
    return false;
}

void ScriptedVisitor::Step() {
    if (!IsResting()) GetOn();
}

bool ScriptedVisitor::StepToTable() {
    if (IsResting() || GetOn()) return false;
    const engine::Node* playNow = FindPressable(PlayNowName);
    if (playNow) engine::input.Click(*playNow);
    return playNow != nullptr;
}

void ScriptedVisitor::StepAtTable() {
    if (!IsResting()) Dismiss(HitAt({}), /*triesEverything=*/false);
}

bool ScriptedVisitor::GetOn() {
    for (const char* path : ButtonsThatLeadOn)
        if (const engine::Node* button = FindPressable(path)) {
            engine::input.Click(*button);
            return true;
        }
    const auto playNow = FindShown(PlayNowName);
    return !playNow.empty() && !SeesPlayNow() && Dismiss(HitOver(*playNow.back()), /*triesEverything=*/true);
}

// A popup takes a while to go, so each way out gets several presses before the next one is tried.
bool ScriptedVisitor::Dismiss(const engine::Node* cover, bool triesEverything) {
    constexpr int pressesInARow = 6;
    const engine::Node* popup = ViewAround(cover);
    if (const engine::Node* hiding = popup && triesEverything ? WhatHidesWayOut(*popup) : nullptr) popup = hiding;
    if (std::exchange(_popup, popup).Get() != popup) _presses.clear();
    if (!popup) return false;
    std::vector<const engine::Node*> ways = WaysOut(*popup, triesEverything);
    if (triesEverything && IsOnTop(*cover)) ways.push_back(cover);
    if (ways.empty()) return false;
    const engine::Node* way = std::ranges::min(ways, {}, [&](auto* each) { return _presses[each] / pressesInARow; });
    ++_presses[way];
    engine::input.Click(*way);
    return true;
}

}    // namespace dev_scenarios
