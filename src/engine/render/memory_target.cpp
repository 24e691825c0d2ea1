#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>

#include "engine/render/target.h"

namespace engine {
namespace {

// Two channels at a time, each with room for its product.
constexpr std::uint32_t Pair = 0x00FF00FF;

// x * factor / 255 for all four channels, rounded.
inline std::uint32_t Times(std::uint32_t pixel, std::uint32_t factor) {
    std::uint32_t low = (pixel & Pair) * factor + 0x00800080, high = (pixel >> 8 & Pair) * factor + 0x00800080;
    low = (low + (low >> 8 & Pair)) >> 8 & Pair;
    high = (high + (high >> 8 & Pair)) & ~Pair;
    return low | high;
}

inline std::uint32_t Times(std::uint32_t pixel, const std::array<std::uint32_t, 4>& color) {
    std::uint32_t result = 0;
    for (int channel = 0; channel < 4; channel++) {
        const std::uint32_t product = (pixel >> channel * 8 & 255) * color[channel] + 128;
        result |= (product + (product >> 8)) >> 8 << channel * 8;
    }
    return result;
}

inline std::uint32_t AddUpToFull(std::uint32_t a, std::uint32_t b) {
    const auto add = [](std::uint32_t x, std::uint32_t y) {
        const std::uint32_t sum = x + y, over = sum & 0x01000100;
        return (sum | (over - (over >> 8))) & Pair;
    };
    return add(a & Pair, b & Pair) | add(a >> 8 & Pair, b >> 8 & Pair) << 8;
}

inline void Blend(std::uint32_t& under, std::uint32_t pixel) {
    const std::uint32_t alpha = pixel >> 24;
    if (alpha == 255) under = pixel;
    else if (alpha) under = pixel + Times(under, 255 - alpha);
    else if (pixel) under = AddUpToFull(under, pixel);
}

// Most of a picture is either solid or not there at all, so pixels are looked at in groups.
void BlendRow(std::uint32_t* under, const std::uint32_t* pixels, int count) {
    constexpr int group = 8;
    for (; count >= group; count -= group, under += group, pixels += group) {
        std::uint32_t all = 0xFFFFFFFF, any = 0;
        for (int i = 0; i < group; i++) all &= pixels[i], any |= pixels[i];
        if (all >> 24 == 255) std::memcpy(under, pixels, group * sizeof *pixels);
        else if (any)
            for (int i = 0; i < group; i++) Blend(under[i], pixels[i]);
    }
    for (int i = 0; i < count; i++) Blend(under[i], pixels[i]);
}

void BlendRow(std::uint32_t* under, std::uint32_t pixel, int count) {
    if (pixel >> 24 == 255) std::fill_n(under, count, pixel);
    else if (pixel)
        for (int i = 0; i < count; i++) Blend(under[i], pixel);
}

// Texels are counted in 1/65536.
constexpr int Shift = 16;
constexpr float One = 1 << Shift;

inline std::uint32_t Mix(std::uint32_t a, std::uint32_t b, std::uint32_t part) {    // part of 256
    const std::uint32_t low = ((a & Pair) * (256 - part) + (b & Pair) * part + 0x00800080) >> 8 & Pair;
    const std::uint32_t high = ((a >> 8 & Pair) * (256 - part) + (b >> 8 & Pair) * part + 0x00800080) & ~Pair;
    return low | high;
}

inline std::uint32_t Sample(const Raster& raster, std::int64_t u, std::int64_t v) {
    u = std::clamp<std::int64_t>(u - (1 << (Shift - 1)), 0, std::int64_t(raster.width - 1) << Shift);
    v = std::clamp<std::int64_t>(v - (1 << (Shift - 1)), 0, std::int64_t(raster.height - 1) << Shift);
    const int x = static_cast<int>(u >> Shift), y = static_cast<int>(v >> Shift);
    const std::uint32_t right = u >> (Shift - 8) & 255, down = v >> (Shift - 8) & 255;
    const int nextX = std::min(x + 1, raster.width - 1);
    const std::uint32_t* row = raster.Row(y);
    const std::uint32_t upper = right ? Mix(row[x], row[nextX], right) : row[x];
    if (!down) return upper;
    row = raster.Row(std::min(y + 1, raster.height - 1));
    return Mix(upper, right ? Mix(row[x], row[nextX], right) : row[x], down);
}

// A pixel belongs to what covers its middle; of two neighbours always to one.
inline int FirstPixel(float edge, int low, int high) {
    return static_cast<int>(std::clamp(std::ceil(edge - 0.5f), float(low), float(high)));
}

std::array<std::uint32_t, 4> Channels(std::uint32_t color) {
    return {color & 255, color >> 8 & 255, color >> 16 & 255, color >> 24};
}

struct Gradient {
    float atOrigin, x, y;
    float At(float px, float py) const { return atOrigin + x * px + y * py; }
};

}    // namespace

void MemoryTarget::Clear() { std::fill(_pixels.pixels.begin(), _pixels.pixels.end(), 0xFF000000); }

// One color or texel step along a row.
struct MemoryTarget::Row {
    int y, left, right;
    std::int64_t u, v, stepU, stepV;    // at the middle of the first pixel
};

void MemoryTarget::FillRow(const Raster* raster, const Row& row, std::uint32_t color) {
    std::uint32_t* to = _pixels.Row(row.y) + row.left;
    const int count = row.right - row.left;
    if (!raster) return BlendRow(to, color, count);
    const auto channels = Channels(color);
    const bool plain = color == 0xFFFFFFFF,
               grey = channels[0] == channels[3] && channels[1] == channels[3] && channels[2] == channels[3];
    const auto tint = [&](std::uint32_t pixel) {
        return plain || !pixel ? pixel : grey ? Times(pixel, channels[3]) : Times(pixel, channels);
    };
    constexpr std::int64_t half = 1 << (Shift - 1), near = 1 << (Shift - 7);
    const std::int64_t offU = (row.u + half) & ((1 << Shift) - 1), offV = (row.v + half) & ((1 << Shift) - 1);
    const auto isMiddle = [&](std::int64_t off) { return off < near || off > (1 << Shift) - near; };
    const std::int64_t x = (row.u + near) >> Shift, y = (row.v + near) >> Shift;
    if (row.stepV == 0 && std::abs(row.stepU - (1 << Shift)) * count < near && isMiddle(offU) && isMiddle(offV) &&
        x >= 0 && y >= 0 && x + count <= raster->width && y < raster->height) {
        const std::uint32_t* from = raster->Row(static_cast<int>(y)) + x;    // pixel by pixel
        if (plain) return BlendRow(to, from, count);
        for (int i = 0; i < count; i++) Blend(to[i], tint(from[i]));
        return;
    }
    if (row.stepU == 0 && row.stepV == 0) return BlendRow(to, tint(Sample(*raster, row.u, row.v)), count);
    std::int64_t u = row.u, v = row.v;
    for (int i = 0; i < count; i++, u += row.stepU, v += row.stepV) Blend(to[i], tint(Sample(*raster, u, v)));
}

void MemoryTarget::Triangles(const Raster* raster, std::span<const Vertex> vertices, const Box& clip) {
    const int top = std::max(clip.top, 0), bottom = std::min(clip.bottom, _pixels.height);
    const int leftmost = std::max(clip.left, 0), rightmost = std::min(clip.right, _pixels.width);
    if (top >= bottom || leftmost >= rightmost) return;
    for (std::size_t at = 0; at + 2 < vertices.size(); at += 3) {
        std::array<const Vertex*, 3> v{&vertices[at], &vertices[at + 1], &vertices[at + 2]};
        std::sort(v.begin(), v.end(), [](const Vertex* a, const Vertex* b) { return a->place.y < b->place.y; });
        const Vec2 a = v[0]->place, toB = v[1]->place - a, toC = v[2]->place - a;
        const float area = toB.x * toC.y - toB.y * toC.x;
        if (!(std::abs(area) > 1e-6f)) continue;
        const auto gradient = [&](float atA, float atB, float atC) {
            const float b = atB - atA, c = atC - atA;
            const float x = (b * toC.y - c * toB.y) / area, y = (c * toB.x - b * toC.x) / area;
            return Gradient{atA - x * a.x - y * a.y, x, y};
        };
        const Gradient u = gradient(v[0]->texel.x, v[1]->texel.x, v[2]->texel.x),
                       w = gradient(v[0]->texel.y, v[1]->texel.y, v[2]->texel.y);
        const bool oneColor = v[0]->color == v[1]->color && v[1]->color == v[2]->color;
        std::array<Gradient, 4> colors;
        if (!oneColor)
            for (int i = 0; i < 4; i++)
                colors[i] = gradient(float(v[0]->color >> i * 8 & 255), float(v[1]->color >> i * 8 & 255),
                                     float(v[2]->color >> i * 8 & 255));

        // Neighbours compute a shared edge from the same two ends.
        const auto edge = [](Vec2 from, Vec2 to, float y) {
            return from.x + (y - from.y) * ((to.x - from.x) / (to.y - from.y));
        };
        const int last = FirstPixel(v[2]->place.y, top, bottom);
        for (int y = FirstPixel(a.y, top, bottom); y < last; y++) {
            const float middle = y + 0.5f;
            const float one = edge(a, v[2]->place, middle);
            const float other =
                middle < v[1]->place.y ? edge(a, v[1]->place, middle) : edge(v[1]->place, v[2]->place, middle);
            Row row{y,
                    FirstPixel(std::min(one, other), leftmost, rightmost),
                    FirstPixel(std::max(one, other), leftmost, rightmost),
                    0,
                    0,
                    std::int64_t(u.x * One),
                    std::int64_t(w.x * One)};
            if (row.left >= row.right) continue;
            const auto texels = [&](int x) {
                row.u = std::llround(double(u.At(x + 0.5f, middle)) * One);
                row.v = std::llround(double(w.At(x + 0.5f, middle)) * One);
            };
            if (oneColor) {
                texels(row.left);
                FillRow(raster, row, v[0]->color);
                continue;
            }
            for (const int right = row.right; row.left < right; row.left++) {
                std::uint32_t color = 0;
                for (int i = 0; i < 4; i++)
                    color |=
                        static_cast<std::uint32_t>(std::clamp(colors[i].At(row.left + 0.5f, middle) + 0.5f, 0.f, 255.f))
                        << i * 8;
                texels(row.left);
                row.right = row.left + 1;
                FillRow(raster, row, color);
            }
        }
    }
}

}    // namespace engine
