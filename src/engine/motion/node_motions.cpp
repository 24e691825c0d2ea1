/*
 * Builds the motions that move, turn, scale, resize, fade, colour and fill nodes. Nearly all go
 * through MoveValue or MoveAxis, which wrap a NodeValue's get and set for Move; the functions
 * below them only choose the value. MoveAlong instead moves a part from 0 to 1 and looks up the
 * point on a path measured beforehand.
 */
#include <cmath>

#include "engine/motion/node_values.h"
#include "engine/motion/tween.h"
#include "engine/scene/node.h"

namespace engine {
namespace {

// The functions hold value by reference, so it has to outlive the motion; a temporary won't do.
// The node is held as a Ref instead of a plain reference, as the motion can outlast this call.
template <class T>
Motion MoveValue(Node& node, const NodeValue<T>& value, T to, float seconds, std::function<T(T, T)> aim = {}) {
    const Ref<Node> moved = &node;
    return Move<T>(
        &node, [moved, &value] { return value.get(*moved); }, [moved, &value](T now) { value.set(*moved, now); }, to,
        seconds, std::move(aim));
}

template <class T> Motion MoveAxis(Node& node, const NodeValue<T>& value, float T::* axis, float to, float seconds) {
    const Ref<Node> moved = &node;
    return Move<float>(
        &node, [moved, &value, axis] { return value.get(*moved).*axis; },
        [moved, &value, axis](float now) {
            // Reads the whole value afresh at each step, so that motions on different axes of one
            // node don't undo each other.
            T all = value.get(*moved);
            all.*axis = now;
            value.set(*moved, all);
        },
        to, seconds);
}

Vec3 ByShortestWay(Vec3 from, Vec3 to) {
    // The remainder lies between -180 and 180: from 350 to 10 it is 20, so the aim becomes 370.
    // Angles may thus leave the range of 0 to 360.
    const auto nearest = [](float from, float to) { return from + std::remainder(to - from, 360.f); };
    return {nearest(from.x, to.x), nearest(from.y, to.y), nearest(from.z, to.z)};
}

// The points of the curve through all the given ones, ten between each two.
std::vector<Vec3> SmoothPath(const std::vector<Vec3>& points) {
    // Needs at least two points, because the straight line beyond an end is taken from the last
    // two there. Three points give 21: the first one and ten for each stretch.
    constexpr int pieces = 10;
    const int last = static_cast<int>(points.size()) - 1;
    const auto point = [&](int place) {    // beyond the ends the path goes on in a straight line
        if (place < 0) return points[0] + points[0] - points[1];
        if (place > last) return points[last] + points[last] - points[last - 1];
        return points[place];
    };
    std::vector<Vec3> path{points[0]};
    for (int place = 0; place < last; ++place) {
        const Vec3 a = point(place - 1), b = point(place), c = point(place + 1), d = point(place + 2);
        for (int piece = 1; piece <= pieces; ++piece) {
            const float t = static_cast<float>(piece) / pieces;
            // A Catmull-Rom piece from b to c, with a and d giving the direction at its ends. At t
            // = 1 the terms add up to c, so the path goes through every given point.
            const Vec3 bend = (a * 2 - b * 5 + c * 4 - d) * (t * t), twist = (b * 3 - a - c * 3 + d) * (t * t * t);
            path.push_back((b * 2 + (c - a) * t + bend + twist) * 0.5f);
        }
    }
    return path;
}

// lengths holds the distance along the path to each point, so equal parts cover equal distances
// however far apart the points are. With lengths 0, 1 and 3, part 0.5 is distance 1.5, a quarter
// of the way from the second point to the third.
Vec3 PointAt(const std::vector<Vec3>& path, const std::vector<float>& lengths, float part) {
    // A pace made from a curve can go below 0 or above 1; the node then waits at the end of the
    // path.
    const float length = std::clamp(part, 0.f, 1.f) * lengths.back();
    // The first length beyond the distance: it is never the leading 0, and it differs from the one
    // before, so the division below has a divisor above zero.
    const auto next = std::upper_bound(lengths.begin(), lengths.end(), length);
    if (next == lengths.end()) return path.back();
    const std::size_t place = next - lengths.begin();
    return Lerp(path[place - 1], path[place], (length - lengths[place - 1]) / (lengths[place] - lengths[place - 1]));
}

}    // namespace

Motion MoveTo(Node& node, Vec3 world, float seconds) { return MoveValue(node, worldPosition, world, seconds); }
Motion MoveLocal(Node& node, Vec3 local, float seconds) { return MoveValue(node, localPosition, local, seconds); }
Motion ScaleTo(Node& node, Vec3 scale, float seconds) { return MoveValue(node, localScale, scale, seconds); }
Motion TurnTo(Node& node, Vec3 degrees, float seconds, bool shortestWay) {
    // The type is named because it can't be deduced for a std::function from a plain function or
    // nullptr.
    return MoveValue<Vec3>(node, localAngles, degrees, seconds, shortestWay ? ByShortestWay : nullptr);
}

Motion MoveAnchored(Node& node, Vec2 position, float seconds) {
    return MoveValue(node, anchoredPosition, position, seconds);
}
Motion ResizeTo(Node& node, Vec2 size, float seconds) { return MoveValue(node, rectangleSize, size, seconds); }
Motion MoveAnchorMax(Node& node, Vec2 anchor, float seconds) { return MoveValue(node, anchorMax, anchor, seconds); }

Motion MoveTo(Node& node, float Vec3::* axis, float world, float seconds) {
    return MoveAxis(node, worldPosition, axis, world, seconds);
}
Motion MoveLocal(Node& node, float Vec3::* axis, float local, float seconds) {
    return MoveAxis(node, localPosition, axis, local, seconds);
}
Motion MoveAnchored(Node& node, float Vec2::* axis, float position, float seconds) {
    return MoveAxis(node, anchoredPosition, axis, position, seconds);
}

Motion FadeTo(Node& node, float alpha, float seconds) { return MoveValue(node, opacity, alpha, seconds); }
Motion ColorTo(Node& node, Color color, float seconds) { return MoveValue(node, tint, color, seconds); }
Motion FillTo(Node& node, float amount, float seconds) { return MoveValue(node, shownPart, amount, seconds); }

const EnumNames& NamesOf(PathKind) {
    static const EnumNames names =
        MakeEnumNames<PathKind>({{PathKind::CatmullRom, "CatmullRom"}, {PathKind::Straight, "Straight"}});
    return names;
}

Motion MoveAlong(Node& node, const std::vector<Vec3>& points, float seconds, PathKind kind) {
    if (points.empty()) throw std::invalid_argument("a path has points");
    // A single point has no direction to bend by and stays as it is.
    auto path = kind == PathKind::CatmullRom && points.size() > 1 ? SmoothPath(points) : points;
    std::vector<float> lengths{0};
    for (std::size_t place = 1; place < path.size(); ++place)
        lengths.push_back(lengths.back() + Length(path[place] - path[place - 1]));
    const auto follow = [moved = Ref<Node>(&node), path = std::move(path), lengths = std::move(lengths)](float part) {
        moved->SetPosition(PointAt(path, lengths, part));
    };
    // The start is always 0, so the node begins at the first point, wherever it was before.
    return Move<float>(&node, [] { return 0.f; }, follow, 1, seconds);
}

}    // namespace engine
