/*
 * Derives position and scale from the height of the safe area by a straight line through two saved
 * points. Changes of screen size and of safe area each store their value and lead to
 * UpdatePosition, which does nothing until both points are saved and a height is known.
 */
#include "shell/ui/ObjectPositioner.h"

#include <cmath>

#include "engine/base/console.h"
#include "engine/base/format.h"
#include "engine/device/screen.h"
#include "engine/scene/fields.h"

namespace Tessaro {

void ScreenPoint::Describe(engine::Fields& fields) {
    fields.Value("refHeight", refHeight);
    fields.Value("position", position);
    fields.Value("scale", scale, engine::Need::Optional);
}

void ObjectPositioner::Describe(engine::Fields& fields) {
    NodeView::Describe(fields);
    fields.Link("objectRenderer", objectRenderer, engine::Need::Optional);
    fields.Record("referencePoint", referencePoint, engine::Need::Optional);
    fields.Record("lowestPoint", lowestPoint, engine::Need::Optional);
    fields.Value("referenceSaved", referenceSaved, engine::Need::Optional);
    fields.Value("lowestSaved", lowestSaved, engine::Need::Optional);
    fields.Listeners("onUpdated", onUpdated);
}

void ObjectPositioner::SaveReference() {
    // The two points have to be saved at different heights, or UpdatePosition has no line to
    // follow and returns.
    referencePoint = PointNow();
    referenceSaved = true;
}

void ObjectPositioner::SaveLowest() {
    lowestPoint = PointNow();
    lowestSaved = true;
}

void ObjectPositioner::OnSafeAreaChanged(const engine::Rect& safeArea) {
    if (safeArea.Size() == _safeArea.Size()) return;
    _safeArea = safeArea;
    UpdatePosition();
}

void ObjectPositioner::OnScreenSizeChanged(engine::Vec2 size) {
    _screenHeight = size.y;
    UpdatePosition();
}

void ObjectPositioner::UpdatePosition() {
    if (!referenceSaved || !lowestSaved || _screenHeight == 0) return;
    // Copies, so that the narrowing below does not add up in the saved points.
    engine::Vec3 lowest = lowestPoint.position, reference = referencePoint.position;
    if (_safeArea.y > 0 && (_safeArea.x > 0 || _safeArea.width < static_cast<float>(engine::screen.width))) {
        const int height = engine::screen.height;
        const float taken = _safeArea.y / static_cast<float>(height);
        engine::console.Plain(engine::Format("ObjectPositioner {0} / {1} {2}", _safeArea.y, height, taken));
        // Runs only if the area is cut at y and also in its width. With y 60 on a height of 1200,
        // taken is 0.05 and an x of 4 becomes 3.8.
        lowest.x *= 1 - taken;
        reference.x *= 1 - taken;
    }
    const float between = referencePoint.refHeight - lowestPoint.refHeight;
    if (std::abs(between) <= 0.000001f) return;
    // For lowest height 8 and reference height 10, a height of 9 gives 0.5 and one of 11 gives
    // 1.5, past the reference point.
    const float part = (_screenHeight - lowestPoint.refHeight) / between;
    SetLocalPosition(engine::Lerp(lowest, reference, part));
    SetLocalScale(engine::Lerp(lowestPoint.scale, referencePoint.scale, part));
    onUpdated.Raise();
}

}    // namespace Tessaro
