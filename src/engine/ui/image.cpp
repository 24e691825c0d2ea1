#include "engine/ui/image.h"

#include <algorithm>

#include "engine/scene/fields.h"

namespace engine {
namespace {

bool HasBorders(const Sprite& sprite) {
    const SpriteBorders& borders = sprite.GetBorders();
    return borders.left + borders.top + borders.right + borders.bottom > 0;
}

Rect LeftPart(Rect area, float part) { return {area.x, area.y, area.width * part, area.height}; }

}    // namespace

const EnumNames& NamesOf(FillFrom) {
    static const EnumNames names = MakeEnumNames<FillFrom>({{FillFrom::Left, "Left"},
                                                            {FillFrom::Clockwise, "Clockwise"},
                                                            {FillFrom::Counterclockwise, "Counterclockwise"}});
    return names;
}

void Image::SetSprite(SpritePtr value) {
    if (value == sprite) return;
    sprite = std::move(value);
    ContentChanged();
}

void Image::SetFill(float value) { fill = std::clamp(value, 0.f, 1.f); }

Vec2 Image::NaturalSize() const { return sprite ? sprite->Size() * UnitsPerWorldUnit() : Vec2(); }

Vec2 Image::ContentSize() const {
    Vec2 size = NaturalSize();
    const Rectangle& rectangle = GetRectangle();
    if (!sprite || HasBorders(*sprite) || rectangle.FitsWidth() == rectangle.FitsHeight()) return size;
    // One side is given: the other keeps the proportions.
    if (rectangle.FitsWidth()) size.x *= rectangle.Height() / size.y;
    else size.y *= rectangle.Width() / size.x;
    return size;
}

void Image::Draw(Painter& painter) {
    if (fill == 0) return;
    const Rect area = GetRectangle().Area();
    const bool turns = fill < 1 && fillFrom != FillFrom::Left;
    if (sprite && (turns || round)) {
        const float angle = turns ? fill * 360 : 360, from = fillFrom == FillFrom::Counterclockwise ? 360 - angle : 0;
        return painter.DrawSector(*sprite, area, from, from + angle, color, round);
    }
    const Rect shown = LeftPart(area, fill);
    if (!sprite) return painter.Fill(shown, color);
    if (tiled || HasBorders(*sprite)) {    // one with borders keeps its rounded end
        const float unitsPerPixel = UnitsPerWorldUnit() / sprite->GetPixelsPerUnit();
        return painter.DrawSprite(*sprite, shown, tiled ? SpriteDrawing::Tiled : SpriteDrawing::Sliced, color,
                                  unitsPerPixel);
    }
    painter.Picture(*sprite->GetTexture(), LeftPart(sprite->Part(), fill), shown, color);
}

void Image::Describe(Fields& fields) {
    Graphic::Describe(fields);
    fields.Value("sprite", sprite, Need::Optional);
    fields.Value("tiled", tiled, Need::Optional);
    fields.Value("round", round, Need::Optional);
    fields.Value("fill", fill, Need::Optional);
    fields.Value("fillFrom", fillFrom, Need::Optional);
}

}    // namespace engine
