/*
 * Turns the part of the way that has passed into the part of the change to show, by a named easing
 * or by a curve through keys. Pace holds one of the two and hides which. The text readers accept
 * an easing's name or a list of keys, and Curve keeps its keys sorted by time, on which its search
 * and its slopes rely.
 */
#include "engine/motion/easing.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/scene/fields.h"

namespace engine {

const EnumNames& NamesOf(Easing) {
    static const EnumNames names = MakeEnumNames<Easing>({{Easing::Linear, "Linear"},
                                                          {Easing::InSine, "InSine"},
                                                          {Easing::InQuad, "InQuad"},
                                                          {Easing::OutQuad, "OutQuad"},
                                                          {Easing::InCubic, "InCubic"},
                                                          {Easing::OutCubic, "OutCubic"},
                                                          {Easing::OutBounce, "OutBounce"}});
    return names;
}

// Four parabolas of one steepness, each lifted by its depth so that neighbours meet at 1. For t =
// 0.5 the second one applies: its middle is at 0.545, and the result is about 0.766.
static float Bounce(float t) {
    constexpr float width = 2.75f, steepness = 7.5625f;
    const auto arc = [t](float middle, float depth) {
        return steepness * (t - middle / width) * (t - middle / width) + depth;
    };
    if (t < 1 / width) return arc(0, 0);
    if (t < 2 / width) return arc(1.5f, 0.75f);
    if (t < 2.5f / width) return arc(2.25f, 0.9375f);
    return arc(2.625f, 0.984375f);
}

float Ease(Easing easing, float t) {
    // Gives exactly 0 and 1 at the ends, whatever rounding the formulas have, and holds them
    // outside.
    if (t <= 0 || t >= 1) return t <= 0 ? 0 : 1;
    const float left = 1 - t;
    switch (easing) {
        case Easing::Linear: return t;
        case Easing::InSine: return 1 - std::cos(t * std::numbers::pi_v<float> / 2);
        case Easing::InQuad: return t * t;
        case Easing::OutQuad: return 1 - left * left;
        case Easing::InCubic: return t * t * t;
        case Easing::OutCubic: return 1 - left * left * left;
        case Easing::OutBounce: return Bounce(t);
    }
    return t;
}

Curve::Curve(std::vector<Key> keys) : _keys(std::move(keys)) {
    // Stable, so keys of the same time keep their order and form a jump from the first to the last
    // of them.
    std::stable_sort(_keys.begin(), _keys.end(), [](const Key& a, const Key& b) { return a.time < b.time; });
}

// Level at the ends and where it turns, else between the slopes on both sides: so it never swings beyond a key.
float Curve::Slope(std::size_t key) const {
    if (key == 0 || key + 1 == _keys.size()) return 0;
    const auto slope = [this](std::size_t to) {
        const float length = _keys[to].time - _keys[to - 1].time;
        return length > 0 ? (_keys[to].value - _keys[to - 1].value) / length : 0;    // else a jump
    };
    const float before = slope(key), after = slope(key + 1);
    // The harmonic mean stays near the flatter side: slopes of 1 and 3 give 1.5. Slopes of
    // opposite sign, or a level one, give 0.
    return before * after > 0 ? 2 * before * after / (before + after) : 0;
}

float Curve::At(float time) const {
    if (_keys.empty()) return 0;
    // Finds the first key later than the time. So length below is above zero even where keys share
    // a time, and at a jump the last of them counts.
    const auto next =
        std::upper_bound(_keys.begin(), _keys.end(), time, [](float at, const Key& key) { return at < key.time; });
    if (next == _keys.begin()) return next->value;
    const Key& from = *(next - 1);
    if (next == _keys.end()) return from.value;
    const std::size_t place = next - _keys.begin();
    const float length = next->time - from.time, t = (time - from.time) / length, left = 1 - t;
    // A cubic Hermite piece: two terms blend the values, the third adds the slopes, scaled by the
    // length because t runs from 0 to 1. With keys 0 0 and 1 1 both slopes are 0, and t = 0.25
    // gives 0.156.
    return from.value * left * left * (1 + 2 * t) + next->value * t * t * (3 - 2 * t) +
           length * t * left * (Slope(place - 1) * left - Slope(place) * t);
}

void FromField(std::string_view text, Curve& curve) {
    std::vector<Curve::Key> keys;
    for (const std::string& part : SplitFieldList(text)) {
        Vec2 key;
        FromField(part, key);
        if (!keys.empty() && key.x <= keys.back().time) throw FieldError("the keys of a curve go forward in time");
        keys.push_back({key.x, key.y});
    }
    if (keys.empty()) throw FieldError("a curve has keys of time and value: 0 0, 1 1");
    curve = Curve(std::move(keys));
}

float Pace::At(float part) const {
    if (const Easing* easing = std::get_if<Easing>(&_way)) return Ease(*easing, part);
    const Curve& curve = std::get<Curve>(_way);
    // Stretches the curve to the whole way: with a last key at 2, part 0.5 reads it at 1.
    return curve.At(part * curve.Length());
}

void FromField(std::string_view text, Pace& pace) {
    if (const auto easing = EnumValue<Easing>(text)) {
        pace = *easing;
        return;
    }
    Curve curve;
    FromField(text, curve);
    pace = curve;
}

}    // namespace engine
