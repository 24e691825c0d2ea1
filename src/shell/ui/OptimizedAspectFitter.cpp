/*
 * Computes a width from the size of the parent, and the height from that by aspectRatio. SetDirty
 * does the fitting at once; setters and component events call it, and OnLateUpdate does when the
 * parent's size differs from the one last fitted.
 */
#include "shell/ui/OptimizedAspectFitter.h"

#include <algorithm>

#include "engine/scene/fields.h"
#include "engine/ui/canvas.h"

namespace Tessaro {

void OptimizedAspectFitter::Describe(engine::Fields& fields) {
    fields.Value("aspectRatio", aspectRatio, engine::Need::Optional);
    fields.Value("horizontalCoverage", horizontalCoverage, engine::Need::Optional);
    fields.Value("verticalCoverage", verticalCoverage, engine::Need::Optional);
    fields.Value("widthRange", widthRange, engine::Need::Optional);
    fields.Value("smallerIsBetter", smallerIsBetter, engine::Need::Optional);
}

bool OptimizedAspectFitter::FillsScreen() const {
    const auto* canvas = GetNode().Get<engine::Canvas>();
    return canvas && canvas->IsRoot();
}

void OptimizedAspectFitter::OnStart() {
    // SetDirty returns early on a root canvas and would leave _fittedTo behind, so the check is
    // switched off.
    if (FillsScreen()) SetEnabled(false);
}
void OptimizedAspectFitter::OnLateUpdate(float) {
    if (GetParentSize() != _fittedTo) SetDirty();
}

void OptimizedAspectFitter::SetDirty() {
    // Written as a negation so that NaN is turned away too.
    if (!IsActive() || !DoesParentExists() || FillsScreen() || !(aspectRatio > 0)) return;
    _fittedTo = GetParentSize();
    // With ratio 1.5, full coverage and a parent of 1000 x 600, filling is 900 and across 1000:
    // the smaller fits inside, the larger covers it.
    const float filling = aspectRatio * verticalCoverage * _fittedTo.y, across = horizontalCoverage * _fittedTo.x;
    // Accepts the range in either order, since std::clamp needs the lower bound first.
    const auto [least, most] = std::minmax(widthRange.x, widthRange.y);
    const float fit = smallerIsBetter ? std::min(filling, across) : std::max(filling, across);
    const float width = std::clamp(fit, least, most);
    engine::Rectangle& rectangle = ComponentRectTransform();
    rectangle.SetAnchors(rectangle.AnchorMin(), rectangle.AnchorMin());
    rectangle.SetSizeDelta({width, width / aspectRatio});
    rectangle.SetAnchoredPosition({});
}

}    // namespace Tessaro
