#pragma once
#include "shell/contexts/IContextInitializer.h"

namespace dev_scenarios {

enum class Wish { None, Play, Watch };

// Leads a person to a table while the home screen and the lobby have no screens of their own: it does what is
// wished, and stands open in the Menu context.
void OpenDoorway(Tessaro::MasterServiceLocator& masterLocator, Wish first);    // before the client starts

}    // namespace dev_scenarios
