#pragma once
#include <string_view>
#include <variant>
#include <vector>

#include "engine/base/enum_names.h"

namespace engine {

// How a value goes from 0 to 1. The default is OutQuad.
enum class Easing { Linear, InSine, InQuad, OutQuad, InCubic, OutCubic, OutBounce };
const EnumNames& NamesOf(Easing);
float Ease(Easing easing, float t);

// Keys of time and value, smooth between them and never beyond them. Before the first and after the last key their
// values hold.
class Curve {
public:
    struct Key {
        float time = 0, value = 0;
    };
    Curve() = default;
    explicit Curve(std::vector<Key> keys);

    float At(float time) const;
    float Length() const { return _keys.empty() ? 0 : _keys.back().time; }    // the last key's time
    const std::vector<Key>& Keys() const { return _keys; }

private:
    float Slope(std::size_t key) const;

    std::vector<Key> _keys;
};
void FromField(std::string_view text, Curve& curve);    // "0 0, 0.5 1.2, 1 1"

// An easing, or any curve, stretched over the whole way.
class Pace {
public:
    Pace(Easing easing = Easing::OutQuad) : _way(easing) {}
    Pace(Curve curve) : _way(std::move(curve)) {}
    float At(float part) const;

private:
    std::variant<Easing, Curve> _way;
};
void FromField(std::string_view text, Pace& pace);    // "InCubic", or the keys of a curve

}    // namespace engine
