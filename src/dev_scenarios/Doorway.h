#pragma once
#include "shell/contexts/IContextInitializer.h"

namespace dev_scenarios {

enum class Wish { None, Play, Watch };

// Leads a person to a table while the login, the home screen and the lobby have no screens of their own: it signs in,
// does what is wished, and stands open whenever no table is on the screen.
void OpenDoorway(Tessaro::MasterServiceLocator& masterLocator, Wish first);    // before the client starts

}    // namespace dev_scenarios
