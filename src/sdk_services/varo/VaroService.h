#pragma once
#include "core_runtime/platform/DeviceInfoBase.h"
#include "sdk_services/common/ServiceClientBase.h"
#include "sdk_services/varo/IVaroService.h"

namespace Vantor::Orvik::Services::Varo {

// Asks the backend for assignments and tells it of events. It keeps nothing, so calls may overlap.
class VaroService : public VaroServiceBase {
public:
    // A null `deviceInfo` means DeviceInfo::Instance().
    VaroService(std::shared_ptr<Common::ServiceClientBase> serviceClient,
                std::shared_ptr<const Common::ServicesSettings> settings,
                std::shared_ptr<Core::Platform::DeviceInfoBase> deviceInfo = {});

    engine::Task<AssignmentsResult> Assignments(const std::vector<std::string>& experiments,
                                                const AssignmentOptions& options) override;
    engine::Task<LogEventsResult> LogEvents(const std::vector<VaroEvent>& events,
                                            const LogEventsOptions& options) override;

    std::int32_t GetClientId() const { return _deviceInfo->ClientId(); }
    static std::optional<std::string> VaroEnvironmentToString(VaroEnvironment environment);

private:
    // Null when the client may act for that user.
    std::shared_ptr<Core::Util::ErrorInfo<VaroServiceError>> CheckAuthorization(
        const std::optional<Common::Kesh>& user) const;
    engine::ValueMap BeginBody(const std::string& appId, const std::optional<Common::Kesh>& user) const;
    template <class R>
    engine::Task<R> Post(const char* path, engine::ValueMap body, R (*read)(const Common::JsonResult&)) const;

    std::shared_ptr<Common::ServiceClientBase> _serviceClient;
    const std::shared_ptr<const Common::ServicesSettings> _settings;
    const std::shared_ptr<Core::Platform::DeviceInfoBase> _deviceInfo;
};

}    // namespace Vantor::Orvik::Services::Varo
