/*
 * Decides which whole pixels a shape covers and does the arithmetic on boxes of them. A box
 * includes left and top but not right and bottom, so shapes that touch share no pixel.
 */
#pragma once
#include <algorithm>
#include <limits>
#include <span>

#include "engine/render/target.h"

// Which pixels belong to what is drawn.
namespace engine {

// A pixel belongs to what covers its middle; of two neighbours always to one.
inline int FirstPixel(float edge, int low, int high) {
    // Clamped before the conversion, which an infinite or huge value would overflow.
    const float place = std::min(float(high), std::max(float(low), edge - 0.5f));
    const int whole = static_cast<int>(place);
    // Rounds up: an edge at 3.5 gives 3, one at 3.6 gives 4.
    return whole + (place > float(whole));
}

inline Target::Box PixelsAround(std::span<const Target::Vertex> vertices, const Target::Box& clip) {
    constexpr float endless = std::numeric_limits<float>::infinity();
    Vec2 low{endless, endless}, high{-endless, -endless};
    for (const Target::Vertex& vertex : vertices) {    // a NaN place changes nothing
        low = {std::min(low.x, vertex.place.x), std::min(low.y, vertex.place.y)};
        high = {std::max(high.x, vertex.place.x), std::max(high.y, vertex.place.y)};
    }
    // Without usable corners the infinities swap the sides of the clip, which makes an empty box.
    return {FirstPixel(low.x, clip.left, clip.right), FirstPixel(low.y, clip.top, clip.bottom),
            FirstPixel(high.x, clip.left, clip.right), FirstPixel(high.y, clip.top, clip.bottom)};
}

inline bool IsEmpty(const Target::Box& box) { return box.left >= box.right || box.top >= box.bottom; }
// Not for boxes with negative sides, as two of them give a positive area.
inline int AreaOf(const Target::Box& box) { return (box.right - box.left) * (box.bottom - box.top); }

inline Target::Box Common(const Target::Box& a, const Target::Box& b) {
    return {std::max(a.left, b.left), std::max(a.top, b.top), std::min(a.right, b.right), std::min(a.bottom, b.bottom)};
}
inline Target::Box Around(const Target::Box& a, const Target::Box& b) {
    return {std::min(a.left, b.left), std::min(a.top, b.top), std::max(a.right, b.right), std::max(a.bottom, b.bottom)};
}

}    // namespace engine
