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
    return pixels * (UnitsPerWorldUnit() / Sprite::PixelsPerUnit);
}

void RawImage::Draw(Painter& painter) {
    painter.Picture(*texture, {0, 0, float(texture->Width()), float(texture->Height())}, GetRectangle().Area(), color);
}

void RawImage::Describe(Fields& fields) {
    Graphic::Describe(fields);
    fields.Value("texture", texture, Need::Optional);
}

}  // namespace engine
