#include "engine/motion/node_values.h"

#include <stdexcept>

#include "engine/render/sprite_renderer.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"

namespace engine {
namespace {

[[noreturn]] void Refuse(const Node& node, const char* what) {
    throw std::logic_error("node " + node.Name() + " has no " + what);
}

// The first of these components that the node has answers.
template <class First, class... Others, class Action>
decltype(auto) On(const Node& node, const char* what, const Action& action) {
    if (First* found = node.Get<First>()) return action(*found);
    if constexpr (sizeof...(Others) > 0) return On<Others...>(node, what, action);
    else Refuse(node, what);
}

struct ReadAlpha {
    float operator()(Group& group) const { return group.Opacity(); }
    float operator()(auto& shown) const { return shown.Alpha(); }
};
struct WriteAlpha {
    float alpha;
    void operator()(Group& group) const { group.SetOpacity(alpha); }
    void operator()(auto& shown) const { shown.SetAlpha(alpha); }
};

template <class T, auto get, auto set>
constexpr NodeValue<T> OfNode{[](const Node& node) -> T { return (node.*get)(); },
                              [](Node& node, T value) { (node.*set)(value); }};
template <class T, auto get, auto set>
constexpr NodeValue<T> OfRectangle{
    [](const Node& node) -> T { return (Rectangle::Of(const_cast<Node&>(node)).*get)(); },
    [](Node& node, T value) { (Rectangle::Of(node).*set)(value); }};

}    // namespace

constinit const NodeValue<Vec3> worldPosition = OfNode<Vec3, &Node::Position, &Node::SetPosition>;
constinit const NodeValue<Vec3> localPosition = OfNode<Vec3, &Node::LocalPosition, &Node::SetLocalPosition>;
constinit const NodeValue<Vec3> localScale = OfNode<Vec3, &Node::LocalScale, &Node::SetLocalScale>;
constinit const NodeValue<Vec3> localAngles = OfNode<Vec3, &Node::LocalAngles, &Node::SetLocalAngles>;

constinit const NodeValue<Vec2> anchoredPosition =
    OfRectangle<Vec2, &Rectangle::AnchoredPosition, &Rectangle::SetAnchoredPosition>;
constinit const NodeValue<Vec2> anchorMax = OfRectangle<Vec2, &Rectangle::AnchorMax, &Rectangle::SetAnchorMax>;
constinit const NodeValue<Vec2> rectangleSize{
    [](const Node& node) { return Rectangle::Of(const_cast<Node&>(node)).Area().Size(); },
    [](Node& node, Vec2 size) { Rectangle::Of(node).SetSize(size); }};

constinit const NodeValue<float> opacity{
    [](const Node& node) { return On<Group, Graphic, Renderer>(node, "transparency", ReadAlpha()); },
    [](Node& node, float alpha) { On<Group, Graphic, Renderer>(node, "transparency", WriteAlpha{alpha}); }};
constinit const NodeValue<Color> tint{
    [](const Node& node) {
        return On<Graphic, Renderer>(node, "colour", [](auto& shown) { return shown.GetColor(); });
    },
    [](Node& node, Color color) {
        On<Graphic, Renderer>(node, "colour", [&](auto& shown) { shown.SetColor(color); });
    }};
constinit const NodeValue<float> shownPart{
    [](const Node& node) { return On<Image>(node, "picture", [](Image& image) { return image.Fill(); }); },
    [](Node& node, float part) { On<Image>(node, "picture", [&](Image& image) { image.SetFill(part); }); }};

}    // namespace engine
