#pragma once
#include "shell/contexts/IContextInitializer.h"

namespace standin {

// Stands in for the services that the start and the contexts call and that aren't built yet. Call it before the others
// are registered. Whoever builds one takes its line out.
void RegisterGameServices(Tessaro::MasterServiceLocator& masterLocator);

}    // namespace standin
