#pragma once
#include "engine/scene/component.h"

namespace Tessaro {

// The program's first object, as services see it: they run routines on it, and phone plug-ins answer to its node.
struct IMainStarter {
    virtual ~IMainStarter() = default;
    virtual engine::Component& Behaviour() = 0;
};

}    // namespace Tessaro
