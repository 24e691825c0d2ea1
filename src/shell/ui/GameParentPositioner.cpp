#include "shell/ui/GameParentPositioner.h"

#include "engine/device/screen.h"
#include "engine/scene/fields.h"
#include "engine/scene/node.h"
#include "engine/ui/canvas.h"

namespace Tessaro {

void GameParentPositioner::Describe(engine::Fields& fields) {
    fields.Value("inInterface", inInterface, engine::Need::Optional);
}

void GameParentPositioner::OnScreenSizeChanged(engine::Vec2 size) {
    _screenWidth = size.x;
    _screenHeight = size.y;
    Redraw();
}

void GameParentPositioner::OnSafeAreaChanged(const engine::Rect& safeArea) {
    _safeArea = safeArea;
    Redraw();
}

void GameParentPositioner::Redraw() {
    if (_safeArea == engine::Rect() || _screenWidth == 0 || _screenHeight == 0) return;
    const float width = static_cast<float>(engine::screen.width), height = static_cast<float>(engine::screen.height);
    const float left = _safeArea.x, right = width - _safeArea.Right();
    const float bottom = _safeArea.y, top = height - _safeArea.Top();
    engine::Vec3 place = GetNode().LocalPosition();
    place.x = _screenWidth * (left - right) / 2 / width;
    if (inInterface) place.x *= engine::Canvas::UnitsPerWorldUnit;
    else place.y = _screenHeight * (bottom - top) / 2 / height;
    GetNode().SetLocalPosition(place);
}

}    // namespace Tessaro
