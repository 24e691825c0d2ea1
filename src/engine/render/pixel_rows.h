#pragma once
#include <cstdint>
#include <optional>

#include "engine/render/raster.h"

// The inner loops of drawing into memory. Each works on a row of `count` premultiplied pixels, four at a time.
namespace engine::pixel_rows {

using Pixel = std::uint32_t;

// A straight walk through a raster, in 1/65536 of a texel.
struct Walk {
    static constexpr int Shift = 16;
    static constexpr std::int64_t One = 1 << Shift;
    std::int64_t u, v;    // at the middle of the first pixel
    std::int64_t stepU, stepV;

    Walk After(int steps) const { return {u + stepU * steps, v + stepV * steps, stepU, stepV}; }

    // Removes rounding errors from a walk that meets the middle of one texel after the other. Asked for a whole row, so
    // that each part of it gets the same pixels.
    Walk Straightened(int count) const;
};

// The filtered texels along the walk: a row of the raster itself where that fits, else written to `room`.
const Pixel* Sample(const Raster& raster, const Walk& walk, Pixel* room, int count);

// The only colour that a level walk passes, if there is only one, as in the middle of a sliced picture.
std::optional<Pixel> OneColor(const Raster& raster, const Walk& walk, int count);

Pixel Tint(Pixel pixel, Pixel color);
void Tint(Pixel* to, const Pixel* pixels, Pixel color, int count);            // `to` may be `pixels`
void Tint(Pixel* to, const Pixel* pixels, const Pixel* colors, int count);    // or `colors`

void Blend(Pixel* under, const Pixel* pixels, int count);    // a pixel without alpha adds light
void Blend(Pixel* under, Pixel color, int count);

}    // namespace engine::pixel_rows
