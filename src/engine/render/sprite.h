#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/math.h"
#include "engine/render/texture.h"

namespace engine {

// Pixels that a sliced drawing doesn't stretch.
struct SpriteBorders {
    float left = 0, top = 0, right = 0, bottom = 0;
};

// A texture, or a part of one, with what is needed to place it.
class Sprite {
public:
    static constexpr float PixelsPerUnit = 144;    // of the art, to one unit of the world

    Sprite(std::string name, std::shared_ptr<const Texture> texture, Rect part, Vec2 pivot = {0.5f, 0.5f},
           SpriteBorders borders = {}, float pixelsPerUnit = PixelsPerUnit);
    static std::shared_ptr<const Sprite> Whole(std::shared_ptr<const Texture> texture, Vec2 pivot = {0.5f, 0.5f});

    const std::string& Name() const { return _name; }
    const std::shared_ptr<const Texture>& GetTexture() const { return _texture; }
    Rect Part() const { return _part; }                                  // in pixels of the texture
    Vec2 Size() const { return _part.Size() * (1 / _pixelsPerUnit); }    // in units of the world
    Vec2 Pivot() const { return _pivot; }                                // 0 to 1
    const SpriteBorders& GetBorders() const { return _borders; }
    float GetPixelsPerUnit() const { return _pixelsPerUnit; }

private:
    std::string _name;
    std::shared_ptr<const Texture> _texture;
    Rect _part;
    Vec2 _pivot;
    SpriteBorders _borders;
    float _pixelsPerUnit;
};

using SpritePtr = std::shared_ptr<const Sprite>;

// The art by its path below assets/art without extension: "ui/button_primary". Throws std::runtime_error with file and
// reason. Any thread may ask, so that the pool can load what a view is about to show.
SpritePtr GetSprite(std::string_view name);

// The same, in a view file.
void FromField(std::string_view text, SpritePtr& sprite);
void FromField(std::string_view text, std::shared_ptr<const Texture>& texture);

}    // namespace engine
