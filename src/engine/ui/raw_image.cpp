/*
 * Draws a whole texture over its rectangle, or cut to a circle, and gives the texture's size in
 * units as the size of its contents.
 */
#include "engine/ui/raw_image.h"

#include "engine/render/painter.h"
#include "engine/scene/fields.h"

namespace engine {

void RawImage::SetTexture(std::shared_ptr<const Texture> value) {
    texture = std::move(value);
    ContentChanged();
}

Vec2 RawImage::ContentSize() const {
    if (!texture) return {};
    const Vec2 pixels(texture->Width(), texture->Height());
    // With 100 units to a world unit and 50 pixels per unit, 200 pixels become 400 units.
    return pixels * (UnitsPerWorldUnit() / Sprite::PixelsPerUnit);
}

void RawImage::Draw(Painter& painter) {
    const Rect all{0, 0, texture->Size().x, texture->Size().y}, area = GetRectangle().Area();
    if (round) painter.DrawSector(Sprite("", texture, all), area, 0, 360, color, /*round=*/true);
    else painter.Picture(*texture, all, area, color);
}

void RawImage::Describe(Fields& fields) {
    Graphic::Describe(fields);
    fields.Value("texture", texture, Need::Optional);
    fields.Value("round", round, Need::Optional);
}

}    // namespace engine
