#pragma once
#include "shell/locator/IServiceLocator.h"

// The steps of the start that build the services of ads and the offer wall.
namespace Tessaro {

void CreatePeloraService(IServiceLocator& locator);
void CreateTapJoyService(IServiceLocator& locator);

}    // namespace Tessaro
