/*
 * Builds the links from the base address of the build's environment and a shared pattern, in which
 * "tos" or "pp" names the document.
 */
#include "web_api/terms/LegalLinks.h"

#include "engine/base/format.h"
#include "server_link/models/BuildInfo.h"
#include "shell/utils/Constants.h"

namespace Tessaro::LegalLinks {

static std::string LinkTo(const char* document) {
    return Web::EnvironmentExtension::BaseUrl(BuildInfo::Environment) +
           engine::Format(Constants::TosppNewUserUrl, document);
}

std::string Terms() { return LinkTo("tos"); }
std::string Privacy() { return LinkTo("pp"); }

}    // namespace Tessaro::LegalLinks
