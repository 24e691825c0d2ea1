/*
 * Collects the parts of a frame in drawing order and works out which pixels differ from another
 * frame. Each part marks its range in one shared list of vertices. ChangesSince walks both frames
 * side by side, comparing with IsSame, and hands the boxes of unmatched parts to Join, which keeps
 * them few.
 */
#include "engine/render/kept_frame.h"

#include <cstring>

#include "engine/render/pixel_places.h"

namespace engine {

void KeptFrame::Clear() {
    _parts.clear();
    _vertices.clear();
}

void KeptFrame::Add(const Raster* raster, std::span<const Target::Vertex> vertices, const Target::Box& clip) {
    const Target::Box pixels = IsEmpty(clip) ? clip : PixelsAround(vertices, clip);
    if (IsEmpty(pixels)) return;
    // Sharing the raster keeps its address from being used again, so equal pointers in two frames
    // mean the same raster. The version is copied now, to tell later changes of its pixels.
    _parts.push_back({raster ? raster->shared_from_this() : nullptr, raster ? raster->version : 0, clip, pixels,
                      _vertices.size(), vertices.size()});
    _vertices.insert(_vertices.end(), vertices.begin(), vertices.end());
}

bool KeptFrame::IsSame(const Part& part, const KeptFrame& last, const Part& lastPart) const {
    // Where the vertices begin may differ, as earlier parts shift it; only their bytes count.
    return part.raster == lastPart.raster && part.version == lastPart.version && part.clip == lastPart.clip &&
           part.pixels == lastPart.pixels && part.count == lastPart.count &&
           std::memcmp(&_vertices[part.first], &last._vertices[lastPart.first], part.count * sizeof(Target::Vertex)) ==
               0;
}

bool KeptFrame::operator==(const KeptFrame& other) const {
    return std::ranges::equal(_parts, other._parts,
                              [&](const Part& part, const Part& otherPart) { return IsSame(part, other, otherPart); });
}

// Where both frames draw the same parts in the same order, nothing changes. So whichever parts are matched, the result
// is right; the more there are, the less is left to draw.
KeptFrame::Boxes KeptFrame::ChangesSince(const KeptFrame& last) const {
    constexpr std::size_t farthest = 32;    // that is looked ahead, in both frames together
    Boxes changes;
    std::size_t at = 0, lastAt = 0;
    const auto skip = [&](std::size_t parts, std::size_t lastParts) {
        for (; parts > 0 && at < _parts.size(); --parts) Join(changes, _parts[at++].pixels);
        for (; lastParts > 0 && lastAt < last._parts.size(); --lastParts) Join(changes, last._parts[lastAt++].pixels);
    };
    const auto goesOn = [&](std::size_t parts, std::size_t lastParts) {
        return at + parts < _parts.size() && lastAt + lastParts < last._parts.size() &&
               IsSame(_parts[at + parts], last, last._parts[lastAt + lastParts]);
    };
    // Takes the match with the fewest skipped parts. From A B C to A X B C, X and B differ, but
    // skipping one new part finds B again, and only X's box is added. Without a match 16 parts of
    // each frame are skipped, so the loop below always moves on.
    const auto skipToSame = [&] {
        for (std::size_t distance = 1; distance <= farthest; ++distance)
            for (std::size_t parts = 0; parts <= distance; ++parts)
                if (goesOn(parts, distance - parts)) return skip(parts, distance - parts);
        skip(farthest / 2, farthest / 2);
    };
    while (at < _parts.size() && lastAt < last._parts.size()) {
        if (goesOn(0, 0)) ++at, ++lastAt;
        else skipToSame();
    }
    skip(_parts.size(), last._parts.size());
    return changes;
}

void KeptFrame::Join(Boxes& boxes, Target::Box box) {
    constexpr int most = 12, cheap = 64 * 64;    // boxes, and pixels that joining two may add
    // A joined box may now be near others, so the search starts again. Two squares of 100 by 100
    // with a gap of 40 add 4000 pixels and are joined; a gap of 50 adds 5000, and they stay apart
    // while there are fewer than 12 boxes.
    while (!boxes.empty()) {
        const auto waste = [&](const Target::Box& other) {
            return AreaOf(Around(box, other)) - AreaOf(box) - AreaOf(other);
        };
        const auto nearest = std::ranges::min_element(boxes, {}, waste);
        if (waste(*nearest) > cheap && boxes.size() < most) break;
        box = Around(box, *nearest);
        boxes.erase(nearest);
    }
    boxes.push_back(box);
}

}    // namespace engine
