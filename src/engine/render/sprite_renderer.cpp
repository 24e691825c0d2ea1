/*
 * Sizes and places a sprite in its node's frame and hands it to the painter, as a rectangle or as
 * a sector of a disc. Ring goes back to the plain drawing while nothing is cut away.
 */
#include "engine/render/sprite_renderer.h"

#include "engine/scene/fields.h"
#include "engine/scene/node.h"

namespace engine {

const EnumNames& NamesOf(SpriteDrawing) {
    static const EnumNames names = MakeEnumNames<SpriteDrawing>(
        {{SpriteDrawing::Simple, "Simple"}, {SpriteDrawing::Sliced, "Sliced"}, {SpriteDrawing::Tiled, "Tiled"}});
    return names;
}

Vec2 SpriteRenderer::Size() const {
    if (drawing != SpriteDrawing::Simple) return size;
    return sprite ? sprite->Size() : Vec2();
}

Rect SpriteRenderer::Area() const {
    const Vec2 own = Size(), pivot = sprite ? sprite->Pivot() : Vec2();
    // Puts the pivot on the frame's origin: a size of 2 x 1 with the pivot at its middle gives
    // {-1, -0.5, 2, 1}.
    return {-pivot.x * own.x, -pivot.y * own.y, own.x, own.y};
}

// Needs a sprite: IsVisible is false without one, Draw itself doesn't ask.
void SpriteRenderer::Draw(Painter& painter) {
    if (round) painter.DrawSector(*sprite, Area(), 0, 360, color, /*round=*/true);
    else painter.DrawSprite(*sprite, Area(), drawing, color, 1 / sprite->GetPixelsPerUnit());
}

void SpriteRenderer::Describe(Fields& fields) {
    Renderer::Describe(fields);
    fields.Value("sprite", sprite, Need::Optional);
    fields.Value("drawing", drawing, Need::Optional);
    fields.Value("size", size, Need::Optional);
    fields.Value("round", round, Need::Optional);
}

void Ring::SetArc(float degrees) {
    arc = degrees;
    // Clockwise is negative here, so a cut of 90 degrees turns the hand to -90.
    if (hand) hand->SetLocalAngles({0, 0, -degrees});
}

void Ring::Draw(Painter& painter) {
    if (arc <= 0) SpriteRenderer::Draw(painter);
    else painter.DrawSector(*sprite, Area(), arc, 360, color);
}

void Ring::Describe(Fields& fields) {
    SpriteRenderer::Describe(fields);
    fields.Value("arc", arc, Need::Optional);
    fields.Link("hand", hand, Need::Optional);
}

}    // namespace engine
