#include "engine/render/pixel_rows.h"

#include <algorithm>
#include <cstring>

namespace engine {

const Raster::Gaps& Raster::FindGaps() const {
    if (_gaps && _gaps->version == version) return *_gaps;
    const auto gaps = std::make_shared<Gaps>();
    gaps->columns = (width + Gaps::Side - 1) / Gaps::Side;
    gaps->version = version;
    gaps->isEmpty.assign(std::size_t(gaps->columns) * ((height + Gaps::Side - 1) / Gaps::Side), true);
    for (int y = 0; y < height; ++y)
        for (int column = 0; column < gaps->columns; ++column) {
            const std::uint32_t* const row = Row(y);
            const int left = column * Gaps::Side, right = std::min(width, left + Gaps::Side);
            char& isEmpty = gaps->isEmpty[std::size_t(y / Gaps::Side) * gaps->columns + column];
            isEmpty = isEmpty && std::all_of(row + left, row + right, [](std::uint32_t pixel) { return pixel == 0; });
        }
    _gaps = gaps;
    return *_gaps;
}

}    // namespace engine

namespace engine::pixel_rows {
namespace {

// The compiler's vector types, which become the processor's vector instructions.
using Four = std::uint32_t __attribute__((vector_size(16)));    // pixels
using Wide = std::uint16_t __attribute__((vector_size(16)));    // two channels of each, with room for a product
using Bytes = std::uint8_t __attribute__((vector_size(16)));    // one channel each
using Halves = std::uint64_t __attribute__((vector_size(16)));

constexpr Pixel Opaque = 0xFF000000;

inline Wide RedBlue(Four pixels) { return Wide(pixels) & 255; }
inline Wide GreenAlpha(Four pixels) { return Wide(pixels) >> 8; }
inline Four Together(Wide redBlue, Wide greenAlpha) { return Four(redBlue | greenAlpha << 8); }
inline Wide ForBothChannels(Four factors) { return Wide(factors | factors << 16); }

inline Wide Times(Wide a, Wide b) {    // a * b / 255, rounded
    const Wide product = a * b + 128;
    return (product + (product >> 8)) >> 8;
}

inline Four Times(Four a, Four b) {
    return Together(Times(RedBlue(a), RedBlue(b)), Times(GreenAlpha(a), GreenAlpha(b)));
}

inline Four Add(Four a, Four b) {    // each channel at most 255
    const Bytes more = Bytes(a), room = ~Bytes(b);
    return Four((more < room ? more : room) + Bytes(b));
}

inline Four Over(Four pixels, Four under) {
    const Wide through = ForBothChannels(~pixels >> 24);
    return Add(pixels, Together(Times(RedBlue(under), through), Times(GreenAlpha(under), through)));
}

inline Four Mix(Four a, Four b, Four partOf256) {
    const Wide part = ForBothChannels(partOf256), rest = 256 - part;
    return Together((RedBlue(a) * rest + RedBlue(b) * part + 128) >> 8,
                    (GreenAlpha(a) * rest + GreenAlpha(b) * part + 128) >> 8);
}

inline bool IsZero(Four pixels) { return !(Halves(pixels)[0] | Halves(pixels)[1]); }

inline Four Load(const Pixel* from) {
    Four pixels;
    std::memcpy(&pixels, from, sizeof pixels);
    return pixels;
}
inline void Store(Pixel* to, Four pixels) { std::memcpy(to, &pixels, sizeof pixels); }

// to = combine(a, b) for a whole row.
template <class Combine>
inline void CombineRows(Pixel* to, const Pixel* a, const Pixel* b, int count, Combine combine) {
    int at = 0;
    for (; at + 4 <= count; at += 4) Store(to + at, combine(Load(a + at), Load(b + at)));
    for (; at < count; ++at) to[at] = combine(Four{a[at]}, Four{b[at]})[0];
}

// The two texels around a place on one axis, and how much of the second counts, of 256.
struct Between {
    Between(std::int64_t place, int size) {
        place = std::clamp<std::int64_t>(place - Walk::One / 2, 0, (size - 1) * Walk::One);
        first = static_cast<int>(place >> Walk::Shift);
        part = place >> (Walk::Shift - 8) & 255;
        second = first + (part > 0);
    }
    int first, second;
    std::uint32_t part;
};

// Whether the walk meets the middle of one texel after the other, all within the raster.
const Pixel* ExactRow(const Raster& raster, const Walk& walk, int count) {
    constexpr std::int64_t near = Walk::One / 128;
    const auto isMiddle = [](std::int64_t place) { return std::abs((place & (Walk::One - 1)) - Walk::One / 2) < near; };
    const std::int64_t x = walk.u >> Walk::Shift, y = walk.v >> Walk::Shift;
    const bool isExact =
        walk.stepV == 0 && std::abs(walk.stepU - Walk::One) * count < near && isMiddle(walk.u) && isMiddle(walk.v);
    const bool isInside = x >= 0 && y >= 0 && x + count <= raster.width && y < raster.height;
    return isExact && isInside ? raster.Row(static_cast<int>(y)) + x : nullptr;
}

// Whether a level walk passes nothing but one colour, as in the middle of a sliced picture.
bool IsOneColor(const Raster& raster, const Walk& walk, int count) {
    if (walk.stepV != 0) return false;
    const std::int64_t end = walk.u + walk.stepU * (count - 1);
    const int left = Between(std::min(walk.u, end), raster.width).first,
              right = Between(std::max(walk.u, end), raster.width).second;
    const auto isEven = [&](int y) {
        return std::equal(raster.Row(y) + left, raster.Row(y) + right, raster.Row(y) + left + 1);
    };
    const Between y(walk.v, raster.height);
    return isEven(y.first) && isEven(y.second);
}

// Whether nothing lies along a walk within the raster, nor beside it where filtering looks.
bool IsEmpty(const Raster::Gaps& gaps, std::uint32_t u, std::uint32_t v, std::uint32_t toU, std::uint32_t toV) {
    const auto square = [](std::uint32_t place, int more) {
        return static_cast<int>((place >> Walk::Shift) + more) / Raster::Gaps::Side;
    };
    const int right = square(std::max(u, toU), 1), bottom = square(std::max(v, toV), 1);
    for (int y = square(std::min(v, toV), 0); y <= bottom; ++y)
        for (int x = square(std::min(u, toU), 0); x <= right; ++x)
            if (!gaps.isEmpty[std::size_t(y) * gaps.columns + x]) return false;
    return true;
}

// The texels are collected first and mixed then, four at a time: most of what turns or grows is drawn here.
void FilterInside(const Raster& raster, const Walk& walk, Pixel* to, int count) {
    constexpr int room = 32, longRow = 4 * room;    // one that is worth a look for gaps
    Pixel upperLeft[room], upperRight[room], lowerLeft[room], lowerRight[room];
    // Within a raster these fit 32 bits.
    auto u = static_cast<std::uint32_t>(walk.u - Walk::One / 2), v = static_cast<std::uint32_t>(walk.v - Walk::One / 2);
    const auto stepU = static_cast<std::uint32_t>(walk.stepU), stepV = static_cast<std::uint32_t>(walk.stepV);
    const Pixel* const texels = raster.pixels.data();
    const std::size_t width = raster.width;
    const Raster::Gaps* const gaps = count >= longRow ? &raster.FindGaps() : nullptr;
    for (int done = 0; done < count; done += room) {
        const int some = std::min(room, count - done);
        if (gaps && IsEmpty(*gaps, u, v, u + (some - 1) * stepU, v + (some - 1) * stepV)) {
            std::fill_n(to + done, some, 0);
            u += some * stepU;
            v += some * stepV;
            continue;
        }
        Four fromU = u + stepU * Four{0, 1, 2, 3}, fromV = v + stepV * Four{0, 1, 2, 3};
        for (int i = 0; i < some; ++i, u += stepU, v += stepV) {
            const Pixel* const texel = texels + (v >> Walk::Shift) * width + (u >> Walk::Shift);
            upperLeft[i] = texel[0];
            upperRight[i] = texel[1];
            lowerLeft[i] = texel[width];
            lowerRight[i] = texel[width + 1];
        }
        for (int i = 0; i < some; i += 4, fromU += 4 * stepU, fromV += 4 * stepV) {
            const Four right = fromU >> (Walk::Shift - 8) & 255, down = fromV >> (Walk::Shift - 8) & 255;
            const Four mixed = Mix(Mix(Load(upperLeft + i), Load(upperRight + i), right),
                                   Mix(Load(lowerLeft + i), Load(lowerRight + i), right), down);
            if (some - i >= 4) Store(to + done + i, mixed);
            else
                for (int last = 0; last < some - i; ++last) to[done + i + last] = mixed[last];
        }
    }
}

void FilterAtEdge(const Raster& raster, Walk walk, Pixel* to, int count) {
    struct Around {
        Pixel upperLeft, upperRight, lowerLeft, lowerRight, right, down;
    };
    const auto next = [&] {
        const Between x(walk.u, raster.width), y(walk.v, raster.height);
        walk.u += walk.stepU;
        walk.v += walk.stepV;
        const Pixel *upper = raster.Row(y.first), *lower = raster.Row(y.second);
        return Around{upper[x.first], upper[x.second], lower[x.first], lower[x.second], x.part, y.part};
    };
    for (int at = 0; at < count; at += 4) {
        const int left = count - at;
        const Around a = next(), b = left > 1 ? next() : a, c = left > 2 ? next() : a, d = left > 3 ? next() : a;
        const auto all = [&](Pixel Around::*member) { return Four{a.*member, b.*member, c.*member, d.*member}; };
        const Four right = all(&Around::right);
        const Four mixed = Mix(Mix(all(&Around::upperLeft), all(&Around::upperRight), right),
                               Mix(all(&Around::lowerLeft), all(&Around::lowerRight), right), all(&Around::down));
        if (left >= 4) Store(to + at, mixed);
        else
            for (int i = 0; i < left; ++i) to[at + i] = mixed[i];
    }
}

void Filter(const Raster& raster, const Walk& walk, Pixel* to, int count) {
    const auto after = [&](int steps) {
        return Walk{walk.u + walk.stepU * steps, walk.v + walk.stepV * steps, walk.stepU, walk.stepV};
    };
    const auto isInside = [&](int place) {    // with all four texels around it
        const auto fits = [](std::int64_t at, int size) {
            return at >= Walk::One / 2 && at < (size - 1) * Walk::One + Walk::One / 2;
        };
        const Walk there = after(place);
        return fits(there.u, raster.width) && fits(there.v, raster.height);
    };
    int first = 0, end = count;
    while (first < end && !isInside(first)) ++first;
    while (end > first && !isInside(end - 1)) --end;
    FilterAtEdge(raster, walk, to, first);
    FilterInside(raster, after(first), to + first, end - first);
    FilterAtEdge(raster, after(end), to + end, count - end);
}

}    // namespace

const Pixel* Sample(const Raster& raster, const Walk& walk, Pixel* room, int count) {
    if (const Pixel* row = ExactRow(raster, walk, count)) return row;
    const Walk back{walk.u + walk.stepU * (count - 1), walk.v, -walk.stepU, walk.stepV};
    if (const Pixel* row = ExactRow(raster, back, count)) {    // a mirrored picture
        std::reverse_copy(row, row + count, room);
        return room;
    }
    Filter(raster, walk, room, count);
    return room;
}

std::optional<Pixel> OneColor(const Raster& raster, const Walk& walk, int count) {
    if (count <= 4 || !IsOneColor(raster, walk, count)) return {};
    Pixel color;
    Filter(raster, walk, &color, 1);
    return color;
}

Pixel Tint(Pixel pixel, Pixel color) { return Times(Four{pixel}, Four{color})[0]; }

void Tint(Pixel* to, const Pixel* pixels, Pixel color, int count) {
    CombineRows(to, pixels, pixels, count, [color](Four four, Four) { return Times(four, Four{} + color); });
}

void Tint(Pixel* to, const Pixel* pixels, const Pixel* colors, int count) {
    CombineRows(to, pixels, colors, count, [](Four four, Four tints) { return Times(four, tints); });
}

// Most of a picture is either solid or not there at all; neither needs what lies under it.
void Blend(Pixel* under, const Pixel* pixels, int count) {
    int at = 0;
    for (; at + 8 <= count; at += 8) {
        Four a = Load(pixels + at), b = Load(pixels + at + 4);
        if (!IsZero(~(a & b) & Opaque)) {
            if (IsZero(a | b)) continue;
            a = Over(a, Load(under + at));
            b = Over(b, Load(under + at + 4));
        }
        Store(under + at, a);
        Store(under + at + 4, b);
    }
    CombineRows(under + at, pixels + at, under + at, count - at,
                [](Four four, Four below) { return Over(four, below); });
}

void Blend(Pixel* under, Pixel color, int count) {
    if ((color & Opaque) == Opaque) std::fill_n(under, count, color);
    else CombineRows(under, under, under, count, [color](Four below, Four) { return Over(Four{} + color, below); });
}

void BlendOverBlack(Pixel* to, const Pixel* pixels, int count) {
    CombineRows(to, pixels, pixels, count, [](Four four, Four) { return four | Opaque; });
}

}    // namespace engine::pixel_rows
