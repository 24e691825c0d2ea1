#include "engine/render/sprite_renderer.h"

#include "engine/scene/fields.h"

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
    return {-pivot.x * own.x, -pivot.y * own.y, own.x, own.y};
}

void SpriteRenderer::Draw(Painter& painter) { painter.DrawSprite(*sprite, Area(), drawing, color, 1 / sprite->GetPixelsPerUnit()); }

void SpriteRenderer::Describe(Fields& fields) {
    Renderer::Describe(fields);
    fields.Value("sprite", sprite, Need::Optional);
    fields.Value("drawing", drawing, Need::Optional);
    fields.Value("size", size, Need::Optional);
}

void Ring::Draw(Painter& painter) {
    if (arc <= 0) SpriteRenderer::Draw(painter);
    else painter.DrawSector(*sprite, Area(), arc, 360, color);
}

void Ring::Describe(Fields& fields) {
    SpriteRenderer::Describe(fields);
    fields.Value("arc", arc, Need::Optional);
}

}  // namespace engine
