/*
 * Hands the layer and order from the view's fields to the drawable on the same node whenever the
 * component is enabled; without a drawable, nothing happens.
 */
#include "shell/utils/SortingLayerExposer.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void SortingLayerExposer::Describe(engine::Fields& fields) {
    fields.Value("sortingLayerName", sortingLayerName, engine::Need::Optional);
    fields.Value("sortingOrder", sortingOrder, engine::Need::Optional);
}

void SortingLayerExposer::Apply() {
    if (auto* shown = GetNode().Get<engine::Drawable>()) shown->SetOrder({sortingLayerName, sortingOrder});
}

}    // namespace Tessaro
