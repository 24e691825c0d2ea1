/*
 * Builds shapes out of triangles and passes them to the virtual Triangles, so that they work with
 * whatever a derived painter draws into. Fill makes two triangles of one colour. DrawSector lists
 * directions along the rim, joins them to a point near the middle as a fan, and surrounds it with
 * strips one pixel wide whose alpha falls to 0, which smooths the edges.
 */
#include "engine/render/painter.h"

#include <array>
#include <cmath>
#include <numbers>
#include <vector>

namespace engine {

void Painter::Fill(Rect place, Color color) {
    const Corner a{{place.x, place.y}, {}, color}, b{{place.Right(), place.y}, {}, color},
        c{{place.Right(), place.Top()}, {}, color}, d{{place.x, place.Top()}, {}, color};
    // MemoryTarget recognises a rectangle by this order.
    Triangles(/*texture=*/nullptr, std::array{a, b, c, c, d, a});
}

void Painter::DrawSector(const Sprite& sprite, Rect place, float fromDegrees, float toDegrees, Color color,
                         bool round) {
    const float sweep = std::min(toDegrees - fromDegrees, 360.f);
    if (sweep <= 0 || place.width <= 0 || place.height <= 0) return;
    const Vec2 middle = place.Center(), half = place.Size() * 0.5f, texture = sprite.GetTexture()->Size();
    const Rect part = sprite.Part();
    const float pixel = 1 / PixelsPerUnit();

    const auto corner = [&](Vec2 at, float alpha) {
        // Corners of the fading strips can lie outside `place`; clamping gives them the border of
        // the sprite's part instead of what lies next to it in the texture.
        const Vec2 inside{std::clamp((at.x - place.x) / place.width, 0.f, 1.f),
                          std::clamp((at.y - place.y) / place.height, 0.f, 1.f)};
        return Corner{at,
                      {(part.x + inside.x * part.width) / texture.x, (part.y + inside.y * part.height) / texture.y},
                      color.WithAlpha(color.a * alpha)};
    };
    // The rim in a direction, `out` pixels further out.
    const auto rim = [&](float degrees, float out) {
        const float angle = degrees * std::numbers::pi_v<float> / 180;
        const Vec2 direction{std::sin(angle), std::cos(angle)};
        const Vec2 to = half + Vec2{out, out} * pixel;
        if (round) return middle + direction * to;
        // The ray ends at whichever side it meets first. With half sizes 50 and 20 and a direction
        // of 90 degrees, that is min(50 / 1, 20 / 1e-6) = 50; the lower limit prevents a division
        // by zero.
        return middle + direction * std::min(to.x / std::max(std::abs(direction.x), 1e-6f),
                                             to.y / std::max(std::abs(direction.y), 1e-6f));
    };

    // Directions along the rim: many for a circle, the corners for a rectangle.
    std::vector<float> angles{fromDegrees};
    if (round) {
        constexpr float largestRadius =
            Texture::LargestSide;    // in pixels; no screen shows the corners of a larger one
        const float radius = std::min(largestRadius, std::max(half.x, half.y) / pixel);
        // With the square root, a chord strays from the circle by about the same fraction of a
        // pixel at any radius. A full circle of radius 100 gets 4 * 10 * 2 = 80 steps, which stray
        // by about 0.08 pixels.
        const int steps = std::max(8, static_cast<int>(sweep / 360 * 4 * std::sqrt(radius)) * 2);
        for (int i = 1; i < steps; i++) angles.push_back(fromDegrees + sweep * i / steps);
    } else {
        // The angle of the upper right corner; the others mirror it. A square has 45, so its
        // corners are at turn * 180 - 45 and turn * 180 + 45. Between them the rim is straight and
        // needs no more points.
        const float diagonal = std::atan2(half.x, half.y) * 180 / std::numbers::pi_v<float>;
        for (int turn = static_cast<int>(std::floor(fromDegrees / 180)); turn * 180 - diagonal < fromDegrees + sweep;
             turn++)
            for (const float angle : {turn * 180 - diagonal, turn * 180 + diagonal})
                if (angle > fromDegrees && angle < fromDegrees + sweep) angles.push_back(angle);
    }
    angles.push_back(fromDegrees + sweep);

    // Both cuts fade within half a pixel of where they are, as the rim does.
    const auto across = [&](float degrees) {
        const float angle = degrees * std::numbers::pi_v<float> / 180;
        return Vec2{std::cos(angle), -std::sin(angle)} * pixel;
    };
    const bool isCut = sweep < 360;
    const std::size_t last = angles.size() - 1;
    const auto edge = [&](std::size_t i, float out) {
        // The first cut moves half a pixel clockwise and the last one back, both into the sector.
        const Vec2 inward = !isCut || (i > 0 && i < last) ? Vec2{} : across(angles[i]) * (i == 0 ? 0.5f : -0.5f);
        return rim(angles[i], out) + inward;
    };
    // The point half a pixel from both cuts lies 0.5 / sin(sweep / 2) along the bisector: 0.5
    // pixels for 180 degrees, 0.71 for 90, and 1 for 60. Narrower sectors stay at 1, or the point
    // would run far out.
    const float inset = std::min(1.f, 0.5f / std::max(std::sin(sweep / 360 * std::numbers::pi_v<float>), 0.01f));
    const Vec2 inner = isCut ? middle + across(fromDegrees + sweep / 2 - 90) * inset : middle;

    std::vector<Corner> corners;
    const auto quad = [&](const Corner& a, const Corner& b, const Corner& c, const Corner& d) {
        corners.insert(corners.end(), {a, b, c, c, d, a});
    };
    for (std::size_t i = 1; i <= last; i++) {
        const Corner a = corner(edge(i - 1, -0.5f), 1), b = corner(edge(i, -0.5f), 1);
        corners.insert(corners.end(), {corner(inner, 1), a, b});
        quad(a, b, corner(edge(i, 0.5f), 0), corner(edge(i - 1, 0.5f), 0));
    }
    if (isCut)
        for (const std::size_t i : {std::size_t(0), last}) {
            // One pixel outward from a line that lies half a pixel inside, so the fade is centred
            // on the cut.
            const Vec2 away = across(angles[i]) * (i == 0 ? -1.f : 1.f), end = edge(i, -0.5f);
            quad(corner(inner, 1), corner(end, 1), corner(end + away, 0), corner(inner + away, 0));
        }
    Triangles(sprite.GetTexture().get(), corners);
}

}    // namespace engine
