#pragma once
#include <memory>

#include "engine/scene/component.h"
#include "shell/screens/IController.h"

namespace Tessaro {

// Stands on a view's node, and leads from what the player sees to the controller that shows it.
struct ViewOwner : engine::Component {
    std::weak_ptr<IController> Controller;
};

}    // namespace Tessaro
