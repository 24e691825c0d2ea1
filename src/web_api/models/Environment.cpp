/*
 * Picks the base address of the web backend: the production one for Production, the development
 * one for any other value.
 */
#include "web_api/models/Environment.h"

#include "shell/utils/Constants.h"

namespace Tessaro::Web {

std::string EnvironmentExtension::BaseUrl(Environment environment) {
    return environment == Environment::Production ? Constants::ProdWebServerBaseUrl()
                                                  : Constants::DevWebServerBaseUrl();
}

}    // namespace Tessaro::Web
