#pragma once
#include "engine/base/event.h"
#include "shell/contexts/ContextType.h"
#include "shell/contexts/IContext.h"

namespace Tessaro {

// Leads from one environment to another, behind the curtain.
struct ITransitionManager {
    virtual ~ITransitionManager() = default;
    engine::SharedEvent<IContext&> OnContextChanged;    // the new one exists; its main screen may still be on its way
    engine::SharedEvent<ContextType, ContextType> OnTransitionCompleted;    // previous, current
    virtual void Switch(ContextInitializerType type) = 0;                   // returns at once
    virtual bool IsSwitching() const { return false; }                      // the old one is about to end
};

}    // namespace Tessaro
