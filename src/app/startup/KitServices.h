#pragma once
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

// The steps of the start that build the maker's kit, and the experiments that come through it.
void CreateVantorServicesAndPackages(IServiceLocator& locator);
void CreateOptimizationService(IServiceLocator& locator);
void CreateCrossPromoService(IServiceLocator& locator);

}    // namespace Tessaro
