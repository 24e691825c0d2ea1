#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "engine/render/raster.h"

namespace engine {

namespace pixel_rows {
struct Walk;
}

// The pixels under a painter: a graphics card's or plain memory. Places count from the upper left here.
class Target {
public:
    struct Vertex {
        Vec2 place;             // pixels
        Vec2 texel;             // pixels of the raster
        std::uint32_t color;    // premultiplied
    };
    struct Box {
        int left, top, right, bottom;
        friend bool operator==(const Box&, const Box&) = default;
    };

    virtual ~Target() = default;
    virtual Vec2 Size() const = 0;
    virtual void Clear() = 0;
    virtual void Triangles(const Raster* raster, std::span<const Vertex> vertices, const Box& clip) = 0;
    virtual void Finish() {}    // the frame is complete
    virtual std::unique_ptr<Raster> Read() = 0;
    virtual bool HasNews() const { return true; }    // the frame differs from the one that is shown
    virtual void Present() {}
    virtual bool SetVerticalSync(bool /*on*/) { return false; }    // whether Present waits for the screen now
    virtual void ComeToFront() {}
    virtual bool IsStill() const { return false; }    // each frame counts by itself, as in a screenshot
};

// What a frame draws, kept to be drawn once it is complete, and to be compared with the next one.
class KeptFrame {
public:
    using Boxes = std::vector<Target::Box>;
    struct Part {
        std::shared_ptr<const Raster> raster;    // none for a plain colour
        std::uint32_t version;                   // of the raster
        Target::Box clip, pixels;                // the pixels are those around what it draws
        std::size_t first, count;                // of its vertices
    };

    void Clear();
    void Add(const Raster* raster, std::span<const Target::Vertex> vertices, const Target::Box& clip);
    const std::vector<Part>& Parts() const { return _parts; }
    std::span<const Target::Vertex> VerticesOf(const Part& part) const { return {&_vertices[part.first], part.count}; }

    bool operator==(const KeptFrame& other) const;
    Boxes ChangesSince(const KeptFrame& last) const;    // they cover all pixels that may differ
    static void Join(Boxes& boxes, Target::Box box);    // a few large boxes take less time than many small ones

private:
    bool IsSame(const Part& part, const KeptFrame& last, const Part& lastPart) const;

    std::vector<Part> _parts;
    std::vector<Target::Vertex> _vertices;
};

// Draws into memory. Pictures are filtered, and blended as a graphics card does it. The work is put off until the frame
// is complete: then it is known what has changed since the last one, and what hides the rest, as a popup does most of
// the screen behind it.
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
    void DrawWhole() { _drawn.Clear(); }    // the next frame, as if nothing were there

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

void OpenSurface(std::unique_ptr<Target> target);    // frames are drawn there from now on
bool IsSurfaceLive();                                // there is one, and it isn't still

// A window, drawn by the graphics card where there is one. Throws std::runtime_error.
std::unique_ptr<Target> OpenWindowTarget(const std::string& title, int width, int height);

}    // namespace engine
