/*
 * Turns sprites and free triangles into triangles in the target's pixels, which count downwards,
 * while the camera's count upwards. SetFrame and SetClip set the state that later drawing uses.
 * DrawSprite picks a raster of fitting size, lets an Axis cut the width and the height into
 * stretches independently, and Fill crosses the two lists into rectangles. An upright picture
 * whose raster has exactly the shown size is put on whole pixels; others get edges that fade.
 * Without a ready raster, nothing is drawn.
 */
#include "engine/render/screen_painter.h"

#include <algorithm>
#include <cmath>

namespace engine {

// A part of a picture along one axis: where it lies, and the texels it shows.
struct ScreenPainter::Stretch {
    // Places are pixels of the target for a sharp picture, else units of the frame. They may run
    // backwards. Texels are those of the raster, not of the texture at its own size.
    float from, to, texelFrom, texelTo;
    float alphaFrom = 1, alphaTo = 1;
};

// One axis of a picture that is drawn.
struct ScreenPainter::Axis {
    float from, to;              // in the frame
    float texelFrom, texelTo;    // of the texture at its own size
    float size;                  // of the whole texture
    int rasterSize;
    // These two ignore any tilt, so Pixel is of use just for sharp pictures, which need an upright
    // frame. `length` holds for a turned frame too.
    float origin, scale;    // to pixels, for upright frames
    float length;           // pixels of a unit

    float Pixel(float place) const { return origin + place * scale; }
    float Texel(float texel) const { return texel * rasterSize / size; }
    // Negative when the picture is mirrored on the target, not merely when the axis runs
    // downwards.
    float Sign() const { return (to - from) * scale < 0 ? -1.f : 1.f; }

    // One texel for each pixel.
    Stretches Sharp() const {
        const float step = (to - from) * scale / (texelTo - texelFrom), sign = Sign();
        // Finds where the whole texture would begin, spreads the difference between shown size and
        // raster size over both sides, and rounds. A texture of 183.7 shown from 10 with a raster
        // of 184 starts at round(9.85) = 10 and ends at 194.
        const float start = std::round(Pixel(from) - texelFrom * step + (size * step - sign * rasterSize) / 2);
        return {{start + sign * Texel(texelFrom), start + sign * Texel(texelTo), Texel(texelFrom), Texel(texelTo)}};
    }

    // Fades within half a pixel of both ends.
    Stretches Smooth(Stretches inner) const {
        const float direction = to < from ? -1.f : 1.f, pixels = std::abs(to - from) * length;
        // For a picture of a pixel or more, each fade is one pixel wide with the edge in its
        // middle. One 0.4 pixels wide has its fades meet in the middle and reaches an alpha of
        // 0.4, so thin things grow faint instead of vanishing between pixels.
        const float half = direction * 0.5f / length, inside = half * std::min(1.f, pixels),
                    alpha = std::min(1.f, pixels);
        Stretch& first = inner.front();
        Stretch& last = inner.back();
        // A fade repeats the texel at the edge, so it shows nothing from outside the part. Both
        // are built before the ends move inwards, and the list grows last, since `first` and
        // `last` refer into it. They may be the same stretch.
        const Stretch fadeIn{first.from - half, first.from + inside, first.texelFrom, first.texelFrom, 0, alpha};
        const Stretch fadeOut{last.to - inside, last.to + half, last.texelTo, last.texelTo, alpha, 0};
        first.from += inside;
        last.to -= inside;
        for (Stretch& stretch : inner) stretch.alphaFrom = stretch.alphaTo = alpha;
        inner.insert(inner.begin(), fadeIn);
        inner.push_back(fadeOut);
        return inner;
    }
    Stretches Simple(bool sharp) const {
        return sharp ? Sharp() : Smooth({{from, to, Texel(texelFrom), Texel(texelTo)}});
    }

    // The ends keep their size, which is `units` for each of their texels.
    Stretches Sliced(bool sharp, float first, float last, float units) const {
        const float direction = to < from ? -1.f : 1.f;
        // With a place from 0 to 100, borders of 10 and one unit for each texel, the cuts lie at
        // 0, 10, 90 and 100.
        float a = from, b = from + direction * first * units, c = to - direction * last * units, d = to;
        float texelA = Texel(texelFrom), texelB = Texel(texelFrom + first), texelC = Texel(texelTo - last),
              texelD = Texel(texelTo);
        if (sharp) {
            // Cuts on whole texels let the ends be copied one texel to a pixel; the middle takes
            // up the rest.
            for (float* texel : {&texelA, &texelB, &texelC, &texelD}) *texel = std::round(*texel);
            a = std::round(Pixel(from));
            d = std::round(Pixel(to));
            b = a + Sign() * (texelB - texelA);
            c = d - Sign() * (texelD - texelC);
            // Rounding can make the ends overlap by a little. With 19 pixels for two ends of 10, b
            // = 10 and c = 9 both become 10, and Fill skips the empty middle.
            if ((c - b) * Sign() < 0) b = c = std::round((b + c) / 2);
        }
        // What is stretched starts and ends in the middle of a texel, or the ends would run into it.
        const float pixels = std::abs(c - b) * (sharp ? 1 : length),
                    inset = pixels > texelC - texelB + 0.5f && texelC - texelB >= 1 ? 0.5f : 0;
        Stretches stretches{{a, b, texelA, texelB}, {b, c, texelB + inset, texelC - inset}, {c, d, texelC, texelD}};
        return sharp ? stretches : Smooth(std::move(stretches));
    }

    Stretches Tiled(bool sharp, float units) const {
        const float step = (texelTo - texelFrom) * units, total = std::abs(to - from),
                    direction = to < from ? -1.f : 1.f;
        // Tiles smaller than a pixel would be a great many for no visible pattern, and a step of 0
        // would never end the loop.
        if (step * length < 1) return Simple(sharp);
        Stretches stretches;
        // The margin of a thousandth of a tile keeps rounding errors from adding a sliver at the
        // end.
        for (float done = 0; done < total - step / 1000; done += step) {
            // The last tile is cut, not squeezed: a place of 2.5 tiles ends with one that shows
            // the first half of the texels.
            const float part = std::min(1.f, (total - done) / step), start = from + direction * done,
                        end = start + direction * step * part;
            // Rounding each cut, not the tile's size, keeps errors from adding up: tiles of 10.4
            // pixels become 10, 11 and 10 wide.
            stretches.push_back({sharp ? std::round(Pixel(start)) : start, sharp ? std::round(Pixel(end)) : end,
                                 Texel(texelFrom), Texel(texelFrom + (texelTo - texelFrom) * part)});
        }
        // Happens when the place is shorter than a thousandth of a tile; Smooth needs at least one
        // stretch.
        if (stretches.empty()) return Simple(sharp);
        return sharp ? stretches : Smooth(std::move(stretches));
    }
};

ScreenPainter::ScreenPainter(Target& target, const Camera& camera)
    : _target(target), _camera(camera), _size(target.Size()) {
    SetFrame({});
    SetClip(nullptr);
}

// The clip is kept, as it is given in the world and not in this frame.
void ScreenPainter::SetFrame(const Matrix& toWorld) {
    const float pixels = _camera.PixelsPerUnit();
    const Vec2 origin = _camera.ToScreen(toWorld.origin.XY());
    _origin = {origin.x, _size.y - origin.y};
    _x = Vec2{toWorld.x.x, -toWorld.x.y} * pixels;
    _y = Vec2{toWorld.y.x, -toWorld.y.y} * pixels;
    // Axis divides by these, so a frame scaled to nothing must not give 0.
    _lengths = {std::max(Length(_x), 1e-6f), std::max(Length(_y), 1e-6f)};
    // Allows a tilt of a tenth of a pixel in 1000. A mirrored frame counts as upright, one after a
    // quarter turn doesn't.
    _upright = std::abs(_x.y) < 1e-4f * _lengths.x && std::abs(_y.x) < 1e-4f * _lengths.y;
}

void ScreenPainter::SetClip(const Rect* world) {
    _clip = {0, 0, static_cast<int>(_size.x), static_cast<int>(_size.y)};
    if (!world) return;
    const Vec2 low = _camera.ToScreen(world->Position()), high = _camera.ToScreen({world->Right(), world->Top()});
    const auto pixel = [](float value, float limit) {
        // Clamping comes first, so a rectangle beyond the target leaves an empty clip at its edge.
        return static_cast<int>(std::lround(std::clamp(value, 0.f, limit)));
    };
    // Top and bottom change places with the direction: on a target 720 high, screen heights 100 to
    // 300 become rows 420 to 620.
    _clip = {pixel(low.x, _size.x), pixel(_size.y - high.y, _size.y), pixel(high.x, _size.x),
             pixel(_size.y - low.y, _size.y)};
}

// The geometric mean, for frames stretched unevenly: 2 and 8 pixels give 4.
float ScreenPainter::PixelsPerUnit() const { return std::sqrt(_lengths.x * _lengths.y); }

Rect ScreenPainter::Window() const {
    const auto [left, top, right, bottom] = _clip;
    return {float(left), _size.y - float(bottom), float(right - left), float(bottom - top)};
}

// Takes back the flip made in SetFrame: the result counts upwards, as TrianglesInPixels expects.
Matrix ScreenPainter::ToPixels() const {
    return {.x = {_x.x, -_x.y}, .y = {_y.x, -_y.y}, .z = {0, 0, 1}, .origin = {_origin.x, _size.y - _origin.y}};
}

// A still target gets the very size, even if it has to be rasterised now. Otherwise this may be
// null, and the callers then skip the drawing.
const Raster* ScreenPainter::RasterFor(const Texture& texture, Vec2 pixels) const {
    return _target.IsStill() ? &texture.GetPicture().For(pixels, /*still=*/true)
                             : texture.GetPicture().ReadyFor(pixels);
}

void ScreenPainter::Fill(const Raster& raster, const Stretches& columns, const Stretches& rows, bool sharp,
                         Color color) {
    const std::uint32_t packed = Pack(color);
    if (!packed) return;
    const auto faded = [&](float alpha) { return alpha >= 1 ? packed : Pack(color.WithAlpha(color.a * alpha)); };
    _vertices.clear();
    for (const Stretch& row : rows)
        for (const Stretch& column : columns) {
            // Empty stretches are normal here, as from a sliced sprite without a border on one
            // side.
            if (row.from == row.to || column.from == column.to) continue;
            const auto corner = [&](bool right, bool lower) {
                const Vec2 place{right ? column.to : column.from, lower ? row.to : row.from};
                return Target::Vertex{
                    sharp ? place : ToTarget(place),
                    {right ? column.texelTo : column.texelFrom, lower ? row.texelTo : row.texelFrom},
                    faded((right ? column.alphaTo : column.alphaFrom) * (lower ? row.alphaTo : row.alphaFrom))};
            };
            const Target::Vertex a = corner(false, false), b = corner(true, false), c = corner(true, true),
                                 d = corner(false, true);
            _vertices.insert(_vertices.end(), {a, b, c, c, d, a});
        }
    _target.Triangles(&raster, _vertices, _clip);
}

void ScreenPainter::Picture(const Texture& texture, Rect part, Rect place, Color color) {
    static const std::string none;
    // The shared pointer owns nothing and so never frees the caller's texture. The last argument
    // has no effect, as Simple works out its own units.
    DrawSprite(Sprite(none, std::shared_ptr<const Texture>(std::shared_ptr<void>(), &texture), part), place,
               SpriteDrawing::Simple, color, 1);
}

void ScreenPainter::DrawSprite(const Sprite& sprite, Rect place, SpriteDrawing drawing, Color color,
                               float unitsPerPixel) {
    const Rect part = sprite.Part();
    if (place.width <= 0 || place.height <= 0 || part.width <= 0 || part.height <= 0 || color.a * _opacity <= 0) return;
    const SpriteBorders& borders = sprite.GetBorders();
    Vec2 units{unitsPerPixel, unitsPerPixel};
    if (drawing == SpriteDrawing::Simple) {
        units = {place.width / part.width, place.height / part.height};
    } else if (drawing == SpriteDrawing::Sliced) {    // the borders shrink to fit
        const float wide = (borders.left + borders.right) * unitsPerPixel,
                    high = (borders.top + borders.bottom) * unitsPerPixel;
        // Both axes shrink by the same factor, so corners keep their shape: borders of 30 and 30
        // in a place 40 wide shrink to 20 each.
        units = units * std::min({1.f, wide > 0 ? place.width / wide : 1, high > 0 ? place.height / high : 1});
    }
    const Texture& texture = *sprite.GetTexture();
    // The size of the whole texture, not of the part, because the raster holds all of it.
    const Vec2 size = texture.Size(), shown = size * (units * _lengths);
    const Raster* ready = RasterFor(texture, shown);
    if (!ready) return;
    const Raster& raster = *ready;
    const bool sharp = _upright && raster.width == std::lround(shown.x) && raster.height == std::lround(shown.y);
    const Axis x{place.x, place.Right(), part.x, part.Right(), size.x, raster.width, _origin.x, _x.x, _lengths.x};
    // Runs from the top down, like the raster's rows, while the part is measured from below: in a
    // texture 64 high, a part from 0 to 16 shows texels 48 to 64.
    const Axis y{place.Top(), place.y, size.y - part.Top(), size.y - part.y, size.y, raster.height,
                 _origin.y,   _y.y,    _lengths.y};
    switch (drawing) {
        case SpriteDrawing::Simple: return Fill(raster, x.Simple(sharp), y.Simple(sharp), sharp, color);
        case SpriteDrawing::Tiled: return Fill(raster, x.Tiled(sharp, units.x), y.Tiled(sharp, units.y), sharp, color);
        case SpriteDrawing::Sliced:
            return Fill(raster, x.Sliced(sharp, borders.left, borders.right, units.x),
                        y.Sliced(sharp, borders.top, borders.bottom, units.y), sharp, color);
    }
}

void ScreenPainter::Triangles(const Texture* texture, std::span<const Corner> corners) {
    if (corners.size() < 3) return;
    _vertices.clear();
    if (!texture) {
        for (const Corner& corner : corners) _vertices.push_back({ToTarget(corner.place), {}, Pack(corner.color)});
        _target.Triangles(/*raster=*/nullptr, _vertices, _clip);
        return;
    }
    // The first triangle tells how large the texture is shown, and where it begins.
    const Vec2 place1 = corners[1].place - corners[0].place, place2 = corners[2].place - corners[0].place;
    const Vec2 part1 = corners[1].texture - corners[0].texture, part2 = corners[2].texture - corners[0].texture;
    const float area = part1.x * part2.y - part1.y * part2.x;
    // Texture corners on one line give no scale, and the division below needs one.
    if (area == 0) return;
    // Solves for the sides of the whole texture. If texture steps (0.5, 0) and (0, 0.5) cover (4,
    // 0) and (0, 2) units, it measures 8 by 4.
    const Vec2 across = (place1 * part2.y - place2 * part1.y) * (1 / area),
               up = (place2 * part1.x - place1 * part2.x) * (1 / area);
    const Vec2 right = _x * across.x + _y * across.y, above = _x * up.x + _y * up.y;
    const Vec2 shown{Length(right), Length(above)};
    const Raster* ready = RasterFor(*texture, shown);
    if (!ready) return;
    const Raster& raster = *ready;
    Vec2 shift;    // puts an upright texture at its own size on whole pixels
    if (std::abs(right.y) < 0.05f && std::abs(above.x) < 0.05f && right.x > 0 && above.y < 0 &&
        raster.width == std::lround(shown.x) && raster.height == std::lround(shown.y)) {
        // The texture's upper left corner, reached from the first corner even if no triangle
        // touches it.
        const Vec2 corner =
            ToTarget(corners[0].place) - right * corners[0].texture.x + above * (1 - corners[0].texture.y);
        // Centres the raster as Sharp does. From 10.3, shown 64.2 wide with a raster of 64, it
        // goes to 10.4, rounds to 10 and shifts by -0.3. The corners share one shift, so the shape
        // stays as it is.
        const Vec2 better = corner + (shown - Vec2{float(raster.width), float(raster.height)}) * 0.5f;
        shift = Vec2{std::round(better.x), std::round(better.y)} - corner;
    }
    for (const Corner& corner : corners)
        _vertices.push_back({ToTarget(corner.place) + shift,
                             {corner.texture.x * raster.width, (1 - corner.texture.y) * raster.height},
                             Pack(corner.color)});
    _target.Triangles(&raster, _vertices, _clip);
}

// Takes places in target pixels counted upwards, so the frame plays no part, but the clip does. It
// uses the raster at its own size, whatever size the triangles have.
void ScreenPainter::TrianglesInPixels(const Texture& texture, std::span<const Corner> corners) {
    const Raster& raster = texture.GetPicture().Original();
    _vertices.clear();
    for (const Corner& corner : corners)
        _vertices.push_back({{corner.place.x, _size.y - corner.place.y},
                             {corner.texture.x * raster.width, (1 - corner.texture.y) * raster.height},
                             Pack(corner.color)});
    _target.Triangles(&raster, _vertices, _clip);
}

}    // namespace engine
