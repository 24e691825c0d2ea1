/*
 * Samples, tints and blends rows of pixels, four at a time. A Walk gives the place in the raster
 * for the first pixel and the step to the next, in fixed point. Sample returns the raster's own
 * row if the walk meets its texels exactly, reverses it if mirrored, and otherwise has Filter mix
 * four texels for each pixel; Straightened makes the exact case more likely. Blend expects colours
 * already multiplied by their alpha, so one with alpha 0 that isn't black adds light.
 */
#include "engine/render/pixel_rows.h"

#include <algorithm>
#include <cstring>

namespace engine::pixel_rows {
namespace {

// The compiler's vector types, which become the processor's vector instructions.
using Four = std::uint32_t __attribute__((vector_size(16)));    // pixels
using Wide = std::uint16_t __attribute__((vector_size(16)));    // two channels of each, with room for a product
using Bytes = std::uint8_t __attribute__((vector_size(16)));    // one channel each
using Halves = std::uint64_t __attribute__((vector_size(16)));

constexpr Pixel Opaque = 0xFF000000;

// Every other byte gets 16 bits to itself, enough for 255 * 255 = 65025.
inline Wide RedBlue(Four pixels) { return Wide(pixels) & 255; }
inline Wide GreenAlpha(Four pixels) { return Wide(pixels) >> 8; }
// Both must be at most 255 in each channel, or they would run into each other.
inline Four Together(Wide redBlue, Wide greenAlpha) { return Four(redBlue | greenAlpha << 8); }
inline Wide ForBothChannels(Four factors) { return Wide(factors | factors << 16); }

inline Wide Times(Wide a, Wide b) {    // a * b / 255, rounded
    // The largest sum, 65025 + 128 + 254, still fits 16 bits. For 128 * 128 it is 16512 + 64 =
    // 16576, and shifted by 8 that is 64, as 16384 / 255 is 64.25.
    const Wide product = a * b + 128;
    return (product + (product >> 8)) >> 8;
}

inline Four Times(Four a, Four b) {
    return Together(Times(RedBlue(a), RedBlue(b)), Times(GreenAlpha(a), GreenAlpha(b)));
}

inline Four Add(Four a, Four b) {    // each channel at most 255
    // `room` is 255 - b. For 200 + 100 it is 155, which replaces the 200 and gives 255 instead of
    // wrapping to 44.
    const Bytes more = Bytes(a), room = ~Bytes(b);
    return Four((more < room ? more : room) + Bytes(b));
}

inline Four Over(Four pixels, Four under) {
    // 255 minus the alpha: 0 below a solid pixel, 255 below one with no alpha.
    const Wide through = ForBothChannels(~pixels >> 24);
    return Add(pixels, Together(Times(RedBlue(under), through), Times(GreenAlpha(under), through)));
}

inline Four Mix(Four a, Four b, Four partOf256) {
    // At most 255 * 256 + 128 = 65408, which fits 16 bits. A part of 0 returns `a` unchanged.
    const Wide part = ForBothChannels(partOf256), rest = 256 - part;
    return Together((RedBlue(a) * rest + RedBlue(b) * part + 128) >> 8,
                    (GreenAlpha(a) * rest + GreenAlpha(b) * part + 128) >> 8);
}

inline bool IsZero(Four pixels) { return !(Halves(pixels)[0] | Halves(pixels)[1]); }

inline Four Load(const Pixel* from) {
    // Copied because rows needn't start at a multiple of 16 bytes.
    Four pixels;
    std::memcpy(&pixels, from, sizeof pixels);
    return pixels;
}
inline void Store(Pixel* to, Four pixels) { std::memcpy(to, &pixels, sizeof pixels); }

// The first of each pair with the second.
inline Four MixPairs(const Pixel* pairs, Four partOf256) {
    const Four a = Load(pairs), b = Load(pairs + 4);
    return Mix(__builtin_shufflevector(a, b, 0, 2, 4, 6), __builtin_shufflevector(a, b, 1, 3, 5, 7), partOf256);
}

template <class Combine>
inline void CombineRows(Pixel* to, const Pixel* a, const Pixel* b, int count, Combine combine) {
    int at = 0;
    for (; at + 4 <= count; at += 4) Store(to + at, combine(Load(a + at), Load(b + at)));
    // The last one to three go through the same calculation singly, so nothing beyond `count` is
    // read or written. `to` may be one of the sources, as pixels are loaded before they are
    // stored.
    for (; at < count; ++at) to[at] = combine(Four{a[at]}, Four{b[at]})[0];
}

// The two texels around a place on one axis, and how much of the second counts, of 256.
struct Between {
    Between(std::int64_t place, int size) {
        // A texel's colour stands at its middle, hence the half. A place of 2.75 becomes 2.25:
        // texels 2 and 3, with a part of 64. Beyond the border the outermost texel repeats.
        place = std::clamp<std::int64_t>(place - Walk::One / 2, 0, (size - 1) * Walk::One);
        first = static_cast<int>(place >> Walk::Shift);
        part = place >> (Walk::Shift - 8) & 255;
        // At the last texel the part is 0, so this doesn't step out of the raster.
        second = first + (part > 0);
    }
    int first, second;
    std::uint32_t part;
};

constexpr std::int64_t MiddleOfTexel = Walk::One / 2;
constexpr std::int64_t PartOfTexel(std::int64_t place) { return place & (Walk::One - 1); }

// Where the texels lie if the walk meets each exactly in its middle, and stays within the raster; else null.
const Pixel* ExactRow(const Raster& raster, const Walk& walk, int count) {
    // The shift rounds down, so a place left of or above the raster gives a negative number and
    // fails the test below.
    const std::int64_t x = walk.u >> Walk::Shift, y = walk.v >> Walk::Shift;
    const bool isExact = walk.stepV == 0 && walk.stepU == Walk::One && PartOfTexel(walk.u) == MiddleOfTexel &&
                         PartOfTexel(walk.v) == MiddleOfTexel;
    const bool isInside = x >= 0 && y >= 0 && x + count <= raster.width && y < raster.height;
    return isExact && isInside ? raster.Row(static_cast<int>(y)) + x : nullptr;
}

bool IsOneColor(const Raster& raster, const Walk& walk, int count) {
    if (walk.stepV != 0) return false;
    const std::int64_t end = walk.u + walk.stepU * (count - 1);
    const int left = Between(std::min(walk.u, end), raster.width).first,
              right = Between(std::max(walk.u, end), raster.width).second;
    const auto isEven = [&](int y) {
        // Compares each texel with its right neighbour, which makes all of them equal.
        return std::equal(raster.Row(y) + left, raster.Row(y) + right, raster.Row(y) + left + 1);
    };
    const Between y(walk.v, raster.height);
    // The two rows may differ from each other: the walk is level, so they are mixed in the same
    // proportion everywhere.
    return isEven(y.first) && isEven(y.second);
}

// Whether nothing lies along a walk within the raster, nor beside it where filtering looks.
bool IsEmpty(const Raster::Squares& squares, std::uint32_t u, std::uint32_t v, std::uint32_t toU, std::uint32_t toV) {
    const auto texel = [](std::uint32_t place) { return static_cast<int>(place >> Walk::Shift); };
    return squares.AreAll(Raster::Squares::Nothing, texel(std::min(u, toU)), texel(std::min(v, toV)),
                          texel(std::max(u, toU)) + 1, texel(std::max(v, toV)) + 1);
}

// The texels are collected first and mixed then, four at a time: most of what turns or grows is drawn here.
void FilterInside(const Raster& raster, const Walk& walk, Pixel* to, int count) {
    constexpr int room = 32, longRow = 4 * room;    // one that is worth a look for gaps
    Pixel upper[2 * room], lower[2 * room];         // each time a texel and its neighbour to the right
    // Within a raster these fit 32 bits.
    auto u = static_cast<std::uint32_t>(walk.u - Walk::One / 2), v = static_cast<std::uint32_t>(walk.v - Walk::One / 2);
    // A negative step becomes a huge number, but the sums wrap around and come out right.
    const auto stepU = static_cast<std::uint32_t>(walk.stepU), stepV = static_cast<std::uint32_t>(walk.stepV);
    const Pixel* const texels = raster.pixels.data();
    const std::size_t width = raster.width;
    const Raster::Squares* const squares = count >= longRow ? &raster.FindSquares() : nullptr;
    for (int done = 0; done < count; done += room) {
        const int some = std::min(room, count - done);
        // The walk is straight, so the box around its first and last place contains those between.
        // Blend skips such zeros quickly.
        if (squares && IsEmpty(*squares, u, v, u + (some - 1) * stepU, v + (some - 1) * stepV)) {
            std::fill_n(to + done, some, 0);
            u += some * stepU;
            v += some * stepV;
            continue;
        }
        // Taken before the next loop moves `u` and `v` on; the mixing below needs the fractions of
        // the same places.
        Four fromU = u + stepU * Four{0, 1, 2, 3}, fromV = v + stepV * Four{0, 1, 2, 3};
        for (int i = 0; i < some; ++i, u += stepU, v += stepV) {
            // Reads this texel, its right neighbour and the two below without a check: Filter
            // passes only places where all four exist.
            const Pixel* const texel = texels + (v >> Walk::Shift) * width + (u >> Walk::Shift);
            std::memcpy(upper + 2 * i, texel, 2 * sizeof(Pixel));
            std::memcpy(lower + 2 * i, texel + width, 2 * sizeof(Pixel));
        }
        for (int i = 0; i < some; i += 4, fromU += 4 * stepU, fromV += 4 * stepV) {
            const Four right = fromU >> (Walk::Shift - 8) & 255, down = fromV >> (Walk::Shift - 8) & 255;
            const Four mixed = Mix(MixPairs(upper + 2 * i, right), MixPairs(lower + 2 * i, right), down);
            // An incomplete last group is mixed as a whole, but only its wanted pixels are
            // written.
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
        // Between clamps each place, so this works outside the raster too, though it fetches
        // texels one by one.
        const Between x(walk.u, raster.width), y(walk.v, raster.height);
        walk.u += walk.stepU;
        walk.v += walk.stepV;
        const Pixel *upper = raster.Row(y.first), *lower = raster.Row(y.second);
        return Around{upper[x.first], upper[x.second], lower[x.first], lower[x.second], x.part, y.part};
    };
    for (int at = 0; at < count; at += 4) {
        const int left = count - at;
        // The calls depend on their order, as each moves the walk on. Missing pixels repeat the
        // first and aren't written.
        const Around a = next(), b = left > 1 ? next() : a, c = left > 2 ? next() : a, d = left > 3 ? next() : a;
        const auto all = [&](Pixel Around::* member) { return Four{a.*member, b.*member, c.*member, d.*member}; };
        const Four right = all(&Around::right);
        const Four mixed = Mix(Mix(all(&Around::upperLeft), all(&Around::upperRight), right),
                               Mix(all(&Around::lowerLeft), all(&Around::lowerRight), right), all(&Around::down));
        if (left >= 4) Store(to + at, mixed);
        else
            for (int i = 0; i < left; ++i) to[at + i] = mixed[i];
    }
}

void Filter(const Raster& raster, const Walk& walk, Pixel* to, int count) {
    const auto isInside = [&](int place) {    // with all four texels around it
        const auto fits = [](std::int64_t at, int size) {
            // For four texels the places run from 0.5 to just below 3.5, where texels 2 and 3 are
            // mixed. With a single texel no place fits, and everything is left to FilterAtEdge.
            return at >= Walk::One / 2 && at < (size - 1) * Walk::One + Walk::One / 2;
        };
        const Walk there = walk.After(place);
        return fits(there.u, raster.width) && fits(there.v, raster.height);
    };
    // A straight walk is inside for one unbroken stretch, so trimming both ends finds it. If there
    // is none, `first` reaches `count` and the other two parts are empty.
    int first = 0, end = count;
    while (first < end && !isInside(first)) ++first;
    while (end > first && !isInside(end - 1)) --end;
    FilterAtEdge(raster, walk, to, first);
    FilterInside(raster, walk.After(first), to + first, end - first);
    FilterAtEdge(raster, walk.After(end), to + end, count - end);
}

}    // namespace

Walk Walk::Straightened(int count) const {
    constexpr std::int64_t near = One / 128;
    const auto isNearMiddle = [](std::int64_t place) { return std::abs(PartOfTexel(place) - MiddleOfTexel) < near; };
    // The drift over the whole row counts, not that of one step: a step of 1.00001 strays by 0.005
    // texels in 500 pixels, which is below 1/128, but by 0.01 in 1000. What passes is moved to the
    // exact middles, which ExactRow demands.
    if (stepV != 0 || std::abs(std::abs(stepU) - One) * count >= near || !isNearMiddle(u) || !isNearMiddle(v))
        return *this;
    const auto middle = [](std::int64_t place) { return place - PartOfTexel(place) + MiddleOfTexel; };
    return {middle(u), middle(v), stepU < 0 ? -One : One, 0};
}

const Pixel* Sample(const Raster& raster, const Walk& walk, Pixel* room, int count) {
    if (const Pixel* row = ExactRow(raster, walk, count)) return row;
    // The same places from the last to the first: from 9.5 backwards over 10 pixels becomes 0.5
    // forwards.
    const Walk back{walk.u + walk.stepU * (count - 1), walk.v, -walk.stepU, walk.stepV};
    if (const Pixel* row = ExactRow(raster, back, count)) {    // a mirrored picture
        std::reverse_copy(row, row + count, room);
        return room;
    }
    Filter(raster, walk, room, count);
    return room;
}

std::optional<Pixel> OneColor(const Raster& raster, const Walk& walk, int count) {
    // An enlarged row has fewer texels than pixels, so looking through them costs less than
    // filtering.
    const bool isStretched = std::abs(walk.stepU) < Walk::One;
    if (count <= 4 || !isStretched || !IsOneColor(raster, walk, count)) return {};
    Pixel color;
    Filter(raster, walk, &color, 1);
    return color;
}

Pixel Tint(Pixel pixel, Pixel color) { return Times(Four{pixel}, Four{color})[0]; }

void Tint(Pixel* to, const Pixel* pixels, Pixel color, int count) {
    // Adding a single number to a zero vector puts it into all four pixels.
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
        // True unless all eight have full alpha; if they do, they are stored as they are.
        if (!IsZero(~(a & b) & Opaque)) {
            // Tests the colours as well as the alpha, since light with alpha 0 must still be
            // added.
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
    // A solid colour replaces what is there, so the old pixels passed along are ignored.
    if ((color & Opaque) == Opaque)    // faster than std::fill_n, which takes one pixel at a time
        CombineRows(under, under, under, count, [color](Four, Four) { return Four{} + color; });
    else CombineRows(under, under, under, count, [color](Four below, Four) { return Over(Four{} + color, below); });
}

}    // namespace engine::pixel_rows
