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
    virtual void SetOpacity(float opacity) = 0;     // multiplies every colour's alpha
    virtual void SetClip(const Rect* world) = 0;    // null: no clipping
    virtual void SetGlow(bool on) = 0;              // adds light to what is there instead of covering it

    // Three corners each; a null texture gives plain colour.
    virtual void Triangles(const Texture* texture, std::span<const Corner> corners) = 0;
    void Fill(Rect place, Color color);
    // Draws `part`, in pixels of the texture, as sharply as possible.
    virtual void Picture(const Texture& texture, Rect part, Rect place, Color color) = 0;

    // A sprite over a rectangle. `unitsPerPixel` is how large one pixel of its borders or tiles is drawn.
    virtual void DrawSprite(const Sprite& sprite, Rect place, SpriteDrawing drawing, Color color,
                            float unitsPerPixel) = 0;

    // What a sprite over a rectangle shows between two angles, clockwise from 12 o'clock, with smooth edges. `round`
    // cuts it to the circle within.
    void DrawSector(const Sprite& sprite, Rect place, float fromDegrees, float toDegrees, Color color,
                    bool round = false);

    virtual float PixelsPerUnit() const = 0;    // screen pixels for a unit of the frame
    virtual bool IsStill() const = 0;           // as for a screenshot: a frame waits for pictures that aren't ready

    // For texts, which place letters on exact pixels: from the frame to screen pixels, counted from the lower left.
    virtual Matrix ToPixels() const = 0;
    virtual Rect Window() const = 0;    // the pixels that the clip lets through
    virtual void TrianglesInPixels(const Texture& texture, std::span<const Corner> corners) = 0;
};

}    // namespace engine
