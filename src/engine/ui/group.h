#pragma once
#include "engine/render/draw_list.h"
#include "engine/scene/component.h"

namespace engine {

// Lets all below its node fade together, and can keep hits away from it.
class Group : public Component, public OpacityScope {
public:
    float Opacity() const override { return opacity; }
    void SetOpacity(float value) { opacity = value; }
    bool TakesHits() const override { return hits; }
    void SetTakesHits(bool value);

    void Describe(Fields& fields) override;

private:
    float opacity = 1;
    bool hits = true;
};

}    // namespace engine
