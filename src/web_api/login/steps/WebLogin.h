#pragma once
#include <memory>
#include <string>

#include "shell/locator/IServiceLocator.h"
#include "web_api/requests/AccountRequests.h"
#include "web_api/responses/WebLoginResponse.h"

// The two ends of the web login: what it is sent, and who is told what it has answered.
namespace Tessaro::WebLogin {

WebLoginData WhoSignsIn(IServiceLocator& locator, LoginType loginType, const std::string& testUserId);
void OpenSession(IServiceLocator& locator, LoginType loginType, const WebLoginResponse& answer);

}    // namespace Tessaro::WebLogin
