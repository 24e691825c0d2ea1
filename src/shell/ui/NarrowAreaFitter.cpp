/*
 * Compares the area between the anchors with the last one fitted, and rescales only on a change.
 */
#include "shell/ui/NarrowAreaFitter.h"

#include <algorithm>
#include <utility>

#include "engine/scene/fields.h"
#include "engine/ui/rectangle.h"

namespace Tessaro {

void NarrowAreaFitter::Describe(engine::Fields& fields) {
    fields.Value("leastWidth", leastWidth, engine::Need::Optional);
}

void NarrowAreaFitter::OnLateUpdate(float) {
    engine::Rectangle& rectangle = engine::Rectangle::Of(GetNode());
    const engine::Vec2 area = rectangle.ParentSize() * (rectangle.AnchorMax() - rectangle.AnchorMin());
    if (std::exchange(_fittedTo, area) == area || area.x <= 0) return;
    const float scale = std::min(area.x / leastWidth, 1.f);
    GetNode().SetLocalScale({scale, scale, 1});
    // For an area 1024 wide and leastWidth 1280, scale is 0.8 and 256 is added: 1280 * 0.8 covers
    // the 1024 again.
    rectangle.SetSizeDelta(area * (1 / scale - 1));
}

}    // namespace Tessaro
