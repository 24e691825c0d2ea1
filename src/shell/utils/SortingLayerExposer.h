#pragma once
#include "engine/render/draw_list.h"
#include "engine/scene/component.h"

namespace Tessaro {

// Puts what its node shows in the world on a layer.
class SortingLayerExposer : public engine::Component {
public:
    void Apply();
    void Describe(engine::Fields& fields) override;
    void OnEnabled() override { Apply(); }

private:
    engine::Layer sortingLayerName = engine::Layer::Default;
    int sortingOrder = 0;
};

}    // namespace Tessaro
