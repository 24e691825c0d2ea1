/*
 * Waits for a press while its node is active and passes it on through onClick.
 */
#include "shell/utils/TopHitLayer.h"

#include "engine/input/input.h"
#include "engine/scene/fields.h"

namespace Tessaro {

void TopHitLayer::Describe(engine::Fields& fields) {
    fields.Link("boxCollider", boxCollider);
    fields.Listeners("onClick", onClick);
}

void TopHitLayer::Enable() {
    GetNode().SetActive(true);
    boxCollider->SetEnabled(true);
}

void TopHitLayer::Disable() {
    GetNode().SetActive(false);
    boxCollider->SetEnabled(false);
}

void TopHitLayer::OnUpdate(float) {
    if (!engine::input.WentDown()) return;
    // Off before the listeners run, so that one of them can call Enable again without being
    // undone.
    boxCollider->SetEnabled(false);
    onClick.Raise();
}

}    // namespace Tessaro
