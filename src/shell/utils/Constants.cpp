#include "shell/utils/Constants.h"

#include "engine/assets/deployment.h"

namespace Tessaro::Constants {

using engine::DeploymentValue;

std::string EncryptionKey() { return DeploymentValue("EncryptionKey"); }
std::string BugsnagAPIKey() { return DeploymentValue("BugsnagAPIKey"); }
std::string GooglePublicKey() { return DeploymentValue("GooglePublicKey"); }
std::string DevWebServerBaseUrl() { return DeploymentValue("DevWebServerBaseUrl"); }
std::string ProdWebServerBaseUrl() { return DeploymentValue("ProdWebServerBaseUrl"); }
std::string RemoteCdnUrl() { return DeploymentValue("RemoteCdnUrl"); }
std::string CustomerServiceUrl() { return DeploymentValue("CustomerServiceUrl"); }
std::string CorvanePpUrl() { return DeploymentValue("CorvanePpUrl"); }
std::string CorvaneTosUrl() { return DeploymentValue("CorvaneTosUrl"); }
std::string AndroidStoreUrl() { return DeploymentValue("AndroidStoreUrl"); }
std::string IosStoreUrl() { return DeploymentValue("IosStoreUrl"); }
std::string DevVantorAppId() { return DeploymentValue("DevVantorAppId"); }
std::string ProdVantorAppId() { return DeploymentValue("ProdVantorAppId"); }
std::string OneSignalAppId() { return DeploymentValue("OneSignalAppId"); }
std::string GcmSenderId() { return DeploymentValue("GcmSenderId"); }
std::string Marketing::AppInviteOneLinkID() { return DeploymentValue("AppInviteOneLinkID"); }
std::string CrossPromo::DorvanAppId() { return DeploymentValue("DorvanAppId"); }
std::string CrossPromo::DorvanUrl() { return DeploymentValue("DorvanUrl"); }
std::string CrossPromo::DorvanWebUrl() { return DeploymentValue("DorvanWebUrl"); }
std::string CrossPromo::PallaroAppId() { return DeploymentValue("PallaroAppId"); }
std::string CrossPromo::PallaroUrl() { return DeploymentValue("PallaroUrl"); }
std::string CrossPromo::PallaroWebUrl() { return DeploymentValue("PallaroWebUrl"); }
std::string CrossPromo::SellamarAppId() { return DeploymentValue("SellamarAppId"); }
std::string CrossPromo::SellamarUrl() { return DeploymentValue("SellamarUrl"); }
std::string CrossPromo::QuorinAppId() { return DeploymentValue("QuorinAppId"); }
std::string CrossPromo::QuorinUrl() { return DeploymentValue("QuorinUrl"); }

}    // namespace Tessaro::Constants
