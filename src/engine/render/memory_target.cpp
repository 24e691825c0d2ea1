#include <algorithm>
#include <array>
#include <cmath>

#include "engine/render/pixel_rows.h"
#include "engine/render/target.h"

namespace engine {
namespace {

using pixel_rows::Walk;

constexpr std::uint32_t BlackPixel = 0xFF000000, WhitePixel = 0xFFFFFFFF;

// A pixel belongs to what covers its middle; of two neighbours always to one.
inline int FirstPixel(float edge, int low, int high) {
    const float place = std::min(float(high), std::max(float(low), edge - 0.5f));
    const int whole = static_cast<int>(place);
    return whole + (place > float(whole));
}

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
    const Target::Vertex &a = v[0], &c = v[2];
    return isCorner(v[1], c, a) && isCorner(v[3], c, c) && isCorner(v[4], a, c) && isCorner(v[5], a, a) &&
           a.color == c.color;
}

}    // namespace

// How a triangle, or the rectangle that it is half of, is coloured.
struct MemoryTarget::Paint {
    Paint(const Raster* raster, const Vertex& a, const Vertex& b, const Vertex& c)
        : raster(raster), color(a.color), isOneColor(a.color == b.color && b.color == c.color) {
        const Vec2 toB = b.place - a.place, toC = c.place - a.place;
        const float area = toB.x * toC.y - toB.y * toC.x;
        hasArea = std::abs(area) > 1e-6f;
        if (!hasArea) return;
        const auto gradient = [&](float atA, float atB, float atC) {
            const float moreAtB = atB - atA, moreAtC = atC - atA;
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

// A row turns black only when it is first needed: most frames begin with a picture that covers all of it.
void MemoryTarget::Clear() {
    _isRowStale.assign(static_cast<std::size_t>(_pixels.height), true);
    _texels.resize(static_cast<std::size_t>(_pixels.width));
    _colors.resize(_texels.size());
}

void MemoryTarget::ClearRow(int y) {
    if (std::exchange(_isRowStale[y], false)) std::fill_n(_pixels.Row(y), _pixels.width, BlackPixel);
}

Raster& MemoryTarget::Drawn() {
    for (int y = 0; y < _pixels.height; y++) ClearRow(y);
    return _pixels;
}

void MemoryTarget::Resize(int width, int height) {
    _pixels = Raster(width, height);
    MemoryTarget::Clear();
}

void MemoryTarget::FillRow(const Paint& paint, int y, int left, int right) {
    const int count = right - left;
    if (count <= 0) return;
    const float x = left + 0.5f, middle = y + 0.5f;
    if (paint.isOneColor) {
        const auto plain = paint.raster ? pixel_rows::OneColor(*paint.raster, paint.WalkFrom(x, middle), count)
                                        : std::optional(WhitePixel);
        if (plain) {
            ClearRow(y);
            return pixel_rows::Blend(_pixels.Row(y) + left, pixel_rows::Tint(*plain, paint.color), count);
        }
    }
    if (!paint.isOneColor)
        for (int i = 0; i < count; i++) _colors[i] = paint.ColorAt(x + i, middle);

    const std::uint32_t* pixels = _colors.data();
    if (paint.raster) {
        pixels = pixel_rows::Sample(*paint.raster, paint.WalkFrom(x, middle), _texels.data(), count);
        if (!paint.isOneColor) pixel_rows::Tint(_texels.data(), pixels, _colors.data(), count);
        else if (paint.color != WhitePixel) pixel_rows::Tint(_texels.data(), pixels, paint.color, count);
        if (!paint.isOneColor || paint.color != WhitePixel) pixels = _texels.data();
    }
    if (count == _pixels.width && std::exchange(_isRowStale[y], false))
        return pixel_rows::BlendOverBlack(_pixels.Row(y), pixels, count);
    ClearRow(y);
    pixel_rows::Blend(_pixels.Row(y) + left, pixels, count);
}

void MemoryTarget::FillRectangle(const Paint& paint, Vec2 corner, Vec2 opposite, const Box& clip) {
    const int left = FirstPixel(std::min(corner.x, opposite.x), clip.left, clip.right);
    const int right = FirstPixel(std::max(corner.x, opposite.x), clip.left, clip.right);
    const int last = FirstPixel(std::max(corner.y, opposite.y), clip.top, clip.bottom);
    for (int y = FirstPixel(std::min(corner.y, opposite.y), clip.top, clip.bottom); y < last; y++)
        FillRow(paint, y, left, right);
}

void MemoryTarget::FillTriangle(const Paint& paint, std::array<Vec2, 3> corners, const Box& clip) {
    std::ranges::sort(corners, {}, &Vec2::y);
    const auto [a, b, c] = corners;
    // Neighbours compute a shared edge from the same two ends.
    const auto edge = [](Vec2 from, Vec2 to, float y) {
        return from.x + (y - from.y) * ((to.x - from.x) / (to.y - from.y));
    };
    const int last = FirstPixel(c.y, clip.top, clip.bottom);
    for (int y = FirstPixel(a.y, clip.top, clip.bottom); y < last; y++) {
        const float middle = y + 0.5f;
        const float one = edge(a, c, middle), other = middle < b.y ? edge(a, b, middle) : edge(b, c, middle);
        FillRow(paint, y, FirstPixel(std::min(one, other), clip.left, clip.right),
                FirstPixel(std::max(one, other), clip.left, clip.right));
    }
}

void MemoryTarget::Triangles(const Raster* raster, std::span<const Vertex> vertices, const Box& wanted) {
    const Box clip{std::max(wanted.left, 0), std::max(wanted.top, 0), std::min(wanted.right, _pixels.width),
                   std::min(wanted.bottom, _pixels.height)};
    if (clip.top >= clip.bottom || clip.left >= clip.right) return;
    while (vertices.size() >= 3) {
        const Vertex &a = vertices[0], &b = vertices[1], &c = vertices[2];
        const bool isRectangle = IsUprightRectangle(vertices);
        vertices = vertices.subspan(isRectangle ? 6 : 3);
        const Paint paint(raster, a, b, c);
        if (!paint.hasArea) continue;
        if (isRectangle) FillRectangle(paint, a.place, c.place, clip);
        else FillTriangle(paint, {a.place, b.place, c.place}, clip);
    }
}

}    // namespace engine
