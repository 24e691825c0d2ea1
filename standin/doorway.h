#pragma once
#include "shell/contexts/IContextInitializer.h"

namespace standin {

// Lets a person go from one context to another while these have no screens of their own. It goes with the first login screen.
void OpenDoorway(Tessaro::MasterServiceLocator& masterLocator);    // before the client starts

}  // namespace standin
