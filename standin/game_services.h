#pragma once
#include "shell/contexts/IContextInitializer.h"

namespace standin {

// The one list of placeholders: doubles of our own services that the client calls but doesn't have. Call it before the
// client registers its own. Whoever builds one takes its line out, or the start fails, and moves the double to
// tests/support/fakes if tests use it.
void RegisterGameServices(Tessaro::MasterServiceLocator& locator);

}    // namespace standin
