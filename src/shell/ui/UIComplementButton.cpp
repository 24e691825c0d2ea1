#include "shell/ui/UIComplementButton.h"

#include <algorithm>

#include "engine/input/input.h"
#include "engine/scene/fields.h"

namespace Tessaro {

void UIComplementButton::Describe(engine::Fields& fields) {
    fields.Links("inclusiveObjects", inclusiveObjects);
    fields.Listeners("onClick", onClick);
}

template <class Test> static bool AnyShown(const std::vector<engine::Ref<engine::Rectangle>>& objects, Test test) {
    return std::ranges::any_of(
        objects, [&](const auto& object) { return object && object->GetNode().IsActiveInScene() && test(*object); });
}

void UIComplementButton::OnUpdate(float) {
    if (!engine::input.WentDown() && !engine::input.IsHeld()) return;
    const engine::Node* taker = engine::input.PressTaker();
    const auto tookPress = [&](const auto& object) { return taker && taker->IsInside(object.GetNode()); };
    if (!AnyShown(inclusiveObjects, tookPress)) CheckTouchUpOutside(engine::input.Position());
}

void UIComplementButton::CheckTouchUpOutside(engine::Vec2 position) {
    const auto isThere = [&](const auto& object) { return object.ContainsScreenPoint(position); };
    if (!AnyShown(inclusiveObjects, isThere)) onClick.Raise();
}

}    // namespace Tessaro
