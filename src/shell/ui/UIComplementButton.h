#pragma once
#include <vector>

#include "engine/scene/listeners.h"
#include "engine/ui/rectangle.h"

namespace Tessaro {

// Raises onClick in every frame in which a finger is down outside of some rectangles, to close what they show. A press
// that one of them took counts as inside: small buttons also take presses beside them.
class UIComplementButton : public engine::Component {
public:
    engine::Listeners<> onClick;

    void CheckTouchUpOutside(engine::Vec2 position);    // of the screen
    void OnUpdate(float seconds) override;
    void Describe(engine::Fields& fields) override;

private:
    std::vector<engine::Ref<engine::Rectangle>> inclusiveObjects;    // hidden ones don't count
};

}    // namespace Tessaro
