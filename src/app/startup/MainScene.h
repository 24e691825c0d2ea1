#pragma once
#include <functional>

#include "shell/contexts/IContextInitializer.h"

namespace Tessaro {

// Loads the scene that everything runs in and steps its first frame, in which the client starts. Throws when a step of
// the start fails. `registerFirst` may register replacements for services.
void StartClient(std::function<void(MasterServiceLocator&)> registerFirst = {});

}    // namespace Tessaro
