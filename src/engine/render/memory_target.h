#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/render/kept_frame.h"
#include "engine/render/raster.h"

namespace engine {

namespace pixel_rows {
struct Walk;
}

// Draws into memory. Pictures are filtered, and blended as a graphics card does it. It waits until the frame is
// complete: only then is it known what has changed since the last one, and what is hidden, as by a popup.
class MemoryTarget : public Target {
public:
    MemoryTarget(int width, int height);
    ~MemoryTarget() override;
    Vec2 Size() const override { return {static_cast<float>(_pixels.width), static_cast<float>(_pixels.height)}; }
    void Clear() override;
    void Triangles(const Raster* raster, std::span<const Vertex> vertices, const Box& clip) override;
    void Finish() override;
    std::unique_ptr<Raster> Read() override { return std::make_unique<Raster>(Drawn()); }
    bool IsStill() const override { return true; }

protected:
    Raster& Drawn();                   // the frame so far
    KeptFrame::Boxes TakeChanges();    // the pixels that were drawn since this was last called
    void Resize(int width, int height);
    void DrawWhole() { _drawn.Clear(); }    // draws all of the next frame, not only its changes

private:
    struct Paint;
    struct Shape;
    void Draw(const Box& area);
    void AddShapes(const KeptFrame::Part& part, const Box& area);
    void Fill(const Shape& shape);
    void FillRow(const Shape& shape, int y, int left, int right);
    void FillPart(const Paint& paint, const pixel_rows::Walk& walk, int y, int left, int right);

    Raster _pixels;
    KeptFrame _frame, _drawn;    // the second is what the pixels show
    KeptFrame::Boxes _changes;
    std::vector<Shape> _shapes;                     // that are being drawn
    std::vector<std::uint32_t> _texels, _colors;    // room for one row
};

// Draws into memory as a window does: a frame doesn't wait for pictures that aren't ready.
class LiveMemoryTarget : public MemoryTarget {
public:
    using MemoryTarget::MemoryTarget;
    bool IsStill() const override { return false; }
};

}    // namespace engine
