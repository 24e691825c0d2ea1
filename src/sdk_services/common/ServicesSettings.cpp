#include "sdk_services/common/ServicesSettings.h"

#include "core_runtime/results/Preconditions.h"
#include "engine/assets/deployment.h"

namespace Vantor::Orvik::Services::Common {

static std::string BaseAddressOf(VantorServicesEnvironment environment) {
    using enum VantorServicesEnvironment;
    switch (environment) {
        case Staging: return engine::DeploymentValue("ServicesStagingBaseUrl");
        case Internal: return engine::DeploymentValue("ServicesInternalBaseUrl");
        case GlobalAccelerator: return engine::DeploymentValue("ServicesAcceleratedBaseUrl");
        case Production: break;
    }
    return engine::DeploymentValue("ServicesBaseUrl");
}

ServicesSettings::ServicesSettings(std::string vantorAppId, std::string serviceUrl, float serviceTimeout,
                                   std::optional<std::uint32_t> minimumCompressionLength,
                                   Common::VantorServicesEnvironment vantorServicesEnvironment) {
    if (!Core::ErrorHandling::Preconditions::True(serviceTimeout >= 0, "serviceTimeout >= 0f")) return;
    VantorAppId = std::move(vantorAppId);
    VantorServiceUrl = std::move(serviceUrl);
    ServiceTimeoutTimeSpan = engine::TimeSpan::FromSeconds(serviceTimeout);
    MinimumCompressionLength = minimumCompressionLength;
    VantorServicesEnvironment = vantorServicesEnvironment;
}

std::shared_ptr<ServicesSettings> ServicesSettings::Builder::Build() const {
    namespace Preconditions = Core::ErrorHandling::Preconditions;
    Preconditions::NotNullOrEmpty(VantorAppId, "ServicesSettings.VantorAppId");
    Preconditions::True(ServiceTimeoutTimeSpan >= engine::TimeSpan::Zero(), "ServiceTimeoutTimeSpan is negative.");
    const auto settings = std::make_shared<ServicesSettings>(*this);
    if (VantorServiceUrl.empty()) settings->VantorServiceUrl = BaseAddressOf(VantorServicesEnvironment);
    return settings;
}

}    // namespace Vantor::Orvik::Services::Common
