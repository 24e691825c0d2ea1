/*
 * Reads clips from their fields, tells how long they last and writes the pose of a given moment to
 * the nodes. Animator calls Part::Show for each part and raises the marks itself; nothing here
 * remembers the play time.
 */
#include "engine/motion/clip.h"

#include "engine/motion/node_values.h"
#include "engine/ui/rectangle.h"

namespace engine {

// Each track is optional, and Show leaves a value without keys as it is on the node.
void Clip::Part::Describe(Fields& fields) {
    fields.Link("node", node);
    fields.Value("easing", pace, Need::Optional);
    fields.Value("position", position, Need::Optional);
    fields.Value("scale", scale, Need::Optional);
    fields.Value("angle", angle, Need::Optional);
    fields.Value("opacity", opacity, Need::Optional);
    fields.Value("active", active, Need::Optional);
}

float Clip::Part::Length() const {
    return std::max({position.Length(), scale.Length(), angle.Length(), opacity.Length(), active.Length()});
}

void Clip::Part::Show(float time) const {
    Node* moved = node.Get();
    if (!moved) return;
    // One pace serves all tracks of the part and applies anew between each two keys, not once over
    // the whole track.
    const auto show = [&](const auto& keys, const auto& set) {
        if (!keys.keys.empty()) set(*moved, keys.At(time, pace));
    };
    show(position, [](Node& node, Vec2 value) {
        // A node with a Rectangle is placed by its anchored position, any other by its local one
        // with z kept.
        if (node.Get<Rectangle>()) anchoredPosition.set(node, value);
        else node.SetLocalPosition({value, node.LocalPosition().z});
    });
    show(scale, [](Node& node, Vec2 value) { node.SetLocalScale({value, node.LocalScale().z}); });
    show(angle,
         [](Node& node, float value) { node.SetLocalAngles({node.LocalAngles().x, node.LocalAngles().y, value}); });
    show(opacity, engine::opacity.set);
    show(active, [](Node& node, bool value) { node.SetActive(value); });    // last: its hooks find everything in place
}

void Clip::Mark::Describe(Fields& fields) {
    fields.Value("at", at);
    fields.Listeners("call", call);
}

void Clip::Describe(Fields& fields) {
    fields.Value("trigger", trigger, Need::Optional);
    fields.Value("flag", flag, Need::Optional);
    fields.Value("loops", loops, Need::Optional);
    fields.Value("length", length, Need::Optional);
    fields.Records("move", parts, Need::Optional);
    fields.Records("mark", marks, Need::Optional);
}

// The longest of the given length, the keys and the marks decides: length 2, keys up to 1.5 and a
// mark at 2.5 give 2.5.
float Clip::Length() const {
    float longest = length;
    for (const Part& part : parts) longest = std::max(longest, part.Length());
    for (const Mark& mark : marks) longest = std::max(longest, mark.at);
    return longest;
}

}    // namespace engine
