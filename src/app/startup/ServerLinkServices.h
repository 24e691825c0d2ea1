#pragma once
#include "shell/locator/IServiceLocator.h"

// The steps of the start that build the link to the game server.
namespace Tessaro {

void CreateDeviceInfo(IServiceLocator& locator);
void CreateBuildInfo();
void CreateSocketService(IServiceLocator& locator);
void CreateRemoteLayer(IServiceLocator& locator);

}    // namespace Tessaro
