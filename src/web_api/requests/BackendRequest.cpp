#include "web_api/requests/BackendRequest.h"

#include "core_runtime/util/TimeUtil.h"
#include "engine/assets/deployment.h"
#include "server_link/models/BuildInfo.h"

namespace Tessaro {

void BackendRequest::AddClientOs() { AddParameter("client_os", BuildInfo::ClientOs()); }
void BackendRequest::AddVersionText() { AddParameter("client_app_version", BuildInfo::Version()); }
void BackendRequest::AddBuildNumber() { AddParameter("client_app_version", BuildInfo::BuildNumber()); }

std::int64_t BackendRequest::Now() { return Vantor::Core::Util::TimeUtil::CurrentTimestamp(); }
std::string BackendRequest::Salt(std::string_view name) { return engine::DeploymentValue(name); }

}    // namespace Tessaro
