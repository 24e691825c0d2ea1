#pragma once
#include "shell/locator/IServiceLocator.h"

// The steps of the start that build what counts and reports.
namespace Tessaro {

void CreateLocalTracker(IServiceLocator& locator);

}    // namespace Tessaro
