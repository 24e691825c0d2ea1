#pragma once
#include "engine/render/camera.h"
#include "engine/render/painter.h"
#include "engine/render/target.h"

namespace engine {

// Puts on a target what the camera sees. Upright pictures keep to whole pixels; all others get smooth edges.
class ScreenPainter : public Painter {
public:
    ScreenPainter(Target& target, const Camera& camera);
    void SetFrame(const Matrix& toWorld) override;
    void SetOpacity(float opacity) override { _opacity = opacity; }
    void SetClip(const Rect* world) override;
    void SetGlow(bool on) override { _glows = on; }
    void Triangles(const Texture* texture, std::span<const Corner> corners) override;
    void Picture(const Texture& texture, Rect part, Rect place, Color color) override;
    void DrawSprite(const Sprite& sprite, Rect place, SpriteDrawing drawing, Color color, float unitsPerPixel) override;
    float PixelsPerUnit() const override;
    bool IsStill() const override { return _target.IsStill(); }
    Matrix ToPixels() const override;
    Rect Window() const override;
    void TrianglesInPixels(const Texture& texture, std::span<const Corner> corners) override;

private:
    struct Axis;
    struct Stretch;
    using Stretches = std::vector<Stretch>;

    Vec2 ToTarget(Vec2 place) const { return _origin + _x * place.x + _y * place.y; }
    const Raster* RasterFor(const Texture& texture, Vec2 pixels) const;    // null while an illustration is not ready
    void Fill(const Raster& raster, const Stretches& columns, const Stretches& rows, bool sharp, Color color);
    std::uint32_t Pack(Color color) const {    // a glow has alpha 0, which adds light
        return PackPixel(color.WithAlpha(color.a * _opacity)) & (_glows ? 0x00FFFFFF : 0xFFFFFFFF);
    }

    Target& _target;
    const Camera& _camera;
    Vec2 _size;
    Vec2 _x{1, 0}, _y{0, 1}, _origin;    // from the frame to the target's pixels
    Vec2 _lengths{1, 1};                 // pixels of a unit along both axes
    bool _upright = true;
    float _opacity = 1;
    bool _glows = false;
    Target::Box _clip;
    std::vector<Target::Vertex> _vertices;
};

}    // namespace engine
