#pragma once
#include "engine/scene/component.h"

namespace Vantor::Ads::Engine::DebugMenu {

// Shows the versions of the ads SDK and the engine.
class PeloraUIVersionLabel : public engine::Component {
public:
    void OnStart() override;
};

}    // namespace Vantor::Ads::Engine::DebugMenu
