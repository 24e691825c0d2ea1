#pragma once
#include "shell/locator/IServiceLocator.h"

// The step of the start that makes the models which live as long as the program.
namespace Tessaro {

void CreateModels(IServiceLocator& locator);

}    // namespace Tessaro
