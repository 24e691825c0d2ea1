#pragma once
#include <vector>

#include "engine/scene/listeners.h"
#include "engine/ui/rectangle.h"

namespace Tessaro {

// Tells of touches outside of some rectangles, in every frame in which the finger is down there. It closes what they
// show. A press that one of them took stays inside: small buttons take those beside them, too.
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
