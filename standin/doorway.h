#pragma once
#include "shell/contexts/IContextInitializer.h"

namespace standin {

// Lets a person go from one context to another while these have no screens of their own. The first login screen replaces it.
void OpenDoorway(Tessaro::MasterServiceLocator& masterLocator);    // before the client starts

}  // namespace standin
