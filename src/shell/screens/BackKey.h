#pragma once
#include "shell/logging/Logger.h"

namespace Tessaro {

// One line for each press that changes nothing on the screen.
inline void LogIgnoredBackKey(const char* reason) { Logger::Info("The back key does nothing: {0}", reason); }

// For popups that have no close button, or none at the moment.
inline void LogBackKeyOfButtonsOnly() { LogIgnoredBackKey("only its buttons close the popup in front"); }

}    // namespace Tessaro
