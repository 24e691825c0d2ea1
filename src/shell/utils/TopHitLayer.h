#pragma once
#include "engine/input/collider.h"
#include "engine/scene/listeners.h"

namespace Tessaro {

// Covers everything, and tells of the next press wherever it is.
class TopHitLayer : public engine::Component {
public:
    void Enable();
    void Disable();
    engine::Listeners<> onClick;

    void Describe(engine::Fields& fields) override;
    void OnUpdate(float) override;

private:
    engine::Ref<engine::BoxCollider> boxCollider;
};

}    // namespace Tessaro
