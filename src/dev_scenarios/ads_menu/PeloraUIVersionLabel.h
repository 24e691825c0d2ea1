#pragma once
#include "engine/scene/component.h"

namespace Vantor::Ads::Engine::DebugMenu {

// Writes the versions into the text of its node.
class PeloraUIVersionLabel : public engine::Component {
public:
    void OnStart() override;
};

}    // namespace Vantor::Ads::Engine::DebugMenu
