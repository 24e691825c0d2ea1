#pragma once
#include "engine/input/pointer.h"
#include "engine/scene/listeners.h"
#include "engine/ui/image.h"

namespace engine {

// A value between two ends, shown by how full a picture is and where a knob stands. The player moves it by the knob or
// by pressing the track, where the node has something that can be hit.
class Slider : public Component, public PointerDownHandler, public DragHandler {
public:
    void SetRange(float from, float to);    // the value stays inside
    float Value() const { return value; }
    void SetValue(float to);
    void SetValueQuietly(float to);    // without the event
    Listeners<float> onChanged;

    void OnPointerDown(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnCreated() override { SetValueQuietly(value); }
    void Describe(Fields& fields) override;

private:
    float PartAt(Vec2 screen) const;    // of the way along the track
    void Show();

    float minimum = 0, maximum = 1, value = 0;
    Ref<Image> fill;
    Ref<Rectangle> knob;    // its middle goes from end to end of the rectangle above it

    float _grip = 0;    // from the finger to the knob's middle
};

}    // namespace engine
