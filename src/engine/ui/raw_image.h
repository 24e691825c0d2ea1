#pragma once
#include "engine/render/texture.h"
#include "engine/ui/graphic.h"

namespace engine {

// Shows a texture over its rectangle, and nothing while it has none.
class RawImage : public Graphic {
public:
    const std::shared_ptr<const Texture>& GetTexture() const { return texture; }
    void SetTexture(std::shared_ptr<const Texture> value);

    Vec2 ContentSize() const override;
    bool IsVisible() const override { return texture && Graphic::IsVisible(); }
    void Draw(Painter& painter) override;
    void Describe(Fields& fields) override;

private:
    std::shared_ptr<const Texture> texture;
    bool round = false;    // cut to the circle within
};

}    // namespace engine
