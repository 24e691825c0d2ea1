#pragma once
#include "engine/render/draw_list.h"
#include "engine/scene/component.h"

namespace engine {

// Clips all below its node to its rectangle; outside of that nothing can be hit.
class Mask : public Component, public ClipScope {
public:
    Rect WorldClip() const override;
    void OnCreated() override;
};

}    // namespace engine
