/*
 * Sorts a raster's squares into empty, opaque or neither, once for each version of its pixels, so
 * that AreAll can answer for a whole area without reading them.
 */
#include "engine/render/raster.h"

#include <algorithm>

namespace engine {

const Raster::Squares& Raster::FindSquares() const {
    if (_squares && _squares->version == version) return *_squares;
    const auto squares = std::make_shared<Squares>();
    // Rounds up: a width of 70 gives 3 columns, the last one 6 pixels wide.
    squares->columns = (width + Squares::Side - 1) / Squares::Side;
    squares->version = version;
    for (int top = 0; top < height; top += Squares::Side)
        for (int left = 0; left < width; left += Squares::Side) {
            const int right = std::min(width, left + Squares::Side), bottom = std::min(height, top + Squares::Side);
            std::uint32_t any = 0, all = 0xFFFFFFFF;
            for (int y = top; y < bottom; ++y)
                for (const std::uint32_t* pixel = Row(y) + left; pixel != Row(y) + right; ++pixel) {
                    any |= *pixel;
                    all &= *pixel;
                }
            // Nothing needs pixels of 0 throughout, since one without alpha can still add light.
            // The top byte is the alpha.
            squares->contents.push_back(any == 0           ? Squares::Nothing
                                        : all >> 24 == 255 ? Squares::Solid
                                                           : Squares::Mixed);
        }
    _squares = squares;
    return *_squares;
}

// The area includes `right` and `bottom` and must lie inside the raster: 20 to 40 asks squares 0
// and 1.
bool Raster::Squares::AreAll(Content content, int left, int top, int right, int bottom) const {
    for (int y = top / Side; y <= bottom / Side; ++y)
        for (int x = left / Side; x <= right / Side; ++x)
            if (contents[std::size_t(y) * columns + x] != content) return false;
    return true;
}

}    // namespace engine
