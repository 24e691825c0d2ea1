/*
 * Keeps a value within a range and mirrors it in a picture's fill and a knob's anchors. Presses
 * and drags become a part of the track in PartAt, then a value in SetValue, which clamps it, shows
 * it and raises onChanged if it differs.
 */
#include "engine/ui/slider.h"

#include <algorithm>

#include "engine/render/camera.h"
#include "engine/scene/fields.h"

namespace engine {

void Slider::SetRange(float from, float to) {
    minimum = from;
    // The clamp needs ordered ends, so a range given backwards shrinks to its first number.
    maximum = std::max(from, to);
    SetValue(value);
    Show();
}

void Slider::SetValue(float to) {
    const float before = value;
    SetValueQuietly(to);
    // Compared after clamping, so pushing on beyond an end raises nothing.
    if (value != before) onChanged.Raise(value);
}

void Slider::SetValueQuietly(float to) {
    value = std::clamp(to, minimum, maximum);
    Show();
}

void Slider::Show() {
    const float part = maximum > minimum ? (value - minimum) / (maximum - minimum) : 0;
    if (fill) fill->SetFill(part);
    if (!knob) return;
    knob->SetAnchorMin({part, knob->AnchorMin().y});
    knob->SetAnchorMax({part, knob->AnchorMax().y});
}

float Slider::PartAt(Vec2 screen) const {
    const Node& track = knob ? *knob->GetNode().Parent() : GetNode();
    const Rectangle* rectangle = track.GetInParents<Rectangle>();
    const auto place = rectangle ? rectangle->FromWorld(camera.ToWorld(screen)) : std::nullopt;
    if (!place || rectangle->Width() <= 0) return 0;
    // Not clamped. On a track 200 wide with its pivot in the middle, Area().x is -100, so a finger
    // at 50 gives 0.75.
    return (place->x - rectangle->Area().x) / rectangle->Width();
}

void Slider::OnPointerDown(const PointerEvent& event) {
    const bool isOnKnob = knob && knob->ContainsScreenPoint(event.position);
    // A knob taken off its middle does not jump: standing at 0.5 and pressed at 0.53, it gets a
    // grip of -0.03. A press elsewhere brings its middle to the finger.
    _grip = isOnKnob ? knob->AnchorMin().x - PartAt(event.position) : 0;
    OnDrag(event);
}

void Slider::OnDrag(const PointerEvent& event) { SetValue(Lerp(minimum, maximum, PartAt(event.position) + _grip)); }

void Slider::Describe(Fields& fields) {
    fields.Value("minimum", minimum, Need::Optional);
    fields.Value("maximum", maximum, Need::Optional);
    fields.Value("value", value, Need::Optional);
    fields.Link("fill", fill, Need::Optional);
    fields.Link("knob", knob, Need::Optional);
    fields.Listeners("onChanged", onChanged);
}

}    // namespace engine
