#pragma once
#include <span>

#include "engine/base/matrix.h"
#include "engine/render/sprite.h"

namespace engine {

enum class SpriteDrawing { Simple, Sliced, Tiled };

// What a graphic draws with. Coordinates are in the frame given last, seen through the main camera.
class Painter {
public:
    struct Corner {
        Vec2 place;      // in the frame
        Vec2 texture;    // 0 to 1, from the lower left
        Color color;
    };

    virtual ~Painter() = default;
    virtual void SetFrame(const Matrix& toWorld) = 0;
    virtual void SetOpacity(float opacity) = 0;     // on top of every colour
    virtual void SetClip(const Rect* world) = 0;    // none lets everything through
    virtual void SetGlow(bool on) = 0;              // adds light to what is there instead of covering it

    // Three each; without texture plain colour.
    virtual void Triangles(const Texture* texture, std::span<const Corner> corners) = 0;
    void Fill(Rect place, Color color);
    // `part` in its pixels; as sharp as can be.
    virtual void Picture(const Texture& texture, Rect part, Rect place, Color color) = 0;

    // A sprite over a rectangle. `unitsPerPixel` is the size of one pixel of the art in the frame: of its borders, or
    // its tiles.
    virtual void DrawSprite(const Sprite& sprite, Rect place, SpriteDrawing drawing, Color color,
                            float unitsPerPixel) = 0;

    // What a sprite over a rectangle shows between two angles, clockwise from 12 o'clock, with smooth edges. `round`
    // cuts it to the circle within.
    void DrawSector(const Sprite& sprite, Rect place, float fromDegrees, float toDegrees, Color color,
                    bool round = false);

    virtual float PixelsPerUnit() const = 0;    // of the frame, on the screen
    virtual bool IsStill() const = 0;           // each frame counts by itself, as in a screenshot

    // For what places its own pixels: from the frame to the screen's pixels, counted from the lower left.
    virtual Matrix ToPixels() const = 0;
    virtual Rect Window() const = 0;    // those that the clip lets through
    virtual void TrianglesInPixels(const Texture& texture, std::span<const Corner> corners) = 0;
};

}    // namespace engine
