#pragma once
#include "shell/locator/IServiceLocator.h"

// The steps of the start that build the link to the web backend, and what the login needs.
namespace Tessaro {

void CreateWebService(IServiceLocator& locator);
void CreateDeviceIdService(IServiceLocator& locator);
void CreateAppleLoginService(IServiceLocator& locator);
void CreateLegalController(IServiceLocator& locator);
void CreateLoginService(IServiceLocator& locator);
void CreateIDFAServices(IServiceLocator& locator);
void CreateAgeGateService(IServiceLocator& locator);

}    // namespace Tessaro
