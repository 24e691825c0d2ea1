#pragma once
#include <functional>

#include "shell/contexts/IContextInitializer.h"

namespace Tessaro {

// The scene that everything runs in; the client starts with its first frame. `registerFirst` is for whatever stands in
// for services.
void LoadMainScene(std::function<void(MasterServiceLocator&)> registerFirst);

}    // namespace Tessaro
