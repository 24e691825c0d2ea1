/*
 * Collects a frame's triangles and turns them into pixels when Finish runs, and then just where
 * the frame differs from the one drawn before. Clear starts a frame with a black ground and
 * Triangles adds to it. Finish hands the changed areas to Draw, which gathers their shapes, finds
 * from last to first what later ones cover, and fills the rest from first to last. Fill cuts a
 * shape into rows, FillRow leaves out the covered stretch, and FillPart samples, tints and blends.
 */
#include "engine/render/memory_target.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <ranges>

#include "engine/render/pixel_places.h"
#include "engine/render/pixel_rows.h"

namespace engine {
namespace {

using pixel_rows::Walk;

constexpr std::uint32_t BlackPixel = 0xFF000000, WhitePixel = 0xFFFFFFFF;
constexpr int largeArea = 128 * 128;    // in pixels; what is smaller doesn't hide enough to look for it

// A value that changes evenly over a triangle.
struct Gradient {
    float atOrigin, x, y;
    float At(float px, float py) const { return atOrigin + x * px + y * py; }
};

// Whether six corners are two triangles that make an upright rectangle of one colour with an upright picture.
bool IsUprightRectangle(std::span<const Target::Vertex> v) {
    if (v.size() < 6) return false;
    const auto isCorner = [&](const Target::Vertex& corner, const Target::Vertex& x, const Target::Vertex& y) {
        return corner.place.x == x.place.x && corner.place.y == y.place.y && corner.texel.x == x.texel.x &&
               corner.texel.y == y.texel.y && corner.color == v[0].color;
    };
    // `a` and `c` are opposite corners; the second and fifth each take x from one and y from the
    // other, and the fourth and sixth repeat them. The colour of `c` needs a test of its own, as
    // isCorner compares just the corner it is given.
    const Target::Vertex &a = v[0], &c = v[2];
    return isCorner(v[1], c, a) && isCorner(v[3], c, c) && isCorner(v[4], a, c) && isCorner(v[5], a, a) &&
           a.color == c.color;
}

bool IsWithin(const Target::Box& inner, const Target::Box& outer) {
    return inner.left >= outer.left && inner.right <= outer.right && inner.top >= outer.top &&
           inner.bottom <= outer.bottom;
}

// The box around both if they form a rectangle, as the strips of a curtain.
Target::Box JoinedOrLarger(const Target::Box& a, const Target::Box& b) {
    // Strips from 0 to 100 and from 100 to 200 with equal top and bottom give 0 to 200. With a gap
    // between them the joined box would claim pixels that neither covers.
    const bool isRow = a.top == b.top && a.bottom == b.bottom && a.left <= b.right && b.left <= a.right;
    const bool isColumn = a.left == b.left && a.right == b.right && a.top <= b.bottom && b.top <= a.bottom;
    if (isRow || isColumn) return Around(a, b);
    // Forgetting the smaller one costs some needless drawing, but the result stays right.
    return AreaOf(a) > AreaOf(b) ? a : b;
}

// Whether a rectangle between these corners lets nothing through.
bool IsSolid(const Raster* raster, const Target::Vertex& a, const Target::Vertex& c) {
    if (a.color >> 24 < 255) return false;
    if (!raster) return true;
    const auto [left, right] = std::minmax(a.texel.x, c.texel.x);
    const auto [top, bottom] = std::minmax(a.texel.y, c.texel.y);
    const auto texel = [](float place, int size) { return std::clamp(static_cast<int>(place), 0, size - 1); };
    return raster->FindSquares().AreAll(Raster::Squares::Solid,    // with those beside it, where filtering looks
                                        texel(left - 0.5f, raster->width), texel(top - 0.5f, raster->height),
                                        texel(right + 0.5f, raster->width), texel(bottom + 0.5f, raster->height));
}

}    // namespace

// How a triangle, or the rectangle that it is half of, is coloured.
struct MemoryTarget::Paint {
    Paint(const Raster* raster, const Vertex& a, const Vertex& b, const Vertex& c)
        : raster(raster), color(a.color), isOneColor(a.color == b.color && b.color == c.color) {
        const Vec2 toB = b.place - a.place, toC = c.place - a.place;
        // Twice the area, with a sign that depends on the direction of the corners. The gradients
        // divide by it, so the sign cancels out and both directions work.
        const float area = toB.x * toC.y - toB.y * toC.x;
        hasArea = std::abs(area) > 1e-6f;
        if (!hasArea) return;
        const auto gradient = [&](float atA, float atB, float atC) {
            const float moreAtB = atB - atA, moreAtC = atC - atA;
            // Solves for the two slopes that give the differences at `b` and `c`. With places (0,
            // 0), (10, 0), (10, 10) and values 0, 20, 20 the area is 100, x = (20 * 10 - 20 * 0) /
            // 100 = 2 and y = 0.
            const float x = (moreAtB * toC.y - moreAtC * toB.y) / area, y = (moreAtC * toB.x - moreAtB * toC.x) / area;
            return Gradient{atA - x * a.place.x - y * a.place.y, x, y};
        };
        u = gradient(a.texel.x, b.texel.x, c.texel.x);
        v = gradient(a.texel.y, b.texel.y, c.texel.y);
        for (int i = 0; i < 4 && !isOneColor; i++)
            channels[i] =
                gradient(float(a.color >> i * 8 & 255), float(b.color >> i * 8 & 255), float(c.color >> i * 8 & 255));
    }

    Walk WalkFrom(float x, float y) const {
        const auto fixed = [](float texels) { return static_cast<std::int64_t>(texels * Walk::One); };
        return {fixed(u.At(x, y)), fixed(v.At(x, y)), fixed(u.x), fixed(v.x)};
    }
    std::uint32_t ColorAt(float x, float y) const {
        std::uint32_t mixed = 0;
        // Clamped, as a value that rounding brought past 255 would spill into the next channel.
        for (int i = 0; i < 4; i++)
            mixed |= static_cast<std::uint32_t>(std::clamp(static_cast<int>(channels[i].At(x, y) + 0.5f), 0, 255))
                     << i * 8;
        return mixed;
    }

    const Raster* raster;
    std::uint32_t color;
    bool isOneColor, hasArea;
    Gradient u{}, v{};
    std::array<Gradient, 4> channels{};
};

struct MemoryTarget::Shape {
    Paint paint;
    std::array<Vec2, 3> corners;    // of a triangle, or the rectangle that it is half of
    bool isRectangle, isSolid;
    // Row ends are worked out within this box, not within `drawn`, so that a pixel gets the same
    // value whichever part of the frame is redrawn.
    Box pixels;         // around it
    Box drawn;          // those of them that are wanted now
    Box hidden = {};    // by what is drawn later
};

MemoryTarget::MemoryTarget(int width, int height) : _pixels(width, height) { MemoryTarget::Clear(); }
// Defined where Shape is complete: the header couldn't destroy a vector of them.
MemoryTarget::~MemoryTarget() = default;

void MemoryTarget::Clear() {
    _texels.resize(static_cast<std::size_t>(_pixels.width));
    _colors.resize(_texels.size());
    _frame.Clear();
    const Vec2 size{static_cast<float>(_pixels.width), static_cast<float>(_pixels.height)};
    const auto corner = [](float x, float y) { return Vertex{{x, y}, {}, BlackPixel}; };
    const Vertex a = corner(0, 0), b = corner(size.x, 0), c = corner(size.x, size.y), d = corner(0, size.y);
    // The ground is a shape like the others, so a redrawn area starts from opaque black and
    // nothing of the old pixels shines through. Naming the class keeps the call from going to an
    // override.
    MemoryTarget::Triangles(/*raster=*/nullptr, std::array{a, b, c, c, d, a}, {0, 0, _pixels.width, _pixels.height});
}

void MemoryTarget::Triangles(const Raster* raster, std::span<const Vertex> vertices, const Box& clip) {
    _frame.Add(raster, vertices, Common(clip, {0, 0, _pixels.width, _pixels.height}));
}

void MemoryTarget::Finish() {
    const KeptFrame::Boxes changes = _frame.ChangesSince(_drawn);
    if (changes.empty()) return;
    for (const Box& area : changes) {
        Draw(area);
        KeptFrame::Join(_changes, area);
    }
    _drawn = _frame;
}

Raster& MemoryTarget::Drawn() {
    MemoryTarget::Finish();
    return _pixels;
}

KeptFrame::Boxes MemoryTarget::TakeChanges() { return std::exchange(_changes, {}); }

void MemoryTarget::Resize(int width, int height) {
    _pixels = Raster(width, height);
    // The new raster shows nothing of the last frame, so that must be forgotten. Clear comes after
    // the raster is replaced because it reads the new size.
    DrawWhole();
    MemoryTarget::Clear();
}

// Leaves out what later shapes hide: the result is the same.
void MemoryTarget::Draw(const Box& area) {
    _shapes.clear();
    for (const KeptFrame::Part& part : _frame.Parts())
        if (!IsEmpty(Common(part.pixels, area))) AddShapes(part, area);
    Box hidden{};
    for (Shape& shape : _shapes | std::views::reverse) {
        // Set before the shape's own box is added, or a solid shape would hide itself.
        shape.hidden = hidden;
        if (shape.isSolid) hidden = JoinedOrLarger(hidden, shape.drawn);
    }
    // In the frame's order, since blending depends on what already lies underneath.
    for (const Shape& shape : _shapes)
        if (!IsWithin(shape.drawn, shape.hidden)) Fill(shape);
}

void MemoryTarget::AddShapes(const KeptFrame::Part& part, const Box& area) {
    const Raster* const raster = part.raster.get();
    std::span<const Vertex> vertices = _frame.VerticesOf(part);
    while (vertices.size() >= 3) {
        const Vertex &a = vertices[0], &b = vertices[1], &c = vertices[2];
        const bool isRectangle = IsUprightRectangle(vertices);
        const Box pixels = PixelsAround(vertices.first(3), part.clip), drawn = Common(pixels, area);
        // Moves on before the shape can be skipped, or the loop would not end. `a`, `b` and `c`
        // refer to the corners themselves and stay valid.
        vertices = vertices.subspan(isRectangle ? 6 : 3);
        if (IsEmpty(drawn)) continue;
        const Paint paint(raster, a, b, c);
        if (!paint.hasArea) continue;
        const bool isSolid = isRectangle && AreaOf(pixels) >= largeArea && IsSolid(raster, a, c);
        _shapes.push_back({paint, {a.place, b.place, c.place}, isRectangle, isSolid, pixels, drawn});
    }
}

void MemoryTarget::Fill(const Shape& shape) {
    const Box &pixels = shape.pixels, &drawn = shape.drawn;
    if (shape.isRectangle) {
        for (int y = drawn.top; y < drawn.bottom; y++) FillRow(shape, y, pixels.left, pixels.right);
        return;
    }
    std::array<Vec2, 3> corners = shape.corners;
    // Two triangles thus compute a shared edge from the same end, and the edge from `a` to `c`
    // spans all rows.
    std::ranges::sort(corners, {}, &Vec2::y);
    const auto [a, b, c] = corners;
    // Neighbouring triangles compute a shared edge alike, so that no gap opens.
    const auto edge = [](Vec2 from, Vec2 to, float y) {
        return from.x + (y - from.y) * ((to.x - from.x) / (to.y - from.y));
    };
    for (int y = drawn.top; y < drawn.bottom; y++) {
        const float middle = y + 0.5f;
        // The chosen edge contains the row's middle, so its height isn't zero. For (0, 0), (4, 0),
        // (0, 4) row 0 has its middle at 0.5 and its ends at 0 and 3.5, which fills pixels 0 to 2.
        const float one = edge(a, c, middle), other = middle < b.y ? edge(a, b, middle) : edge(b, c, middle);
        FillRow(shape, y, FirstPixel(std::min(one, other), pixels.left, pixels.right),
                FirstPixel(std::max(one, other), pixels.left, pixels.right));
    }
}

void MemoryTarget::FillRow(const Shape& shape, int y, int left, int right) {
    if (left >= right) return;
    // Worked out for the whole row and cut afterwards, so that the parts beside a hidden stretch
    // fit together.
    const Walk walk = shape.paint.WalkFrom(left + 0.5f, y + 0.5f).Straightened(right - left);
    const auto fill = [&](int from, int to) {
        if (from < to) FillPart(shape.paint, walk.After(from - left), y, from, to);
    };
    const Box& hidden = shape.hidden;
    const int first = std::max(left, shape.drawn.left), end = std::min(right, shape.drawn.right);
    if (y < hidden.top || y >= hidden.bottom) return fill(first, end);
    // A row from 0 to 100 with 30 to 60 hidden is filled from 0 to 30 and from 60 to 100. If the
    // box lies beside the row, one of the two parts is empty.
    fill(first, std::min(end, hidden.left));
    fill(std::max(first, hidden.right), end);
}

void MemoryTarget::FillPart(const Paint& paint, const Walk& walk, int y, int left, int right) {
    const int count = right - left;
    std::uint32_t* const under = _pixels.Row(y) + left;
    if (paint.isOneColor) {
        // Without a raster there is always a value: white, which the tint turns into the colour.
        // So whatever gets past here has a raster or several colours.
        const auto plain = paint.raster ? pixel_rows::OneColor(*paint.raster, walk, count) : std::optional(WhitePixel);
        if (plain) return pixel_rows::Blend(under, pixel_rows::Tint(*plain, paint.color), count);
    }
    if (!paint.isOneColor)
        for (int i = 0; i < count; i++) _colors[i] = paint.ColorAt(left + i + 0.5f, y + 0.5f);

    const std::uint32_t* pixels = _colors.data();
    if (paint.raster) {
        // The result may point into the raster itself, so tinting writes to _texels instead; an
        // untinted row is blended from where it lies.
        pixels = pixel_rows::Sample(*paint.raster, walk, _texels.data(), count);
        if (!paint.isOneColor) pixel_rows::Tint(_texels.data(), pixels, _colors.data(), count);
        else if (paint.color != WhitePixel) pixel_rows::Tint(_texels.data(), pixels, paint.color, count);
        if (!paint.isOneColor || paint.color != WhitePixel) pixels = _texels.data();
    }
    pixel_rows::Blend(under, pixels, count);
}

}    // namespace engine
