#include "shell/ui/UIComplementButton.h"

#include <algorithm>

#include "engine/input/input.h"
#include "engine/scene/fields.h"

namespace Tessaro {

void UIComplementButton::Describe(engine::Fields& fields) {
    fields.Links("inclusiveObjects", inclusiveObjects);
    fields.Listeners("onClick", onClick);
}

void UIComplementButton::OnUpdate(float) {
    if (engine::input.WentDown() || engine::input.IsHeld()) CheckTouchUpOutside(engine::input.Position());
}

void UIComplementButton::CheckTouchUpOutside(engine::Vec2 position) {
    const bool isInside = std::any_of(inclusiveObjects.begin(), inclusiveObjects.end(), [&](const auto& object) {
        return object && object->GetNode().IsActiveInScene() && object->ContainsScreenPoint(position);
    });
    if (!isInside) onClick.Raise();
}

}    // namespace Tessaro
